/*
 * Gives the mission tests quests with rows built on the spot, and collects what is sent for them.
 * Accept puts a quest into the shared UserData, the test raises an event, and Reports waits for
 * quiet and reads the packets. The user data is deleted before and after each test, so quests do
 * not pass from one to the next.
 */
#pragma once

#include <initializer_list>
#include <sstream>

#include "data/model/user_data.h"
#include "data/tables/rows/quests.h"
#include "missions/quest_trigger.h"
#include "net/commands/progress.h"
#include "tests/net/link.h"
#include "tests/support/battle/sample_tables.h"

// A player of the sample world with quests of the test's own, and what is reported for them.
class MissionsTest : public LinkTest {
protected:
    MissionsTest() {
        SampleTables();
        Data::UserData::Delete();
    }
    ~MissionsTest() override { Data::UserData::Delete(); }

    static constexpr int GOAL = 7;

    static Data::UserData& user() { return Data::UserData::Instance(); }

    // Takes on a quest that is not in the tables.
    static QuestData& Accept(int index, int trigger, int target = 0) {
        auto row = std::make_shared<JsonData::DailyMissionData>();
        row->m_nidx = index;
        row->m_variableidx = trigger;
        row->m_ncheckidx = target;
        row->m_ncheckvalue = GOAL;
        // Built once, on the first call, when the constructor has already loaded the tables. Each
        // quest is a copy whose type, row and goal are then replaced.
        static const QuestData some(300001);
        auto quest = std::make_shared<QuestData>(some);
        quest->QuestType = Data::QuestGroupOf(index);
        quest->QuestTableData = row;
        quest->CheckValueMax = GOAL;
        user()._QuestDataList[quest->QuestType].push_back(quest);
        // The list owns the quest, so the reference holds until it is removed or the user data is
        // deleted.
        return *quest;
    }

    std::vector<P_USER_MISSION_UPDATE> Reports() {
        EXPECT_TRUE(UntilQuiet());
        std::vector<P_USER_MISSION_UPDATE> reports;
        for (const std::string& sent : Sent()) EXPECT_TRUE(Envelope(sent).Read(reports.emplace_back()));
        // Cleared so that the next call answers only with what was sent since.
        server.ClearJournal();
        return reports;
    }
};
