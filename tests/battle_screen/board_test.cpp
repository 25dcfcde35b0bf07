#include <gtest/gtest.h>

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "engine/draw/screen.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/units/pet_status_widget.h"
#include "tests/support/stepped_world.h"

namespace {

struct Part {
    std::string name;
    Rect place;  // layout pixels around the middle of the screen
};
using Parts = std::vector<Part>;

Rect Pixels(const Rect& world) {
    return {world.min / Screen::UNITS_PER_PIXEL, world.max / Screen::UNITS_PER_PIXEL};
}

// All that lies on a panel, or below an object without a picture of its own.
Rect PlaceOf(const Object& object) {
    if (const auto* panel = object.Get<Sprite>())
        return Pixels(Placed(Affine::Of(object.WorldMatrix()), panel->LocalRect()));
    Rect all{Vec2(1e6f), Vec2(-1e6f)};
    for (const Object* child : object.Children()) {
        if (!child->IsShown()) continue;
        const Rect place = Pixels(Placed(Affine::Of(child->WorldMatrix()), WidgetBounds(*child)));
        all = {glm::min(all.min, place.min), glm::max(all.max, place.max)};
    }
    return all;
}

Parts Panels() {
    Parts panels;
    for (const char* name : {"SummonerStatus", "StageInfo", "BossStatus", "Tools", "BookButton", "Switches",
                             "FocusButton", "SummonButton", "SkillButton", "SummonPanel", "TurnPlate"})
        if (const Object* panel = World::Current().FindObject(name); panel && panel->IsShown())
            panels.push_back({name, PlaceOf(*panel)});
    return panels;
}

Parts Strips() {
    Parts strips;
    for (const PetStatusWidget* strip : World::Current().FindAll<PetStatusWidget>())
        strips.push_back({"strip " + std::to_string(strips.size()), PlaceOf(*strip->Owner().Find("Gauges"))});
    return strips;
}

// The largest figure that can stand on a place, and what rises above it.
void Add(Parts& figures, Parts& shelves, const std::string& name, const Vec3& place,
         const BattlePlaces::Room& room) {
    constexpr float SHELF = 54;
    const Camera& camera = *Camera::Seeing(0);
    const Eye eye = camera.GetEye();
    Vec2 low(0), high(0);
    camera.ToScreen(place - eye.right * (room.figure.x / 2), low);
    camera.ToScreen(place + eye.right * (room.figure.x / 2) + eye.up * room.figure.y, high);
    const Rect figure = Pixels({low, high});
    figures.push_back({name, figure});
    shelves.push_back(
        {"the text above " + name, {{figure.min.x, figure.max.y}, figure.max + Vec2(0, SHELF)}});
}

// All 24 places with whoever they are made for.
void AddAll(Parts& figures, Parts& shelves, bool isBoss) {
    const BattlePlaces places = BattleScreen::current->Places();
    for (size_t i = 0; i < places.player.size(); ++i) {
        const std::string name = std::to_string(i);
        const bool isHigh = i == MapData::summonerTileNum;
        if (isHigh)
            Add(figures, shelves, "the summoner", places.player[i] + BattlePlaces::NEARER,
                BattlePlaces::SUMMONER);
        else
            Add(figures, shelves, "the player's " + name, places.player[i], BattlePlaces::PET);
        if (isHigh && isBoss)
            Add(figures, shelves, "the boss", places.enemy[i] + BattlePlaces::NEARER, BattlePlaces::BOSS);
        else if (!isBoss || i != MapData::summonerTileNum - 1)  // nobody stands behind a boss
            Add(figures, shelves, "the enemy's " + name, places.enemy[i], BattlePlaces::PET);
    }
}

void ExpectApart(const Parts& these, const Parts& those) {
    for (const Part& one : these)
        for (const Part& other : those) {
            if (&one == &other) continue;
            const Vec2 shared = one.place.Within(other.place).Size();
            EXPECT_TRUE(shared.x <= 0 || shared.y <= 0)
                << one.name << " and " << other.name << " share " << shared.x << " x " << shared.y;
        }
}

}  // namespace

// In every view, on every shape of the screen, with somebody on each place.
TEST(BattleBoard, NothingCoversAnother) {
    struct Fight : SteppedWorld {
        Fight() { BattleTrial::Load(BUILD_DIR "/content/server/Android"); }
        ~Fight() { Screen::SetSize(1280, 720); }
        using SteppedWorld::Run;
    } fight;
    for (const bool isBoss : {false, true}) {
        BattleRunner::Open({.battle = isBoss ? 11036 : 11030, .seed = 3});
        fight.Run(4);
        BattleRunner::FillBoards();
        BattleMgrBase::Instance->PlayerSetAuto(false);
        for (const int width : {1280, 960, 1600}) {
            Screen::SetSize(width, 720);
            for (const CameraPositon view :
                 {CameraPositon::Back, CameraPositon::Side, CameraPositon::Basic}) {
                SCOPED_TRACE(testing::Message() << width << " wide, view " << static_cast<int>(view)
                                                << (isBoss ? ", with a boss" : ""));
                BattleScreen::current->ResetUI();
                if (view == CameraPositon::Basic) BattleScreen::current->EnableSummon();
                BattleScreen::current->CameraChange(view);
                fight.Run(0.7);
                const Parts panels = Panels(), strips = Strips();
                ASSERT_GE(panels.size(), 5u);
                ASSERT_GE(strips.size(), 20u);
                Parts figures, shelves;
                AddAll(figures, shelves, isBoss);
                ExpectApart(figures, panels);
                ExpectApart(shelves, panels);
                ExpectApart(strips, panels);
                ExpectApart(strips, strips);
                ExpectApart(strips, figures);
            }
        }
    }
}
