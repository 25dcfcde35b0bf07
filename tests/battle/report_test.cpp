/*
 * Fights a stage in the client's own classes, reports it to a sandbox server through the real
 * queue, and checks that a win counts only once the server has agreed. The fixture gives the
 * server's account and the client's UserData the same pet. Win then asks for a battle key, fills
 * comingBattle and starts the manager, in this order, and steps frames until the server's journal
 * grows.
 */
#include "battle/flow/stage/battle_manager.h"
#include "battle/flow/unseen_battle.h"
#include "core/global/global_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/scene/stepped_world.h"
#include "net/commands/battle.h"
#include "net/http_manager.h"
#include "tests/battle/changed.h"
#include "tests/support/sandbox/player.h"

using Data::GlobalData, Data::UserData;

namespace {

// Hears that the battle is over without a result.
class Screen : public UnseenBattle {
public:
    bool hasLeft = false;
    void LeaveBattle() override { hasLeft = true; }
};

// The client's battle and the game server, with the real queue between them.
class ReportTest : public GameTest, public SteppedWorld {
protected:
    static constexpr int STAGE = 1101, BATTLE = 11010;

    ReportTest() {
        Log::SetLowest(LogLevel::Error);
        BattleTrial::Load(BUILD_DIR "/content/server/Android");
        player.Begin("Odong");
        player.Change([](GameAccount& me) {
            me.pets.front().lv = 40;
            me.user.lv = 20;
        });
        GlobalData::Instance()->SetEnabled(false);
        GlobalData::Instance()->appData.battleAuto = true;
        HttpManager::SetGameServerURL(sandbox.Address() + "/game_en");

        BattleTrial::MakePlayer(40);
        auto pet = std::make_shared<PetData>();
        // Taken from the server's account, so that the uid in the client's deck is one that the
        // server knows.
        pet->SetInfoFromPacket(player.Account().pets.front());
        UserData& user = UserData::Instance();
        user._PetList = {};
        user._PetList.insert_or_assign(pet->uid(), pet);
        *user._BattleDeck = {};
        (*user._BattleDeck)["S1"] = {1, 1, pet->uid()};
    }

    // Fights until the server has answered.
    void Win() {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{STAGE, BattleType::Gate});
        GlobalData::Instance()->battlekey = started.battle_key;
        comingBattle = {};
        comingBattle.stageIdx = STAGE;
        comingBattle.battleID = BATTLE;
        comingBattle.battleMode = BattleMode::CaptureBoss;
        manager.StartBattle();
        // Counted after the start has been answered, so the next entry comes from the end of the
        // battle.
        const size_t answered = sandbox.Game().Journal().size();
        // In real time, unlike the steps of the battle, so a fight that never reports cannot hang
        // the test.
        const auto longest = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (sandbox.Game().Journal().size() == answered && std::chrono::steady_clock::now() < longest)
            Frame();
        // The journal grows on the server's side first; the client needs some more frames to
        // receive the answer and act on it.
        for (int i = 0; i < 100; ++i) Frame();
        ASSERT_TRUE(manager.IsWin());
    }
    void Frame() {
        Step(1 / 30.0);
        // The fight itself runs as fast as it can. Once it is over, the server works in real time,
        // and without a pause the frames would be used up before it answers.
        if (screen.isOver) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    // Must stand before the two below, which are added to it while the members are set up.
    Object& map = Object::Make("Map");
    Screen& screen = map.Add<Screen>();
    BattleManager& manager = map.Add<BattleManager>();
};

}  // namespace

TEST_F(ReportTest, AWinCountsOnceTheServerAgrees) {
    // A reference, so each check below sees the value of that moment.
    const int& cleared = UserData::Instance().clearStageIdx;
    // Refuses one report of an end and no more, so the second fight goes through.
    sandbox.Game().RefuseNext(ERR_PARAMS, 1, HttpProtocol::P_GAME_BATTLE_END);
    Win();
    // Win has already made sure that the fight was won on the client's side; the stage must stay
    // uncleared all the same.
    EXPECT_EQ(cleared, 0);
    EXPECT_TRUE(screen.hasLeft);

    // The same screen serves both fights, so the mark of the first must go.
    screen.hasLeft = false;
    Win();
    EXPECT_EQ(cleared, STAGE);
    EXPECT_FALSE(screen.hasLeft);
    EXPECT_EQ(player.Account().user.stage, STAGE);
    EXPECT_GT(player.Account().pets.front().exp, 0) << "the pets that fought are paid";
}
