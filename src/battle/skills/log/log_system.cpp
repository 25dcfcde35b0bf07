/*
 * Writes what happens in battle as lines for the chat and keeps the units' tallies of damage and
 * healing. A result's type selects its line from the effect types, which says what is filled in;
 * refusals, misses and losses that come to nothing leave early. The tallies are raised only after
 * a line has been written that way, so logging is part of the count and must happen once for each
 * result. Names are cleaned of mark-up before they enter a line.
 */
#include "battle/skills/log/log_system.h"

#include <algorithm>
#include <cmath>

#include "battle/ground/battle_field.h"
#include "battle/skills/effect_types.h"
#include "battle/units/target_base.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "data/tables/skill_rules.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "engine/text/replace.h"

using Data::ControlType;
using Skill::Refer, Skill::Type;

namespace {

using Line = EffectType::LogLine;

// Only the pattern goes through DisplayText; the arguments are filled in afterwards as they are.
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

// A result may come without a caster; it then has no side and gets the marker of those who are not
// the player's.
ControlType SideOf(const Ref<TargetBase>& unit) {
    return unit ? unit->GetState().controlType : ControlType::None;
}

// The chat gets the coloured text, while the log of a simulation and the listener get the plain
// one, the listener with its indent.
void Write(const std::string& indent, const std::string& colored, const std::string& plain) {
    Data::UserData::Instance().AddChatMsg(
        ChatData::CreateChat(Data::CHAT_GROUP::BATTLE, "", indent + colored, false));
    if (BattleField::isSimulate) Log::Info(plain);
    if (LogSystem::listener) LogSystem::listener(indent + plain);
}

// The closing [-] ends the colour, so it does not run on into what follows.
std::string Colored(BattleColor color, const std::string& text) {
    return "[" + FieldTraits<Color>::Write(BattleColors::Of(color)) + "]" + text + "[-]";
}

std::string Marker(ControlType side) {
    return side == ControlType::Player ? "▶ " : "◁ ";
}

// The marker stays outside the colour, and the indent sets results below the line of the skill
// that caused them.
void LogWrite(BattleColor color, const std::string& text, ControlType side) {
    const std::string marker = Marker(side);
    Write("    ", marker + Colored(color, text), marker + text);
}

// How much a condition comes to in all its turns.
int Total(const SPCondition& condition) {
    // The value is cut before it is multiplied: 3 turns of 120.7 come to 360, not 362. A condition
    // without an end counts as a single turn.
    return condition.leftTurn < 0 ? ToInt(condition.value) : condition.leftTurn * ToInt(condition.value);
}

// There are no turns to speak of: gauges, too, are moved once.
bool ActsAtOnce(const SPCondition& condition) {
    return condition.leftTurn == 0 || condition.condition == Refer::ATG || condition.condition == Refer::SKG;
}

// What a unit loses at once. Mana goes with its maximum, and no more of it than there was.
float Lost(const StateBase& unit, const SPCondition& condition) {
    const auto* summoner =
        condition.condition == Refer::MPP ? dynamic_cast<const SummonerData*>(&unit) : nullptr;
    if (!summoner) return condition.value;
    // With a maximum of 500, mana of 450 and a loss of 100, 400 is left and 50 is lost; with mana
    // of 300 nothing is. The maximum is taken as not yet lowered, so this has to run before the
    // condition is applied.
    const float left = std::max(summoner->Get(Refer::MPP) - condition.value, 0.0f);
    return std::max(static_cast<float>(summoner->NOW_MP) - left, 0.0f);
}

// Damage and healing over time are counted in full when they are put on, not turn by turn.
void Count(const SkillActionData& data, Line::Says says) {
    int dealt = 0, healed = 0;
    if (says == Line::Damage) dealt = ToInt(data.value);
    if (data.type == Type::DOT) dealt = Total(*data.addCondition);
    if (data.type == Type::HOT) healed = Total(*data.addCondition);
    if (data.type == Type::RECOVERY && data.refer == Refer::HPP_NOW) healed = ToInt(data.value);
    data.target->GetState().damageValue += dealt;
    // Without a caster the target's damage still counts, but nobody is credited with it.
    if (!data.caster) return;
    data.caster->GetState().attackValue += dealt;
    data.caster->GetState().healValue += healed;
}

}  // namespace

