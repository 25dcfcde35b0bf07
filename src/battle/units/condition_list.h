#pragma once

#include <algorithm>
#include <vector>

#include "battle/skills/effect_types.h"
#include "battle/skills/results.h"
#include "data/stats/state_base.h"

// The conditions on a unit, ordered by type. A unit has two such lists: what skills have done to it, and the
// lasting values of passive and guild skills.
class ConditionList {
public:
    using Layer = void (StateBase::*)(StatKey stat, float value);
    explicit ConditionList(Layer layer) : layer_(layer) {}

    std::vector<ConditionRef> items;

    // Lets the value count on the unit's stats, or (-1) no more.
    void Count(StateBase& state, const SPCondition& condition, int direction = 1) const {
        const int sign = EffectType::Of(condition.type).sign * direction;
        if (sign != 0) (state.*layer_)(condition.condition, static_cast<float>(sign) * condition.value);
    }
    // Uses a shield up, or a part of it.
    void LowerShield(StateBase& state, SPCondition& shield, float value) const {
        (state.*layer_)(Skill::Refer::SHIELD, -value);
        shield.value -= value;
    }

    template <class Test>
    bool HasOne(const Test& test) const {
        return std::any_of(items.begin(), items.end(), [&](const ConditionRef& each) { return test(*each); });
    }
    bool Has(Skill::Type type) const {
        return HasOne([type](const SPCondition& each) { return each.type == type; });
    }
    // One whose type has this column set; of lasting values not all types count.
    bool HasAny(bool EffectType::* column, bool areLasting) const {
        return HasOne([=](const SPCondition& each) {
            const EffectType& type = EffectType::Of(each.type);
            return type.*column && (!areLasting || type.countsAsPassive);
        });
    }
    // A buff (1) or debuff (-1) on this stat; shields are none.
    bool HasChange(int sign, Skill::Refer stat) const {
        return HasOne([=](const SPCondition& each) {
            return EffectType::Of(each.type).Change() == sign && each.condition == stat;
        });
    }

    // Takes it in, behind the others of its type.
    void Add(ConditionRef condition) {
        items.insert(std::upper_bound(items.begin(), items.end(), condition,
                                      [](const auto& a, const auto& b) { return a->type < b->type; }),
                     std::move(condition));
    }
    bool Remove(const ConditionRef& condition) { return std::erase(items, condition) > 0; }
    bool Contains(const ConditionRef& condition) const {
        return std::find(items.begin(), items.end(), condition) != items.end();
    }
    // The first that passes, or null.
    template <class Test>
    ConditionRef Find(const Test& test) const {
        for (const ConditionRef& each : items)
            if (test(*each)) return each;
        return nullptr;
    }

    // Walks that bear changes of the list meanwhile: what has left is passed over, what comes is left out.
    template <class Visit>
    void Walk(const Visit& visit) const {
        for (const ConditionRef& each : std::vector(items))
            if (Contains(each)) visit(each);
    }
    template <class Visit>
    void WalkBack(const Visit& visit) const {
        const std::vector<ConditionRef> all(items.rbegin(), items.rend());
        for (const ConditionRef& each : all)
            if (Contains(each)) visit(each);
    }

private:
    Layer layer_;
};
