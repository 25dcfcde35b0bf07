/*
 * Turns learned guild skills into lasting conditions on a unit, driven by two tables: one keyed by
 * skill, the other by skill and board cell. A table entry names the stats and the parameter
 * columns, the row of the learned level supplies the numbers, and both paths end in the same
 * builder. Some skills also write a value straight into the unit, so asking for their conditions
 * changes it. The deck's texts come from the area table too, first with open placeholders and then
 * filled with the player's level.
 */
#include "battle/skills/guild_skill.h"

#include <algorithm>

#include "battle/units/target_base.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"

using Data::Elemental;
using JsonData::GuildSkillTable;
using Skill::Refer;
using namespace GuildSkill;

namespace {

using Row = JsonData::GuildSkillRoleData;
// Pointers to members, so that a table entry can name a column before it is known which level's
// row will be read.
constexpr auto P1 = &Row::m_fskillparam1, P2 = &Row::m_fskillparam2, P3 = &Row::m_fskillparam3;

// One stat that a skill raises, and the column that says by how much.
struct Bonus {
    Refer stat;
    float Row::* parameter;
    bool isFlat = false;  // else percent of the unit's own stat
};

// These setters assign instead of adding, so applying the same skill to a unit again does not pile
// up.
void SuckBlood(TargetBase& unit, const Row& row) {
    unit.GetState().hpRecoveryPTK = row.m_fskillparam1;
}
// Both parameters count together: 3 and 4 give a recovery of 7.
void AbsorbMp(TargetBase& unit, const Row& row) {
    unit.GetState().mpRecovery = row.m_fskillparam1 + row.m_fskillparam2;
}
// Belongs to LightPower, which gives its stat bonus from the second parameter besides.
void Regenerate(TargetBase& unit, const Row& row) {
    unit.lpHPR = row.m_fskillparam1;
}

// Whom a skill serves and what it gives. The bonuses become conditions; `set`, where there is one,
// writes to the unit itself and leaves no condition behind.
struct GuildSkillRule {
    int skill;
    bool isForSummoner;
    Elemental element;  // only pets that have it; None: all
    std::vector<Bonus> bonuses;
    void (*set)(TargetBase& unit, const Row& row) = nullptr;
};
// Names for the bare flags, to keep the table readable.
constexpr bool SUMMONER = true, PET = false, FLAT = true;
// Searched by skill, and the first match counts, so a second entry for the same skill would have
// no effect.
const GuildSkillRule SKILLS[]{
    {BeastsPower, SUMMONER, Elemental::None, {{Refer::PTK, P1}, {Refer::HPP, P1}}},
    {MagicCharge, SUMMONER, Elemental::None, {{Refer::SRS, P1}, {Refer::MTK, P1}}},
    {SkillUp, SUMMONER, Elemental::None, {{Refer::SPW, P1, FLAT}}},
    {Berserker, SUMMONER, Elemental::None, {{Refer::CRI, P1, FLAT}}},
    {Precision, SUMMONER, Elemental::None, {{Refer::REP, P1, FLAT}}},
    {Overload, SUMMONER, Elemental::None, {{Refer::SPW, P1, FLAT}}},
    {Concentration, SUMMONER, Elemental::None, {{Refer::HIT, P1, FLAT}}},
    {DestPower, SUMMONER, Elemental::None, {{Refer::CRD, P1, FLAT}}},
    {BloodSucker, SUMMONER, Elemental::None, {}, &SuckBlood},
    {MpAbsorb, SUMMONER, Elemental::None, {}, &AbsorbMp},
    {Summoning,
     PET,
     Elemental::None,
     {{Refer::PTK, P1}, {Refer::MTK, P1}, {Refer::PDF, P1}, {Refer::MDF, P1}, {Refer::HPP, P1}}},
    {FirePower, PET, Elemental::Fire, {{Refer::PTK, P1}, {Refer::MTK, P1}}},
    {WaterPower, PET, Elemental::Water, {{Refer::HPP, P1}}},
    {EarthPower, PET, Elemental::Earth, {{Refer::PDF, P1}, {Refer::MDF, P1}}},
    {WindPower, PET, Elemental::Wind, {{Refer::ASP, P1}, {Refer::SRS, P1}}},
    {LightPower, PET, Elemental::Light, {{Refer::EFR, P2, FLAT}}, &Regenerate},
    {DarkPower, PET, Elemental::Dark, {{Refer::CRD, P1, FLAT}, {Refer::CRI, P2, FLAT}}},
    {AbyssPower, PET, Elemental::Abyss, {{Refer::SAR, P1, FLAT}, {Refer::DFP, P2, FLAT}}},
};

// What an area skill gives on one cell, and what the deck says there; {0} to {2} are the three parameters.
struct AreaRule {
    int skill;
    int boardNumber;
    // The placeholders count from 0 and the columns from 1: {1} shows what P2 gives. Text and
    // bonuses are kept in step by hand, so a change to one needs the same change to the other.
    std::string_view text;
    std::vector<Bonus> bonuses;
};
// Skill and board number together identify an entry. A cell that is not listed for a skill gives
// nothing.
const AreaRule AREAS[]{
    {BasicSummonArea, 2, "최대생명력+{0}%\n물리방어력+{0}%", {{Refer::HPP, P1}, {Refer::PDF, P1}}},
    {BasicSummonArea, 4, "물리공격력+{1}%", {{Refer::PTK, P2}}},
    {BasicSummonArea, 9, "마법공격력+{2}%", {{Refer::MTK, P3}}},
    {MiddleSummonArea, 2, "최대생명력+{0}%\n물리방어력+{0}%", {{Refer::HPP, P1}, {Refer::PDF, P1}}},
    {MiddleSummonArea, 4, "물리공격력+{1}%", {{Refer::PTK, P2}}},
    {MiddleSummonArea, 6, "물리공격력+{1}%", {{Refer::PTK, P2}}},
    {MiddleSummonArea, 5, "마법공격력+{2}%", {{Refer::MTK, P3}}},
    {AdvancedummonArea1, 2, "최대생명력+{0}%\n물리방어력+{0}%", {{Refer::HPP, P1}, {Refer::PDF, P1}}},
    {AdvancedummonArea1, 5, "최대생명력+{1}%\n마법방어력+{1}%", {{Refer::HPP, P2}, {Refer::MDF, P2}}},
    {AdvancedummonArea1, 7, "물리공격력+{2}%\n마법공격력+{2}%", {{Refer::PTK, P3}, {Refer::MTK, P3}}},
    {AdvancedummonArea1, 8, "물리공격력+{2}%\n마법공격력+{2}%", {{Refer::PTK, P3}, {Refer::MTK, P3}}},
    {AdvancedummonArea1, 9, "물리공격력+{2}%\n마법공격력+{2}%", {{Refer::PTK, P3}, {Refer::MTK, P3}}},
    {AdvancedummonArea2, 2, "물리방어력+{0}%\n마법방어력+{0}%", {{Refer::PDF, P1}, {Refer::MDF, P1}}},
    {AdvancedummonArea2, 4, "물리공격력+{1}%\n마법공격력+{1}%", {{Refer::PTK, P2}, {Refer::MTK, P2}}},
    {AdvancedummonArea2, 5, "물리공격력+{1}%\n마법공격력+{1}%", {{Refer::PTK, P2}, {Refer::MTK, P2}}},
    {AdvancedummonArea2, 6, "물리공격력+{1}%\n마법공격력+{1}%", {{Refer::PTK, P2}, {Refer::MTK, P2}}},
    {AdvancedummonArea2, 7, "스킬발동률+{2}%\n마법공격력+{2}%", {{Refer::SAR, P3, FLAT}, {Refer::MTK, P3}}},
    {AdvancedummonArea2, 9, "스킬발동률+{2}%\n마법공격력+{2}%", {{Refer::SAR, P3, FLAT}, {Refer::MTK, P3}}},
};

// Null when the table has no row for this skill and level; the caller decides whether that is
// worth a message.
RowRef<Row> FindLevel(int skill, int level) {
    return FindRow(DataManager::Instance()._GuildSkillTable, &GuildSkillTable::guildskillrole,
                   GuildSkillTable::RoleOf(skill, level));
}

// For skills that are to take effect in battle, where a missing row is logged as an error and
// still returned as null.
RowRef<Row> FindLearned(int skill, int level) {
    auto row = FindLevel(skill, level);
    if (!row) Log::Error("Not find guild skill role - ", GuildSkillTable::RoleOf(skill, level));
    return row;
}

// Makes one condition for each bonus. The stat's name serves as the condition's name, which keeps
// the bonuses of one skill apart as long as no stat occurs twice in its entry.
std::vector<ConditionRef> Make(const TargetBase& unit, int skill, const Row& row,
                               const std::vector<Bonus>& bonuses) {
    std::vector<ConditionRef> conditions;
    for (const Bonus& bonus : bonuses) {
        const float parameter = row.*bonus.parameter;
        ConditionRef condition = GuildSkill::MakeCondition(skill, std::string(EnumName(bonus.stat)));
        condition->condition = bonus.stat;
        // Amounts are cut to whole numbers: 12.5 percent of 90 is 11.25 and gives 11, while a flat
        // 12.5 gives 12.
        condition->value = static_cast<float>(
            ToInt(bonus.isFlat ? parameter : parameter / 100 * unit.GetState().GetOri(bonus.stat)));
        conditions.push_back(std::move(condition));
    }
    return conditions;
}

}  // namespace

