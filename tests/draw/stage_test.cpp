// Cameras, figures, particles and touches on the stage, seen through the picture where it counts.
#include <gmock/gmock.h>

#include <set>

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/input.h"
#include "engine/layout/template.h"
#include "engine/scene/layers.h"
#include "engine/scene/stepped_world.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/stage/model/standstill.h"
#include "engine/stage/world/collider.h"
#include "engine/stage/world/particles.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/walk/standing.h"
#include "tests/support/picture.h"

namespace {

// Builds small scenes from XML, moves their time by hand and checks what becomes of them, often by
// the colour at a place in the picture. Build demands that a template is read without a fault, and
// the objects made from it stay in the world after it returns. Paint gives cards known colours,
// Frame moves the world on and Take draws it, so a test alternates between changing, stepping and
// looking. Tests that alter the time scale, the loaded bundles, the driver's flag or the window
// put them back before they end.
Object& Build(std::string_view xml) {
    std::string error;
    TemplateRef layout = Template::Read(xml, "Test", &error);
    EXPECT_TRUE(layout) << error;
    EXPECT_THAT(layout->Faults(), testing::IsEmpty());
    return Object::Instantiate(*layout);
}

}  // namespace

// Joins a window to draw in with a world whose clock is moved by hand. Frame steps the world
// without drawing it; whatever waits for a drawn picture needs Take as well.
class TheStage : public Picture, public SteppedWorld {
protected:
    void Frame(float seconds = 0.1f) { Step(seconds); }
    // A card of one colour, left half and right half different.
    void Paint(Card& card, const Color& left, const Color& right) {
        Image image{64, 64, {}};
        for (int i = 0; i < 64 * 64; ++i) {
            const Color& color = i % 64 < 32 ? left : right;
            for (float part : {color.r, color.g, color.b, 1.0f}) image.pixels.push_back(uint8_t(part * 255));
        }
        // The member holds the atlas of the last call alone, so painting a second card replaces
        // it. SetArt is therefore given the reference along with the sprite.
        atlas = Atlas::Make("Halves", {Texture::Make(image)}, {64, {{"halves", 0, 0, 64, 64}}});
        card.SetArt(atlas->Find("halves"), atlas);
    }

    // Somebody who stands on a map.
    UnitModel& Figure(const std::string& model, MapRank rank) {
        // model is an opening tag without its closing bracket, so that callers can add attributes:
        // "<Model z='-5'" becomes a whole element here, with a card 1 high and a HUD object 1.2
        // above the foot.
        Object& body = Build(model + "><add.Card height='1'/><Object name='HUD' y='1.2'/></Model>");
        Paint(*body.GetBelow<Card>(), GREEN, GREEN);
        UnitModel& figure = UnitModel::Of(body);
        body.Add<Standing>().SetRank(rank, &figure);
        return figure;
    }

    AtlasRef atlas;
};

TEST_F(TheStage, CamerasSeeAPointWhereTheirRayFindsIt) {
    const char* const CAMERAS[] = {
        R"(<Camera x="3" y="5" z="-9" rotation="20,-15,0" fieldOfView="40"/>)",
        R"(<Camera x="1" y="2" z="-9" rotation="10,30,0" orthographic="true" size="4"/>)",
        R"(<Camera flat="true"/>)",
    };
    for (const char* xml : CAMERAS) {
        Camera& camera = *Build(xml).Get<Camera>();
        const Vec2 place(0.7f, -0.4f);
        const Vec3 point = camera.PointAt(place, 8);
        Vec2 seen;
        ASSERT_TRUE(camera.ToScreen(point, seen)) << xml;
        EXPECT_NEAR(glm::distance(seen, place), 0, 1e-4f) << xml;
    }
    Vec2 seen;
    // The cameras of the loop are still in the world, so one of them can be asked here. A distance
    // of -5 lies behind it, and ToScreen must refuse instead of returning a mirrored place.
    Camera& first = *Camera::All()[0];
    EXPECT_FALSE(first.ToScreen(first.PointAt({0, 0}, -5), seen)) << "behind the camera";
}

