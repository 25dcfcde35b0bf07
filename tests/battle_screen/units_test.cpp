/*
 * Plays battles in simulated time and checks what a player would see: texts over heads, units
 * falling and arriving, the summoner's looks, capture and the result panel. Stage holds the
 * stepped world; a test makes layouts in it or lets BattleRunner open a seeded battle, lets time
 * pass and then reads the objects found there. Time moves only when a test runs or steps the
 * stage, so a check directly after a call sees the effect of that call alone.
 */
#include <gmock/gmock.h>

#include <vector>

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "battle/around/battle_reward.h"
#include "battle/around/zone_manager.h"
#include "battle/effects/shows/sci_fi_flare.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/gpu.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/draw/screen.h"
#include "engine/scene/stepped_world.h"
#include "engine/scene/world.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/anchor.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/animation.h"
#include "screens/battlescene/capture/battle_food_item.h"
#include "screens/battlescene/end/battle_level_up_popup.h"
#include "screens/battlescene/end/battle_result_panel.h"
#include "screens/battlescene/end/pet_exp_item.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "screens/battlescene/units/battle_hud.h"
#include "tests/battle/changed.h"
#include "ui/notices/line_text.h"

namespace {

struct Stage : SteppedWorld {
    Stage() {
        // User data outlives a stage, so it is emptied before the content is loaded. A test that
        // needs items or pets must add them after making its stage.
        Data::UserData::Delete();
        BattleTrial::Load(BUILD_DIR "/content/server/Android");
    }
    // Hides the base method to fix the step at 0.02 s: Run(0.02) is a single step and Run(0.1) is
    // five.
    void Run(double seconds) { SteppedWorld::Run(seconds, 0.02); }
    template <class T>
    T& Make(const char* layout, Object* parent = nullptr) {
        return *Object::Instantiate(*LoadedBundles::FindTemplate(layout), parent).Get<T>();
    }
    // What is placed in layout pixels.
    Object& MakeScreen() {
        Object& screen = Object::Make("Screen");
        // Below this scale children are placed in layout pixels, but Place() answers in world
        // units, which is why limits in the tests are multiplied by UNITS_PER_PIXEL.
        screen.SetScale(Vec3(Screen::UNITS_PER_PIXEL));
        return screen;
    }
};

// All that is written on them, such as the heads of those who fight, from the first one on.
template <class Plate>
std::vector<std::string> Written(const std::vector<Plate*>& plates) {
    // The order is that of the plates, then of the labels below each, and the tests compare it
    // exactly. A plate without labels adds nothing.
    std::vector<std::string> texts;
    for (const Plate* plate : plates)
        for (const Label* label : plate->Owner().template GetAllBelow<Label>())
            texts.push_back(label->Text());
    return texts;
}

Rect PlaceOfHead(BattleHud& head) {
    return head.Owner().GetBelow<BattleHudSub>()->Place();
}

}  // namespace

