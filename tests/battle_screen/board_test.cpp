/*
 * Runs real battles in a stepped world and measures what is seen on the screen: whether panels,
 * life strips and figures cover one another, and where the camera goes when the line-up, the open
 * panel or the screen's shape changes. Places in the world are projected through the camera into
 * layout pixels and gathered as named rectangles, which ExpectApart compares pair by pair. The
 * tests share one order: open a battle, set line-up, view and panels, let time run until the
 * picture is settled, then measure. Measuring earlier would catch widgets and camera on their way.
 */
#include <gtest/gtest.h>

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "engine/draw/screen.h"
#include "engine/scene/stepped_world.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/hud/course/deal_meter.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "screens/battlescene/units/pet_status_widget.h"
#include "ui/pieces/values/gauge_bar.h"

namespace {

struct Part {
    std::string name;
    Rect place;  // layout pixels around the middle of the screen
};
using Parts = std::vector<Part>;

// Both corners are divided by the size of a pixel in world units, so all later comparisons can be
// made in layout pixels.
Rect Pixels(const Rect& world) {
    return {world.min / Screen::UNITS_PER_PIXEL, world.max / Screen::UNITS_PER_PIXEL};
}

// All that lies on a panel, or below an object without a picture of its own.
Rect PlaceOf(const Object& object) {
    if (const auto* panel = object.Get<Sprite>())
        return Pixels(Placed(Affine::Of(object.WorldMatrix()), panel->LocalRect()));
    // Starts inside out, so that the first child sets all four sides. If no child is shown it
    // stays that way, with a negative size.
    Rect all{Vec2(1e6f), Vec2(-1e6f)};
    for (const Object* child : object.Children()) {
        // Hidden children take up no room on the screen and would only make the rectangle too
        // large.
        if (!child->IsShown()) continue;
        const Rect place = Pixels(Placed(Affine::Of(child->WorldMatrix()), WidgetBounds(*child)));
        all = {glm::min(all.min, place.min), glm::max(all.max, place.max)};
    }
    return all;
}

Parts Panels() {
    Parts panels;
    // A panel that is missing or hidden is left out without complaint, since which ones are shown
    // depends on the battle and on what is open. The caller has to check that enough were found.
    for (const char* name : {"SummonerStatus", "StageInfo", "BossStatus", "Tools", "BookButton", "Switches",
                             "FocusButton", "SummonButton", "SkillButton", "SummonPanel", "TurnPlate"})
        if (const Object* panel = World::Current().FindObject(name); panel && panel->IsShown())
            panels.push_back({name, PlaceOf(*panel)});
    return panels;
}

Parts Strips() {
    Parts strips;
    // Measures the gauges of a strip and not the whole widget, so signs of conditions beside or
    // above them do not count.
    for (const PetStatusWidget* strip : World::Current().FindAll<PetStatusWidget>())
        strips.push_back({"strip " + std::to_string(strips.size()), PlaceOf(*strip->Owner().Find("Gauges"))});
    return strips;
}

// Who stands on a place and what rises above: all of them as large as they can be.
struct Crowd {
    Parts figures, faces, shelves;