TEST_F(TheStage, ANameGivesWayToTreesAndFriendsKeepItBesideAGate) {
    Build(R"(<Camera y="2" z="-10" fieldOfView="40"/>)");
    Card& tree = *Build(R"(<Card height="4"><add.Standing rank="Tree"/></Card>)").Get<Card>();
    Build(R"(<Card x="-4" z="2" height="4"><add.Standing rank="Gate"/></Card>)");
    for (Card* card : world.FindAll<Card>()) Paint(*card, GREEN, GREEN);
    UnitModel &player = Figure("<Model z='-5'", MapRank::Walker),
              &friendly = Figure("<Model", MapRank::Other);
    Object& plate = Build(R"(<ScreenRoot><Panel name="Plate"><add.Follow/><add.Standing rank="Name"/>
                             <Sprite width="60" height="20"/></Panel></ScreenRoot>)");
    plate.GetBelow<Standing>()->SetRank(MapRank::Name, &friendly);
    plate.GetBelow<Follow>()->SetTarget(&friendly.GetHudPos());
    // Moves the friend and gives the name eight frames, 0.8 seconds, to settle. Only an alpha of
    // exactly 1 counts as readable, so a name that is still fading, in or out, counts as hidden.
    const auto isReadAt = [&](const Vec3& foot) {
        friendly.Owner().SetWorldPosition(foot);
        for (int i = 0; i < 8; ++i) Frame();
        return plate.Find("Plate")->Get<Panel>()->Alpha() == 1;
    };
    EXPECT_FALSE(isReadAt({1, 1.5f, 2})) << "behind the crown";
    EXPECT_TRUE(isReadAt({1, 1.5f, -2})) << "before it";
    // Seen from the camera at z -10, x 3 at z 2 falls at 3 * 10 / 12 = 2.5 in the plane of the
    // tree, and a square card 4 high ends at 2. For x 1 it is 0.83, well inside.
    EXPECT_TRUE(isReadAt({3, 1.5f, 2})) << "beside it";
    EXPECT_TRUE(isReadAt({1, 0, 2})) << "below it, beside the stem";
    tree.Owner().SetActive(false);
    EXPECT_TRUE(isReadAt({1, 1.5f, 2}));

    // The friend stands nearer to the camera than the gate, at z 1 against 2, so for a gate it
    // does not matter who is in front. The name comes back once the player stands beside it, too.
    EXPECT_FALSE(isReadAt({-3.6f, 0, 1})) << "on a gate";
    player.Owner().SetWorldPosition({-3, 0, -1});
    EXPECT_TRUE(isReadAt({-3.6f, 0, 1})) << "they came through it together";
}

TEST_F(TheStage, PlantsBeforeSomebodyAndTreesBeforeTheWalkerAreGone) {
    Build(R"(<Camera y="4.7" z="-10.2" rotation="14.2,0,0" fieldOfView="46"/>)");
    // Rank and place decide together who has to go. A plant yields to the creature behind it, yet
    // a stone in the same line stays; a hedge of the stone's rank yields to a summoner, and a wall
    // does not. The tree at x 5 yields to a walker at x 0 because it is nearer to the camera.
    Object& map = Build(R"(<Object>
        <Card name="before a creature" x="2" z="3" height="0.8"><add.Standing rank="Plant"/></Card>
        <Card name="behind it" x="2" z="5" height="0.8"><add.Standing rank="Plant"/></Card>
        <Card name="beside it" x="4" z="3" height="0.8"><add.Standing rank="Plant"/></Card>
        <Card name="a stone" x="2" z="2.5" height="0.9"><add.Standing rank="Thing"/></Card>
        <Card name="a hedge before a summoner" x="-4" z="3" height="1.9"><add.Standing rank="Thing"/></Card>
        <Card name="a wall before him" x="-4" z="2.5" height="1.9"><add.Standing rank="Wall"/></Card>
        <Card name="a tree before the walker" x="5" z="-1" height="4"><add.Standing rank="Tree"/></Card>
        <Card name="a tree beside him" x="5" z="1" height="4"><add.Standing rank="Tree"/></Card></Object>)");
    for (Card* card : world.FindAll<Card>()) Paint(*card, GREEN, GREEN);
    Figure("<Model", MapRank::Walker);
    Figure("<Model x='2' z='4'", MapRank::Creature);
    UnitModel& summoner = Figure("<Model x='-4' z='4'", MapRank::Other);
    // Figure has already given the rank by the time the appearance is added, so SetRank runs once
    // more on the figure as it is now.
    summoner.Owner().Add<SummonerAppearance>();
    summoner.Owner().Get<Standing>()->SetRank(MapRank::Other, &summoner);
    for (int i = 0; i < 10; ++i) Frame();
    // Ten frames make one second, enough for what yields to reach an alpha of exactly 0. The names
    // are collected in the order of the map, which ElementsAre insists on.
    std::vector<std::string> gone;
    for (const Card* card : map.GetAllBelow<Card>())
        if (card->GetColor().a == 0) gone.push_back(card->Owner().Name());
    EXPECT_THAT(gone, testing::ElementsAre("before a creature", "a hedge before a summoner",
                                           "a tree before the walker"));
    // The rectangle stands for a pad at the lower left, in units of half the picture's height. The
    // camera sees {-4, 0, -2} at about -1.04, -0.66, which lies inside it.
    auto isClear = [&](const Vec3& place) { return Standing::IsClear(place, {Rect{{-2, -1}, {-1, -0.5f}}}); };
    EXPECT_TRUE(isClear({-1, 0, 4}));
    EXPECT_FALSE(isClear({2, 0, 3.5f})) << "behind the stone";
    EXPECT_FALSE(isClear({2.2f, 0, 5})) << "behind the creature";
    EXPECT_FALSE(isClear({-4, 0, -2})) << "below the pad";
}