TEST(TextsOverHeads, AreAllNumbersAndTwoNamesASide) {
    using Texts = std::vector<std::string>;
    using enum BattleColor;
    Stage stage;
    std::vector<BattleHud*> heads;
    Object& screen = stage.MakeScreen();
    for (int i = 0; i < 4; ++i) {
        heads.push_back(&stage.Make<BattleHud>("BattleHud", &screen));
        heads.back()->Init(Object::Make("Head"), Object::Make("Foot"),
                           i < 3 ? Data::ControlType::Player : Data::ControlType::Enemy);
        heads.back()->Owner().SetPosition({200 * i, 0, 0});  // further apart than names are wide
    }
    const auto seenAfter = [&](double seconds) {
        stage.Run(seconds);
        return Written(heads);
    };

    heads[0]->Add("Bite", SKILL, 0);
    EXPECT_EQ(seenAfter(0.1), Texts{"Bite"});
    heads[0]->Add("Slow", DEBUFF, 0);
    // The word and the number come as two lines of one text. The number gets its separator and its
    // label is found first, hence 1,284 before the word.
    heads[0]->Add("치명타\n1284", CRITICAL, 0);
    // Due 0.3 s from now, which is at 0.4 s of the test. The critical hit, added at 0.1 s, is
    // still there at 0.6 s and gone at 1.2 s; this one is still there at 1.2 s and gone at 1.6 s,
    // when the waiting name gets its turn.
    heads[0]->Add("31", DAMAGE, 0.3f);
    EXPECT_EQ(seenAfter(0.1), (Texts{"1,284", "치명타"})) << "a number replaces a name";
    EXPECT_EQ(seenAfter(0.4), (Texts{"1,284", "치명타", "31"})) << "and leaves the others their time";
    const auto numbers = heads[0]->Owner().GetAllBelow<BattleHudSub>();
    EXPECT_GE(numbers[0]->Place().min.y, numbers[1]->Place().max.y) << "the golden one stands above";
    EXPECT_EQ(seenAfter(0.6), Texts{"31"});
    EXPECT_EQ(seenAfter(0.4), Texts{"Slow"}) << "names wait for numbers";
    EXPECT_EQ(seenAfter(1), Texts{});

    for (BattleHud* head : heads) head->Add("Attack up", BUFF, 0);
    EXPECT_EQ(seenAfter(0.1), Texts{"Attack up"}) << "once, whoever has it";
    EXPECT_EQ(seenAfter(1), Texts{});
    // C is the third name on the player's side at this moment and is dropped, while D has the
    // enemy's side to itself. The empty result a second later shows that C was not merely kept
    // waiting.
    for (const auto& [head, name] : {std::pair{0, "A"}, {1, "B"}, {2, "C"}, {3, "D"}})
        heads[static_cast<size_t>(head)]->Add(name, BUFF, 0);
    EXPECT_EQ(seenAfter(0.1), (Texts{"A", "B", "D"}));
    EXPECT_EQ(seenAfter(1), Texts{}) << "late names are not told any more";

    heads[1]->Owner().SetPosition(heads[0]->Owner().Position() + Vec3(50, 0, 0));
    for (int head : {0, 1}) heads[static_cast<size_t>(head)]->Add("1284", DAMAGE, 0);
    stage.Run(0.3);
    EXPECT_TRUE(PlaceOfHead(*heads[0]).Within(PlaceOfHead(*heads[1])).IsEmpty()) << "numbers of neighbours";
    stage.Run(1);
    // Not overlapping is too little here: 596 and 570 side by side could be taken for 596570.
    // Either more than 30 pixels lie between them or the right one stands wholly above the left.
    heads[1]->Owner().SetPosition(heads[0]->Owner().Position() + Vec3(80, 0, 0));
    heads[0]->Add("596", DAMAGE, 0);
    heads[1]->Add("570", DAMAGE, 0);
    stage.Run(0.3);
    const Rect left = PlaceOfHead(*heads[0]), right = PlaceOfHead(*heads[1]);
    EXPECT_TRUE(right.min.x - left.max.x > 30 * Screen::UNITS_PER_PIXEL || right.min.y > left.max.y)
        << "they do not read as one";
    stage.Run(1);

    for (const char* each : {"MISS", "188", "MISS"}) heads[2]->Add(each, each[0] == 'M' ? MISS : DAMAGE, 0);
    EXPECT_EQ(seenAfter(0.1), (Texts{"MISS", "188"})) << "one word for all that missed";
    stage.Run(1);

    heads[2]->Add("1642", BUFF, 0);
    EXPECT_EQ(seenAfter(0.1), Texts{"+1,642"}) << "mana that comes is no damage";
    stage.Run(1);

    // The number is still shown after Leave(), but the name that would have to wait for it is
    // given up.
    heads[3]->Add("5", HEAL, 0);
    heads[3]->Add("Wound", DEBUFF, 0);
    heads[3]->Leave();
    EXPECT_EQ(seenAfter(0.5), Texts{"+5"}) << "the last words of somebody who has gone";
    // Taken while the head still exists. By 1.2 s after Leave() the head is gone, and heads[3]
    // must not be used from then on.
    const Ref<BattleHud> last(heads[3]);
    stage.Run(0.7);
    EXPECT_FALSE(last);
}

