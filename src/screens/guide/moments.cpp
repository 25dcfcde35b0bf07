#include "screens/guide/moments.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/quests.h"

namespace {

using enum TourMoment;

constexpr int CHAPTER = 1000;  // steps, at most

constexpr TourRule RULES[] = {
    {Town, GuideStep::BOARD, 1001},  // the chapters, each from where the server leads
    {Town, GuideStep::KITCHEN, 2001},
    {Town, GuideStep::FIRST_PATH, 3001},
    {Town, GuideStep::POINTS, 7001},
    {Town, GuideStep::SKILLS, 8001},

    {Guild, 1002, 1003},
    {MainQuestHeard, 1003, 1004, 100000},
    {MainQuestHeard, 1003, 1004, 100001},
    {Guild, 1004, 1005},

    {Kitchen, 2001, 2002},
    {RecipeChosen, 2004, 2005},
    {MaterialsAsked, 2007, 2008},
    {CountAsked, 2009, 2010},
    {TwoCounted, 2010, 2011},
    {MaterialIn, 2011, 2012},
    {DishMade, 2015, 2016},

    {Chapters, 3001, 3002},
    {ChapterTouched, 3002, 3003},
    {StageTouched, 3003, 3004},
    {Team, 3005, 3006},
    {Path, 3006, 3007},
    {TeamPetPicked, 3010, 3011},
    {TeamPlaceTaken, 3010, 3013},  // dragged there, without a word
    {TeamPlaceTaken, 3012, 3013},

    {SecondQuestRewarded, 4006, 5001},
    {MainQuestHeard, 5002, 6001, 100003},
    {QuestRewardSeen, 6003, 6004},

    {Summoner, 7001, 7002},

    {Guild, 8001, 8002},
    {GuildSkills, 8002, 8003},
    {GuildPointsAtHand, 8002, 8005},  // nobody has to buy a second one
    {GuildPointsAtHand, 8003, 8005},
};

bool IsListed(int mainQuest) {
    return mainQuest == 0 || Data::UserData::Instance().GetQuest(Data::QUEST_GROUP::MAIN, mainQuest);
}

// Steps without a row count as passed: the tour waits at each of them up to the chapter's next row.
int NextRow(int step) {
    const auto& table = DataManager::Instance()._TutorialTable;
    const int end = (step / CHAPTER + 1) * CHAPTER;
    int next = end;
    if (table)
        for (const auto& [key, row] : table->tutorialdesc)
            if (key > step) next = std::min(next, key);
    return next;
}

// A finger beside the thing meant may have led elsewhere: back in the town the chapter begins anew. Left in
// peace is who has come to its last row, or to the guild's price for a point, or on a path: from there the
// server leads on.
int ChapterLeft(int step) {
    constexpr int POINTS_OFFERED = 8003;
    const bool isRow = FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc,
                               step) != nullptr;
    if (!isRow || NextRow(step) % CHAPTER == 0 ||
        (step >= GuideStep::ON_A_PATH && step < GuideStep::POINTS) || step >= POINTS_OFFERED)
        return 0;
    for (const TourRule& rule : RULES)
        if (rule.moment == Town && rule.next / CHAPTER == step / CHAPTER) return rule.next;
    return 0;
}

bool Fits(const TourRule& rule, int step) {
    if (rule.moment == Town) return rule.step == step;
    return step <= rule.step && rule.step < NextRow(step);
}

}  // namespace

std::span<const TourRule> TourRules() {
    return RULES;
}

int NextTourStep(TourMoment moment, int step) {
    for (const TourRule& rule : RULES)
        if (rule.moment == moment && Fits(rule, step) && IsListed(rule.mainQuest)) return rule.next;
    return moment == Town ? ChapterLeft(step) : 0;
}