TEST_F(TheStage, FiguresTurnTheirFaceToWhereTheyLookAndTheNearerOneIsInFront) {
    Build(R"(<Camera y="0.5" z="-5" fieldOfView="40"/>)");
    Object& far = Build(R"(<Model facesLeft="true" rotation="0,90,0"><Card height="1"/></Model>)");
    Paint(*far.GetBelow<Card>(), RED, GREEN);
    EXPECT_COLOR(At(Take(), {-0.1f, 0}), GREEN) << "drawn facing left, it looks right: mirrored";
    far.SetRotation(Quat(glm::radians(Vec3(0, -90, 0))));
    Take();
    // The turn takes 0.1 seconds, and this is its middle. At -0.2 the camera looks 0.36 units
    // beside the centre, where a card seen from the front, 0.5 to each side, would still be;
    // halfway round it is too narrow to reach there.
    Frame(0.05f);
    EXPECT_COLOR(At(Take(), {-0.2f, 0}), BLACK) << "it turns like a sheet of paper";
    Frame(0.05f);
    EXPECT_COLOR(At(Take(), {-0.1f, 0}), RED);

    Object& near = Build(R"(<Card z="-1" height="1"/>)");
    Paint(*near.Get<Card>(), BLUE, BLUE);
    EXPECT_COLOR(At(Take(), {-0.1f, 0}), BLUE);
    // Behind the figure now, although it was built later: the distance to the camera decides.
    near.SetPosition({0, 0, 1});
    EXPECT_COLOR(At(Take(), {-0.1f, 0}), RED);
}

