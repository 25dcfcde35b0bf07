// On the maps where the summoner walks.
#include <map>

#include "app/tour/battles.h"
#include "app/tour/film/moves.h"
#include "app/tour/stops/stops.h"
#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/sleep/sleep_mode.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/screen.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/stage/world/collider.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "tests/support/journey/journey.h"
#include "ui/screen_hooks.h"

using Data::GlobalData, Data::UserData;

namespace {

// Puts the veteran on a map in one of two ways: through the lobby's lists with EnterField(), or
// straight from a table row with EnterFloor() and Arrive(). Walks, meetings and battles then run
// through ZoneManager and ZoneScene, whose state the tests read and change directly to set up a
// situation. Battles are automatic from the start, so tests in which the player has to act switch
// that off before they enter.
class FieldJourney : public JourneyTest {
protected:
    FieldJourney() {
        StartAs("veteran");
        GlobalData::Instance()->appData.battleAuto = true;
    }

    // The last field of the first chapter, through the lists.
    void EnterField() {
        Tour::SetOut(*client, {"Chapters/0", "StageRow3", "StageField"});
        client->See("FieldInterface");
    }
    void EnterFloor(int floor) {
        Arrive(zone().InitLaby(
            FindRow(DataManager::Instance()._AbyssLabyrinth, &JsonData::AbyssLabyrinth::LabyStage, floor)));
    }
    // The argument is the result of Init or InitLaby, so the zone is chosen before the team is
    // taken and the map loaded. A failed ASSERT leaves this helper, not the test that called it.
    void Arrive(bool isOpen) {
        ASSERT_TRUE(isOpen);
        ASSERT_TRUE(TakeTeam("capture", "deck1"));
        ResMgr::LoadZone();
        client->See("FieldInterface");
    }
    // As a finger on the thing does. No monster is in the way.
    void WalkTo(const std::string& thing) {
        Tour::SendMonstersAway();
        client->See(thing);
        const Object* place = World::Current().FindObject(thing);
        ZoneScene::current->GetZone()->WalkTo(place->WorldPosition());
    }
    // From the boss or portal beside which the summoner stands.
    static void StepAway() {
        Tour::SendMonstersAway();
        ZoneScene::current->GetZone()->WalkTo({0, 0, 5});
    }
    void WinAndReturn() {
        client->See("BattleWin");
        Agree();
        Tour::LeaveFight(*client);
        client->See("FieldInterface");
    }
    static ZoneManager& zone() { return ZoneManager::Instance(); }
};

// Looks at everybody who stands or is on the way, and tells who jumps within a frame, and how. Blows and
// falls may.
class Twitches {
public:
    // Has to run once per frame, since the limits in JumpOf hold for one frame. It measures who
    // can be seen now, compares them with the last look and then replaces that look as a whole.
    // Whoever was out of sight for a frame is thus compared with nothing on coming back.
    void Look() {
        std::map<const Model*, Held> now;
        for (const Model* figure : World::Current().FindAll<Model>()) {
            const Card* card = figure->Owner().GetBelow<Card>();
            const Animator& moves = *figure->GetAnimator();
            const AnimationState* state = moves.Animations()->Find(moves.Current());
            const Vec3 place = figure->Owner().WorldPosition();
            // Movements that do not loop, such as blows and falls, give no sight and are left out,
            // as are figures without a card.
            const auto sight = card && state->loop ? SightOf(*card) : std::nullopt;
            if (!sight || !Rect{Vec2(0), Screen::LayoutSize()}.Contains(Seen(place))) continue;
            // Whatever the camera does meanwhile, and however large figures are drawn: who grows while moving
            // does not jump.
            const float unit = figure->Growth() * glm::distance(Seen(place), Seen(place + Vec3(0, 1, 0)));
            // Lift and height are measured in units of the figure itself. With 80 pixels to a step
            // upwards and a growth of 1.5 the unit is 120 pixels, so a card 240 pixels high has
            // height 2, and still has it when the camera comes nearer. The tilt loses its sign, so
            // leaning 5 degrees to the other side is no change.
            const Held& held = now[figure] = {state->name,
                                              place,
                                              (sight->place - Seen(place)) / unit,
                                              sight->size.y / unit,
                                              std::abs(sight->tilt),
                                              figure->Growth()};
            const auto before = before_.find(figure);
            const std::string jump = before != before_.end() ? JumpOf(before->second, held) : "";
            if (!jump.empty())
                jumps += Format("{0}, {1} after {2}, {3}, {4:0.00} s; ", figure->Owner().Name(), held.state,
                                before->second.state, jump, Time::SinceStart());
        }
        before_ = std::move(now);
    }
    // Grows by one entry for each jump, with name, movements, measure and time, so that a failed
    // comparison with the empty string tells who jumped and when.
    std::string jumps;

private:
    struct Held {
        std::string state;
        Vec3 place;
        Vec2 lift;
        float height, tilt, growth;
    };
    // A place that cannot be projected becomes (-1, -1), which lies outside the screen's
    // rectangle, so Look() drops that figure.
    static Vec2 Seen(const Vec3& place) {
        Vec2 seen(0);
        return Follow::GetProjection()(place, 0, seen) ? InPixels(seen) : Vec2(-1);
    }
    // Tells the first change beyond its limit, or nothing. Both places are projected with the
    // present camera, so its own movement does not count. A height going from 2.0 to 2.2 gives 0.2
    // / 2.2 = 0.09, which is above 0.05 and is told; 2.0 to 2.1 gives 0.048 and passes.
    static std::string JumpOf(const Held& before, const Held& now) {
        constexpr float FAR = 20, SHARE = 0.05f;
        const struct {
            const char* what;
            // Way is what has changed, most is what may change within a frame. Runners get 0
            // pixels because they are meant to move, but their other measures still count.
            float way, most;
        } CHANGES[] = {
            {"pixels", now.state == "run" ? 0 : glm::distance(Seen(before.place), Seen(now.place)), FAR},
            {"lift", glm::distance(before.lift, now.lift) / now.height, SHARE},
            {"growth", std::abs(before.growth - now.growth) / now.growth, SHARE},
            {"height", std::abs(before.height - now.height) / now.height, SHARE},
            {"tilt", glm::radians(std::abs(before.tilt - now.tilt)), SHARE}};
        for (const auto& [what, way, most] : CHANGES)
            if (way > most) return Format("{0} {1:0.00}", what, way);
        return "";
    }

