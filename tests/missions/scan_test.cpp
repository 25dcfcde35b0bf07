// Which quests are reported, in which order and as what.
#include "missions/guild_quest_manager.h"
#include "missions/quest_kinds.h"
#include "net/commands/battle.h"
#include "tests/missions/quests.h"

namespace {

constexpr int STAGES_WON = 3;

TEST_F(MissionsTest, QuestsInProgressAreReportedByKind) {
    // The lists in the order in which the player got them.
    for (int index : {300001, 400001, 500001, 600001, 100001, 200001, 700001}) Accept(index, STAGES_WON);
    using State = QuestData::QUEST_STATE;
    // The states take 300002 to 300005, the quest without a row is 300006, and 300007 is in
    // progress again. It must still be reported although five before it are skipped.
    int index = 300002;
    for (State state : {State::NONE, State::LOCK, State::COMPLETE, State::REWARD})
        Accept(index++, STAGES_WON).QuestState = state;
    Accept(index++, STAGES_WON).QuestTableData = nullptr;
    Accept(index, STAGES_WON);

    GuildUI::GuildQuestManager::BattleCheck({});
    std::vector<std::pair<int, int>> reports;
    for (const auto& report : Reports())
        reports.emplace_back(report.mission_sidx, static_cast<int>(report.type));
    using testing::Pair;
    // Kinds come in a fixed order, not in that of acceptance: 600001 goes before 100001 although
    // the numbers say otherwise. The second number is the type that the server gets.
    EXPECT_THAT(reports,
                testing::ElementsAre(Pair(300001, 1), Pair(300007, 1), Pair(400001, 2), Pair(500001, 3),
                                     Pair(600001, 5), Pair(100001, 0), Pair(200001, 4), Pair(700001, 6)));
}

TEST_F(MissionsTest, FinishedQuestsStandAtTheTopOfTheBoard) {
    for (int index : {300004, 300002, 300003, 300001}) Accept(index, STAGES_WON);
    auto& quests = *user().GetQuestList(Data::QUEST_GROUP::DAILY);
    // These are 300004 and 300003. Both move to the top, and within the finished and the
    // unfinished the lower index comes first: 300003, 300004, then 300001, 300002.
    quests[0]->QuestState = quests[2]->QuestState = QuestData::COMPLETE;
    std::vector<int> shown;
    for (const auto& quest : GuildUI::InBoardOrder(quests))
        shown.push_back(quest->QuestTableData->GetIndex());
    EXPECT_THAT(shown, testing::ElementsAre(300003, 300004, 300001, 300002));
}

}  // namespace
