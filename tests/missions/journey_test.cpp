// A player's quests between the client and the game server.
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/battle.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/journey/knowledge.h"
#include "tests/support/sandbox/player.h"

namespace {

// Daily missions of the sample world.
constexpr int WELCOME = 300001, THREE_STAGES = 300002, THREE_MISSIONS = 300005;

// Lets the client's own code talk to the sandbox server: Ask sends a packet, Settle runs frames of
// the world until the traffic has ended, and the tests then look at the quests in UserData.
class QuestJourney : public GameTest {
protected:
    QuestJourney() {
        player.Begin("Mori");
        player.Envelope(P_GUILD_QUEST_LIST());  // from here on the client speaks for this player
        HttpManager::SetGameServerURL(sandbox.Address() + "/game_en");
        SampleTables();
        // The user data is one instance for the whole process, so it is dropped before and after
        // each test; otherwise quests of an earlier test would still be there.
        Data::UserData::Delete();
        user().Init();
    }
    ~QuestJourney() override {
        Data::UserData::Delete();
        PacketGlobal::rnd = 0;
    }

    static Data::UserData& user() { return Data::UserData::Instance(); }
    static std::shared_ptr<QuestData> Quest(int index) {
        return user().GetQuest(Data::QUEST_GROUP::DAILY, index);
    }

    // Sends, and goes on until nothing is under way any more. Answers how many reports that took.
    template <RequestPacket Packet>
    long Ask(const Packet& packet) {
        HttpManager::SendPost(packet, LoadingOption::None);
        return Settle();
    }
    long Settle() {
        // The journal also holds what came before, so only entries from this position on are
        // counted.
        const size_t before = sandbox.Game().Journal().size();
        Knowledge::Settle([this] { world.RunFrame(); });
        const auto journal = sandbox.Game().Journal();
        return std::count_if(journal.begin() + static_cast<long>(before), journal.end(),
                             [](const auto& entry) {
                                 // Checked while counting, so an error in any answer fails the
                                 // test, whatever the command.
                                 EXPECT_EQ(entry.error, 0) << EnumName(entry.cmd);
                                 return entry.cmd == HttpProtocol::P_USER_MISSION_UPDATE;
                             });
    }

    World world;
};

constexpr P_GUILD_QUEST_LIST DAILY{.type = QUEST_TYPE::DAILY};

TEST_F(QuestJourney, ProgressIsReportedAndRewarded) {
    EXPECT_EQ(Ask(DAILY), 1) << "the one that is complete as soon as it is there";
    EXPECT_TRUE(Quest(WELCOME)->isComplete());

    for (int won = 1; won <= 3; ++won) {
        GuildUI::GuildQuestManager::BattleCheck({.stageIdx = 1101, .battleMode = BattleType::Chellenge});
        // At least one and not exactly one, as the same victory may count for other missions too.
        EXPECT_GE(Settle(), 1);
        EXPECT_EQ(Quest(THREE_STAGES)->CheckValue, won);
    }
    ASSERT_TRUE(Quest(THREE_STAGES)->isComplete());

    // Once paid out, the quest leaves the list, so looking it up gives null. The same step brings
    // THREE_MISSIONS to 1.
    Ask(P_USER_MISSION_REWARD{.mission_sidx = THREE_STAGES, .type = QUEST_TYPE::DAILY});
    EXPECT_EQ(Quest(THREE_STAGES), nullptr);
    EXPECT_EQ(Quest(THREE_MISSIONS)->CheckValue, 1) << "a reward that was taken counts as well";
}

TEST_F(QuestJourney, WhatTheServerDoesNotCompleteIsNotReportedWithoutEnd) {
    // Changes the server's side only, so that the client takes the quest for complete while the
    // server does not.
    player.Change([](GameAccount& account) {
        for (QuestInfo& quest : account.quests)
            if (quest.qidx == WELCOME) quest.process_finish_cnt = 0;
    });
    EXPECT_EQ(Ask(DAILY), 1);
    // Back in progress after a single report. Were it reported again at once, the exchange would
    // go on and on.
    EXPECT_EQ(Quest(WELCOME)->QuestState, QuestData::PROCESSING);
    EXPECT_EQ(Ask(DAILY), 1) << "the next list is a new chance";
}

}  // namespace