    // The pointers serve as keys for comparison and are not followed, so a figure that is gone by
    // the next frame does no harm here.
    std::map<const Model*, Held> before_;
};

TEST_F(FieldJourney, NobodyTwitches) {
    Twitches twitches;
    EnterField();
    // Short frames are part of the measure: in longer ones an ordinary movement could exceed what
    // JumpOf allows.
    client->step = 1 / 60.0;
    client->eachFrame = [&] { twitches.Look(); };
    client->Pass(10);
    ZoneScene::current->GetZone()->WalkTo({6, 0, 6});
    client->Pass(10);
    Touch("AutoButton");
    client->Pass(40);
    EXPECT_EQ(twitches.jumps, "");
}

TEST_F(FieldJourney, TheSummonerWalksFromBattleToBattleAndHome) {
    EnterField();
    Touch("CaptureOption");
    Touch("AutoButton");
    client->staysAwake = false;
    SleepMode::sleepTime = 1;  // the screen goes dark, the game goes on
    const int64_t gold = GlobalData::Instance()->gold;
    for (size_t battle = 1; battle <= 2; ++battle) {
        client->See("BattleWin");
        Agree();
        // One result per victory: asleep, too, the game neither sends it twice nor leaves it out.
        EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_END), battle);
        client->See("FieldInterface");  // by itself
    }
    EXPECT_GT(GlobalData::Instance()->gold, gold);
    EXPECT_TRUE(SleepMode::isSleepMode);
    // Set to 0 before waking, so that the game does not fall asleep again between the touches that
    // follow.
    SleepMode::sleepTime = 0;
    SleepMode::current->OnClickExitSleep();
    Touch("AutoButton");
    EXPECT_FALSE(zone().isAuto);
    Touch("Exit");
    client->See("LobbyScene");
    Agree();
}

