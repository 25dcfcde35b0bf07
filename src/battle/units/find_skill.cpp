/*
 * Finds the rule and the potential for a skill. The overloads for a pet's skill and for a skill
 * book work out a skill number, pass it to the int overload, which searches the rules, and on
 * success put their own potential in place of the default.
 */
#include "battle/units/find_skill.h"

#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_info.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/skills.h"
#include "data/tables/skill_rules.h"
#include "engine/log.h"

FoundSkill FindSkill(int skill) {
    const auto& rules = DataManager::Instance()._SkillRules;
    const SkillRule* found = rules ? rules->Get(skill) : nullptr;
    if (found) return {FoundSkill::Found, found};
    // Zero or less counts as an empty slot, so it gives NoSkill without an error in the log.
    if (skill > 0) Log::Error("Skill not found. - ", skill);
    return {};
}

FoundSkill FindSkill(const pet_skill_info& skill, bool needsBook) {
    const auto book = FindRow(DataManager::Instance()._SkillBookTable,
                              &JsonData::SkillBookTable::petskillbook, skill.skill_idx);
    if (!book && needsBook) {
        if (skill.skill_idx > 0) Log::Error("SkillBook not found. - ", skill.skill_idx);
        return {FoundSkill::NoBook};
    }
    FoundSkill found = FindSkill(book ? book->m_npointtoidx : skill.skill_idx);
    if (found) found.potential = {skill.value1, skill.value2};
    return found;
}

FoundSkill FindSkill(const Data::SkillBookItemData& book) {
    // A book without table data becomes skill 0 and so ends quietly as NoSkill.
    FoundSkill found = FindSkill(book.skillTableData ? book.skillTableData->idx : 0);
    if (found) found.potential = {book.skillItem->jam1, book.skillItem->jam2};
    return found;
}
