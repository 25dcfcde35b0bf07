// What the guild asks of the player, and what it gives.
#include "app/tour/battles.h"
#include "data/model/user_data.h"
#include "data/tables/rows/bases.h"
#include "tests/support/journey/journey.h"

namespace {

using Data::QUEST_GROUP;
using Data::UserData;
using enum HttpProtocol;

// Every test starts as the veteran. Player and Quest read the client's data, while CountOf tells
// how often a command was asked for.
class Guild : public JourneyTest {
protected:
    Guild() { StartAs("veteran"); }

    void Enter(const std::string& door) {
        Touch("TownGuild");
        Touch(door);
    }
    void OpenQuests(const std::string& tab) {
        Enter("GuildQuest");
        // The popup comes only once for a quest, as the last test checks, so a later call may find
        // none to answer.
        if (client->Sees("PopupOk")) Answer();  // the next main quest
        Touch(tab);
        Agree();
    }
    // The server refuses the next one, and the player is told.
    template <class Act>
    void Refused(HttpProtocol command, Act act) {
        // The refusal is set before the act, since it applies to the next request of that command.
        // It is used up by one request, so a test can repeat the same touch afterwards and
        // succeed.
        sandbox.Game().RefuseNext(ERR_DB, 1, command);
        act();
        EXPECT_THAT(Answer(), testing::HasSubstr("[" + std::to_string(ERR_DB) + "]"));
        Agree();
    }
    static std::shared_ptr<QuestData> Quest(QUEST_GROUP group, int index) {
        return UserData::Instance().GetQuest(group, index);
    }
    static Data::GlobalData& Player() { return *Data::GlobalData::Instance(); }
};

}  // namespace

TEST_F(Guild, AQuestIsPlayedAndItsRewardIsOneTouchAway) {
    static constexpr int THREE_BATTLES = 300002;
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // Two of the three battles are already counted. The one fought below is the third and
        // completes the quest.
        std::ranges::find(account.quests, THREE_BATTLES, &QuestInfo::qidx)->process_cnt = 2;
    });
    OpenQuests("DAILY");
    EXPECT_FALSE(Quest(QUEST_GROUP::DAILY, THREE_BATTLES)->isComplete());
    EXPECT_FALSE(client->Sees("Quests/0/TakeReward"));
    Touch("TopBack");
    Touch("TopBack");
    Data::GlobalData::Instance()->appData.battleAuto = true;
    Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
    Touch("ExitBattle");
    client->See("LobbyScene");
    Agree();

    client->isQuick = true;
    OpenQuests("DAILY");
    // Read after the battle, so that the difference of 500 is the reward's alone.
    const int64_t gold = Player().gold;
    Refused(P_USER_MISSION_REWARD, [&] { Touch("Quests/0"); });
    Touch("Quests/0");
    client->See("GuildQuestReward");
    Agree();
    EXPECT_EQ(Player().gold, gold + 500);
    EXPECT_EQ(Quest(QUEST_GROUP::DAILY, THREE_BATTLES), nullptr);
    // One request that was refused and one that was granted.
    EXPECT_EQ(CountOf(P_USER_MISSION_REWARD), 2u);
}

TEST_F(Guild, NewSideQuestsReplaceThoseThatWereNotBegun) {
    OpenQuests("SUB");
    Touch("NewQuests");
    // Taken before the refused attempt. Two attempts that cost 10 together show that the refused
    // one was free.
    const int crystals = Player().Cristal;
    Refused(P_USER_SUBQUEST_REFRESH, [&] { Touch("QuestReset/Ok"); });
    Touch("NewQuests");
    Touch("QuestReset/Ok");
    Agree();
    EXPECT_EQ(Player().Cristal, crystals - 10);
    EXPECT_NE(Quest(QUEST_GROUP::SUB, 200008), nullptr) << "it waits for its reward";
}

TEST_F(Guild, AMainQuestEndsWithAWordAndLeadsToTheNext) {
    Enter("GuildQuest");
    Answer();
    // The index is kept as a number, because the front of the list is another quest once the
    // reward is taken.
    const int before =
        UserData::Instance().GetQuestList(QUEST_GROUP::MAIN)->front()->QuestTableData->GetIndex();
    Touch("Quests/0");
    Answer();
    Agree();
    Answer();  // introduces the next
    Touch("RewardOk");
    EXPECT_GT(UserData::Instance().GetQuestList(QUEST_GROUP::MAIN)->front()->QuestTableData->GetIndex(),
              before);
    Touch("TopBack");
    Touch("GuildQuest");
    // Gives the popup a chance to appear. Without this pass its absence would prove nothing.
    client->Pass(1);
    EXPECT_FALSE(client->Sees("PopupOk")) << "once is enough";
}