TEST_F(FieldJourney, WhoeverWakesTheGameSeesWhatItHasComeTo) {
    // A fade counts when it has some darkness and its camera is running; one left on a resting
    // camera covers nothing.
    const auto isDark = [] {
        return std::ranges::any_of(World::Current().FindAll<CameraFade>(), [](const CameraFade* fade) {
            return fade->Value() > 0 && fade->Owner().Get<Camera>()->IsRunning();
        });
    };
    client->staysAwake = false;
    for (const bool isLabyrinth : {false, true}) {
        isLabyrinth ? EnterFloor(1004) : EnterField();
        // With this option the walk does not stop to ask about young monsters, a question nobody
        // would answer here.
        zone().captureOption = CaptureOption::False;
        Touch("AutoButton");
        // The moments follow each other in one battle. The game sleeps before each of them,
        // reaches it in the dark and is woken there, so a fade that started unseen has to be over
        // within the 1.5 seconds.
        for (const char* moment : {"BattleUIPanel", "BattleWin", "FieldInterface"}) {
            SleepMode::sleepTime = 1;
            client->Until("rest", [] { return SleepMode::isSleepMode; });
            client->See(moment);
            SleepMode::sleepTime = 0;
            SleepMode::current->OnClickExitSleep();
            client->Pass(1.5);
            EXPECT_FALSE(isDark()) << moment << (isLabyrinth ? " in a labyrinth" : " on a field");
        }
    }
}

TEST_F(FieldJourney, AMapThatNobodyHasMadeIsNotEntered) {
    auto floor = std::make_shared<JsonData::LabyStage>();
    floor->strMapIdx = "Field_Nowhere";
    EXPECT_FALSE(zone().InitLaby(floor));
    // Loading after the refusal has to leave the player in the lobby, not on a map without ground.
    ResMgr::LoadZone();
    client->Pass(0.5);
    EXPECT_TRUE(client->Sees("LobbyScene"));
}

TEST_F(FieldJourney, NobodyIsMetWhileAWindowIsOpen) {
    EnterField();
    Touch("AutoButton");
    Touch("FieldBag");
    client->Pass(10);
    EXPECT_FALSE(zone().isNowBattle);
    Touch("Close");
    // The meeting follows once the window is closed, which shows that it was the window that held
    // it up and not a lack of monsters.
    client->See("BattleUIPanel");
}

TEST_F(FieldJourney, WhoeverIsMetAtOnceHasBrokenNothingOff) {
    GlobalData::Instance()->appData.battleAuto = false;
    EnterField();
    // Placed on the summoner, the monster is met right after the map opens. The fight has to stay
    // marked as running after that, so the flag is read three seconds later.
    zone().monsters[0]->SetWorldPosition(ZoneScene::current->GetSummonerPos());
    client->See("SummonDone");
    client->Pass(3);
    EXPECT_TRUE(GlobalData::Instance()->appData.isFighting) << "the town would tell of it";
}

TEST_F(FieldJourney, AFriendStandsOnThePlaceThatIsTouched) {
    GlobalData::Instance()->appData.battleAuto = false;
    EnterField();
    ZoneScene::current->GetZone()->WalkTo({6, 0, 6});  // the map's camera looks from elsewhere now
    client->Pass(1);
    zone().CheckFieldBattle();
    client->See("SummonDone");
    BattleMgrBase& battle = *BattleMgrBase::Instance;
    const PlayerMgrBase& side = *PlayerMgrBase::OfPlayer();
    const int64_t pet = side.loadout.petDatas.begin()->first;
    const Vec2 size = Screen::LayoutSize();
    // At a height of 720 these are 16:9, 4:3 and 13:6. The place under a finger is found through
    // the camera, so every shape is tried from both views.
    for (const int width : {1280, 960, 1560}) {
        Screen::SetSize(width, 720);
        for (const bool isSide : {false, true}) {
            GlobalData::Instance()->appData.sideView = isSide;
            BattleScreen::current->CameraChange(CameraPositon::Basic);
            // Time for the camera to arrive; a touch on the way would be reckoned from a view that
            // is about to change.
            client->Pass(0.6);
            for (int place = 0; place < Board::COUNT; ++place) {
                // The summoner's own tile is taken, so no friend can be put there.
                if (place == MapData::summonerTileNum) continue;
                battle.OnClickPetItem(pet);
                Touch("PetFootBoard" + std::to_string(place));
                ASSERT_EQ(side._TempSummonPet.size(), 1u);
                EXPECT_EQ(side._TempSummonPet[0]->GetPetFootboard()->number, place)
                    << width << " wide, from " << (isSide ? "the side" : "behind");
                // Without this the next round would begin with somebody already on the board, and
                // the size of 1 asked for above would no longer hold.
                battle.OnClickPetItem(pet);  // taken back
            }
        }
    }
    // The size belongs to the whole program, so later tests get back the one they expect.
    Screen::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
}

