/*
 * Turns the conditions on a unit into icons and words for the player. AddBuffCondition merges them
 * into one entry per key, and the other functions then draw or describe an entry. An entry is
 * either a change of a stat, with a signed value, or a state, and IsShowValue decides which way
 * GetBuffIconStr and GetBuffText go. Both measure a stat's change against what the unit's GetOri
 * gives.
 */
#include "battle/look/buff_looks.h"

#include <algorithm>
#include <cmath>

#include "battle/skills/effect_types.h"
#include "core/ratio.h"
#include "core/texts/text.h"
#include "data/stats/battle_context.h"
#include "data/stats/state_base.h"
#include "engine/text/format.h"

using Skill::Refer, Skill::SkillTypes, Skill::Type;

namespace {

using Icon = EffectType::Icon;

std::string_view SpriteOf(Icon::Ground ground) {
    // Indexed by the ground itself, so the table has to keep the order of Icon::Ground.
    constexpr std::string_view SPRITES[] = {"", "base_U", "base_D", "base_E"};
    return SPRITES[ground];
}

constexpr Refer STATS[] = {Refer::SRS, Refer::SAR, Refer::MDF, Refer::DOG, Refer::DFP, Refer::HIT,
                           Refer::MTK, Refer::CRD, Refer::CRI, Refer::REP, Refer::ASP, Refer::HPP,
                           Refer::HPR, Refer::PTK, Refer::PDF, Refer::EFR};

// The guild list leaves out both passive kinds, the ordinary list leaves out GUILD.
bool IsListed(SkillTypes kind, bool isGuild) {
    if (isGuild) return kind != SkillTypes::PASSIVE && kind != SkillTypes::G_PASSIVE;
    return kind != SkillTypes::GUILD;
}

// Shields and what has no name of its own are none.
BuffIconData EntryOf(const SPCondition& condition) {
    // The sign gives the direction: a value of 15 with sign -1 is entered as -15, so it counts
    // against a bonus on the same stat.
    if (const int sign = EffectType::Of(condition.type).Change(); sign != 0)
        return {EnumName(condition.condition), condition.type, condition.condition,
                static_cast<float>(sign) * condition.value};
    if (EffectType::Of(condition.type).icon.ground == Icon::None) return {};
    return {EnumName(condition.type), condition.type, Refer::NONE, condition.value};
}

}  // namespace

void BuffLooks::AddBuffCondition(BuffIcons& entries, const std::vector<ConditionRef>& conditions,
                                 bool isGuild) {
    for (const ConditionRef& condition : conditions) {
        if (!IsListed(condition->skillType, isGuild)) continue;
        const BuffIconData entry = EntryOf(*condition);
        if (entry.key.empty()) continue;
        // Changes of +20 and then -5 on one stat end as a single entry of 15, which keeps the
        // place and the type of the first.
        const auto same = std::ranges::find(entries, entry.key, &BuffIconData::key);
        if (same == entries.end())
            entries.push_back(entry);
        else
            same->value += entry.value;
    }
}

BuffIconStr BuffLooks::GetBuffIconStr(const BuffIconData& entry, const StateBase& unit) {
    if (!entry.IsShowValue()) {
        const Icon::Ground ground = EffectType::Of(entry.type).icon.ground;
        return ground == Icon::None ? BuffIconStr()
                                    : BuffIconStr{std::string(entry.key), SpriteOf(ground), 1};
    }
    // Changes that cancel out to 0 get no icon, nor do stats outside STATS.
    if (entry.value == 0 || std::ranges::find(STATS, entry.stat) == std::end(STATS)) return {};
    const bool isGood = entry.value > 0;
    // A change of 30 on a stat of 120 gives an alpha of 0.25; from 120 on it stays at 1.
    return {std::string(entry.key) + (isGood ? "_U" : "_D"), SpriteOf(isGood ? Icon::Good : Icon::Bad),
            std::min(Ratio(std::abs(entry.value), unit.GetOri(entry.stat)), 1.0f)};
}

// The names have to be spelled as GetBuffIconStr builds them: a stat with "_U" or "_D", a state by
// its bare name.
std::vector<std::string> BuffLooks::Icons() {
    std::vector<std::string> icons;
    for (Refer stat : STATS)
        for (const char* change : {"_U", "_D"}) icons.push_back(std::string(EnumName(stat)) + change);
    for (Type type : EnumValues<Type>())
        if (EffectType::Of(type).icon.ground != Icon::None) icons.emplace_back(EnumName(type));
    return icons;
}

std::string BuffLooks::GetBuffText(const BuffIconData& entry, const StateBase& unit, bool isPassive) {
    if (!entry.IsShowValue()) return DisplayName(entry.type);
    // A percent stat holds its percent already. For others, 30 on a stat of 200 becomes 15.
    float percent =
        isPercentState(entry.stat) ? entry.value : Ratio(entry.value, unit.GetOri(entry.stat)) * 100;
    // A BuffMax of 0 switches both limits off. With 50, a change of 80 is shown as 50 unless it is
    // passive; the lower limit holds for passive ones too.
    if (const BattleContext* battle = BattleContext::current; battle && battle->BuffMax != 0) {
        if (!isPassive) percent = std::min(percent, static_cast<float>(battle->BuffMax));
        percent = std::max(percent, static_cast<float>(battle->BuffMin));
    }
    return Format("{0}({1:F1}%)", DisplayName(entry.stat), percent);
}

std::string BuffLooks::WhatItDoes(const BuffIconData& entry) {
    const std::string_view deed = EffectType::Of(entry.type).icon.deed;
    return deed.empty() ? "" : DisplayText(std::string(deed));
}