// A golden number makes room for others only as far as the panels above leave any.
TEST(TextsOverHeads, StayBelowThePanels) {
    Stage stage;
    auto& head = stage.Make<BattleHud>("BattleHud", &stage.MakeScreen());
    head.Init(Object::Make("Head"), Object::Make("Foot"), Data::ControlType::Player);
    head.Owner().SetPosition({0, 200, 0});
    head.Add("치명타\n1284", BattleColor::CRITICAL, 0);
    stage.Run(0.1);
    head.Add("31", BattleColor::DAMAGE, 0);
    stage.Run(0.3);
    const auto texts = head.Owner().GetAllBelow<BattleHudSub>();
    ASSERT_EQ(texts.size(), 2u);
    // Layout pixels to keep free under the upper edge. Both texts have to end below that line and
    // still not cover each other, even when the golden one has no room left to rise.
    constexpr float PANELS = 84;
    for (const BattleHudSub* text : texts)
        EXPECT_LE(text->Place().max.y, Screen::World().max.y - PANELS * Screen::UNITS_PER_PIXEL + 1e-3f);
    EXPECT_TRUE(texts[0]->Place().Within(texts[1]->Place()).IsEmpty());
}

// Also while units run, the camera moves and many are struck at once.
TEST(TextsOverHeads, NeverReadAsAnotherNumber) {
    // Layout pixels: less between two, or between two that have a sign, and so much of one line.
    constexpr float DIGIT = 24, SIGN = 10, LINE = 15;
    Stage stage;
    BattleRunner::Open({.battle = 21030, .seed = 2});
    int numbers = 0;
    for (int i = 0; i < 3000; ++i) {
        stage.StepOnce(1 / 30.0);
        if (BattleMgrBase::Instance && BattleMgrBase::Instance->IsOver()) break;
        std::vector<const BattleHudSub*> seen;
        for (const BattleHudSub* text : World::Current().FindAll<BattleHudSub>()) {
            if (!text->IsSeen() || text->IsName()) continue;
            const Rect place = text->Place();
            for (const BattleHudSub* each : seen) {
                const Rect other = each->Place();
                // On each axis a positive value is the gap and a negative one the overlap. Places
                // from 0 to 40 and from 50 to 90 pixels give 50 - 40 = 10, too little for two
                // damages but enough for two gains. It fails only if they also share more than 15
                // pixels of height.
                const Vec2 apart = glm::max(place.min, other.min) - glm::min(place.max, other.max);
                const float least = text->IsGain() && each->IsGain() ? SIGN : DIGIT;
                ASSERT_FALSE(apart.x < least * Screen::UNITS_PER_PIXEL &&
                             apart.y < -LINE * Screen::UNITS_PER_PIXEL)
                    << "frame " << i;
            }
            seen.push_back(text);
            // Counts a number again in each frame that shows it; the sum proves that the loop had
            // something to compare.
            ++numbers;
        }
    }
    EXPECT_GT(numbers, 100);
}

// Else the next ones would rise through them.
TEST(WhoIsBeaten, FallsBeforeTheTurnEnds) {
    Stage stage;
    BattleRunner::Open({.battle = 11030, .seed = 7});
    int falling = 0;
    for (int i = 0; i < 3000 && falling == 0; ++i) {
        stage.Run(0.02);
        if (!BattleMgrBase::Instance) continue;
        BattleMgrBase::Instance->Side(Data::ControlType::Enemy).ForEach([&](const TargetBase& unit) {
            const Animator* body = unit.Model().GetAnimator();
            // The moment looked for lies between the blow and the end of the turn: no health left,
            // IsDead() still false, and the body already falling. The animator is asked last, so
            // only for a unit without health.
            falling += !unit.IsDead() && unit.GetState().NOW_HP <= 0 && body->IsPlaying("die");
        });
    }
    EXPECT_GT(falling, 0);
}