TEST_F(TheStage, AFigureInAWindowIsShownByItsPanelAlone) {
    Build(R"(<Camera z="-5"/>)");
    // The card is 1 high and scaled by 100, so it spans 250 to 350 across and 0 to 100 up, and 275
    // and 325 hit its two halves. The white cover, 180 to 420, lies behind it at first, and 145 is
    // outside both.
    Object& screen = Build(R"(<ScreenRoot>
        <Panel name="window" x="300" depth="5" clip="true" width="300" height="300">
            <Object scale="100"><Model><Card height="1"/><Shadow/></Model></Object>
        </Panel>
        <Panel name="cover" x="300" depth="4"><TextureView width="240" height="400"/></Panel></ScreenRoot>)");
    Paint(*screen.GetBelow<Card>(), RED, GREEN);
    screen.Find("cover")->GetBelow<TextureView>()->SetTexture(Texture::White());
    Panel& window = *screen.Find("window")->Get<Panel>();
    Panel& cover = *screen.Find("cover")->Get<Panel>();
    auto seen = [&](float x) {
        Frame();
        return AtPixel(Take(), {x, 25});
    };
    const Color white{1, 1, 1, 1};
    EXPECT_COLOR(seen(275), RED);
    EXPECT_COLOR(seen(325), GREEN);
    EXPECT_COLOR(seen(145), BLACK) << "the camera of the world does not show it, too";
    EXPECT_LT(AtPixel(Take(), {300, -8}).g, 0.9f) << "its shadow lies in the plane of the screen";
    window.SetAlpha(0.5f);
    EXPECT_COLOR(seen(275), (Color{1, 0.5f, 0.5f}));
    window.SetAlpha(1);
    // A view 20 wide keeps 290 to 310: at 275 the cover shows again, at 295 still the figure. Then
    // the depths overtake each other, 6 over 5 and 7 over 6, and the model has to move with its
    // panel.
    window.SetViewSize({20, 300});
    EXPECT_COLOR(seen(275), white) << "clipped";
    EXPECT_COLOR(seen(295), RED);
    cover.SetDepth(6);
    EXPECT_COLOR(seen(295), white);
    window.SetDepth(7);
    EXPECT_COLOR(seen(295), RED) << "it follows its panel while it is shown";
}

TEST_F(TheStage, TheHorizonStaysInThePictureWhereverTheCameraLooks) {
    Object& camera = Build(R"(<Camera y="3"/>)");
    Build(R"(<Backdrop horizon="5"/>)");
    // The horizon is an angle above the middle of the picture, here turned into a share of half
    // its height: 0.0875 / 0.4142 = 0.21 with a field of view of 45 degrees. The same place is
    // tested for both tilts, so the backdrop has to follow the camera.
    const float at = std::tan(glm::radians(5.0f)) / std::tan(glm::radians(45 / 2.0f));
    for (float down : {0.0f, 20.0f}) {
        camera.SetRotation(Quat(glm::radians(Vec3(down, 30, 0))));
        const Image image = Take();
        const Color sky = At(image, {0, at + 0.02f}), ground = At(image, {0, at - 0.02f});
        EXPECT_GT(sky.b, sky.g) << down;
        EXPECT_GT(ground.g, ground.b) << down;
    }
}

TEST_F(TheStage, ACameraDrawsItsLayersIntoATextureOnceOrAlways) {
    Build(R"(<Camera y="0.5" z="-5" layers="All,-MiniMap"/>)");
    Object& shown = Build(R"(<Card height="1" layer="MiniMap"/>)");  // only the map sees it
    Paint(*shown.Get<Card>(), RED, GREEN);
    // Not enabled, so it takes no part in the frames and draws when Render is called. At size 0.5
    // it sees from 0 to 1 in height, just the card.
    Object& mapCamera =
        Build(R"(<Camera y="0.5" z="-5" orthographic="true" size="0.5" layers="MiniMap" enabled="false"/>)");
    Camera& camera = *mapCamera.Get<Camera>();
    camera.SetTarget(Texture::MakeTarget(64, 64));
    camera.Render();

    DrawList list;  // shows the texture, as a widget would
    list.SetMatrix(glm::mat4(1));
    list.AddPicture(camera.Target(), {{-0.5f, -0.5f}, {0.5f, 0.5f}}, {});
    Image image = Take();
    EXPECT_COLOR(At(image, {-0.3f, 0.3f}), RED);
    EXPECT_COLOR(At(image, {0.3f, 0.3f}), GREEN);

    Paint(*shown.Get<Card>(), BLUE, BLUE);
    EXPECT_COLOR(At(Take(), {-0.3f, 0.3f}), RED) << "rendered once: a picture that stays";
    // From here on the camera draws its target anew with each picture, so the blue card shows up
    // without another Render.
    camera.SetEnabled(true);
    EXPECT_COLOR(At(Take(), {-0.3f, 0.3f}), BLUE);
}