    // Turns a place on the ground into three rectangles on the screen: the whole figure, the part
    // that must stay visible and the room above it for texts. `growth` scales the figure as the
    // camera's framing or the unit's model does.
    void Add(const std::string& name, const Vec3& place, const BattlePlaces::Room& room, float growth = 1) {
        constexpr float SHELF = 54;
        const Vec2 size = room.figure * growth;
        const Camera& camera = *Camera::Seeing(0);
        const Eye eye = camera.GetEye();
        Vec2 low(0), high(0);
        // The corners are moved along the eye's own right and up, so the figure is measured as a
        // flat picture that faces the camera. The place itself is the middle of its lower edge.
        camera.ToScreen(place - eye.right * (size.x / 2), low);
        camera.ToScreen(place + eye.right * (size.x / 2) + eye.up * size.y, high);
        const Rect figure = Pixels({low, high});
        figures.push_back({name, figure});
        // Without feet and the tips of ears; high ones have it in their upper half.
        const Vec2 seen = figure.Size();
        // For a pet seen 100 wide and 200 high, the face goes from 8 to 92 across and from 50 to
        // 184 upwards. A figure higher than a pet starts at 100 instead.
        const float feet = room.figure.y > BattlePlaces::PET.figure.y ? 0.5f : 0.25f;
        faces.push_back({"the face of " + name,
                         {figure.min + seen * Vec2(0.08f, feet), figure.max - seen * Vec2(0.08f)}});
        // As wide as the figure, from its top to 54 pixels above.
        shelves.push_back(
            {"the text above " + name, {{figure.min.x, figure.max.y}, figure.max + Vec2(0, SHELF)}});
    }
};

// All 24 places with whoever they are made for.
Crowd EverybodyThere(bool isBoss) {
    const BattlePlaces places = BattleScreen::current->Places();
    Crowd crowd;
    for (size_t i = 0; i < places.player.size(); ++i) {
        const std::string name = std::to_string(i);
        // The same index is the summoner's cell on the player's side and the boss's cell on the
        // enemy's. Both are moved nearer than the place itself.
        const bool isHigh = i == MapData::summonerTileNum;
        if (isHigh)
            crowd.Add("the summoner", places.player[i] + BattlePlaces::NEARER, BattlePlaces::SUMMONER);
        else
            crowd.Add("the player's " + name, places.player[i], BattlePlaces::PET);
        if (isHigh && isBoss)
            crowd.Add("the boss", places.enemy[i] + BattlePlaces::NEARER, BattlePlaces::BOSS);
        else if (!isBoss || i != MapData::summonerTileNum - 1)  // nobody stands behind a boss
            crowd.Add("the enemy's " + name, places.enemy[i], BattlePlaces::PET);
    }
    return crowd;
}

// Those who have come to fight.
Crowd Fighters() {
    Crowd crowd;
    for (const Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
        for (const BoardCell& cell : BattleMgrBase::Instance->Side(side).cells) {
            // An empty cell has no unit and adds nothing, so the number of figures is the number
            // of units present.
            const TargetBase* unit = cell.unit.get();
            if (!unit) continue;
            // The cast gives null for a unit whose state is not that of a pet, and such a unit
            // gets the summoner's room.
            const auto* pet = dynamic_cast<const PetData*>(&unit->GetState());
            crowd.Add((side == Data::ControlType::Player ? "the player's " : "the enemy's ") +
                          std::to_string(cell.number),
                      unit->_BasePos, pet ? BattlePlaces::RoomOf(*pet) : BattlePlaces::SUMMONER,
                      unit->Model().Growth());
        }
    return crowd;
}

// Whoever may come to the player's side.
Parts Awaited() {
    Crowd crowd;
    // Free cells have no model to ask for its growth, so the growth of the camera's present
    // framing is used. It has to be called after the panel is open and the camera has settled.
    for (const BoardCell& cell : BattleMgrBase::Instance->Side(Data::ControlType::Player).cells)
        if (!cell.unit)
            crowd.Add("who comes to " + std::to_string(cell.number), cell.position, BattlePlaces::PET,
                      BattleCamera::current->GetFraming().growth);
    return crowd.figures;
}

// Where all places are seen, in layout pixels.
std::vector<Vec2> PlacesSeen() {
    // Player first, then enemy, each in the order of the cells. Moved pairs two such lists by
    // index and relies on that.
    const BattlePlaces places = BattleScreen::current->Places();
    std::vector<Vec2> seen;
    for (const auto* side : {&places.player, &places.enemy})
        for (const Vec3& place : *side) {
            // The new element is filled in world units by ToScreen and converted in the next step.
            Camera::Seeing(0)->ToScreen(place, seen.emplace_back(0));
            seen.back() /= Screen::UNITS_PER_PIXEL;
        }
    return seen;
}

// How far the places have moved on average, as a share of the way to the next one.
float Moved(const std::vector<Vec2>& before, const std::vector<Vec2>& after) {
    float sum = 0;
    for (size_t i = 0; i < before.size(); ++i) {
        // Measures against the nearest neighbour in the earlier picture, so the result does not
        // depend on how large the board is seen. A place that moved 30 pixels with its neighbour
        // 40 away adds 0.75, one that moved 10 adds 0.25, and the average of both is 0.5.
        float next = 1e6f;
        for (size_t j = 0; j < before.size(); ++j)
            if (i != j) next = std::min(next, glm::distance(before[i], before[j]));
        sum += glm::distance(before[i], after[i]) / next;
    }
    return sum / static_cast<float>(before.size());
}

void ExpectApart(const Parts& these, const Parts& those) {
    for (const Part& one : these)
        for (const Part& other : those) {
            // Compares addresses, not names, so a list can be checked against itself without each
            // part colliding with itself. For that the same list must be passed twice, not a copy.
            if (&one == &other) continue;
            // Two rectangles cover each other only if they share room in both directions. Edges
            // that merely touch share 0 and pass.
            const Vec2 shared = one.place.Within(other.place).Size();
            EXPECT_TRUE(shared.x <= 0 || shared.y <= 0)
                << one.name << " and " << other.name << " share " << shared.x << " x " << shared.y;
        }
}

struct Fight : SteppedWorld {
    Fight() { BattleTrial::Load(BUILD_DIR "/content/server/Android"); }
    // The screen's size outlives the world, so a test that ends at another width would otherwise
    // change the next one.
    ~Fight() { Screen::SetSize(1280, 720); }
    using SteppedWorld::Run;

    // The fixed seed makes every run the same. The four seconds let the opening pass before
    // anything is placed or measured.
    void Begin(bool isBoss) {
        BattleRunner::Open({.battle = isBoss ? 11036 : 11030, .seed = 3});
        Run(4);
    }
    // Where the camera stands then.
    Vec3 SeenAfter(double seconds) {
        // Time adds up over several calls, so each one continues from where the last left the
        // camera.
        Run(seconds);
        return BattleCamera::current->Owner().WorldPosition();
    }
};

}  // namespace

// In every view, on every shape of the screen, with somebody on each place.
TEST(BattleBoard, NothingCoversAnother) {
    Fight fight;
    for (const bool isBoss : {false, true}) {
        fight.Begin(isBoss);
        // Nearly all places are taken, the tightest case for strips and figures, and the reason
        // why at least 20 strips can be demanded below.
        BattleRunner::FillBoards();
        BattleMgrBase::Instance->PlayerSetAuto(false);
        World::Current().FindObject("BookButton", true)->SetActive(true);  // as in the game
        for (const int width : {1280, 960, 1600}) {
            Screen::SetSize(width, 720);
            // Filled by the pass from the side and read by the one from behind, so the side view
            // has to come first in the loop. It is made anew for each width, because the places
            // lie elsewhere then.
            std::vector<Vec2> fromTheSide;
            for (const bool isSide : {true, false})
                for (const bool isSummoning : {false, true}) {
                    SCOPED_TRACE(testing::Message()
                                 << width << " wide, from " << (isSide ? "the side" : "behind")
                                 << (isSummoning ? ", summoning" : "") << (isBoss ? ", with a boss" : ""));
                    Data::GlobalData::Instance()->appData.sideView = isSide;
                    // Comes after the view is chosen and before the summoning panel is opened, so
                    // every combination starts from the plain panels and not from what the pass
                    // before left open.
                    BattleScreen::current->ResetUI();
                    if (isSummoning) BattleScreen::current->EnableSummon();
                    fight.Run(0.7);
                    const Parts panels = Panels(), strips = Strips();
                    // Without these two, empty lists would let all comparisons below pass without
                    // checking anything.
                    ASSERT_GE(panels.size(), 5u);
                    ASSERT_GE(strips.size(), 20u);
                    // Uses the largest figures that each place is made for, not the units that
                    // happen to stand there.
                    const Crowd crowd = EverybodyThere(isBoss);
                    ExpectApart(crowd.figures, panels);
                    ExpectApart(crowd.shelves, panels);
                    ExpectApart(strips, panels);
                    ExpectApart(strips, strips);
                    // From behind they may stand closer, but never over a face.
                    ExpectApart(strips, isSide ? crowd.figures : crowd.faces);
                    // The views are compared without the summoning panel, so that the change of
                    // view is the one difference between both pictures.
                    if (isSummoning) continue;
                    // Whoever touches the button sees at once that the view has changed.
                    if (isSide)
                        fromTheSide = PlacesSeen();
                    else
                        EXPECT_GE(Moved(fromTheSide, PlacesSeen()), 0.5f);
                }
        }
    }
}

// Few come near and grow, and have as much room.
TEST(BattleBoard, WhoeverFightsFillsTheStage) {
    Fight fight;
    for (const bool isBoss : {false, true}) {
        fight.Begin(isBoss);
        BattleMgrBase::Instance->PlayerSetAuto(false);
        // Counts the line-ups to pick out those with extra checks and to name the failing one.
        int number = 0;
        for (const BattleRunner::Lineup& lineup : BattleRunner::SomeLineups()) {
            BattleRunner::LineUp(lineup);
            fight.Run(0.3);
            for (const Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
                BattleMgrBase::Instance->Side(side).ForEach(
                    [](TargetBase& unit) { unit._IsTurnLoop = false; });
            for (const int width : {1280, 960, 1600})
                for (const bool isSide : {true, false}) {
                    Screen::SetSize(width, 720);
                    SCOPED_TRACE(testing::Message()
                                 << "line-up " << number << ", " << width << " wide, from "
                                 << (isSide ? "the side" : "behind") << (isBoss ? ", with a boss" : ""));
                    Data::GlobalData::Instance()->appData.sideView = isSide;
                    BattleScreen::current->ResetUI();
                    // Runs on until no more units appear. With 3 figures that become 5, it waits
                    // once for the 3, once more for the 5, and stops when the count stays 5. As
                    // the count starts from 0, anybody on the board gives the camera at least 1.2
                    // seconds to settle.
                    for (size_t there = 0; there != Fighters().figures.size();) {  // a boss calls others
                        there = Fighters().figures.size();
                        fight.Run(1.2);
                    }
                    const Parts panels = Panels(), strips = Strips();
                    const Crowd crowd = Fighters();
                    ExpectApart(crowd.figures, panels);
                    ExpectApart(strips, panels);
                    ExpectApart(strips, strips);
                    // Unlike on the full board, a strip may here lie over a figure from the side
                    // too, as long as the face is free.
                    ExpectApart(strips, crowd.faces);
                    // One against one or two: they are nearly twice as wide as on a full board.
                    if (number < 3 && width >= 1280)
                        EXPECT_GT(BattleCamera::current->GetFraming().size * BattlePlaces::PET.foot, 125);
                    // Lets the line-ups 1, 5, 9 and so on through to the summoning check, which
                    // keeps the run short.
                    if (number % 4 != 1) continue;
                    // Every free place is seen, with whoever comes there.
                    BattleScreen::current->EnableSummon();
                    fight.Run(0.7);
                    const Parts awaited = Awaited();
                    ExpectApart(awaited, Panels());
                    // The screen's middle is 0, so a width of 1280 ends at 640 on both sides. The
                    // two rectangles begin there and reach far outwards, so a figure that sticks
                    // out by any amount shares room with one of them.
                    const float half = static_cast<float>(width) / 2;
                    ExpectApart(awaited, {{"the left edge", {{-1e6f, -360}, {-half, 360}}},
                                          {"the right edge", {{half, -360}, {1e6f, 360}}}});
                }
            ++number;
        }
    }
}

// Behind its head they would stand beside her face.
TEST(BattleBoard, SignsOfWhoStandsNextToTheSummonerLieOverItsLife) {
    // Cell numbers on the player's side. Each of these three gets a stun, so that a sign appears
    // on its strip.
    constexpr int BEHIND = 9, BEFORE = 7, FURTHER = 4;
    Fight fight;
    fight.Begin(false);
    BattleMgrBase::Instance->PlayerSetAuto(false);
    BattleRunner::LineUp({{BEHIND, BEFORE, FURTHER}, {1}});
    const auto& cells = BattleMgrBase::Instance->Side(Data::ControlType::Player).cells;
    for (const size_t cell : {BEHIND, BEFORE, FURTHER}) {
        auto stun = std::make_shared<SkillActionData>();
        // The kind is set on the action and on the condition it adds.
        stun->type = stun->addCondition->type = Skill::Type::STUN;
        stun->target = cells[cell].unit.get();
        stun->addCondition->leftTurn = 9;
        cells[cell].unit->AddCondition(stun);
    }
    fight.Run(1);
    int over = 0;
    for (const PetStatusWidget* strip : World::Current().FindAll<PetStatusWidget>()) {
        const Object& signs = *strip->Owner().Find("Conditions");
        // Strips without a sign are skipped, so just the three stunned units can be counted.
        if (signs.GetAllBelow<BuffIcon>().empty()) continue;
        const Rect bar = PlaceOf(*strip->Owner().Find("Gauges")), sign = PlaceOf(signs);
        // Adds one when the sign stays within the ends of the bar and begins less than its own
        // height above it. For a bar that ends at 100 and a sign 20 high, the sign's lower edge
        // must be below 120.
        over += sign.min.x >= bar.min.x && sign.max.x <= bar.max.x && sign.min.y < bar.max.y + sign.Size().y;
    }
    // Two of the three: the unit further away carries its sign elsewhere.
    EXPECT_EQ(over, 2);
}

// On a short strip, where it stands alone, it is as large as on a long one.
TEST(BattleBoard, LifeIsReadOnItsBarAndNotInstead) {
    Fight fight;
    fight.Begin(false);
    BattleMgrBase::Instance->PlayerSetAuto(false);
    BattleRunner::LineUp({{1, 4}, {1}});
    fight.Run(0.6);
    // The rest says something about short strips only if the camera has really chosen them for
    // this line-up.
    ASSERT_TRUE(BattleCamera::current->GetFraming().hasShortStrips);
    int read = 0;
    for (const PetStatusWidget* strip : World::Current().FindAll<PetStatusWidget>()) {
        const auto* bar = strip->Owner().GetBelow<GaugeBar>();
        for (const Label* number : strip->Owner().Find("Gauges")->GetAllBelow<Label>()) {
            // Labels without text have no size worth comparing and must not be counted as read.
            if (number->Text().empty()) continue;
            const Vec2 size =
                Pixels(Placed(Affine::Of(number->Owner().WorldMatrix()), number->TextRect())).Size();
            // The number needs a fifth of its width to spare: one 50 pixels wide asks for a bar of
            // more than 60.
            EXPECT_LT(size.x * 1.2f, PlaceOf(bar->Owner()).Size().x) << number->Text();
            ++read;
        }
    }
    // One number for each of the three units lined up, so the loop cannot pass by finding none.
    EXPECT_EQ(read, 3);

    // On the long one that follows it stands as high.
    const auto heightOfLife = [] {
        return World::Current().Find<PetStatusWidget>()->Owner().Find("Gauges/Life")->Position().y;
    };
    // Taken before the skill panel opens, because that is what brings the long strips. The
    // comparison at the end is exact, so even a small shift of the number fails.
    const float onShort = heightOfLife();
    BattleScreen::current->EnableSkillPanel(true);
    fight.Run(0.7);
    ASSERT_FALSE(BattleCamera::current->GetFraming().hasShortStrips);
    EXPECT_EQ(heightOfLife(), onShort);
}

// Not at once: whoever falls is seen to fall.
TEST(BattleBoard, TheCameraComesNearWhenSomebodyHasFallen) {
    Fight fight;
    fight.Begin(false);
    BattleMgrBase::Instance->PlayerSetAuto(false);
    BattleRunner::LineUp({{1}, {1}});
    const Vec3 few = fight.SeenAfter(1.5);
    BattleRunner::LineUp({{1}, {1, 6, 8}});
    const Vec3 many = fight.SeenAfter(1.5);
    // Makes sure that the two line-ups have clearly different camera places; otherwise the checks
    // below could not tell waiting from moving.
    ASSERT_GT(glm::distance(few, many), 1);
    // Removes the two units by which the line-ups differ, so the survivors are those of the first
    // one.
    for (const size_t cell : {6u, 8u}) {
        TargetBase& unit = *BattleMgrBase::Instance->Side(Data::ControlType::Enemy).cells[cell].unit;
        unit.GetState().NOW_HP = 0;
        unit.Dead();
        unit.TurnEndprocess();
    }
    // After 0.8 seconds the camera has not moved at all, hence the exact comparison. The next call
    // adds 1.5 seconds, and by then it has come back to the place for one against one.
    EXPECT_EQ(fight.SeenAfter(0.8), many);
    EXPECT_LT(glm::distance(fight.SeenAfter(1.5), few), 0.01f);
}

// Never while the player aims, nor between two waves.
TEST(BattleBoard, TheCameraFollowsThoseWhoFight) {
    Fight fight;
    fight.Begin(false);
    BattleMgrBase::Instance->PlayerSetAuto(false);
    BattleRunner::LineUp({{1}, {1}});
    BattleScreen::current->ResetUI();
    const Vec3 few = fight.SeenAfter(1.2);
    BattleRunner::LineUp({{1}, {1, 6, 8}});
    const Vec3 many = fight.SeenAfter(1.2);
    // As above, a clear distance is needed for the later checks to mean something.
    EXPECT_GT(glm::distance(few, many), 1);

    BattleScreen::current->EnableSkillPanel(true);
    // Measured once the camera has settled for aiming, as opening the panel may itself move it.
    const Vec3 aiming = fight.SeenAfter(0.6);
    // The change from four units to two would bring the camera nearer, but with the panel open it
    // must stay exactly where it is.
    BattleRunner::LineUp({{1}, {1}});
    EXPECT_EQ(fight.SeenAfter(1.5), aiming);
    // The change held back while aiming takes effect as soon as the panel is closed, here within
    // 0.6 seconds.
    BattleScreen::current->EnableSkillPanel(false);
    EXPECT_LT(glm::distance(fight.SeenAfter(0.6), few), 0.01f);

    BattleRunner::LineUp({{1, 4}, {0, 5}});
    // An open meter takes room from the stage, and the figures have to keep clear of it.
    World::Current().Find<DealMeter>(true)->SetOpen(true);
    fight.Run(1.2);
    ExpectApart(Fighters().figures,
                {{"the damage meter", PlaceOf(*World::Current().FindObject("DealMeter"))}});
    // `few` was measured before the meter was opened, so it is closed again before the last
    // comparison.
    World::Current().Find<DealMeter>(true)->SetOpen(false);

    // An empty enemy side, as between two waves. The camera stands as it did for one against one.
    BattleRunner::LineUp({{1}, {}});
    EXPECT_LT(glm::distance(fight.SeenAfter(1.5), few), 0.01f);
}

// Whoever places friends or aims meanwhile would else have the summoner and the boss cut off until that is
// done.
TEST(BattleBoard, TheCameraFollowsAPhoneThatIsFoldedOrTurned) {
    Fight fight;
    fight.Begin(true);
    BattleMgrBase::Instance->PlayerSetAuto(false);
    // What is open while the screen changes: nothing, the summoning panel or the skill panel. The
    // lambdas capture nothing, so they can be held as plain function pointers.
    constexpr void (*PANELS[])() = {[] {}, [] { BattleScreen::current->EnableSummon(); },
                                    [] { BattleScreen::current->EnableSkillPanel(true); }};
    for (const auto& open : PANELS) {
        // The pass before ended at 960, so the wide shape has to be set again.
        Screen::SetSize(1280, 720);
        BattleScreen::current->ResetUI();
        open();
        const Vec3 wide = fight.SeenAfter(1.2);
        // The shape changes while the panel stays open, and the camera must already move then.
        Screen::SetSize(960, 720);
        const Vec3 narrow = fight.SeenAfter(1.2);
        EXPECT_GT(glm::distance(narrow, wide), 1);
        // Opening the same panel anew at the narrow width must lead to the same place. So the
        // camera that followed the change ends where it would have stood had the screen been
        // narrow from the start.
        BattleScreen::current->ResetUI();
        open();
        EXPECT_LT(glm::distance(fight.SeenAfter(1.2), narrow), 0.01f);
    }
}