TEST_F(FieldJourney, WhoWalksByItselfFightsSoUntilThePlayerTakesOver) {
    GlobalData::Instance()->appData.battleAuto = false;
    EnterField();
    Touch("AutoButton");
    client->See("BattleUIPanel");
    client->Pass(0.1);
    const auto isAuto = [] { return PlayerMgrBase::OfPlayer()->_Summoner->IsAuto(); };
    EXPECT_TRUE(isAuto());
    // No time passes between the two touches, so the second is dropped and the fight is left in
    // the player's hands. The full second before each later touch makes it count by itself.
    Touch("AutoButton");
    Touch("AutoButton");
    EXPECT_FALSE(isAuto()) << "a double tap is one";
    client->Pass(1);
    Touch("AutoButton");
    EXPECT_TRUE(isAuto() && zone().isAuto) << "whoever only helped out walks on";
    client->Pass(1);
    Touch("AutoButton");
    // The difference to the step before is the new battle: helping out and handing back within one
    // battle keeps the walk, but starting the next one by hand ends it.
    BattleMgrBase::Instance->RestartBattle();
    EXPECT_FALSE(isAuto()) << "in the next battle, too";
    EXPECT_FALSE(zone().isAuto) << "and the walk is over";
}

TEST_F(FieldJourney, AFingerOnTheSmallMapLeadsToTheBoss) {
    // The small map shows 25 steps of the world on 92 pixels, which makes 3.68 pixels per step.
    constexpr float PIXELS_PER_STEP = 92.0f / 25;
    EnterFloor(1004);
    client->Pass(2);
    Agree();  // nothing is touched before the last answer
    const Vec3 boss = World::Current().FindObject("Boss")->WorldPosition();
    const Vec3 halfway = (ZoneScene::current->GetZone()->GetSummonerPos() + boss) / 2.0f;
    // Nobody else may stand near the middle of the way; the monster put there next has to be the
    // one obstacle.
    for (const Ref<Object>& monster : zone().monsters)
        EXPECT_GT(glm::distance(monster->WorldPosition(), halfway), 1.2f) << "the way is free";
    zone().monsters[0]->SetWorldPosition(halfway);
    const Vec2 map = Player::PlaceOf(*World::Current().FindObject("Map")) / Screen::UNITS_PER_PIXEL;
    // The middle of the small map stands for the world's origin. The finger lands 3 steps beside
    // the boss on both axes, about 11 pixels each, and still has to mean him.
    const Vec2 mark = map + Vec2(boss.x + 3, boss.z - 3) * PIXELS_PER_STEP;
    client->Tap(mark);
    client->See("BattleUIPanel");
    EXPECT_EQ(comingBattle.battleMode, BattleMode::LabyBoss) << "whoever means the boss goes past the others";

    Touch("ExitButton");
    Touch("Ok");
    client->See("FieldInterface");
    Tour::SendMonstersAway();
    client->Pass(2);
    Agree();
    ASSERT_FALSE(zone().isNowBattle);
    client->Tap(mark);
    client->See("BattleUIPanel");  // also when the summoner stands there already
}

TEST_F(FieldJourney, ARefusedBattleLeavesThemWalking) {
    EnterField();
    auto& monsters = zone().monsters;  // of many somebody might stroll up to her meanwhile
    for (size_t i = 2; i < monsters.size(); ++i) monsters[i]->Destroy();
    // About 4.2 steps away: she has to walk to this one, so the battle that is refused comes from
    // the automatic walk and not from a chance meeting.
    monsters[0]->SetWorldPosition(ZoneScene::current->GetSummonerPos() + Vec3(3, 0, 3));
    monsters[1]->SetWorldPosition({0, 0, 5});
    // One start is refused; the second touch on AutoButton sends another, which goes through.
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_GAME_BATTLE_START);
    Touch("AutoButton");
    Answer();
    EXPECT_FALSE(zone().isNowBattle || zone().isAuto);
    Touch("AutoButton");
    client->See("BattleUIPanel");
}

