/*
 * Answers what a fighter's stat is worth and takes in changes to it. Reading goes from the base
 * value and equipment (GetOri, in points and under the operators' ceiling) to Get, which adds
 * active and passive buffs within the limits of the current battle. Writing goes through AddBuff;
 * a primary stat takes the way over ChangeState, which calls AddBuff again for each stat that
 * follows from it. Stats that only battles know live in plain members, not in the sets, and are
 * handled by key.
 */
#include "data/stats/state_base.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/stats/battle_context.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/number.h"

namespace {

using Skill::Refer;
using enum Refer;

// `by` is made whole before it is added, and the sum is taken in double so that it cannot overflow
// an int before ToInt sees it.
int Grown(int number, float by) {
    return ToInt(static_cast<double>(number) + ToInt(by));
}

bool IsPrimary(Refer key) {
    return key >= STR && key <= DEF;
}

// Buffs have no part in what only battles know.
bool IsLive(Refer key) {
    return key == ATG || key == SKG || key == HPP_NOW || key == SHIELD || key == MBL || key == LOSTHP ||
           key == HPP_NOW_P;
}

// How large a buff is beside the stat itself.
float Relative(Refer key, float value, float own) {
    if (isPercentState(key)) return value / 100.0f;
    // With nothing of its own a stat has no ratio; 0 keeps both limits from taking hold.
    return own == 0 ? 0 : value / own;
}

}  // namespace

StatKey::StatKey(std::string_view name) : refer_(NONE) {
    if (auto refer = EnumValue<Refer>(name))
        refer_ = *refer;
    else
        Log::Warning("Not Find State - ", name);
}

float StateBase::GetStates(StatKey key) const {
    switch (key) {
        case ATG:
            return static_cast<float>(normalRtime);
        case SKG:
            return static_cast<float>(activeRtime);
        case HPP_NOW:
            return static_cast<float>(NOW_HP);
        case SPW:
        case NONE:
            return 0;
        case SHIELD:
            return static_cast<float>(shield);
        case MBL:
            return static_cast<float>(magicBallStack);
        case LOSTHP: {
            // Get(HPP) comes back to GetStates with HPP, which ends in the sets below, so this
            // does not go round in circles. Less than one point lost counts as none.
            const float lost = std::max(Get(HPP), 0.0f) - static_cast<float>(NOW_HP);
            return lost < 1 ? 0 : lost;
        }
        case HPP_NOW_P: {
            const int most = ToInt(Get(HPP));
            if (most == 0) return 0;
            // In whole percent: 100 left of 400 gives 25. The check above keeps a maximum of 0
            // from being divided by.
            return static_cast<float>(ToInt(static_cast<float>(NOW_HP) / static_cast<float>(most) * 100.0f));
        }
        default:
            break;
    }
    if (statesData->Has(key.Stored()))
        return statesData->GetData(key.Stored()) / Data::GlobalData::STAT_SCALE;
    Log::Warning("Not Find State - ", key.Name());
    return 0;
}

float StateBase::GetEquipStates(StatKey key) const {
    return equipStatesData->Has(key.Stored())
               ? equipStatesData->GetData(key.Stored()) / Data::GlobalData::STAT_SCALE
               : 0;
}

float StateBase::GetOri(StatKey key) const {
    const float own = GetStates(key) + GetEquipStates(key);
    // The ceiling holds for base and equipment together. Buffs come on top later and may exceed
    // it.
    const auto ceiling = DataManager::Instance().StatCeiling(key);
    return ceiling ? std::min(own, static_cast<float>(*ceiling)) : own;
}

float StateBase::GetBuffs(StatKey key) const {
    if (key == SPW) return static_cast<float>(damageIncBuff);
    if (key == NONE || IsLive(key)) return 0;
    // The upper limit applies to active buffs alone; passive ones are added in full by Get.
    if (buffState->Has(key.Stored())) return CheckBuffMax(key, buffState->GetData(key.Stored()));
    Log::Warning("Not Find buff - ", key.Name());
    return 0;
}

float StateBase::GetPassiveBuffs(StatKey key) const {
    if (key == SPW) return static_cast<float>(damageIncPassive);
    if (key == NONE || IsLive(key)) return 0;
    if (passiveState->Has(key.Stored())) return passiveState->GetData(key.Stored());
    Log::Warning("Not Find Passive buff - ", key.Name());
    return 0;
}