TEST_F(TheStage, APictureTakenOnceSaysWhatItStillLacks) {
    const TextureRef file = Texture::Read("red", Image{1, 1, {255, 0, 0, 255}}.Write());
    Object& shown = Build(R"(<Card height="1"/>)");
    atlas = Atlas::Make("One", {file}, {1, {{"one", 0, 0, 1, 1}}});
    shown.Get<Card>()->SetArt(atlas->Find("one"), atlas);
    Camera& camera = *Build(R"(<Camera z="-5" enabled="false"/>)").Get<Camera>();
    camera.SetTarget(Texture::MakeTarget(64, 64));

    Gpu& driver = window->GetRenderer().Driver();
    driver.takesPicturesLater = true;
    // The card's picture comes from a file and has yet to be loaded, so this first Render is
    // incomplete and says so. It also asks for the picture, without which the loop below would
    // have nothing to wait for.
    EXPECT_FALSE(camera.Render());
    while (driver.IsExpecting()) driver.TakePictures();
    EXPECT_TRUE(camera.Render());
    driver.takesPicturesLater = false;
}

TEST_F(TheStage, AllCamerasCanBeSwitchedHiddenOnesIncluded) {
    Build(R"(<Object active="false"><Camera/></Object>)");
    Build(R"(<Camera/>)");
    // The camera below the inactive object counts, too. Otherwise the loop would pass it over, and
    // it would draw again as soon as its object is shown.
    EXPECT_EQ(Camera::All().size(), 2u);
    for (Camera* camera : Camera::All()) camera->SetEnabled(false);
    EXPECT_FALSE(Camera::Seeing(Layers::DEFAULT));
}

TEST_F(TheStage, AFadeKeepsItsPaceWhileTimeStandsStill) {
    Object& object = Build(R"(<Camera background="FF0000"><add.CameraFade duration="0.5"/></Camera>)");
    auto& fade = *object.Get<CameraFade>();
    int finished = 0;
    Frame();
    // Game time stands still, so the fade has to run on the real length of a step: 0.25 of 0.5
    // seconds is half. The step of 0.3 carries it past its end, and one more shows that the
    // callback does not come twice.
    Time::SetScale(0);
    fade.FadeOut([&] { ++finished; });
    Frame(0.25f);
    EXPECT_NEAR(fade.Value(), 0.5f, 0.01f);
    EXPECT_COLOR(At(Take(), {0, 0}), (Color{0.5f, 0, 0}));
    Frame(0.3f);
    Frame();
    EXPECT_EQ(finished, 1);
    EXPECT_COLOR(At(Take(), {0, 0}), BLACK);
    Time::SetScale(1);
}

TEST_F(TheStage, AFadeCoversThePanelsTooUntilTheSceneryHasBeenDrawn) {
    Object& object = Build(R"(<Camera background="FF0000"><add.CameraFade duration="0.1"/></Camera>)");
    DrawList buttons;
    buttons.AddRect({{-1, -1}, {1, 1}}, WHITE);
    buttons.SetDepth(2);
    auto& fade = *object.Get<CameraFade>();
    Frame();
    fade.SetValue(1);
    EXPECT_COLOR(At(Take(), {0, 0}), BLACK);
    Frame();
    // Four steps of 0.05 are twice the duration of 0.1, and yet the value must stay at 1: the fade
    // waits for a picture of the scenery to be drawn. After Take the same four steps bring it to
    // 0.
    fade.FadeIn();
    for (int i = 0; i < 4; ++i) Frame(0.05f);
    EXPECT_EQ(fade.Value(), 1) << "nobody has drawn it";
    Take();
    for (int i = 0; i < 4; ++i) Frame(0.05f);
    EXPECT_EQ(fade.Value(), 0);
    EXPECT_COLOR(At(Take(), {0, 0}), WHITE);
}

TEST_F(TheStage, AParticleGroupLivesUntilItsLastSparkIsGone) {
    Object& object = Build(R"(<Particles duration="0.2" burst="3" life="0.3" vary="0" playOnShow="false">
                                <Particles duration="0.1" burst="1" life="1" vary="0" playOnShow="false"/></Particles>)");
    auto& group = *object.Get<Particles>();
    Frame();
    EXPECT_FALSE(group.IsAlive());
    group.Play();
    // At 0.9 seconds the upper group is long done, with sparks that live 0.3, but the spark of the
    // lower one lives a whole second. Three more frames make 1.2, and since IsAlive includes the
    // groups below, it turns false now.
    for (int i = 0; i < 9; ++i) Frame();
    EXPECT_TRUE(group.IsAlive()) << "the one below it still flies";
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_FALSE(group.IsAlive());

    Object& endless = Build(R"(<Particles loop="true" rate="20" life="0.3"/>)");
    for (int i = 0; i < 30; ++i) Frame();
    EXPECT_TRUE(endless.Get<Particles>()->IsPlaying());
    // Stop ends the making of new sparks and lets the rest fly on. The 0.6 seconds that follow are
    // twice their life of 0.3.
    endless.Get<Particles>()->Stop();
    for (int i = 0; i < 6; ++i) Frame();
    EXPECT_FALSE(endless.Get<Particles>()->IsAlive());
}