TEST_F(FieldJourney, WhoStrollsAwayDuringAMessageBarsNoWay) {
    EnterField();
    Agree();
    const std::string map = zone().GetZoneIdxStr();
    GlobalData::Instance()->actionCoin = 0;
    Object& monster = *zone().monsters[0];
    monster.SetWorldPosition(ZoneScene::current->GetSummonerPos());
    client->See("PopupOk");
    client->Pass(0.5);
    // Moved while the message is still open. When it is answered, nobody stands beside the
    // summoner any more, and the meeting that could not be paid must not hold her back.
    monster.SetWorldPosition({0, 0, 5});
    EXPECT_THAT(Answer(), testing::HasSubstr("행동력"));
    const Vec3 portal = World::Current().FindObject("PortalBack")->WorldPosition();
    ZoneScene::current->GetZone()->WalkTo(portal, true);
    // The map's own index tells that the portal has worked, since the interface looks the same on
    // both sides.
    client->Until("the way back", [&] { return zone().GetZoneIdxStr() != map; });
}

TEST_F(FieldJourney, WhoeverCouldNotPayWalksOnByItselfAfterAMeal) {
    EnterField();
    Agree();
    const int points = GlobalData::Instance()->actionCoin;
    GlobalData::Instance()->actionCoin = 0;
    Touch("AutoButton");
    EXPECT_THAT(Answer(), testing::HasSubstr("행동력"));
    // The failed payment has to switch the walk off; otherwise the next touch would stop it
    // instead of starting it.
    EXPECT_FALSE(zone().isAuto);
    GlobalData::Instance()->actionCoin = points;
    Touch("AutoButton");
    client->See("BattleUIPanel");
}

TEST_F(FieldJourney, AFingerWinsAgainstTheAutomaticWalk) {
    EnterField();
    const auto tapGround = [this] { client->Tap(Screen::LayoutSize() * Vec2(-0.2f, -0.3f)); };
    Touch("AutoButton");
    Touch("AutoButton");
    EXPECT_TRUE(zone().isAuto) << "a double tap is one";
    // One monster is left, at a known place, so that nobody crosses the way to the touched point
    // and the fight afterwards is the one she walks on to.
    for (size_t i = 1; i < zone().monsters.size(); ++i) zone().monsters[i]->Destroy();
    zone().monsters[0]->SetWorldPosition({0, 0, 5});
    client->Pass(0.5);
    tapGround();
    // Read directly after the tap, before another touch can replace the point.
    const Vec3 touched = Collider::TouchedPoint();
    client->Until("that place",
                  [&] { return glm::distance(ZoneScene::current->GetSummonerPos(), touched) < 0.1f; });
    client->See("ExitButton");  // from there it went on by itself
    // Brings the field back without playing the battle to its end, so that the next tap falls into
    // the first moment on the map.
    ZoneScene::current->ActiveField();
    const Vec3 place = ZoneScene::current->GetSummonerPos();
    tapGround();
    EXPECT_TRUE(zone().isAuto) << "it was meant for what lay there before";
    client->Pass(2.5);
    EXPECT_EQ(ZoneScene::current->GetSummonerPos(), place) << "but there is time for another one";
    Touch("AutoButton");
    EXPECT_FALSE(zone().isAuto);
}

TEST_F(FieldJourney, AutoSaysOnceThatItStopsToAskAboutYoungOnes) {
    EnterField();
    Tour::SendMonstersAway();
    const auto isSaid = [] {
        return std::ranges::any_of(World::Current().FindAll<Label>(), [](const Label* label) {
            return label->Text().find("멈추고 물어봐요") != std::string::npos;
        });
    };
    // Switches the walk on with the given option, notes whether the line appears, waits until it
    // is gone and switches the walk off again. Without that wait an old line would be taken for a
    // new one in the next call.
    const auto saysSo = [&](CaptureOption option) {
        zone().captureOption = option;
        Touch("AutoButton");
        EXPECT_TRUE(zone().isAuto);
        client->Pass(1);  // a double tap is one
        const bool isHeard = isSaid();
        client->Until("the end of the line", [&] { return !isSaid(); });
        Touch("AutoButton");
        client->Pass(1);
        return isHeard;
    };
    // The order matters: the silent option comes first and must not use up the one time the line
    // is told, which the second call hears and the third does not.
    EXPECT_FALSE(saysSo(CaptureOption::False)) << "it goes on";
    EXPECT_TRUE(saysSo(CaptureOption::None));
    EXPECT_FALSE(saysSo(CaptureOption::None)) << "the player knows";
}

