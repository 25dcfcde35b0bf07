// Whoever lays the phone down on a path, and comes back hours later.
#include "app/tour/battles.h"
#include "battle/around/zone_manager.h"
#include "core/sleep/sleep_mode.h"
#include "screens/world/zone/zone_scene.h"
#include "tests/support/journey/journey.h"

namespace {

class NightOnAPath : public JourneyTest {
protected:
    NightOnAPath() {
        StartAs("veteran");
        Tour::SetOut(*client, {"Chapters/0", "StageRow3", "StageField"});
        client->See("FieldInterface");
        Agree();
        client->staysAwake = false;
    }
    ~NightOnAPath() override { SleepMode::sleepTime = 0; }

    void FallAsleep() {
        SleepMode::sleepTime = 1;
        client->Until("sleep", [] { return SleepMode::isSleepMode; });
        client->Frame();
    }
    static void ComeClose() { zone().monsters[0]->SetWorldPosition(ZoneScene::current->GetSummonerPos()); }
    static ZoneManager& zone() { return ZoneManager::Instance(); }
};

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
    Touch("AutoButton");
    Notices::Show("", "asked", [] {});
    client->See("PopupOk");
    ComeClose();
    EXPECT_FALSE(fightsWithin(10));
    Answer();
    Notices::Show("", "told");
    client->See("PopupOk");
    ComeClose();
    EXPECT_FALSE(fightsWithin(4.5));
    ComeClose();
    EXPECT_TRUE(fightsWithin(2));
    for (const char* moment : {"BattleWin", "FieldInterface", "BattleUIPanel"}) client->See(moment);
    EXPECT_TRUE(client->Sees("PopupOk")) << "it can still be read";
}

}  // namespace
