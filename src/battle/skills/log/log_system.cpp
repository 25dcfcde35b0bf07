#include "battle/skills/log/log_system.h"

#include <algorithm>
#include <cmath>

#include "battle/ground/battle_field.h"
#include "battle/skills/effect_types.h"
#include "battle/units/target_base.h"
#include "data/model/user_data.h"
#include "data/skills/skill_rules.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "engine/text/replace.h"

using Data::ControlType;
using Skill::Refer, Skill::Type;

namespace {

// The line of a condition or of a result without an amount. A text for one that has no end comes second.
struct Line {
    enum Says { Target, Turns, Amount, Stat };

    Type type;
    Says says;
    BattleColor color;
    std::string_view timed, endless = {};
};
constexpr std::string_view BUFF = "{0}이/가 {1:N0}의 {2} 증가효과를 {3}턴간 받았습니다.",
                           BUFF_ENDLESS = "{0}이/가 {1:N0}의 {2} 증가효과를 받았습니다.",
                           DEBUFF = "{0}이/가 {1:N0}의 {2} 감소효과를 {3}턴간 받았습니다.",
                           DEBUFF_ENDLESS = "{0}이/가 {1:N0}의 {2} 감소효과를 받았습니다.",
                           SHIELD = "{0}가 {1:N0}의 보호막을 {2}턴간 받았습니다.",
                           SHIELD_ENDLESS = "{0}가 {1}의 보호막을 받았습니다.";
constexpr Line LINES[]{
    {Type::BUFF, Line::Stat, BattleColor::BUFF, BUFF, BUFF_ENDLESS},
    {Type::BUFF_UPDATE, Line::Stat, BattleColor::BUFF, BUFF, BUFF_ENDLESS},
    {Type::DEBUFF, Line::Stat, BattleColor::DEBUFF, DEBUFF, DEBUFF_ENDLESS},
    {Type::DEBUFF_UPDATE, Line::Stat, BattleColor::DEBUFF, DEBUFF, DEBUFF_ENDLESS},
    {Type::DEBUFF_REP, Line::Stat, BattleColor::DEBUFF, DEBUFF, DEBUFF_ENDLESS},
    {Type::DOT, Line::Amount, BattleColor::DOT, "{0}이/가 {1:N0}의 지속피해 효과를 {2}턴간 받았습니다.",
     "{0}이/가 {1:N0}의 지속피해 효과를 받았습니다."},
    {Type::HOT, Line::Amount, BattleColor::HOT, "{0}이/가 {1:N0}의 지속회복 효과를 {2}턴간 받았습니다.",
     "{0}이/가 {1:N0}의 지속회복 효과를 받았습니다."},
    {Type::SHIELD, Line::Amount, BattleColor::BUFF, SHIELD, SHIELD_ENDLESS},
    {Type::SHIELD_UPDATE, Line::Amount, BattleColor::BUFF, SHIELD, SHIELD_ENDLESS},
    {Type::STUN, Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 행동불능이 되었습니다.",
     "{0}이/가 행동불능이 되었습니다."},
    {Type::UNRECOVERY, Line::Turns, BattleColor::DEBUFF, "{0}이/가 {1}턴간 회복 불가가 되었습니다.",
     "{0}이/가 회복 불가가 되었습니다."},
    {Type::SLEEP, Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 수면이 되었습니다.",
     "{0}이/가 수면이 되었습니다."},
    {Type::HIDING, Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 은신 되었습니다.",
     "{0}이/가 은신 되었습니다."},
    {Type::INVINCIBLE, Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 무적이 되었습니다.",
     "{0}이/가 무적이 되었습니다."},
    {Type::SILENCE, Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 침묵이 되었습니다.",
     "{0}이/가 침묵이 되었습니다."},
    {Type::TURN_RECOVERY, Line::Target, BattleColor::HEAL, "{0}의 공격턴이 회복 되었습니다."},
    {Type::SKILL_TURN_RECOVERY, Line::Target, BattleColor::HEAL, "{0}의 스킬턴이 회복 되었습니다."},
    {Type::CRECOVERY, Line::Target, BattleColor::HEAL, "{0}의 모든 상태이상을 제거하였습니다."},
    {Type::BUFF_REMOVE, Line::Target, BattleColor::HEAL, "{0}의 모든 이로운효과를 제거하였습니다."},
};

template <class... Arguments>
std::string Say(std::string_view text, const Arguments&... arguments) {
    return Format(DisplayText(text), arguments...);
}

// Lines are mark-up, but names come from other players.
std::string NameOf(const StateBase& unit) {
    std::string name = unit.GetName();
    ReplaceAll(name, "[", "［");
    return name;
}

ControlType SideOf(const Ref<TargetBase>& unit) {
    return unit ? unit->GetState().controlType : ControlType::None;
}

void Write(const std::string& indent, const std::string& colored, const std::string& plain) {
    Data::UserData::Instance().AddChatMsg(
        ChatData::CreateChat(Data::CHAT_GROUP::BATTLE, "", indent + colored, false));
    if (BattleField::isSimulate) Log::Info(plain);
    if (LogSystem::listener) LogSystem::listener(indent + plain);
}

std::string Colored(BattleColor color, const std::string& text) {
    return "[" + FieldTraits<Color>::Write(BattleColors::Of(color)) + "]" + text + "[-]";
}

std::string Marker(ControlType side) {
    return side == ControlType::Player ? "▶ " : "◁ ";
}

void LogWrite(BattleColor color, const std::string& text, ControlType side) {
    const std::string marker = Marker(side);
    Write("    ", marker + Colored(color, text), marker + text);
}

void LogDamage(const SkillActionData& data, StateBase& target, ControlType side) {
    LogWrite(data.isCritical ? BattleColor::CRITICAL : BattleColor::Basic,
             Say(data.isCritical ? "{0}에게 {1:N0}의 치명적인 {2} 피해를 입혔습니다."
                                 : "{0}에게 {1:N0}의 {2} 피해를 입혔습니다.",
                 NameOf(target), data.value, DisplayName(data.type)),
             side);
    if (data.caster) data.caster->GetState().attackValue += ToInt(data.value);
    target.damageValue += ToInt(data.value);
}

// How much a condition comes to in all its turns.
int Total(const SPCondition& condition) {
    return condition.leftTurn < 0 ? ToInt(condition.value) : condition.leftTurn * ToInt(condition.value);
}

}  // namespace

