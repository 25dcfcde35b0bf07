/*
 * Calculates the chances and the damage of an attack from plain numbers, without rolling or
 * touching a unit. How the elements stand to each other is found first, because the damage and the
 * critical and resistance chances take that answer and shift their numbers by the percentages of
 * the running battle. Damage grows with the attack above the defence along a flattening curve,
 * whose first 500 steps are summed at compile time and the rest on demand.
 */
#include "battle/skills/formulas.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "battle/ground/battle_field.h"
#include "engine/number.h"

namespace {

using Data::Elemental;
using Formulas::ADVANTAGE, Formulas::DISADVANTAGE;

// What each element beats.
constexpr std::array<std::pair<Elemental, Elemental>, 7> BEATS{{
    {Elemental::Earth, Elemental::Water},
    {Elemental::Water, Elemental::Fire},
    {Elemental::Fire, Elemental::Wind},
    {Elemental::Wind, Elemental::Earth},
    {Elemental::Light, Elemental::Dark},
    {Elemental::Dark, Elemental::Abyss},
    {Elemental::Abyss, Elemental::Light},
}};

bool Beats(Elemental a, Elemental b) {
    return std::ranges::find(BEATS, std::pair(a, b)) != BEATS.end();
}

// Outside a battle an empty row stands in, so the formulas need no running battle.
const JsonData::AttributeCfg& Config() {
    static const JsonData::AttributeCfg none;
    return BattleField::current ? BattleField::current->Attribute() : none;
}

int WithCounter(int rate, int isCounter, int gain, int loss) {
    return isCounter == ADVANTAGE ? rate + gain : isCounter == DISADVANTAGE ? rate - loss : rate;
}

// Every point of attack above the defence adds a little to the factor of the damage, ever less.
constexpr int CURVE = 500;
constexpr float LAST_STEP = 0.0002f;
// SUMS[i] holds the first i steps together: about 0.2 at 20, 0.36 at 100 and 0.56 at 500.
constexpr std::array<float, CURVE + 1> SUMS = [] {
    std::array<float, CURVE + 1> sums{};
    for (int i = 1; i <= CURVE; ++i) sums[i] = sums[i - 1] + (i <= 20 ? 0.01f : i <= 100 ? 0.002f : 0.0005f);
    return sums;
}();

// The sum after `points` steps, each rounded on its own. Between two powers of two every step comes to the
// same amount, so that they can be taken together.
float SumOfSteps(int points) {
    if (points <= CURVE) return SUMS[static_cast<size_t>(points)];
    float sum = SUMS[CURVE];
    for (int64_t left = points - CURVE; left > 0;) {
        const float step = (sum + LAST_STEP) - sum;
        // The sum has grown so large that one more step no longer changes a float, so the rest
        // adds nothing.
        if (step == 0) break;
        const float border = std::ldexp(1.0f, std::ilogb(sum) + 1);
        // The - 1 keeps the jump short of the border, beyond which a step rounds to another
        // amount; the last ones before it are added singly.
        const auto together = std::min(left, static_cast<int64_t>((border - sum) / step) - 1);
        if (together > 1) {
            sum = static_cast<float>(static_cast<double>(sum) + static_cast<double>(together) * step);
            left -= together;
        } else {
            sum += LAST_STEP;
            --left;
        }
    }
    return sum;
}

}  // namespace

int Formulas::CheckElemental(Elemental my, Elemental target) {
    return Beats(my, target) ? ADVANTAGE : Beats(target, my) ? DISADVANTAGE : NONE;
}

int Formulas::CriticalChance(int rate, int isCounter) {
    return WithCounter(rate, isCounter, Config().nCounterC, Config().nNoCounterC);
}

// Speed 50 against 100 with 25 more hit than dodge gives (0.25 + 0.5) * 100 = 75. Being faster
// than the target counts no more than being equal, and the result has a floor of 5 but no ceiling.
int Formulas::HitChance(int mySPD, int myHit, int tSPD, int tDOG) {
    float speed = 1;
    if (tSPD >= 1) speed = mySPD < 1 ? 0 : static_cast<float>(mySPD) / static_cast<float>(tSPD);
    speed = std::min(speed, 1.0f);
    return std::max(ToInt((static_cast<float>(myHit - tDOG) / 100 + speed) * 100), 5);
}

int Formulas::GetDamage(int atk, int df, int pic, int isCounter) {
    const float attack = static_cast<float>(atk);
    const float defence = static_cast<float>(df);
    const float left = std::max(defence + static_cast<float>(pic) / -100 * defence, 0.0f);
    const float above = attack - left;
    // Attack 100 against 200 gives 70 * (0.5 + 0.25) = 52.5, cut to 52; against 50 it gives about
    // 100 * (0.26 + 0.7) = 96. Both branches meet at 70% when attack and defence are equal.
    const float damage = above < 0 ? attack * 0.7f * (attack / left + (1 - attack / left) * 0.5f)
                                   : attack * (SumOfSteps(ToInt(above)) + 0.7f);

    int64_t whole = ToInt(damage);
    if (isCounter != NONE) {
        const int percent = isCounter == ADVANTAGE ? Config().nCounterD : Config().nNoCounterD;
        // A percentage of 0 or less counts as 100: an advantage then doubles the damage, and a
        // disadvantage leaves the floor of 1.
        const float factor = percent > 0 ? static_cast<float>(percent) / 100 : 1;
        const int part = ToInt(factor * static_cast<float>(whole));
        whole += isCounter == ADVANTAGE ? part : -static_cast<int64_t>(part);
    }
    return std::max(ToInt(static_cast<double>(whole)), 1);
}

// The counter shifts the rate that is subtracted, so an advantage lowers the chance to resist. The
// result can be negative.
int Formulas::ResistChance(int myREP, int tEFR, int isCounter) {
    return tEFR - WithCounter(myREP, isCounter, Config().nCounterP, Config().nNoCounterP);
}
