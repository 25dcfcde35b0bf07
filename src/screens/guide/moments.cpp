#include "screens/guide/moments.h"

#include "data/model/user_data.h"

namespace {

using enum TourMoment;

constexpr TourRule RULES[] = {
    {Town, 0, 1001},  // the chapters, each from where the one before was saved
    {Town, 1005, 2001},
    {Town, 2016, 3001},
    {Town, 3014, 7001},
    {Town, 7007, 8001},

    {Guild, 1002, 1003},
    {MainQuestHeard, 1003, 1004, 100000},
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
    {TeamPlaceTouched, 3009, 3010},  // who stands there steps aside, to be placed anew
    {TeamPetPicked, 3010, 3011},
    {TeamPlaceTouched, 3012, 3013},

    {SecondQuestRewarded, 4006, 5001},
    {MainQuestHeard, 5002, 6001, 100003},
    {QuestRewardSeen, 6003, 6004},

    {Summoner, 7001, 7002},

    {Guild, 8001, 8002},
    {GuildSkills, 8002, 8003},
};

bool IsListed(int mainQuest) {
    return mainQuest == 0 || Data::UserData::Instance().GetQuest(Data::QUEST_GROUP::MAIN, mainQuest);
}

// A finger beside the thing meant may have led elsewhere: back in the town the chapter begins anew. Whoever
// failed at its last step only is left in peace until the next evening.
int ChapterLeft(int step) {
    constexpr int CHAPTER = 1000;
    int first = 0;
    for (const TourRule& rule : RULES) {
        if (rule.moment != Town) continue;
        if (first && step + 1 < rule.step) return first;
        first = step / CHAPTER == rule.next / CHAPTER ? rule.next : 0;
    }
    return step + 1 < LAST_TOUR_STEP ? first : 0;
}

}  // namespace

std::span<const TourRule> TourRules() {
    return RULES;
}

int NextTourStep(TourMoment moment, int step) {
    for (const TourRule& rule : RULES)
        if (rule.moment == moment && rule.step == step && IsListed(rule.mainQuest)) return rule.next;
    return moment == Town ? ChapterLeft(step) : 0;
}
