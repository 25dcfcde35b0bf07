/*
 * Describes every skill type by one row of a table built at compile time: how its amount is found,
 * how it lands and is applied, which texts and icon it has, and what removes it. A few builders
 * make the common kinds, and rows that fit none are written out in full. Of finds a row by the
 * enum value alone, so the rows must stand in the order of the enum. The removal columns also
 * yield the lists of RemovedBy, and the names for messages come from the descriptions of the
 * enums.
 */
#include "battle/skills/effect_types.h"

#include <algorithm>
#include <array>

#include "battle/skills/results.h"
#include "core/texts/text.h"
#include "data/skills/enum_helper.h"

using Skill::Type;

namespace {

using Amount = EffectType::Amount;
using Landing = EffectType::Landing;
using Apply = EffectType::Apply;
using Line = EffectType::LogLine;
using Icon = EffectType::Icon;
using Removal = EffectType::Removal;

// The place is filled with a name, so this shows the name and nothing else.
constexpr std::string_view ITSELF = "{0}";
// The second one adds the word for a decrease, for types that lower a stat or an amount rather
// than bring a state.
constexpr std::string_view REFUSED = "{0} ", LESS_REFUSED = "{0} 감소 ";  // not shown alone

// The common kinds; the rows below say in what a type differs.
constexpr EffectType Deed(Type type, Amount amount, Landing landing, Apply apply, Line log) {
    // For what happens at once and leaves nothing on the unit: no icon, and nothing to remove
    // later. Columns not named here keep the defaults of EffectType.
    return {.type = type,
            .amount = amount,
            .landing = landing,
            .apply = apply,
            .log = log,
            .icon = Icon::None,
            .removal = Removal::Nothing};
}
constexpr EffectType Attack(Type type) {
    // KeepsRolls lets the hit and critical rolls stand; the other landings would clear them.
    return Deed(type, Amount::Damage, Landing::KeepsRolls, Apply::Damage, Line::Damage);
}
constexpr EffectType Condition(Type type, Amount amount, Landing landing, Line log, Icon icon,
                               Removal removal) {
    // For what stays on a unit. Icon and removal have no default here, so each caller has to
    // decide on them.
    return {.type = type,
            .amount = amount,
            .landing = landing,
            .apply = Apply::Condition,
            .log = log,
            .icon = icon,
            .removal = removal};
}
// A change of a stat has the stat's icon.
constexpr EffectType Buff(Type type, Removal removal) {
    // Amount::Stat takes the value from the role's first reference and the stat and turns from the
    // second. The first text names the turns, the second leaves them out.
    EffectType row =
        Condition(type, Amount::Stat, Landing::Always,
                  {Line::Stat, BattleColor::BUFF, "{0}이/가 {1:N0}의 {2} 증가효과를 {3}턴간 받았습니다.",
                   "{0}이/가 {1:N0}의 {2} 증가효과를 받았습니다."},
                  Icon::None, removal);
    // The amount is worked out the same way for buffs and debuffs; this column tells which way it
    // goes.
    row.sign = 1;
    row.isBuff = true;
    row.shown = "{0}증가";
    row.color = BattleColor::BUFF;
    return row;
}
constexpr EffectType Debuff(Type type, Landing landing, Removal removal) {
    EffectType row =
        Condition(type, Amount::Stat, landing,
                  {Line::Stat, BattleColor::DEBUFF, "{0}이/가 {1:N0}의 {2} 감소효과를 {3}턴간 받았습니다.",
                   "{0}이/가 {1:N0}의 {2} 감소효과를 받았습니다."},
                  Icon::None, removal);
    row.sign = -1;
    row.isDebuff = true;
    row.shown = "{0}감소";
    row.color = BattleColor::DEBUFF;
    // A debuff that always lands, such as DEBUFF_REP, cannot be refused and needs no text for it.
    if (landing == Landing::Resistible) row.refused = LESS_REFUSED;
    return row;
}
// The same with these columns set.
template <class... Columns>
constexpr EffectType With(EffectType row, Columns... columns) {
    ((row.*columns = true), ...);
    // The row came in by value, so the builder's row is changed only in this copy.
    return row;
}
// Pointers to the yes-or-no columns, to be named after a row: With(row, RENEWED) sets isRenewed to
// true. Several can be given at once, as for STUN, which holds back normal attacks, active skills
// and the summoner.
constexpr auto RENEWED = &EffectType::isRenewed, ENDS_BY_BLOW = &EffectType::endsByBlow,
               HOLDS_NORMAL = &EffectType::holdsNormal, HOLDS_ACTIVE = &EffectType::holdsActive,
               HOLDS_SUMMONER = &EffectType::holdsSummoner;
constexpr EffectType Shield(Type type, Removal removal) {
    // Amount::Stat sends a shield through the same computation as a buff, so its strength comes
    // from base stats.
    EffectType row = Condition(type, Amount::Stat, Landing::Always,
                               {Line::Value, BattleColor::BUFF, "{0}가 {1:N0}의 보호막을 {2}턴간 받았습니다.",
                                "{0}가 {1}의 보호막을 받았습니다."},
                               Icon::None, removal);
    row.sign = 1;
    row.isBuff = row.countsAsPassive = true;
    return row;
}
constexpr EffectType Harm(Type type, Landing landing, Line log, Icon icon, Removal removal,
                          std::string_view shown = {}) {
    // Amount::State means that the condition carries no value, only turns. Without a shown text
    // the row keeps an empty one.
    EffectType row = Condition(type, Amount::State, landing, log, icon, removal);
    // Set here for all harmful states, so a new one built with Harm counts as a debuff without
    // further columns.
    row.isDebuff = row.countsAsPassive = true;
    row.shown = shown;
    row.refused = REFUSED;
    return row;
}
constexpr EffectType Favour(Type type, Line log, Icon icon, Removal removal, std::string_view shown) {
    // Unlike Harm it sets no refused text, since it always lands, and it does not set isBuff. A
    // favourable state that has to count as a buff is written out, as IMMUNE is.
    EffectType row = Condition(type, Amount::State, Landing::Always, log, icon, removal);
    row.countsAsPassive = true;
    row.shown = shown;
    return row;
}

// A new type needs its row at the place it has in the enum. The number beside Cure or Dispel is
// the place in the order of removal, counted separately for the two: 1 to 8 for Cure and 1 to 9
// for Dispel. INVINCIBLE is a condition with Removal::Nothing, so it appears in neither list.
constexpr std::array<EffectType, EnumCount<Type>()> ROWS{{
    Deed(Type::NONE, Amount::None, Landing::KeepsRolls, Apply::Nothing, Line::Nothing),
    Attack(Type::PHYSICAL_ATT),
    Attack(Type::MAGIC_ATT),
    Deed(Type::RECOVERY, Amount::Value, Landing::Always, Apply::Heal,
         {Line::Amount, BattleColor::HEAL, "{0}이/가 {1:N0}의 {2}을/를 회복 하였습니다."}),
    Buff(Type::BUFF, {Removal::Dispel, 1}),
    With(Buff(Type::BUFF_UPDATE, {Removal::Dispel, 2}), RENEWED),
    Debuff(Type::DEBUFF, Landing::Resistible, {Removal::Cure, 1}),
    With(Debuff(Type::DEBUFF_UPDATE, Landing::Resistible, {Removal::Cure, 2}), RENEWED),
    {.type = Type::DOT,
     .amount = Amount::Stat,
     .landing = Landing::Resistible,
     .apply = Apply::Condition,
     .shown = ITSELF,
     .color = BattleColor::DOT,
     .refused = REFUSED,
     .log = {Line::Value, BattleColor::DOT, "{0}이/가 {1:N0}의 지속피해 효과를 {2}턴간 받았습니다.",
             "{0}이/가 {1:N0}의 지속피해 효과를 받았습니다."},
     .icon = {Icon::Bad, "턴마다 생명력이 줄어요."},
     .removal = {Removal::Cure, 7}},
    {.type = Type::HOT,
     .amount = Amount::Stat,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .isBuff = true,
     .shown = ITSELF,
     .color = BattleColor::HOT,
     .log = {Line::Value, BattleColor::HOT, "{0}이/가 {1:N0}의 지속회복 효과를 {2}턴간 받았습니다.",
             "{0}이/가 {1:N0}의 지속회복 효과를 받았습니다."},
     .icon = {Icon::Good, "턴마다 생명력이 차올라요."},
     .removal = {Removal::Dispel, 6}},
    With(Harm(Type::STUN, Landing::Resistible,
              {Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 행동불능이 되었습니다.",
               "{0}이/가 행동불능이 되었습니다."},
              {Icon::Bad, "차례가 와도 움직이지 못해요."}, {Removal::Cure, 4}),
         HOLDS_NORMAL, HOLDS_ACTIVE, HOLDS_SUMMONER),
    Deed(Type::TURN_RECOVERY, Amount::None, Landing::KeepsRolls, Apply::TurnRecovery,
         {Line::Unit, BattleColor::HEAL, "{0}의 공격턴이 회복 되었습니다."}),
    Harm(Type::UNRECOVERY, Landing::KeepsRolls,
         {Line::Turns, BattleColor::DEBUFF, "{0}이/가 {1}턴간 회복 불가가 되었습니다.",
          "{0}이/가 회복 불가가 되었습니다."},
         {Icon::Bad, "생명력을 회복하지 못해요."}, {Removal::Cure, 5}),
    Deed(Type::ADD_ROLE, Amount::AddRole, Landing::KeepsRolls, Apply::Nothing, Line::Nothing),
    With(Harm(Type::SLEEP, Landing::Resistible,
              {Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 수면이 되었습니다.",
               "{0}이/가 수면이 되었습니다."},
              {Icon::Strange, "맞거나 때가 되면 깨어나요."}, {Removal::Cure, 6}, ITSELF),
         HOLDS_NORMAL, HOLDS_ACTIVE, ENDS_BY_BLOW),
    {.type = Type::IMMUNE,
     .amount = Amount::State,
     .landing = Landing::Always,
     .apply = Apply::Condition,
     .isBuff = true,
     .countsAsPassive = true,
     .shown = ITSELF,
     .log = Line::Nothing,
     .icon = {Icon::Good, "해로운 효과에 걸리지 않아요."},
     .removal = {Removal::Dispel, 4}},
    Favour(
        Type::HIDING,
        {Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 은신 되었습니다.", "{0}이/가 은신 되었습니다."},
        {Icon::Strange, "적이 노리지 못해요."}, {Removal::Dispel, 7}, ITSELF),
    {.type = Type::RECOVERY_UP,
     .amount = Amount::RecoveryUp,
     .landing = Landing::Always,
     .isBuff = true,
     .countsAsPassive = true,
     .isRenewed = true,
     .log = Line::Nothing,
     .icon = {Icon::Good, "더 많이 회복해요."},
     .removal = {Removal::Dispel, 5}},
    Favour(Type::INVINCIBLE,
           {Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 무적이 되었습니다.",
            "{0}이/가 무적이 되었습니다."},
           {Icon::Good, "공격에 다치지 않아요."}, Removal::Nothing, {}),
    Deed(Type::CRECOVERY, Amount::None, Landing::Always, Apply::RemoveHarmful,
         {Line::Unit, BattleColor::HEAL, "{0}의 모든 상태이상을 제거하였습니다."}),
    Attack(Type::FIX_DAMAGE),
    Deed(Type::DAMAGE_DEC, Amount::DamageDec, Landing::KeepsRolls, Apply::DamageDec, Line::Nothing),
    {.type = Type::STUN_REG,
     .amount = Amount::State,
     .isBuff = true,
     .countsAsPassive = true,
     .log = Line::Nothing,
     .icon = Icon::None,
     .removal = {Removal::Dispel, 3}},
    Deed(Type::BUFF_REMOVE, Amount::None, Landing::Resistible, Apply::RemoveGood,
         {Line::Unit, BattleColor::HEAL, "{0}의 모든 이로운효과를 제거하였습니다."}),
    With(Harm(Type::SILENCE, Landing::Resistible,
              {Line::Turns, BattleColor::EXTRA, "{0}이/가 {1}턴간 침묵이 되었습니다.",
               "{0}이/가 침묵이 되었습니다."},
              {Icon::Bad, "스킬을 쓰지 못해요."}, {Removal::Cure, 8}),
         HOLDS_ACTIVE),
    Shield(Type::SHIELD, {Removal::Dispel, 8}),
    Shield(Type::SHIELD_UPDATE, {Removal::Dispel, 9}),
    Attack(Type::REFLECT_PHYSICAL),
    Attack(Type::REFLECT_MAGIC),
    Attack(Type::REFLECT_FIX),
    Deed(Type::SKILL_TURN_RECOVERY, Amount::None, Landing::KeepsRolls, Apply::SkillTurnRecovery,
         {Line::Unit, BattleColor::HEAL, "{0}의 스킬턴이 회복 되었습니다."}),
    Debuff(Type::DEBUFF_REP, Landing::Always, {Removal::Cure, 3}),
    {.type = Type::MINUS,
     .amount = Amount::Value,
     .landing = Landing::Resistible,
     .apply = Apply::Heal,
     .refused = LESS_REFUSED,
     .log = {Line::Amount, BattleColor::DOT, "{0}이/가 {1:N0}의 {2}이/가 감소 하였습니다."},
     .icon = Icon::None,
     .removal = Removal::Nothing},
    Deed(Type::SHIELD_MINUS, Amount::Value, Landing::Resistible, Apply::ShieldMinus,
         {Line::Amount, BattleColor::DOT, "{0}이/가 {1:N0}의 보호막이 감소 하였습니다."}),
}};

// Of relies on the index being the type. A row that is swapped, or left out so that later ones
// move up, stops the build here instead of giving a type the wrong behaviour.
static_assert([] {
    for (size_t i = 0; i < ROWS.size(); ++i)
        if (ROWS[i].type != static_cast<Type>(i)) return false;
    return true;
}());

// Collects the rows of one kind of removal and puts them in the order of their places, not of the
// table. DEBUFF_REP stands near the end of the table but has place 3, so it comes before STUN with
// 4.
std::vector<Type> ListRemoved(Removal::By by) {
    std::vector<const EffectType*> rows;
    for (const EffectType& row : ROWS)
        if (row.removal.by == by) rows.push_back(&row);
    // Equal places would leave the order of those types open, as this sort is not stable; each
    // place is therefore used once per kind.
    std::ranges::sort(rows, {}, [](const EffectType* row) { return row->removal.place; });
    std::vector<Type> types;
    for (const EffectType* row : rows) types.push_back(row->type);
    return types;
}

}  // namespace

const EffectType& EffectType::Of(Type type) {
    const auto place = static_cast<size_t>(type);
    // A value outside the enum gets the row of NONE, which has no amount and applies nothing. A
    // negative one becomes very large in the conversion and ends up there too.
    return place < ROWS.size() ? ROWS[place] : ROWS[0];
}

std::string DisplayName(Type type) {
    return DisplayText(EnumHelper::GetDescription(type));
}

std::string DisplayName(Skill::Refer stat) {
    return DisplayText(EnumHelper::GetDescription(stat));
}

std::string RefusedName(const SkillActionData& result) {
    // MINUS changes an amount directly and fills no condition, so the name has to come from the
    // result's own reference, set from the role's second one.
    if (result.type == Type::MINUS) return DisplayName(result.refer);
    // Where the row names a stat, the player reads which stat was spared; otherwise the type
    // itself is named.
    return EffectType::Of(result.type).NamesStat() ? DisplayName(result.addCondition->condition)
                                                   : DisplayName(result.type);
}

const std::vector<Type>& RemovedBy(Removal::By by) {
    // Both lists are built on the first call and stay for the rest of the program, so callers may
    // keep the reference.
    static const std::vector<Type> CURED = ListRemoved(Removal::Cure),
                                   DISPELLED = ListRemoved(Removal::Dispel);
    // Anything other than Cure gets the Dispel list, Nothing included.
    return by == Removal::Cure ? CURED : DISPELLED;
}