// An empty list does not mean that nothing happened: BloodSucker and MpAbsorb have no bonuses and
// work through `set` alone.
std::vector<ConditionRef> GuildSkill::Conditions(TargetBase& unit, int skill, int level) {
    const auto* rule = std::ranges::find(SKILLS, skill, &GuildSkillRule::skill);
    // Checked before the row is looked up, so that a skill for the other kind of unit, or one that
    // is not learned, logs no error. Area skills are not in this table and end here too.
    if (level <= 0 || rule == std::end(SKILLS) || rule->isForSummoner != unit.IsSummoner()) return {};
    const auto row = FindLearned(skill, level);
    if (!row) return {};
    const StateBase& state = unit.GetState();
    // Either element is enough: a pet of Fire with Water as its second gains from both FirePower
    // and WaterPower.
    if (rule->element != Elemental::None && state.GetElementalMain() != rule->element &&
        state.GetElementalSub() != rule->element)
        return {};
    // Has to stay behind the element check, or pets of other elements would get the value as well.
    if (rule->set) rule->set(unit, *row);
    return Make(unit, skill, *row, rule->bonuses);
}

bool GuildSkill::IsAreaSkill(int skill) {
    return std::ranges::find(AREAS, skill, &AreaRule::skill) != std::end(AREAS);
}

