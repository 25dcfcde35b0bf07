// Whoever lays the phone down on a path, and comes back hours later.
#include <atomic>

#include "app/tour/battles.h"
#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "core/sleep/sleep_mode.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/time/uptime_clock.h"
#include "net/http_manager.h"
#include "screens/world/zone/zone_scene.h"
#include "tests/support/journey/journey.h"

using Data::GlobalData;
using testing::HasSubstr;

namespace {

// Lets hours pass on a field by moving three clocks together: the client's frames, the game
// server's time and the uptime. The constructor ends on the map with the game allowed to sleep;
// tests then combine sleep, monsters put beside the summoner and messages, and count the battles
// that come of it.
class NightOnAPath : public JourneyTest {
protected:
    static constexpr double MINUTE = 60, HOUR = 60 * MINUTE;

    NightOnAPath() {
        StartAs("veteran");
        Tour::SetOut(*client, {"Chapters/0", "StageRow3", "StageField"});
        client->See("FieldInterface");
        Agree();
        client->staysAwake = false;
    }
    // Both values are static and would outlast the test, so the next one would fall asleep or find
    // its clock hours ahead.
    ~NightOnAPath() override {
        SleepMode::sleepTime = 0;
        UptimeClock::skipped = {};
    }

    void FallAsleep() {
        SleepMode::sleepTime = 1;
        client->Until("sleep", [] { return SleepMode::isSleepMode; });
    }
    // The map knows by then who sleeps and what covers it.
    void ComeClose() {
        client->Frame();
        zone().monsters[0]->SetWorldPosition(ZoneScene::current->GetSummonerPos());
    }
    // The servers' clock goes along.
    void KeepTime() {
        // Collects the length of the frames and passes on whole seconds. With steps of 0.4 the
        // third frame reaches 1.2, moves both clocks by one second and keeps 0.2 for later.
        client->eachFrame = [this, passed = 0.0]() mutable {
            for (passed += client->step; passed >= 1; --passed) {
                sandbox.Game().MoveClock(1);
                UptimeClock::skipped += std::chrono::seconds(1);
            }
        };
    }
    static ZoneManager& zone() { return ZoneManager::Instance(); }
};

TEST_F(NightOnAPath, EndsRestedWithOneMessageThoughTheServersWereAwayForAMinute) {
    // Six points pay for two fights, which is the number counted once the walk has ended.
    constexpr int TWO_FIGHTS = 6;
    const int most = FindRow(DataManager::Instance()._GlobalConfigureTable,
                             &JsonData::GlobalConfigureTable::costconfig, Account().user.lv)
                         ->m_nactiop;
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.user.action_point = TWO_FIGHTS; });
    HttpManager::Instance()->SendCheckDaily();
    Agree();
    // Static, so that the handler needs no capture and can still read it after the test body;
    // atomic, as requests may be answered on another thread.
    static std::atomic<bool> isAway = false;
    sandbox.Web().SetChance(
        [](const WebRequest&) { return isAway ? std::optional(WebServer::Trouble{}) : std::nullopt; });
    KeepTime();
    client->awaitsAnswers = true;
    const double evening = client->Played();
    zone().captureOption = CaptureOption::False;
    Touch("AutoButton");
    FallAsleep();
    client->See("BattleUIPanel");
    isAway = true;
    client->See("PopupOkCancel");
    client->Pass(MINUTE);
    EXPECT_TRUE(client->Sees("PopupOkCancel"));
    isAway = false;
    client->Until("the end of the walk", [] { return !zone().isAuto; });
    const size_t fights = CountOf(HttpProtocol::P_GAME_BATTLE_START);
    EXPECT_EQ(fights, 2u);

    // With a step of one second the night takes 3600 frames an hour. Every quarter of an hour a
    // monster is put beside the summoner, and none may start a battle although the points have
    // come back.
    client->step = 1;
    while (client->Played() < evening + 8 * HOUR) {
        ComeClose();
        client->Pass(HOUR / 4);
    }
    EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_START), fights);
    EXPECT_EQ(GlobalData::Instance()->actionCoin, most);
    client->step = Player::STEP;
    SleepMode::current->OnClickExitSleep();
    EXPECT_THAT(Answer(), HasSubstr("행동력"));
    client->Pass(1);
    // Eight hours must leave one message and not a pile, so nothing may appear behind the one just
    // answered.
    EXPECT_FALSE(client->Sees("PopupOk") || client->Sees("PopupOkCancel"));
}

TEST_F(NightOnAPath, WhoeverSleepsWithoutWalkingIsMetByNobody) {
    FallAsleep();
    ComeClose();
    client->Pass(5);
    EXPECT_FALSE(zone().isNowBattle);
}

// With "Sleep after: Off" the game stays awake all night.
TEST_F(NightOnAPath, AMessageHoldsUpTheAutomaticWalkForAMomentAndAQuestionUntilItsAnswer) {
    const auto fightsWithin = [&](double seconds) {
        client->Pass(seconds);
        return zone().isNowBattle;
    };
    zone().captureOption = CaptureOption::False;
    // Given something to do on its answer, the notice is a question and holds the walk for the
    // full ten seconds; the one shown later without it is a mere message.
    Notices::Show("", "asked", [] {});
    client->See("PopupOk");
    ZoneScene::current->OnClickAuto();  // nobody has been met before the message
    ComeClose();
    EXPECT_FALSE(fightsWithin(10));
    Answer();
    Notices::Show("", "told");
    client->See("PopupOk");
    ComeClose();
    EXPECT_FALSE(fightsWithin(4.5));
    ComeClose();
    // The message holds the walk for longer than 4.5 seconds, but no longer than about 6.5.
    EXPECT_TRUE(fightsWithin(2));
    for (const char* moment : {"BattleWin", "FieldInterface", "BattleUIPanel"}) client->See(moment);
    EXPECT_TRUE(client->Sees("PopupOk")) << "it can still be read";
}

}  // namespace