TEST(WhoIsBeaten, HasGoneWhenTheNextOnesAreSeen) {
    Stage stage;
    BattleRunner::Open({.battle = 11030, .seed = 7});
    // A body that has faded to alpha 0 may still be playing its animation and does not count as
    // seen. Models without an animator are passed over.
    const auto isSeen = [](const char* state) {
        return std::ranges::any_of(World::Current().FindAll<UnitModel>(), [state](const UnitModel* body) {
            const Animator* moves = body->GetAnimator();
            return moves && moves->IsPlaying(state) && body->Owner().GetBelow<Model>(true)->GetColor().a > 0;
        });
    };
    int coming = 0;
    // Stays set once a fall was seen. An arrival before that proves nothing, because nobody had to
    // be gone for it.
    bool hasFallen = false;
    for (int i = 0; i < 3000 && coming < 20; ++i) {
        stage.Run(0.02);
        hasFallen |= isSeen("die");
        if (!hasFallen || !isSeen("appear")) continue;
        ++coming;
        ASSERT_FALSE(isSeen("die")) << "frame " << i;
        std::vector<BattleHud*> heads = World::Current().FindAll<BattleHud>();
        std::erase_if(heads, [](const BattleHud* head) { return !head->IsLeaving(); });
        ASSERT_TRUE(Written(heads).empty()) << "frame " << i;
    }
    EXPECT_GT(coming, 0);
}

TEST(Summoner, LooksAsItsNumbersSay) {
    Stage stage;
    auto& summoner = stage.Make<SummonerAppearance>("Male");
    stage.Run(0.02);
    // Skin and hair count from 0 and the objects from 1, so skin 1 is MaleCostume2 and hair 2 is
    // Hair3. Numbers outside go to the nearest end: skin 9 gives costume 3, hair 99 gives Hair3,
    // hair -3 gives Hair1. The first row names no weapon and gets the sword.
    const struct {
        SummonerLook look;
        const char *costume, *hair, *weapon;
    } cases[] = {{{.skin = 1, .hairType = 2}, "MaleCostume2", "Hair3", "Sword/30101001"},
                 {{.skin = 9, .hairType = 99, .weapon = 30201001}, "MaleCostume3", "Hair3", "Staff/30201001"},
                 {{.skin = 0, .hairType = -3, .weapon = 30301001}, "MaleCostume1", "Hair1", "Bow/30301001"}};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.costume);
        summoner.ChangeSkin(row.look);
        stage.Run(0.04);
        const Object* costume = summoner.Owner().Find(row.costume);
        ASSERT_TRUE(costume);
        EXPECT_TRUE(costume->Find(row.weapon));
        for (const char* hair : {"Hair1", "Hair2", "Hair3"})
            EXPECT_EQ(costume->Find(hair)->ActiveSelf(), std::string_view(hair) == row.hair) << hair;
    }
}

// The portrait is taken when the look is complete.
TEST(Summoner, IsCompleteWithoutAWeaponThatIsNowhere) {
    Stage stage;
    const Changed<JsonData::EquipItems> nowhere(&StaticTables::_EquipItems,
                                                [](auto& all) { all.equip_items[1].m_strIcon = "Nowhere"; });
    BattleColors::hairColor = {Color(1, 0, 0), Color(0, 0, 1)};
    auto& summoner = stage.Make<SummonerAppearance>("Male");
    stage.Run(0.02);
    // Colour 99 is beyond the two given above and falls back to the last, so the hair must turn
    // out blue.
    summoner.ChangeSkin({.hairColor = 99, .weapon = 1});
    const auto* skin = summoner.Owner().GetBelow<SummonerSkin>();
    EXPECT_FALSE(skin->isChanged) << "it may still come";
    // The wait for the weapon has an end: within these 60 s the look is declared complete, so
    // whoever waits for isChanged can go on.
    stage.Run(60);
    EXPECT_TRUE(skin->isChanged);
    EXPECT_EQ(skin->Owner().Find("Hair1")->Get<Card>()->GetColor(), Color(0, 0, 1));
}

TEST(Capture, TakesOneOrderInATurn) {
    Stage stage;
    BattleRunner::Open({.battle = 11011, .seed = 3});
    auto battle = [] { return BattleMgrBase::Instance; };
    for (int i = 0; i < 600 && (!battle() || battle()->GetGameState() != GameState::Capture); ++i)
        stage.Run(0.5);
    ASSERT_EQ(battle()->GetGameState(), GameState::Capture);
    stage.Run(2);
    const auto dish =
        FindRow(DataManager::Instance()._CookItemTable, &JsonData::CookItemTable::cookitemtable, 10110001);
    // Both orders are given with no step between them. The first is kept, and the second must not
    // turn the feeding into a catch.
    battle()->GiveFood(dish);
    battle()->SummonerCapture();
    EXPECT_EQ(battle()->GetPlayerMgr(Data::ControlType::Player)->_Summoner->_ActionType, TurnType::GiveFood);
}