TEST_F(FieldJourney, InTheDarkBeforeAFightNothingIsTouched) {
    EnterField();
    Touch("AutoButton");
    client->See("ExitButton");
    const CameraFade* fade = World::Current().FindObject("BattleCamera")->Get<CameraFade>();
    // Ensures that the tap really comes in full darkness; if the light were already back, the test
    // would prove nothing.
    ASSERT_EQ(fade->Value(), 1) << "it is still dark";
    client->Tap(Player::PlaceOf(*World::Current().FindObject("ExitButton")) / Screen::UNITS_PER_PIXEL);
    client->Until("the fight", [&] { return fade->Value() == 0; });
    EXPECT_FALSE(client->Sees("PopupOkCancel"));
    // The same button asks its question once the fight is visible, so it was the dark that kept
    // the first tap from it.
    Touch("ExitButton");
    client->See("PopupOkCancel");
}

TEST_F(FieldJourney, TheAutomaticWalkLeavesTimeToSeeWhoHasGrown) {
    EnterField();
    Touch("AutoButton");
    client->Pass(0.1);
    // Raised in the client's data directly, so the growth is noticed on the map without a battle
    // before it.
    UserData::Instance().summonerData->level += 1;
    client->Pass(0.1);
    const Vec3 place = ZoneScene::current->GetSummonerPos();
    client->Pass(2.5);
    EXPECT_EQ(ZoneScene::current->GetSummonerPos(), place);
    client->Until("the next one", [&] { return ZoneScene::current->GetSummonerPos() != place; });
}

// While they walk by themselves, ways and entrances are hidden.
TEST_F(FieldJourney, APortalThatAppearsAroundTheSummonerCarriesNobodyOff) {
    EnterField();
    const std::string map = zone().GetZoneIdxStr();
    const Vec3 portal = World::Current().FindObject("PortalBack")->WorldPosition();
    Tour::SendMonstersAway();
    client->Pass(0.1);
    Touch("AutoButton");
    // She is put on the portal while the walk hides it; switching the walk off then makes it
    // appear around her.
    ZoneScene::current->GetZone()->GetSummoner()->Owner().SetWorldPosition(portal);
    client->Pass(0.5);
    Touch("AutoButton");
    client->Pass(2);
    EXPECT_EQ(zone().GetZoneIdxStr(), map);
    // She has to leave the portal before it can carry her: the walk away and back shows that it
    // still works for whoever comes to it.
    ZoneScene::current->GetZone()->WalkTo(portal + Vec3(4, 0, 4));
    client->Pass(3);
    WalkTo("PortalBack");
    client->Until("the way back", [&] { return zone().GetZoneIdxStr() != map; });
}

TEST_F(FieldJourney, TheSmallMapMarksOnlyWhatIsThere) {
    const auto& tables = DataManager::Instance()._StageTable;
    Arrive(zone().Init(FindRow(tables, &JsonData::StageTable::stage, 1101)));
    client->Pass(0.1);
    EXPECT_FALSE(client->Sees("Cave") || client->Sees("DungeonMark"));
    EXPECT_TRUE(client->Sees("BossMark")) << "he is beaten, and the way goes on there";
    Arrive(zone().Init(FindRow(tables, &JsonData::StageTable::stage, 1103)));
    client->Pass(0.1);
    EXPECT_FALSE(client->Sees("BossMark")) << "nor does it go on";
}

TEST_F(FieldJourney, TheEndOfAPathSaysWhereItGoesOn) {
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.user.stage = 1102; });
    UserData& user = UserData::Instance();
    // Plays the return from a won battle: the field is switched off, the progress goes up to 1103
    // meanwhile, and the field wakes to find it changed. The text is copied before the dialog
    // closes. At the end the stage goes back to 1102, so that the next call can win it again.
    const auto hear = [&](int step) {
        client->Pass(0.1);
        EXPECT_FALSE(client->Sees("TourDialog"));
        Object& field = ZoneScene::current->GetZone()->Owner();
        field.SetActive(false);
        client->Frame();
        user.clearStageIdx = 1103;  // and back from the battle
        user.labyrinthLevel[1] = {1003};
        user.tutorialStep = step;
        field.SetActive(true);
        client->See("TourDialog");
        std::string said = World::Current().FindObject("DialogText")->Get<Label>()->Text();
        ScreenHooks::CloseTutorialObj();
        ResMgr::LoadLobby();
        client->See("LobbyScene");
        client->Pass(1);
        user.clearStageIdx = 1102;
        return said;
    };
    const auto& tables = DataManager::Instance()._StageTable;
    const auto lastField = FindRow(tables, &JsonData::StageTable::stage, 1103);
    const std::string END = "이 길은 여기까지라네.\n";
    user.clearStageIdx = 1102;
    Arrive(zone().Init(lastField));
    EXPECT_THAT(hear(GuideStep::LAST), testing::HasSubstr("새로운 곳이 열렸"));
    Arrive(zone().Init(lastField));
    EXPECT_EQ(hear(GuideStep::SKILLS), END) << "in the town he leads to the guild";
    // The lambda resets the stage but not the labyrinth, so floor 1003 has to be made unbeaten
    // again before it is entered.
    user.labyrinthLevel[1].clear();
    EnterFloor(1003);
    EXPECT_EQ(hear(GuideStep::LAST), END) << "a labyrinth opens nothing";
}

