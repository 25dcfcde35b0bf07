/*
 * Finds the row of an item when the rows of different kinds lie in differently typed maps of
 * several tables. One function template is instantiated for each map, and since all instances
 * share a signature, a constant list can pair them with ranges of kinds. A lookup walks that list,
 * calls the finder of the first range that holds the kind, and hands back the row as its common
 * base.
 */
#include "data/tables/item_row.h"

#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "engine/log.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;

// The table and its map are template arguments, not parameters, so that each instance is a plain
// function that fits Finder.
template <auto Table, auto Member>
RowRef<TableDataBase> FindItem(const StaticTables& tables, int itemIdx) {
    // The row pointer converts to the base here, so a map fits only if its row class derives from
    // TableDataBase.
    return FindRow(tables.*Table, Member, itemIdx);
}
using Finder = RowRef<TableDataBase> (*)(const StaticTables& tables, int itemIdx);

// Has a name because three entries below share it: COOK, COOK_BUFF_ITEM and the range from
// ANIMALITY to GOLEM.
constexpr Finder FOOD = &FindItem<&StaticTables::_CookItemTable, &CookItemTable::cookitemtable>;

// The kinds from first to last have their rows in one table.
struct KindTable {
    // Both ends belong to the range; a single kind has them equal.
    ITEM_TYPE first, last;
    Finder find;
};
// The ranges rest on the numeric order of ITEM_TYPE: a kind inserted between SWORD and RING would
// be looked up in equip_items.
constexpr KindTable TABLES[] = {
    {ITEM_TYPE::COOK, ITEM_TYPE::COOK, FOOD},
    {ITEM_TYPE::UNDEFINED_SKILL_BOOK, ITEM_TYPE::UNDEFINED_SKILL_BOOK,
     &FindItem<&StaticTables::_SkillBookTable, &SkillBookTable::unidentified_skill_book>},
    {ITEM_TYPE::GACHA_BOX, ITEM_TYPE::GACHA_BOX,
     &FindItem<&StaticTables::_GachaItemTable, &GachaItemTable::gachaitem>},
    {ITEM_TYPE::N_LEVEL_REWARD_BOX, ITEM_TYPE::N_LEVEL_REWARD_BOX,
     &FindItem<&StaticTables::_ConsumItemTable, &ConsumItemTable::consumitem>},
    {ITEM_TYPE::MONEY_POUCH, ITEM_TYPE::MONEY_POUCH,
     &FindItem<&StaticTables::_GachaMoneyTable, &GachaMoneyTable::GachaMoney>},
    {ITEM_TYPE::SELECT_BOX, ITEM_TYPE::SELECT_BOX,
     &FindItem<&StaticTables::_SelectBoxTable, &SelectBoxTable::SelectBox>},
    {ITEM_TYPE::UNDEFINED_PET_SKILL_BOOK, ITEM_TYPE::UNDEFINED_PET_SKILL_BOOK,
     &FindItem<&StaticTables::_SkillBookTable, &SkillBookTable::UnidentifiedSkillCore>},
    {ITEM_TYPE::PET_SKILL_BOOK, ITEM_TYPE::PET_SKILL_BOOK,
     &FindItem<&StaticTables::_SkillBookTable, &SkillBookTable::petskillbook>},
    {ITEM_TYPE::PET_SKILL_CORE, ITEM_TYPE::PET_SKILL_CORE,
     &FindItem<&StaticTables::_SkillBookTable, &SkillBookTable::SkillCore>},
    {ITEM_TYPE::COOK_BUFF_ITEM, ITEM_TYPE::COOK_BUFF_ITEM, FOOD},
    {ITEM_TYPE::COMMON_SOUL_PIECE, ITEM_TYPE::EACH_SOUL_PIECE,
     &FindItem<&StaticTables::_MaterialTable, &MaterialTable::ghostpieceitem>},
    {ITEM_TYPE::SOUL_STONE, ITEM_TYPE::SOUL_STONE,
     &FindItem<&StaticTables::_HatchTable, &HatchTable::hatchingstoneitem>},
    {ITEM_TYPE::HATCH_TICKET, ITEM_TYPE::ETC_MATERIAL,
     &FindItem<&StaticTables::_MaterialTable, &MaterialTable::materialitem>},
    {ITEM_TYPE::SWORD, ITEM_TYPE::RING, &FindItem<&StaticTables::_EquipItems, &EquipItems::equip_items>},
    {ITEM_TYPE::TALISMAN, ITEM_TYPE::STONE_PAE,
     &FindItem<&StaticTables::_EquipItems, &EquipItems::equippetitems>},
    {ITEM_TYPE::ANIMALITY, ITEM_TYPE::GOLEM, FOOD},
    {ITEM_TYPE::GUILD_SKILL_PASSIVE, ITEM_TYPE::GUILD_SKILL_ACTIVE,
     &FindItem<&StaticTables::_GuildSkillTable, &GuildSkillTable::guildskillpassive>},
};

}  // namespace

RowRef<TableDataBase> FindItemRow(const StaticTables& tables, ITEM_TYPE type, int itemIdx) {
    // A matching range ends the search even if its table lacks the id; the result is then null and
    // nothing is logged.
    for (const KindTable& table : TABLES)
        if (table.first <= type && type <= table.last) return table.find(tables, itemIdx);
    std::string kind(EnumName(type));
    // A value without a name is logged as its number, so the line still tells which kind was asked
    // for.
    if (kind.empty()) kind = std::to_string(static_cast<int>(type));
    Log::Warning("Can't find GetTableData<T>():", kind, " ", itemIdx);
    return nullptr;
}