TEST_F(TheStage, TouchesReachTheNearestBodyUnlessAWidgetLiesAbove) {
    Build(R"(<Camera y="0.5" z="-5"/>)");
    std::vector<std::string> heard;
    auto listen = [&](Object& object, const char* name) {
        TouchArea::On(object).press.Add([&heard, name](Object&, bool down) {
            heard.push_back(name + std::string(down ? " down" : " up"));
        });
    };
    Object& near = Build(R"(<Object z="-1"><add.Collider/></Object>)");
    Object& far = Build(R"(<Object><add.Collider size="2,2,1"/></Object>)");
    listen(near, "near");
    listen(far, "far");
    auto touch = [&] {
        using Kind = InputEvent::Kind;
        // Press and release get a frame each, so both are handled in turn. exchange hands out what
        // was heard and leaves the list empty for the next touch.
        for (Kind kind : {Kind::Press, Kind::Release}) {
            Input::Push({.kind = kind, .place = {0, 0}});
            Frame();
        }
        return std::exchange(heard, {});
    };
    EXPECT_THAT(touch(), testing::ElementsAre("near down", "near up"));
    // The front of the body is hit, not its centre: with a depth of 1 around z -1 it begins at
    // -1.5.
    EXPECT_NEAR(Collider::TouchedPoint().z, -1.5f, 1e-4f);
    near.Get<Collider>()->SetEnabled(false);
    EXPECT_THAT(touch(), testing::ElementsAre("far down", "far up"));
    // A newer camera lies above, and its picture hides all that the older one sees.
    Object& newer = Build(R"(<Camera z="-10" y="50" background="000000"/>)");
    EXPECT_THAT(touch(), testing::IsEmpty());
    newer.SetActive(false);
    // The scale is 1 / 360, so 200 pixels become about 0.56 units around the middle of the
    // picture. Nobody listens to this area, and still it keeps the touch from the body behind it.
    Object& panel = Build(R"(<Panel scale="0.00277778"><TouchArea width="200" height="200"/></Panel>)");
    Frame();
    EXPECT_THAT(touch(), testing::IsEmpty());
    panel.SetActive(false);
    EXPECT_THAT(touch(), testing::ElementsAre("far down", "far up"));
}

TEST(Choreographies, OfTheContentReleaseWhatBattlesWaitFor) {
    LoadedBundles::Add("stage/moves", Bundle::Open(BUILD_DIR "/content/server/Android/stage/moves"));
    // Lists the numbers of the Action events that come before the end of a state. An unknown name,
    // state or move gives an empty list, which the expectations below do not accept.
    auto releases = [](const char* name, const std::string& state) {
        const auto moves = Choreography::Named(name);
        const AnimationState* found = moves ? moves->Find(state) : nullptr;
        std::vector<int> numbers;
        if (!found || !moves->MoveFor(state)) return numbers;
        for (const AnimationEvent& event : found->events)
            if (event.name == "Action" && event.time < found->length) numbers.push_back(event.number);
        return numbers;
    };
    for (const char* creature : {"creature", "flyer"})
        for (const char* state : {"attack", "skill01", "skill02"})
            EXPECT_THAT(releases(creature, state), testing::ElementsAre(0)) << creature << ' ' << state;
    for (const char* weapon : {"sword", "staff", "bow"})
        for (size_t number = 0; number < 5; ++number) {
            // The brackets join the number to a std::string first, since two plain literals cannot
            // be added. The number of releases is one more than the number in the name:
            // sword_attack_02 has three.
            const std::string state = weapon + ("_attack_0" + std::to_string(number));
            EXPECT_EQ(releases("summoner", state).size(), number + 1) << state;
        }
    LoadedBundles::Remove("stage/moves");

    std::string error;
    // A move that does not exist makes the whole text fail, and the message has to name it.
    EXPECT_FALSE(Choreography::Read(R"({"moves": [{"state": "idle", "move": "Fly to the moon"}]})", &error));
    EXPECT_THAT(error, testing::HasSubstr("Fly to the moon"));
}

