/*
 * Ties each field of StaticTables to the asset and the bundle that fill it, so that the tables can
 * be read from a list instead of one by one. Entry builds a TableAsset from a pointer to a field:
 * the container's type, the reader and the getter all follow from it at compile time. GameTables
 * and StringTables keep these entries in two separate lists, and code that wants every table has
 * to go through both. A new table needs its field in StaticTables, the header of its rows included
 * here, and one entry in a list.
 */
#include "data/tables/static_tables.h"

#include "data/tables/rows/arena.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/rows/skills.h"
#include "data/tables/rows/stages.h"
#include "engine/record/json.h"

namespace {

// Only its return type matters, for decltype: a pointer to a shared_ptr<const Skills> field yields
// plain Skills, without the const. It is not called, so it needs no body.
template <class Table>
Table TableOf(std::shared_ptr<const Table> StaticTables::*);

template <auto Field>
TableAsset Entry(std::string_view asset, std::string_view bundle) {
    using Table = decltype(TableOf(Field));
    // The lambdas capture nothing, since Field is a template argument; only so can they turn into
    // the plain function pointers of a TableAsset.
    return {asset, bundle, &RecordOf<Table>,
            [](StaticTables& tables, std::string_view json, std::string* error) {
                // Filled apart and put in place only once it is whole: after a failure the field
                // keeps its former table. Whoever still shares that one keeps it after a success
                // too.
                auto table = std::make_shared<Table>();
                if (!ReadJson(json, *table, error)) return false;
                tables.*Field = std::move(table);
                return true;
            },
            [](const StaticTables& tables) -> const void* { return (tables.*Field).get(); }};
}

}  // namespace

const std::vector<TableAsset>& GameTables() {
    // Made at the first call and kept, so references to the list stay good. The names are views of
    // literals, which last as long.
    static const std::vector<TableAsset> tables = {
        Entry<&StaticTables::_Skills>("c_skill", "db_skill"),
        Entry<&StaticTables::_SkillRoles>("c_skill_role", "db_skill"),
        Entry<&StaticTables::_SkillBookTable>("c_skill_book_table", "db_often"),
        Entry<&StaticTables::_EquipItems>("c_equip_items", "db_often"),
        Entry<&StaticTables::_CookItemTable>("c_cookitemtable", "db_sometimes"),
        Entry<&StaticTables::_HatchTable>("c_hatchtable", "db_often"),
        Entry<&StaticTables::_MaterialTable>("c_materialtable", "db_often"),
        Entry<&StaticTables::_PetTable>("c_pettable", "db_often"),
        Entry<&StaticTables::_StageTable>("c_stagetable", "db_often"),
        Entry<&StaticTables::_AltarTable>("c_altartable", "db_often"),
        Entry<&StaticTables::_TraningTable>("c_trainingtable", "db_often"),
        Entry<&StaticTables::_GlobalConfigureTable>("c_globalconfigtable", "db_sometimes"),
        Entry<&StaticTables::_GuildShopTable>("c_guildshop", "db_sometimes"),
        Entry<&StaticTables::_GuildQuestTable>("c_guildquest", "db_sometimes"),
        Entry<&StaticTables::_GuildSkillTable>("c_guildskill", "db_sometimes"),
        Entry<&StaticTables::_BlackSmithTable>("c_blacksmith", "db_sometimes"),
        Entry<&StaticTables::_PetBookTable>("c_petbook", "db_often"),
        Entry<&StaticTables::_AttendRewardTable>("c_attendreward", "db_sometimes"),
        Entry<&StaticTables::_PremiumShopTable>("c_premiumshop", "db_often"),
        Entry<&StaticTables::_GachaItemTable>("c_GachaItem", "db_often"),
        Entry<&StaticTables::_ConsumItemTable>("c_consumitem", "db_sometimes"),
        Entry<&StaticTables::_TutorialTable>("c_tutorial", "db_tutorial"),
        Entry<&StaticTables::_ExpTable>("c_exptable", "db_sometimes"),
        Entry<&StaticTables::_EquipmakeRateTable>("c_equip_make_rate", "db_sometimes"),
        Entry<&StaticTables::_Arena>("c_Arena", "db_sometimes"),
        Entry<&StaticTables::_HonorShopTable>("c_HonorShop", "db_sometimes"),
        Entry<&StaticTables::_GachaMoneyTable>("c_GachaMoney", "db_sometimes"),
        Entry<&StaticTables::_EffectList>("c_effect_list", "db_sometimes"),
        Entry<&StaticTables::_AssignmentTable>("c_Assignment", "db_sometimes"),
        Entry<&StaticTables::_AbyssLabyrinth>("c_AbyssLabyrinth", "db_sometimes"),
        Entry<&StaticTables::_BattleConfig>("c_BattleConfig", "db_sometimes"),
        Entry<&StaticTables::_DailyStage>("c_DailyStage", "db_often"),
        Entry<&StaticTables::_SelectBoxTable>("c_SelectBox", "db_often"),
        Entry<&StaticTables::_CafeTable>("c_CafeTable", "db_tutorial"),
    };
    return tables;
}

const std::vector<TableAsset>& StringTables() {
    static const std::vector<TableAsset> tables = {
        Entry<&StaticTables::_ZStringTable>("c_ZStringTable", "db_string"),
        Entry<&StaticTables::_ZTransStr1>("c_ZTransStr1", "db_trans_str1"),
    };
    return tables;
}
