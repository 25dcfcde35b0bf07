/*
 * Works out which guild skills can be raised, where they stand on the tree, what levels and skill
 * points cost, and what a level does. It keeps no state: each answer comes from the table rows and
 * skills passed in. The two functions for affordable amounts start at 1 and ask the matching price
 * function for one more until the budget or the table ends.
 */
#include "data/model/progress/guild_skill_rules.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/tables/rows/quests.h"
#include "engine/text/format.h"

using JsonData::GuildSkillPassiveData;
using JsonData::GuildSkillTable;

bool GuildSkillRules::CanRaise(const GuildSkillData& skill, int summonerLevel, const Skills& skills) {
    const GuildSkillPassiveData& row = *skill.SkillTableData;
    if (row.mn_bmaxskilllv <= 0 || summonerLevel < row.mn_bneedsmlevel) return false;
    if (row.mn_nneedskillidx <= 0) return true;
    // A required skill that is not in the list counts as not learned.
    const auto* before = skills.Get(row.mn_nneedskillidx);
    return before && (*before)->Level >= row.mn_bneedskilllv;
}

OrderedMap<int, int> GuildSkillRules::ColumnsOf(const Skills& skills) {
    std::map<int, std::vector<const GuildSkillPassiveData*>> levels;
    // The sorted map yields the groups by rising summoner level, and each group goes into one
    // column as a whole.
    for (const auto& [index, skill] : skills)
        levels[skill->SkillTableData->mn_bneedsmlevel].push_back(skill->SkillTableData.get());
    OrderedMap<int, int> columns;
    std::set<int> rows;  // taken in the last column
    int column = 0;
    for (const auto& [level, group] : levels) {
        const bool isFull = std::ranges::any_of(group, [&](const auto* skill) {
            const int* before = columns.Get(skill->mn_nneedskillidx);
            return rows.contains(skill->m_biconloca) || (before && *before == column);
        });
        // Column 0 keeps to the lowest level: once it has rows, the next group moves on even
        // without a clash. Levels 1, 5 and 10 without clashes get columns 0, 1 and 1.
        if (isFull || (column == 0 && !rows.empty())) ++column, rows.clear();
        for (const auto* skill : group) {
            columns[skill->GetIndex()] = column;
            rows.insert(skill->m_biconloca);
        }
    }
    return columns;
}

int64_t GuildSkillRules::PriceOfLevels(const GuildSkillPassiveData& skill, int level, int count) {
    int64_t steps = 0;
    // Each step costs as many units as the level it reaches: from level 3, two levels take 4 + 5 =
    // 9 units.
    for (int i = 1; i <= count; ++i) steps += std::max(level + i, 0);
    return steps * skill.mn_bneedskillpoint;
}

int GuildSkillRules::AffordableLevels(const GuildSkillData& skill, int64_t points) {
    const GuildSkillPassiveData& row = *skill.SkillTableData;
    int count = 1;
    // The level test keeps the result within the maximum: from level 3 with a maximum of 5, the
    // count stops at 2.
    while (skill.Level + count < row.mn_bmaxskilllv && PriceOfLevels(row, skill.Level, count + 1) <= points)
        ++count;
    return count;
}

int64_t GuildSkillRules::PriceOfPoints(const GuildSkillTable& table, int bought, int count) {
    int64_t price = 0;
    for (int i = 1; i <= count; ++i)
        if (const auto* row = table.buyskillpoint.Get(bought + i)) price += row->m_nneeddonepoint;
    return price;
}

int GuildSkillRules::AffordablePoints(const GuildSkillTable& table, int bought, int64_t contribution) {
    int count = 1;
    // The row has to be tested here, because PriceOfPoints adds nothing for a missing row and the
    // price alone would not end the loop.
    while (table.buyskillpoint.Get(bought + count + 1) &&
           PriceOfPoints(table, bought, count + 1) <= contribution)
        ++count;
    return count;
}

std::optional<std::string> GuildSkillRules::EffectAt(const GuildSkillTable& table,
                                                     const GuildSkillPassiveData& skill, int level) {
    const auto* row = table.guildskillrole.Get(GuildSkillTable::RoleOf(skill.m_nidx, level));
    if (!row) return std::nullopt;
    return Format(skill.GetSkillContent2(), row->m_fskillparam1, row->m_fskillparam2, row->m_fskillparam3,
                  row->m_fskillparam4);
}