float StateBase::Get(StatKey key) const {
    // The lower limit is applied to both kinds of buff together, so a passive gain can offset an
    // active loss first. A negative total is logged but still returned.
    const float total = GetOri(key) + CheckBuffMin(key, GetBuffs(key) + GetPassiveBuffs(key));
    if (total < 0) Log::Info(key.Name(), " State is minus ", total);
    return total;
}

float StateBase::CheckBuffMin(StatKey key, float value) const {
    if (!BattleContext::current || value == 0) return value;
    const float least = static_cast<float>(BattleContext::current->BuffMin) / 100.0f;
    if (least >= 0) return value;
    const float own = GetOri(key);
    // Compared as shares of the own stat: with BuffMin -50, own 200 and a buff of -150, -0.75 is
    // below -0.5, so -100 is returned.
    return least > Relative(key, value, own) ? least * own : value;
}

float StateBase::CheckBuffMax(StatKey key, float value) const {
    if (!BattleContext::current || value == 0) return value;
    const float most = static_cast<float>(BattleContext::current->BuffMax) / 100.0f;
    if (most <= 0) return value;
    const float own = GetOri(key);
    // With BuffMax 100, own 300 and a buff of 450, 1.5 exceeds 1, so 300 is returned.
    return most < Relative(key, value, own) ? most * own : value;
}

void StateBase::AddBuff(StatKey key, float value, bool isPassive) {
    common_states& buffs = isPassive ? *passiveState : *buffState;
    // These keys are kept in members instead of the sets. ATG and SKG are so for active buffs
    // only; as passive ones they end in the error below.
    if (key != SPW && key != SHIELD && (isPassive || (key != ATG && key != SKG)) &&
        !buffs.Has(key.Stored())) {
        Log::Error(key.Name(),
                   isPassive ? " is not a member Passive Buff State." : " is not a member buffState.");
        return;
    }
    if (IsPrimary(key)) return ChangeState(key, value, isPassive);
    if (key == ATG) {
        normalRtime = Grown(normalRtime, value);
    } else if (key == SKG) {
        activeRtime = Grown(activeRtime, value);
    } else if (key == SPW) {
        int& increase = isPassive ? damageIncPassive : damageIncBuff;
        increase = Grown(increase, value);
    } else if (key == SHIELD) {
        shield = Grown(shield, value);
    } else {
        buffs.Grow(key.Stored(), value);
        // Present life moves by the same amount as its maximum, downwards too.
        if (key == HPP) NOW_HP = Grown(NOW_HP, value);
    }
    // Primary stats have returned above, but the calls that ChangeState makes for their following
    // stats end here and refresh the shield's limit as well.
    shieldMax = ToInt(Get(HPP));
}

CalcState StateBase::TotalState() const {
    return CalcState(GetLevel(), Get(STR), Get(ITL), Get(CON), Get(AGI), Get(DEF), false);
}

void StateBase::ChangeState(StatKey key, float value, bool isPassive) {
    // The following stats are worked out before and after the change, and the differences are
    // added as buffs of the same kind. Both states are read through Get, so whatever part of the
    // change a ceiling or battle limit swallows carries nothing along. None of the keys passed on
    // is primary, which ends the recursion.
    const CalcState before = TotalState();
    (isPassive ? passiveState : buffState)->Grow(key.Stored(), value);
    const CalcState after = TotalState();
    for (const auto& [stat, field] : FIGHTING_RESULTS) AddBuff(stat, after.*field - before.*field, isPassive);
    AddBuff(SRS, after.SRS - before.SRS, isPassive);
}

std::string StateBase::GetName() const {
    return DisplayText(name);
}

void StateBase::Init() {
    // The sets of buffs are not emptied here, so what they hold counts in the starting life.
    NOW_HP = shieldMax = ToInt(Get(HPP));
    isTempDead = false;
    damageDecValue = damageIncPassive = damageIncBuff = 0;
    shield = magicBallStack = 0;
    manaUsage = hpRecoveryPTK = hpRecoveryMTK = mpRecovery = 0;
    normalRtime = activeRtime = recoveryRTime = 0;
    attackValue = damageValue = healValue = 0;
}