TEST_F(FieldJourney, AFingerBeyondTheTreesShowsTheWay) {
    EnterField();
    const float start = ZoneScene::current->GetSummonerPos().z;
    ZoneScene::current->GetZone()->WalkTo({0, 0, 44});
    client->Pass(0.5);
    // The aim lies beyond the ground that can be walked on. Half a step within half a second shows
    // that she sets out towards it instead of staying where she is.
    EXPECT_GT(ZoneScene::current->GetSummonerPos().z, start + 0.5f);
}

TEST_F(FieldJourney, WhoGivesUpABattleOfTheAutomaticWalkIsOutOfIt) {
    EnterField();
    Touch("AutoButton");
    Touch("ExitButton");
    Touch("Ok");
    client->See("FieldInterface");
    EXPECT_FALSE(zone().isAuto);
    Touch("AutoButton");
    client->See("BattleUIPanel");
    client->Pass(0.1);
    EXPECT_FALSE(client->Sees("DealMeter")) << "it came with the question";
}

TEST_F(FieldJourney, TheMainQuestIsThereUntilTheFingerFoldsIt) {
    QuestData& quest = *UserData::Instance().GetQuestList(Data::QUEST_GROUP::MAIN)->front();
    // A goal of one million keeps the quest unfinished, whatever the battles here add to it.
    quest.CheckValueMax = 1'000'000;  // it is not done here
    quest.QuestState = QuestData::PROCESSING;
    EnterFloor(1004);
    // The first round sees the open letter and folds it at its end; the second has to find the
    // small tab instead, before and after another battle.
    for (const char* sign : {"QuestLetter/Letter", "QuestTab"}) {
        client->See(sign);
        WalkTo("Boss");
        Touch("ExitButton");
        Touch("Ok");
        client->See("FieldInterface");
        client->Pass(1);
        EXPECT_TRUE(client->Sees(sign)) << "after the battle, too";
        // The boss beside whom she stands does not start again, so she has to go away before the
        // next round walks to him.
        StepAway();
        client->Pass(2);
        if (client->Sees("FoldQuest")) Touch("FoldQuest");
    }
}

TEST_F(FieldJourney, ALabyrinthHasSeveralWaysAndABossBeforeThem) {
    // Three waits, because the old floor has the same interface: first the index changes, then the
    // old interface goes, then the new one comes. Without the middle one, See would be content
    // with the floor that is being left.
    auto arriveAt = [this](const char* floor) {
        client->Until("floor " + std::string(floor), [=] { return zone().GetZoneIdxStr() == floor; });
        client->Until("the way there", [&] { return !client->Sees("FieldInterface"); });
        client->See("FieldInterface");
    };
    EnterFloor(1001);  // whose boss is beaten
    WalkTo("SecondPortal");
    arriveAt("1004");
    // The boss of floor 1004 is not beaten yet, so the way on is missing; after the victory below
    // it is there and leads to 1003.
    EXPECT_FALSE(client->Sees("Portal"));
    WalkTo("Boss");
    Touch("ExitButton");
    Touch("Ok");
    client->See("FieldInterface");
    Tour::SendMonstersAway();
    client->Pass(2);
    EXPECT_FALSE(zone().isNowBattle) << "one has to step away first";
    StepAway();
    client->Pass(2);
    WalkTo("Boss");
    WinAndReturn();
    WalkTo("Portal");
    arriveAt("1003");
    WalkTo("PortalBack");
    arriveAt("1002");
}

}  // namespace
