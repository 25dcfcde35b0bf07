/*
 * Holds the sums of the tutorial as functions without state: weighted draws of young creatures, a
 * cap for each kind, the percent of a capture, and the reading of a stat with its ranks. ReadStat
 * builds on GrowRank, and MostOf on SumOfChances.
 */
#include "screens/world/tutorial/tutorial_rules.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/global/global_data.h"
#include "engine/number.h"

namespace TutorialRules {

namespace {

constexpr float RATE = Data::GlobalData::STATUS_RATE;

// A half goes to the even neighbour.
int Rounded(float thousandths) {
    return ToInt(std::nearbyint(thousandths / RATE));
}

}  // namespace

int SumOfChances(const JsonData::TutoConfigData& settings) {
    const std::vector<int>& chances = settings.nYoungMosterChance;
    return std::accumulate(chances.begin(), chances.end(), 0);
}

// Each kind owns the draws above the sum before it, up to and including its own end. With chances
// 30 and 70, draws 1 to 30 give the first and 31 to 100 the second. A draw of 0 fits nowhere and
// falls to the first.
int PickYoung(const JsonData::TutoConfigData& settings, int draw) {
    const std::vector<int>& chances = settings.nYoungMosterChance;
    const std::vector<int>& young = settings.nYoungMonsterIdx;
    int passed = 0;
    for (size_t i = 0; i < std::min(chances.size(), young.size()); passed += chances[i++])
        if (passed < draw && draw <= passed + chances[i]) return young[i];
    return young.empty() ? 0 : young.front();
}

int MostOf(const JsonData::TutoConfigData& settings, int young, int all) {
    const int sum = SumOfChances(settings);
    int chance = 0;
    for (size_t i = 0; i < std::min(settings.nYoungMosterChance.size(), settings.nYoungMonsterIdx.size());
         ++i)
        if (settings.nYoungMonsterIdx[i] == young) chance += settings.nYoungMosterChance[i];
    // Adding sum - 1 rounds up: a chance of 30 in 100 among 6 gives (180 + 99) / 100 = 2.
    return sum > 0 ? (chance * all + sum - 1) / sum : all;
}

int CapturePercent(int satisfaction, int highest) {
    return highest > 0 ? satisfaction * 100 / highest : 0;
}

std::string GrowRank(const Ranks& ranks, float growth) {
    const int value = ToInt(RATE * growth);
    const JsonData::PetPotenGradeData* reached = nullptr;
    // Looks through all ranks, so their order doesn't matter, except that the later of two equal
    // ones wins.
    for (const auto& [key, rank] : ranks)
        if (rank.nPotenValue <= value && (!reached || rank.nPotenValue >= reached->nPotenValue))
            reached = &rank;
    return reached ? reached->strPotenGrade : "F";
}

StatOnCard ReadStat(const Ranks& ranks, float base, float book, float potential) {
    constexpr float SHARE = 0.005f, HALF = 0.5f;
    const int shown = Rounded(base * (1 + potential * SHARE));
    auto rankOf = [&](float stat) { return base > 0 ? GrowRank(ranks, stat / (base / RATE)) : "F"; };
    const auto middle = static_cast<float>(shown);
    // A shown 105 may stand for anything from 104.5 to 105.5. With a base that reads as 100, the
    // ranks are those of growths 1.045 and 1.055.
    return {shown, Rounded(book), rankOf(middle - HALF), rankOf(middle + HALF)};
}

}  // namespace TutorialRules
