#include "battle/skills/effect_types.h"

#include <array>

using Skill::Type;

namespace {

using enum EffectType::Amount;
using Amount = EffectType::Amount;
using Landing = EffectType::Landing;
using Apply = EffectType::Apply;

constexpr std::string_view MORE = "{0}증가", LESS = "{0}감소", ITSELF = "{0}";
constexpr std::string_view REFUSED = "{0} ", LESS_REFUSED = "{0} 감소 ";

constexpr EffectType Attack(Type type) {
    return {.type = type, .amount = Amount::Damage, .apply = Apply::Damage};
}

constexpr std::array<EffectType, static_cast<size_t>(Type::SHIELD_MINUS) + 1> ROWS{{
    {.type = Type::NONE},
    Attack(Type::PHYSICAL_ATT),
    Attack(Type::MAGIC_ATT),
    {.type = Type::RECOVERY, .amount = Amount::Value, .landing = Landing::Always, .apply = Apply::Heal},
    {.type = Type::BUFF,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .sign = 1,
     .isBuff = true,
     .shown = MORE,
     .color = BattleColor::BUFF},
    {.type = Type::BUFF_UPDATE,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .sign = 1,
     .isBuff = true,
     .isRenewed = true,
     .shown = MORE,
     .color = BattleColor::BUFF},
    {.type = Type::DEBUFF,
     .amount = Amount::Stat,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .sign = -1,
     .isDebuff = true,
     .shown = LESS,
     .color = BattleColor::DEBUFF,
     .refused = LESS_REFUSED},
    {.type = Type::DEBUFF_UPDATE,
     .amount = Amount::Stat,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .sign = -1,
     .isDebuff = true,
     .isRenewed = true,
     .shown = LESS,
     .color = BattleColor::DEBUFF,
     .refused = LESS_REFUSED},
    {.type = Type::DOT,
     .amount = Amount::Stat,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .shown = ITSELF,
     .color = BattleColor::DOT,
     .refused = REFUSED},
    {.type = Type::HOT,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .isBuff = true,
     .shown = ITSELF,
     .color = BattleColor::HOT},
    {.type = Type::STUN,
     .amount = Amount::State,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .isDebuff = true,
     .countsAsPassive = true,
     .refused = REFUSED},
    {.type = Type::TURN_RECOVERY, .apply = Apply::TurnRecovery},
    {.type = Type::UNRECOVERY,
     .amount = Amount::State,
     .apply = Apply::Condition,
     .isDebuff = true,
     .countsAsPassive = true,
     .refused = REFUSED},
    {.type = Type::ADD_ROLE, .amount = Amount::AddRole},
    {.type = Type::SLEEP,
     .amount = Amount::State,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .isDebuff = true,
     .countsAsPassive = true,
     .shown = ITSELF,
     .refused = REFUSED},
    {.type = Type::IMMUNE,
     .amount = Amount::State,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .isBuff = true,
     .countsAsPassive = true,
     .shown = ITSELF},
    {.type = Type::HIDING,
     .amount = Amount::State,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .countsAsPassive = true,
     .shown = ITSELF},
    {.type = Type::RECOVERY_UP,
     .amount = Amount::RecoveryUp,
     .landing = Landing::Always,
     .isBuff = true,
     .countsAsPassive = true,
     .isRenewed = true},
    {.type = Type::INVINCIBLE,
     .amount = Amount::State,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .countsAsPassive = true},
    {.type = Type::CRECOVERY, .landing = Landing::Always, .apply = Apply::RemoveHarmful},
    Attack(Type::FIX_DAMAGE),
    {.type = Type::DAMAGE_DEC, .amount = Amount::DamageDec, .apply = Apply::DamageDec},
    {.type = Type::STUN_REG, .amount = Amount::State, .isBuff = true, .countsAsPassive = true},
    {.type = Type::BUFF_REMOVE, .landing = Landing::Resistible, .apply = Apply::RemoveGood},
    {.type = Type::SILENCE,
     .amount = Amount::State,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .isDebuff = true,
     .countsAsPassive = true,
     .refused = REFUSED},
    {.type = Type::SHIELD,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .sign = 1,
     .isBuff = true,
     .countsAsPassive = true},
    {.type = Type::SHIELD_UPDATE,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .sign = 1,
     .isBuff = true,
     .countsAsPassive = true},
    Attack(Type::REFLECT_PHYSICAL),
    Attack(Type::REFLECT_MAGIC),
    Attack(Type::REFLECT_FIX),
    {.type = Type::SKILL_TURN_RECOVERY, .apply = Apply::SkillTurnRecovery},
    {.type = Type::DEBUFF_REP,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .sign = -1,
     .isDebuff = true,
     .shown = LESS,
     .color = BattleColor::DEBUFF},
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
constexpr std::array GOOD{Type::BUFF,   Type::BUFF_UPDATE, Type::STUN_REG,
                          Type::IMMUNE, Type::RECOVERY_UP, Type::HOT,
                          Type::HIDING, Type::SHIELD,      Type::SHIELD_UPDATE};

}  // namespace

const EffectType& EffectType::Of(Type type) {
    const auto place = static_cast<size_t>(type);
    return place < ROWS.size() ? ROWS[place] : ROWS[0];
}

std::span<const Type> HarmfulConditions() {
    return HARMFUL;
}

std::span<const Type> GoodConditions() {
    return GOOD;
}