TEST(Capture, DishesAreOnTheShelfWhenItComesAndOneIsAskedFor) {
    // Made before the stage and so destroyed after it: the driver still exists while the world is
    // taken down.
    Renderer renderer(Gpu::MakeBlind());
    Gpu& driver = renderer.Driver();
    Stage stage;
    BattleRunner::Open({.battle = 11011, .seed = 3});
    StackItem bread;
    bread.idx = bread.cnt = bread.status = 1;
    bread.sidx = 10110003;
    Data::UserData::Instance().UpdateStackItemData({bread}, false);
    const auto touch = [&](Object& object) {
        TouchArea::On(object).click(object);
        stage.Run(0.5);
    };
    driver.takesPicturesLater = true;  // as where a game is played
    stage.Run(1);
    BattleMgrBase::Instance->BattleEnd(true);
    stage.Run(5);
    // Draws until the driver expects no more pictures, then clears the counts, so that what is
    // counted afterwards belongs to the opening of the shelf.
    for (renderer.Draw(); driver.IsExpecting(); renderer.Draw()) driver.TakePictures();
    driver.counts = {};
    Object& shelf = *World::Current().FindObject("FeedButton");
    // Clicked without the touch helper, since that lets half a second pass and the dish has to be
    // fully visible after a single step.
    TouchArea::On(shelf).click(shelf);
    stage.Run(0.02);
    EXPECT_EQ(World::Current().Find<BattleFoodItem>()->Owner().Get<Widget>()->Alpha(), 1)
        << "as soon as it can be fed";
    renderer.Draw();
    EXPECT_GT(driver.counts.calls, 0);
    EXPECT_EQ(driver.counts.awaited, 0);

    Object &feed = *World::Current().FindObject("FeedOk"),
           &dish = World::Current().Find<BattleFoodItem>()->Owner();
    EXPECT_EQ(feed.Get<Sprite>()->SpriteName(), "button_gold") << "a dish is proposed";
    touch(dish);  // agrees
    // Touching the chosen dish again takes the choice back. The button then looks off but still
    // answers a touch, with a notice that asks for a dish.
    touch(dish);
    EXPECT_EQ(feed.Get<Sprite>()->SpriteName(), "button_off");
    touch(feed);
    EXPECT_THAT(Written(World::Current().FindAll<LineText>()),
                testing::Contains(DisplayText("줄 요리를 골라 주세요.")));
}

// The camera leaves the places that they belong to.
TEST(Capture, BeginsWithoutTheTextsOfTheFight) {
    Stage stage;
    BattleRunner::Open({.battle = 11011, .seed = 3});
    stage.Run(3);
    const std::vector<BattleHud*> heads = World::Current().FindAll<BattleHud>();
    for (BattleHud* head : heads) {
        // One number is seen at once, the other is due 0.2 s after the fight has ended. Both have
        // to go, the one in sight and the one still waiting.
        head->Add("1284", BattleColor::DAMAGE, 0);
        head->Add("31", BattleColor::DAMAGE, 0.3f);
    }
    stage.Run(0.1);
    EXPECT_EQ(Written(heads).size(), heads.size());
    BattleMgrBase::Instance->BattleEnd(true);
    for (int moment = 0; moment < 10; ++moment) {
        stage.Run(0.2);
        EXPECT_EQ(Written(World::Current().FindAll<BattleHud>()), std::vector<std::string>());
    }
}

