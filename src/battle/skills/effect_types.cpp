#include "battle/skills/effect_types.h"

#include <array>

#include "battle/skills/results.h"
#include "core/texts/text.h"
#include "data/skills/enum_helper.h"

using Skill::Type;

namespace {

using Amount = EffectType::Amount;
using Landing = EffectType::Landing;
using Apply = EffectType::Apply;

constexpr std::string_view ITSELF = "{0}";
constexpr std::string_view REFUSED = "{0} ", LESS_REFUSED = "{0} 감소 ";

// The common kinds; the rows below say in what a type differs.
constexpr EffectType Attack(Type type) {
    return {.type = type, .amount = Amount::Damage, .apply = Apply::Damage};
}
constexpr EffectType Condition(Type type, Amount amount, Landing landing) {
    return {.type = type, .amount = amount, .landing = landing, .apply = Apply::Condition};
}
constexpr EffectType Buff(Type type) {
    EffectType row = Condition(type, Amount::Stat, Landing::Always);
    row.sign = 1;
    row.isBuff = true;
    row.shown = "{0}증가";
    row.color = BattleColor::BUFF;
    return row;
}
constexpr EffectType Debuff(Type type, Landing landing = Landing::Resistible) {
    EffectType row = Condition(type, Amount::Stat, landing);
    row.sign = -1;
    row.isDebuff = true;
    row.shown = "{0}감소";
    row.color = BattleColor::DEBUFF;
    if (landing == Landing::Resistible) row.refused = LESS_REFUSED;
    return row;
}
constexpr EffectType Renewed(EffectType row) {
    row.isRenewed = true;
    return row;
}
constexpr EffectType Shield(Type type) {
    EffectType row = Condition(type, Amount::Stat, Landing::Always);
    row.sign = 1;
    row.isBuff = row.countsAsPassive = true;
    return row;
}
constexpr EffectType OverTime(Type type, BattleColor color, bool isGood) {
    EffectType row = Condition(type, Amount::Stat, isGood ? Landing::Always : Landing::Resistible);
    row.isBuff = isGood;
    row.shown = ITSELF;
    row.color = color;
    if (!isGood) row.refused = REFUSED;
    return row;
}
constexpr EffectType Harm(Type type, Landing landing, std::string_view shown = {}) {
    EffectType row = Condition(type, Amount::State, landing);
    row.isDebuff = row.countsAsPassive = true;
    row.shown = shown;
    row.refused = REFUSED;
    return row;
}
constexpr EffectType Favour(Type type, bool isBuff, std::string_view shown) {
    EffectType row = Condition(type, Amount::State, Landing::Always);
    row.isBuff = isBuff;
    row.countsAsPassive = true;
    row.shown = shown;
    return row;
}

constexpr std::array<EffectType, static_cast<size_t>(Type::SHIELD_MINUS) + 1> ROWS{{
    {.type = Type::NONE},
    Attack(Type::PHYSICAL_ATT),
    Attack(Type::MAGIC_ATT),
    {.type = Type::RECOVERY, .amount = Amount::Value, .landing = Landing::Always, .apply = Apply::Heal},
    Buff(Type::BUFF),
    Renewed(Buff(Type::BUFF_UPDATE)),
    Debuff(Type::DEBUFF),
    Renewed(Debuff(Type::DEBUFF_UPDATE)),
    OverTime(Type::DOT, BattleColor::DOT, false),
    OverTime(Type::HOT, BattleColor::HOT, true),
    Harm(Type::STUN, Landing::Resistible),
    {.type = Type::TURN_RECOVERY, .apply = Apply::TurnRecovery},
    Harm(Type::UNRECOVERY, Landing::KeepsRolls),
    {.type = Type::ADD_ROLE, .amount = Amount::AddRole},
    Harm(Type::SLEEP, Landing::Resistible, ITSELF),
    Favour(Type::IMMUNE, true, ITSELF),
    Favour(Type::HIDING, false, ITSELF),
    {.type = Type::RECOVERY_UP,
     .amount = Amount::RecoveryUp,
     .landing = Landing::Always,
     .isBuff = true,
     .countsAsPassive = true,
     .isRenewed = true},
    Favour(Type::INVINCIBLE, false, {}),
    {.type = Type::CRECOVERY, .landing = Landing::Always, .apply = Apply::RemoveHarmful},
    Attack(Type::FIX_DAMAGE),
    {.type = Type::DAMAGE_DEC, .amount = Amount::DamageDec, .apply = Apply::DamageDec},
    {.type = Type::STUN_REG, .amount = Amount::State, .isBuff = true, .countsAsPassive = true},
    {.type = Type::BUFF_REMOVE, .landing = Landing::Resistible, .apply = Apply::RemoveGood},
    Harm(Type::SILENCE, Landing::Resistible),
    Shield(Type::SHIELD),
    Shield(Type::SHIELD_UPDATE),
    Attack(Type::REFLECT_PHYSICAL),
    Attack(Type::REFLECT_MAGIC),
    Attack(Type::REFLECT_FIX),
    {.type = Type::SKILL_TURN_RECOVERY, .apply = Apply::SkillTurnRecovery},
    Debuff(Type::DEBUFF_REP, Landing::Always),
    {.type = Type::MINUS,
     .amount = Amount::Value,
     .landing = Landing::Resistible,
     .apply = Apply::Heal,
     .refused = LESS_REFUSED},
    {.type = Type::SHIELD_MINUS,
     .amount = Amount::Value,
     .landing = Landing::Resistible,
     .apply = Apply::ShieldMinus},
}};

static_assert([] {
    for (size_t i = 0; i < ROWS.size(); ++i)
        if (ROWS[i].type != static_cast<Type>(i)) return false;
    return true;
}());

constexpr std::array HARMFUL{Type::DEBUFF,     Type::DEBUFF_UPDATE, Type::DEBUFF_REP, Type::STUN,
                             Type::UNRECOVERY, Type::SLEEP,         Type::DOT,        Type::SILENCE};
constexpr std::array GOOD_TYPES{Type::BUFF,   Type::BUFF_UPDATE, Type::STUN_REG,
                                Type::IMMUNE, Type::RECOVERY_UP, Type::HOT,
                                Type::HIDING, Type::SHIELD,      Type::SHIELD_UPDATE};

}  // namespace

const EffectType& EffectType::Of(Type type) {
    const auto place = static_cast<size_t>(type);
    return place < ROWS.size() ? ROWS[place] : ROWS[0];
}

std::string DisplayName(Type type) {
    return DisplayText(EnumHelper::GetDescription(type));
}

std::string DisplayName(Skill::Refer stat) {
    return DisplayText(EnumHelper::GetDescription(stat));
}

std::string RefusedName(const SkillActionData& result) {
    if (result.type == Type::MINUS) return DisplayName(result.refer);
    return EffectType::Of(result.type).NamesStat() ? DisplayName(result.addCondition->condition)
                                                   : DisplayName(result.type);
}

std::span<const Type> HarmfulConditions() {
    return HARMFUL;
}

std::span<const Type> GoodConditions() {
    return GOOD_TYPES;
}
