/*
 * Fights three battles twice from one seed, first through BattleTrial::Fight with no world around
 * it and then through BattleRunner in a stepped world, and demands the same log line for line.
 * LogLines catches what either run says in one static vector, so the first run's lines are copied
 * out before the second LogLines empties it.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "app/battles/battle_runner.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/skills/log/log_system.h"
#include "data/arena/colosseum_manager.h"
#include "engine/scene/stepped_world.h"
#include "tests/battle/changed.h"

namespace {

// What the log says, while it lives.
struct LogLines {
    LogLines() {
        lines.clear();
        LogSystem::listener = [](const std::string& line) { lines.push_back(line); };
    }
    ~LogLines() { LogSystem::listener = nullptr; }
    static inline std::vector<std::string> lines;
};

}  // namespace

// Frames are never quite as long as each other, the camera shakes, banners take their time, and the player
// looks at something else for ten minutes.
TEST(OneSeed, GivesTheSameLogOnTheScreenAndWithoutOne) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    ColosseumRankList rival{.cidx = 4};
    rival.info.bot_sidx = 4;
    Colosseum::ColosseumManager::Instance().InitColosseumUserDataFromBot(rival);
    constexpr int ARENA = 0;
    for (const int battle : {11030, 31010, ARENA}) {
        SCOPED_TRACE(battle);
        const BattleTrial trial{
            .battle = battle, .seed = 7, .level = battle == ARENA ? 20 : 0, .isArena = battle == ARENA};
        std::vector<std::string> unseen;
        {
            LogLines log;
            trial.Fight();
            unseen = log.lines;
        }
        // Two empty logs would be equal as well, so the first run has to say something worth
        // comparing.
        EXPECT_GT(unseen.size(), 20u);

        LogLines log;
        SteppedWorld stepped;
        BattleRunner::Open(trial);
        auto isOver = [] {
            const GameState state =
                BattleMgrBase::Instance ? BattleMgrBase::Instance->GetGameState() : GameState{};
            return state == GameState::Win || state == GameState::Lose;
        };
        for (int frame = 0; frame < 60 * 1800 && !isOver(); ++frame) {
            // Frame 900 is the ten minutes of absence, 600 seconds in one step. The limit of
            // 108000 frames lets a battle that never ends fail instead of hanging.
            stepped.StepOnce(frame == 900 ? 600 : frame % 7 == 0 ? 0.041 : 0.0163);
        }
        EXPECT_EQ(log.lines.size(), unseen.size());
        for (size_t i = 0; i < std::min(unseen.size(), log.lines.size()); ++i)
            ASSERT_EQ(log.lines[i], unseen[i])
                << "line " << i << " after\n"
                << testing::PrintToString(std::vector(&unseen[i < 12 ? 0 : i - 12], &unseen[i]));
    }
}
