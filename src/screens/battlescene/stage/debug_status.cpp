/*
 * Writes the numbers of one unit into two text lists, its stats into the first and its conditions
 * into the second, and shows them. They are a picture of that moment: the next Show clears both
 * lists and fills them again, and hiding leaves their lines as they are.
 */
#include "screens/battlescene/stage/debug_status.h"

#include "battle/units/target_base.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/quests.h"
#include "data/tables/skill_rules.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/text_list.h"

COMPONENT(DebugStatus)

namespace {

std::string GivenBy(const SPCondition& condition) {
    const DataManager& tables = DataManager::Instance();
    // Guild skills have a table of their own, the others are found among the skill rules. An
    // unknown number, or rules that are not there, leave the name empty.
    if (condition.skillType == Skill::SkillTypes::GUILD) {
        const auto row = FindRow(tables._GuildSkillTable, &JsonData::GuildSkillTable::guildskillpassive,
                                 condition.skillIdx);
        return row ? DisplayText(row->m_strskillname) : "";
    }
    const SkillRule* skill = tables._SkillRules ? tables._SkillRules->Get(condition.skillIdx) : nullptr;
    return skill ? skill->GetName() : "";
}

}  // namespace

void DebugStatus::Show(const TargetBase& unit, Numbers numbers) {
    const bool isExact = numbers == Numbers::Exact;
    // Before the brackets stands the stat as it counts now, within them its parts. 12.34 reads
    // 12.3 when rounded; in the exact form conditions are written without a fixed number of
    // digits.
    const char* statLine =
        isExact ? "{0}: {1:F2}({2:F2}, {3:F2}, {4:F2})" : "{0}: {1:F1}({2:F1}, {3:F1}, {4:F1})";
    const char* conditionLine = isExact ? "[{0}] {1}({2}) : {3}({4})" : "[{0}] {1}({2}) : {3:F1}({4:F1})";
    Owner().SetActive(true);
    _DState->Clear();
    const StateBase& state = unit.GetState();
    for (Skill::Refer stat : EnumValues<Skill::Refer>())
        _DState->Add(Format(statLine, DisplayName(stat), state.Get(stat), state.GetOri(stat),
                            state.GetBuffs(stat), state.GetPassiveBuffs(stat)));
    _DBuff->Clear();
    for (const ConditionList* list : {&unit._PassiveConditions, &unit._Conditions})
        for (const ConditionRef& each : list->items)
            _DBuff->Add(Format(conditionLine, GivenBy(*each), DisplayName(each->condition),
                               DisplayName(each->type), each->value, each->leftTurn));
}

void DebugStatus::HideDebugStatus() {
    Owner().SetActive(false);
}