// On a field the next battle takes place in the same scene.
TEST(Capture, AfterItTheWholeBoardIsSeenAgain) {
    Stage stage;
    BattleRunner::Open({.battle = 11011, .seed = 3});
    const auto place = [] { return BattleCamera::current->Owner().WorldPosition(); };
    stage.Run(1);  // soon it comes nearer
    const Vec3 before = place();
    BattleMgrBase::Instance->BattleEnd(true);
    ASSERT_EQ(BattleMgrBase::Instance->GetGameState(), GameState::Capture);
    stage.Run(1);
    EXPECT_GT(glm::distance(place(), before), 5);
    BattleMgrBase::Instance->RestartBattle();
    stage.Run(1);
    EXPECT_LT(glm::distance(place(), before), 0.01f);
}

// Five seconds after the result is known, however long a catch was celebrated, and however fast it was
// fought. Whoever has grown is seen in the first half, what was won in the second.
TEST(Capture, ItsJoyDelaysNobodyWhoWalksByItself) {
    struct Field : FieldScreen {
        Field() { current = this; }
        ~Field() override { current = nullptr; }
        void ActiveField() override { isBack = true; }
        bool isBack = false;
    };
    const struct {
        float waited, speed;
    } cases[] = {{0, 1}, {2, 1}, {0, 2}};
    // The 5 s include what was waited already, and each half is checked 0.2 s before and after its
    // end. Waited 0: open at 2.3 s, closed at 2.7 s, not back at 4.8 s, back at 5.2 s. Waited 2:
    // 1.3, 1.7, 2.8 and 3.2 s. Speed 2 must keep the times of speed 1.
    for (const auto& [waited, speed] : cases) {
        SCOPED_TRACE(testing::Message() << waited << " s, speed " << speed);
        Stage stage;
        Field field;
        BattleTrial::MakePlayer(1);
        comingBattle.battleMode = BattleMode::Capture;
        ZoneManager::Instance().isAuto = true;
        BattleReward reward;
        reward.pets.push_back({.pet = Data::UserData::Instance()._PetList.begin()->second,
                               .info = {.curLevel = 1, .nowLevel = 2, .nLevelUpCount = 1}});
        auto& result = stage.Make<BattleUI::BattleResultPanel>("BattleResult");
        Time::SetScale(speed);
        result.Open(&reward, waited);
        const auto* grown = result.Owner().GetBelow<BattleUI::BattleLevelUpPopup>();
        stage.Run((5 - waited) / 2 - 0.2);
        EXPECT_TRUE(grown->IsOpen());
        stage.Run(0.4);
        EXPECT_FALSE(grown->IsOpen());
        stage.Run((5 - waited) / 2 - 0.4);
        EXPECT_FALSE(field.isBack);
        stage.Run(0.4);
        EXPECT_TRUE(field.isBack);
        // Scale and walking outlive the stage, so the next round or test would inherit them.
        Time::SetScale(1);
        ZoneManager::Instance().isAuto = false;
    }
}

TEST(Victory, ShowsAllOfTheExperienceOnANarrowScreen) {
    Stage stage;
    Screen::SetSize(960, 720);
    Object& sheet = stage.MakeScreen();
    sheet.Add<Fit>();
    auto& row = stage.Make<BattleUI::PetExpItem>("ExpRow", &sheet);
    Data::UserData::Instance().summonerData->maxLevel = 99;
    row.SetExpInfo({.info = {.nGetExp = 12345, .curLevel = 66}});
    const auto labels = row.Owner().GetAllBelow<Label>();
    const auto gained = std::ranges::find(labels, "+12,345", &Label::Text);
    ASSERT_NE(gained, labels.end());
    EXPECT_LE((*gained)->WholeWidth(), (*gained)->GivenWidth());
    Screen::SetSize(1280, 720);
}

TEST(Flare, HalvesThePictureUntilNothingIsLeft) {
    using Widths = std::vector<int>;
    // A level is added as long as the width before it is above 16, with halves rounded down. So 34
    // gives 17, and 17 gives 8, where it stops; 16 gives nothing, although its half would be 8
    // too. From 1920 the last step is 30 to 15.
    EXPECT_EQ(SciFiFlare::Levels(1920), (Widths{960, 480, 240, 120, 60, 30, 15}));
    EXPECT_EQ(SciFiFlare::Levels(34), (Widths{17, 8}));
    EXPECT_EQ(SciFiFlare::Levels(17), Widths{8});
    EXPECT_EQ(SciFiFlare::Levels(16), Widths());
}