// For BasicSummonArea, cell 4 gives PTK by the second parameter and cell 1 gives nothing. The kind
// of unit is not checked here, unlike in Conditions.
std::vector<ConditionRef> GuildSkill::AreaConditions(TargetBase& unit, int skill, int level,
                                                     int boardNumber) {
    if (level <= 0 || !IsAreaSkill(skill)) return {};
    // A missing row is logged once, even for a cell without a bonus, and the loop then finds
    // nothing.
    const auto row = FindLearned(skill, level);
    for (const AreaRule& rule : AREAS)
        if (row && rule.skill == skill && rule.boardNumber == boardNumber)
            return Make(unit, skill, *row, rule.bonuses);
    return {};
}

ConditionRef GuildSkill::MakeCondition(int skill, std::string name) {
    auto condition = std::make_shared<SPCondition>();
    condition->skillIdx = skill;
    condition->roldIdx = std::move(name);
    condition->skillType = Skill::SkillTypes::GUILD;
    condition->type = Skill::Type::BUFF;
    // The battle's log takes negative turns for a condition without an end; 0 would read as one
    // that acts at once.
    condition->leftTurn = -2;
    return condition;
}

// Contents come in the table's order with their placeholders still open; GetContentStr fills them.
std::vector<GuildSkill::AreaSkillContent> GuildSkill::AreaContents(int skill) {
    std::vector<AreaSkillContent> contents;
    for (const AreaRule& rule : AREAS)
        if (rule.skill == skill) contents.push_back({rule.boardNumber, DisplayText(rule.text)});
    return contents;
}

// With parameters 10, 5 and 8, a text with +{1}% reads +5%. All three are passed and the text
// picks its own. Fractions are cut, so 12.5 shows as 12.
std::string GuildSkill::GetContentStr(int skill, std::string_view content) {
    const auto* learned = Data::UserData::Instance()._GUildSkillData.Get(skill);
    // The skill may have no entry or an empty one; both, like a missing row, give an empty text.
    const auto row = learned && *learned ? FindLevel(skill, (*learned)->Level) : nullptr;
    if (!row) return {};
    return Format(content, ToInt(row->m_fskillparam1), ToInt(row->m_fskillparam2),
                  ToInt(row->m_fskillparam3));
}
