/*
 * Reads the three material places of a recipe from its numbered columns and tests whether an item
 * fits one of them.
 */
#include "data/tables/recipe.h"

#include <algorithm>

#include "data/tables/item_row.h"
#include "data/tables/rows/shops.h"

bool RecipeMaterial::Accepts(const StaticTables& tables, int itemIdx) const {
    const Data::ITEM_TYPE kind = Data::ItemTypeOf(itemIdx);
    // Tested before the lookup, which logs a warning for kinds without a table. An empty list of
    // kinds accepts any kind.
    if ((item > 0 && item != itemIdx) ||
        (!kinds.empty() && std::ranges::count(kinds, static_cast<int>(kind)) == 0))
        return false;
    const auto row = FindItemRow(tables, kind, itemIdx);
    return row && (tier == 0 || (tier > 0 && row->GetTier() >= tier));
}

std::vector<RecipeMaterial> MaterialsOf(const JsonData::CookLabData& row) {
    std::vector<RecipeMaterial> materials(3);
    materials[0] = {row.m_nmaterialcheck1, row.m_nmaterialcheck2, row.m_nmaterialcheck3, row.m_btcount1,
                    row.m_nmaterialsicon1, row.m_nitemtype1,      row.m_strlong1};
    // A place that is switched off keeps its defaults, so its count is 0 and IsUsed() is false.
    if (row.m_bt2ndmaterial > 0)
        materials[1] = {row.m_nmaterialcheck4, row.m_nmaterialcheck5, row.m_nmaterialcheck6, row.m_btcount2,
                        row.m_nmaterialsicon2, row.m_nitemtype2,      row.m_strlong2};
    if (row.m_bt3rdmaterial > 0)
        materials[2] = {row.m_nmaterialcheck7, row.m_nmaterialcheck8, row.m_nmaterialcheck9, row.m_btcount3,
                        row.m_nmaterialsicon3, row.m_nitemtype3,      row.m_strlong3};
    // 0 marks an unused entry: {0} becomes an empty list, which Accepts takes as any kind.
    for (RecipeMaterial& material : materials) std::erase(material.kinds, 0);
    return materials;
}