// Uses Write directly and without an indent, since this line heads the results that follow.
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
    const std::string name = NameOf(data.target->GetState());
    const ControlType side = SideOf(data.caster);
    // Read for every result, so each must carry a condition even when its type needs none.
    const SPCondition& condition = *data.addCondition;
    const EffectType& type = EffectType::Of(data.type);

    // If several hold, immunity is named before evasion, and evasion before resistance.
    const std::string_view refusal = data.isImmune ? "면역" : data.isMiss ? "회피" : data.isReg ? "저항" : "";
    // Types without a refusal text go on to their usual line. A refused result returns here and is
    // not counted.
    if (!refusal.empty() && !type.refused.empty()) {
        return LogWrite(BattleColor::MISS,
                        Say(type.NamesStat() ? "{0}이/가 {1} 감소를 {2} 하였습니다."
                                             : "{0}이/가 {1}을/를 {2} 하였습니다.",
                            name, RefusedName(data), DisplayText(refusal)),
                        side);
    }

    // Life that is restored by less than nothing goes down.
    const bool isLoss = data.type == Type::RECOVERY && data.value < 0;
    // A recovery of -30 borrows the line of MINUS; the number is later shown without its sign, as
    // the words already say that it goes down.
    const Line& line = isLoss ? EffectType::Of(Type::MINUS).log : type.log;
    const bool isNow = ActsAtOnce(condition);
    // The endless text also serves conditions that act at once, because neither has turns to tell.
    // Without one the usual text stands in.
    const std::string_view text =
        (condition.leftTurn < 0 || isNow) && !line.endless.empty() ? line.endless : line.text;
    BattleColor color = line.color;
    std::string said;
    switch (line.says) {
        case Line::Nothing:
            return;
        case Line::Unit:
            said = Say(text, name);
            break;
        case Line::Damage:
            // What it would have taken stays its value, by which others answer.
            if (data.target->IsInvincible())
                return LogWrite(BattleColor::MISS, Say("{0}이/가 공격에 다치지 않았습니다.", name), side);
            if (data.isMiss) return LogWrite(BattleColor::MISS, Say("{0} 회피 하였습니다.", name), side);
            color = data.isCritical ? BattleColor::CRITICAL : BattleColor::Basic;
            said = Say(data.isCritical ? "{0}에게 {1:N0}의 치명적인 {2} 피해를 입혔습니다."
                                       : "{0}에게 {1:N0}의 {2} 피해를 입혔습니다.",
                       name, data.value, DisplayName(data.type));
            break;
        case Line::Amount:
            said = Say(text, name, std::abs(data.value), DisplayName(data.refer));
            break;
        case Line::Turns:
            said = Say(text, name, condition.leftTurn);
            break;
        case Line::Value:
            said = Say(text, name, condition.value, condition.leftTurn);
            break;
        case Line::Stat:
            // A stat that is lowered at once reads like a plain loss and takes the text of MINUS,
            // with what the unit really loses.
            if (isNow && type.Change() < 0) {
                const float lost = Lost(data.target->GetState(), condition);
                // Less than one whole point is not worth a line, such as a lowered maximum that
                // leaves the current mana untouched.
                if (ToInt(lost) == 0) return;
                said =
                    Say(EffectType::Of(Type::MINUS).log.text, name, lost, DisplayName(condition.condition));
            } else {
                said = Say(text, name, condition.value, DisplayName(condition.condition), condition.leftTurn);
            }
            break;
    }
    LogWrite(color, said, side);
    // Takes the kind of the line that was used, which for a loss is that of MINUS and not of the
    // type.
    Count(data, line.says);
}

// The stat is named for buffs and debuffs, and the type for the rest, shields among them. The
// marker shows the side of the one who cast the condition, not of the unit that loses it.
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