void LogSystem::LogSkill(const TargetBase& my, const SkillRule& skill, bool isMiss) {
    const StateBase& state = my.GetState();
    const std::string text =
        Marker(state.controlType) +
        Say(isMiss ? "{0}이/가 [{1}] 스킬 사용에 실패하였습니다." : "{0}이/가 [{1}] 스킬을 사용하였습니다.",
            NameOf(state), skill.GetName());
    Write("", Colored(BattleColor::SKILL, text), text);
}

void LogSystem::LogBattle(const SkillActionData& data) {
    if (!data.target) return;
    StateBase& target = data.target->GetState();
    const std::string name = NameOf(target);
    const ControlType side = SideOf(data.caster);
    const SPCondition& condition = *data.addCondition;
    const EffectType& type = EffectType::Of(data.type);

    const std::string_view refusal = data.isImmune ? "면역" : data.isMiss ? "회피" : data.isReg ? "저항" : "";
    if (!refusal.empty() && !type.refused.empty()) {
        return LogWrite(BattleColor::MISS,
                        Say(type.NamesStat() ? "{0}이/가 {1} 감소를 {2} 하였습니다."
                                             : "{0}이/가 {1}을/를 {2} 하였습니다.",
                            name, RefusedName(data), DisplayText(refusal)),
                        side);
    }

    switch (data.type) {
        case Type::RECOVERY:
            LogWrite(data.value < 0 ? BattleColor::DOT : BattleColor::HEAL,
                     Say(data.value < 0 ? "{0}이/가 {1:N0}의 {2}이/가 감소 하였습니다."
                                        : "{0}이/가 {1:N0}의 {2}을/를 회복 하였습니다.",
                         name, std::abs(data.value), DisplayName(data.refer)),
                     side);
            if (data.refer == Refer::HPP_NOW && data.caster)
                data.caster->GetState().healValue += ToInt(data.value);
            return;
        case Type::MINUS:
            return LogWrite(BattleColor::DOT,
                            Say("{0}이/가 {1:N0}의 {2}이/가 감소 하였습니다.", name, std::abs(data.value),
                                DisplayName(data.refer)),
                            side);
        case Type::SHIELD_MINUS:
            return LogWrite(BattleColor::DOT,
                            Say("{0}이/가 {1:N0}의 보호막이 감소 하였습니다.", name, std::abs(data.value)),
                            side);
        default:
            break;
    }
    if (type.apply == EffectType::Apply::Damage) {
        if (data.isMiss) return LogWrite(BattleColor::MISS, Say("{0} 회피 하였습니다.", name), side);
        return LogDamage(data, target, side);
    }

    const Line* line = std::ranges::find(LINES, data.type, &Line::type);
    if (line == std::end(LINES)) return;
    const bool isTimed = condition.leftTurn >= 0 || line->endless.empty();
    const std::string_view text = isTimed ? line->timed : line->endless;
    std::string said;
    switch (line->says) {
        case Line::Target:
            said = Say(text, name);
            break;
        case Line::Turns:
            said = Say(text, name, condition.leftTurn);
            break;
        case Line::Amount:
            said = Say(text, name, condition.value, condition.leftTurn);
            break;
        case Line::Stat:
            said = Say(text, name, condition.value, DisplayName(condition.condition), condition.leftTurn);
            break;
    }
    LogWrite(line->color, said, side);

    if (data.type == Type::DOT) {
        if (data.caster) data.caster->GetState().attackValue += Total(condition);
        target.damageValue += Total(condition);
    } else if (data.type == Type::HOT && data.caster) {
        data.caster->GetState().healValue += Total(condition);
    }
}

void LogSystem::LogRemoveBuffDebuff(const TargetBase& my, const SPCondition& condition) {
    const int sign = EffectType::Of(condition.type).Change();
    const std::string_view text =
        sign > 0                      ? "{0}의 {1:N0}의 {2} 증가효과가 제거 되었습니다."
        : sign < 0                    ? "{0}의 {1:N0}의 {2} 감소효과가 제거 되었습니다."
        : condition.type == Type::DOT ? "{0}의 {1:N0}의 지속피해 효과가 제거 되었습니다."
        : condition.type == Type::HOT ? "{0}의 {1:N0}의 지속회복 효과가 제거 되었습니다."
                                      : "{0}의 {1:N0}의 {2}이(가) 제거 되었습니다.";
    LogWrite(BattleColor::MISS,
             Say(text, NameOf(my.GetState()), condition.value,
                 sign != 0 ? DisplayName(condition.condition) : DisplayName(condition.type)),
             SideOf(condition.caster));
}