TEST_F(TheStage, WhoeverCheersAfterAWalkRisesAsSoftlyAsAJumpDoes) {
    constexpr float FRAME = 1 / 60.0f, MOST = 0.05f;  // of the figure's height
    const auto moves = Choreography::Read(R"({
        "states": [{"name": "idle"}, {"name": "run", "length": 1, "loop": true},
                   {"name": "win", "length": 1, "loop": true}],
        "moves": [{"state": "run", "move": "Hop"}, {"state": "win", "move": "Cheer"}]})");
    for (int figure = 0; figure < 8; ++figure) {  // each begins at another point of its joy
        Model& model = *Build(R"(<Model><Card height="1"/></Model>)").Get<Model>();
        model.SetMoves(moves);
        float before = 0;
        for (int i = 0; i < 40; ++i) {
            // Play is called in every frame with the same name and must not start the state
            // afresh. After 20 frames run gives way to win, and the lift may not jump there: 0.05
            // a frame allows three heights a second.
            model.GetAnimator()->Play(i < 20 ? "run" : "win");
            Frame(FRAME);
            const float lift = model.GetPose().offset.y;
            EXPECT_LT(std::abs(lift - before), MOST) << "figure " << figure << ", frame " << i;
            before = lift;
        }
    }
}

TEST_F(TheStage, WhoeverRunsGoesOnWhileABlowIsFelt) {
    const auto moves = Choreography::Read(R"({
        "states": [{"name": "idle"}, {"name": "run", "length": 1, "loop": true}],
        "moves": [{"state": "run", "move": "Hop"}]})");
    // One row for a run left alone, one for a run with a standstill of 0.1 seconds, six frames,
    // from frame 10 on. They can be compared frame by frame because both figures begin their hop
    // alike.
    std::vector<float> lifts[2];
    for (const bool isFelt : {false, true}) {
        Model& model = *Build(R"(<Model><Card height="1"/></Model>)").Get<Model>();
        model.SetMoves(moves);
        model.GetAnimator()->Play("run");
        for (int i = 0; i < 40; ++i) {
            if (isFelt && i == 10) Standstill::Begin(0.1f);
            Frame(1 / 60.0f);
            lifts[isFelt].push_back(model.GetPose().offset.y);
        }
    }
    EXPECT_THAT(lifts[1], testing::Pointwise(testing::FloatNear(0.001f), lifts[0]));
}

TEST_F(TheStage, RunsWithoutAPicture) {
    // The sample scene with its fight, as a headless program has it.
    window.reset();
    const std::vector<std::string> BUNDLES = {"stage/moves", "atlas/creatures", "atlas/stage", "stage/sample",
                                              "pets/100122", "pets/101012",     "pets/106021", "pets/100133",
                                              "pets/112011", "pets/102012",     "pets/112021"};
    for (const std::string& name : BUNDLES)
        LoadedBundles::Add(name, Bundle::Open(BUILD_DIR "/content/server/Android/" + name));
    TemplateRef sample = LoadedBundles::FindTemplate("SampleStage");
    ASSERT_TRUE(sample);
    Object::Instantiate(*sample);
    std::set<std::string> states;
    // Ten seconds of the scene. The figures are looked up again in each frame, as a fight may add
    // or remove some.
    for (int i = 0; i < 200; ++i) {
        Frame(0.05f);
        for (const Model* model : world.FindAll<Model>()) states.insert(model->GetAnimator()->Current());
    }
    EXPECT_THAT(states, testing::IsSupersetOf({"idle", "run", "attack", "damage"}));
    for (const std::string& name : BUNDLES) LoadedBundles::Remove(name);
    // Brings back the window that was given up at the beginning.
    SetUpWindow();
}
