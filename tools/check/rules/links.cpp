/*
 * Checks that what one table says about another exists there. The rules are data: LINKS names
 * columns that hold keys or values of another map, ITEMS columns that hold items. CheckLinks runs
 * them all, CheckLink comparing texts with the target's keys or column, and CheckItems splitting
 * items into kind and id for FaultOfItem. A rule whose maps are not loaded is passed over, but a
 * map name that no table has makes Find throw.
 */
#include <unordered_set>

#include "core/kinds.h"
#include "data/tables/item_row.h"
#include "tools/check/faults.h"

namespace {

// Names as RowsView builds them, "asset.member", given here because several rules share them.
constexpr std::string_view SPECIES = "c_pettable.pettable";
constexpr std::string_view YOUNG = "c_pettable.youngmonster";
constexpr std::string_view BOOKS = "c_skill_book_table.petskillbook";
constexpr std::string_view BATTLES = "c_stagetable.battledata";
constexpr std::string_view STAGE_MONSTERS = "c_stagetable.monster";
constexpr std::string_view LABY_MONSTERS = "c_AbyssLabyrinth.LabyMonster";
constexpr std::string_view CONFIGS = "c_BattleConfig.BattleCfgData";
constexpr std::string_view ONLY_FACES = "9999";  // begins the keys of species that only have a face
constexpr std::string_view ASSIGNMENTS = "c_Assignment.AssignmentList";
constexpr std::string_view SHOPS_OPEN = "c_globalconfigtable.shopconfig";

// Columns whose entries are keys of another map, or values of one of its columns ("map:column"). "*" stands
// for the key itself. 0 and an empty text name nothing, which is a fault only where a "!" follows the column.
struct Link {
    // Each column has a "!" of its own: "nNStageIdx! nBStageIdx" demands the first and lets the
    // second be 0. For a column with a list, every entry is checked.
    std::string_view from, columns, to;
};
// Names have to be spelt as the records spell them, oddities such as "m_shopgruop" included,
// because an unknown column throws. That shows only when both maps are loaded and the first has
// rows. Two rules with "*" in opposite directions, as between SPECIES and c_petbook.petbook,
// demand the same keys on both sides. Where a list of columns runs over several literals, the
// blank at the end of each keeps the names apart.
constexpr Link LINKS[] = {
    {"c_skill.skill", "skillRole!", "c_skill_role.skillRole"},
    {"c_skill_role.skillRole", "child", "c_skill_role.skillRole"},
    {"c_skill_book_table.unidentified_skill_book", "m_npointtoidx", "c_skill_book_table.skill_book"},
    {"c_skill_book_table.skill_book", "m_npointtoidx!", "c_skill.skill"},
    {BOOKS, "m_npointtoidx!", "c_skill.skill"},
    {"c_skill_book_table.UnidentifiedSkillCore", "nPetIdx", SPECIES},
    {"c_skill_book_table.UnidentifiedSkillCore", "nSkillCoreIdx", "c_skill_book_table.SkillCore"},
    {"c_skill_book_table.SkillCore", "m_npointtoidx!", BOOKS},

    {SPECIES, "m_npetskill1! m_npetskill2! m_npetskill3!", BOOKS},
    {SPECIES, "m_npointtoidx!", "c_materialtable.ghostpieceitem"},
    {SPECIES, "*", "c_petbook.petbook"},
    {SPECIES, "*", "c_altartable.petevolutiontable"},
    {SPECIES, "*", "c_altartable.petrebirthtable"},
    {SPECIES, "*", "c_trainingtable.petperenchant"},
    {SPECIES, "*", "c_trainingtable.petskillvalueenchant"},
    {SPECIES, "*", "c_trainingtable.PetSkillChange"},
    {YOUNG, "m_npointtoidx!", SPECIES},
    {"c_petbook.petbook", "*", SPECIES},
    {"c_petbook.petbook", "m_npetskill1! m_npetskill2! m_npetskill3!", BOOKS},
    {"c_altartable.petevolutiontable", "*", SPECIES},
    {"c_altartable.petevolutiontable",
     "m_nevolutionsuccessidx1 m_nevolutionsuccessidx2 m_nevolutionsuccessidx3 m_nevolutionsuccessidx4 "
     "m_nevolutionsuccessidx5 m_nevolutionsuccessidx6 m_nevolutionsuccessidx7 m_nevolutionsuccessidx8 "
     "m_nevolutionsuccessidx9 m_nevolutionsuccessidx10",
     SPECIES},
    {"c_altartable.petrebirthtable", "*", SPECIES},
    {"c_altartable.PetVariation", "*", SPECIES},
    {"c_altartable.PetVariation", "nPetVariationIdx!", "c_altartable.PetVariationIdx"},
    {"c_altartable.PetVariationIdx", "nPetVariationIdx!", SPECIES},
    {"c_trainingtable.petperenchant", "*", SPECIES},
    {"c_trainingtable.petskillvalueenchant", "*", SPECIES},
    {"c_trainingtable.PetSkillChange", "*", SPECIES},
    {"c_trainingtable.PetSkillChange", "nPetNormalSkill! nPetActiveSkill! nPetPassiveSkill!", BOOKS},
    {"c_hatchtable.musthatchtable", "m_npetidx", SPECIES},

    {"c_stagetable.stage", "m_nchellengbattleidx m_ncapturebattleidx", BATTLES},
    {"c_stagetable.stage", "m_strcapturemap", "c_stagetable.capturefieldconfig"},
    {"c_stagetable.stage", "m_nstageopen", "c_stagetable.stage"},
    {"c_stagetable.stage", "m_ngetpetidx", SPECIES},
    {"c_stagetable.stage", "m_monsteridx", STAGE_MONSTERS},
    {"c_stagetable.bossstage", "*", BATTLES},
    {"c_stagetable.bossstage", "m_nstageicon!", SPECIES},
    {"c_stagetable.capturefieldconfig", "m_nstageidx!", "c_stagetable.stage"},
    {"c_stagetable.capturefieldconfig", "m_nbemapidx m_nrightmapidx", "c_stagetable.capturefieldconfig"},
    {"c_stagetable.capturefieldconfig", "m_nbossstageidx", "c_stagetable.bossstage"},
    {BATTLES, "m_nyoungmonsterid", YOUNG},
    {BATTLES, "m_nbattleconfig!", CONFIGS},
    {"c_stagetable.wavecapture", "m_nmonsteridx!", STAGE_MONSTERS},
    {"c_stagetable.waves", "m_nturnidx", "c_stagetable.waverole"},
    {"c_stagetable.waverole", "m_nmonsterid!", STAGE_MONSTERS},
    {STAGE_MONSTERS, "m_nskillnormal! m_nskillactive m_nskillpassive", BOOKS},
    {LABY_MONSTERS, "m_nskillnormal! m_nskillactive m_nskillpassive", BOOKS},
    {CONFIGS, "nBasicCfgIdx!", "c_BattleConfig.BasicCfg"},
    {CONFIGS, "nSummonCfgIdx!", "c_BattleConfig.SummonCfg"},
    {CONFIGS, "nWeaponCfgIdx!", "c_BattleConfig.WeaponCfg"},
    {CONFIGS, "nAttributeCfgIdx!", "c_BattleConfig.AttributeCfg"},
    {"c_AbyssLabyrinth.LabyStage", "nNStageIdx! nBStageIdx", "c_AbyssLabyrinth.LabyStageData"},
    {"c_AbyssLabyrinth.LabyStage", "nPrevStageIdx nNextStageIdx", "c_AbyssLabyrinth.LabyStage"},
    {"c_AbyssLabyrinth.LabyStage", "nGetPetIdx", SPECIES},
    {"c_AbyssLabyrinth.LabyStage", "nMonsterIdx", LABY_MONSTERS},
    {"c_AbyssLabyrinth.LabyStageData", "nBattleDataIdx!", "c_AbyssLabyrinth.LabyBattleData"},
    {"c_AbyssLabyrinth.LabyStageData", "nBattleConfig!", CONFIGS},
    {"c_AbyssLabyrinth.LabyStageData", "nYoungMonsterIdx", YOUNG},
    {"c_AbyssLabyrinth.LabyBattleData", "nMonsterIdx nBossIdx", LABY_MONSTERS},
    {"c_DailyStage.DailyStage", "nBattleDataIdx!", BATTLES},
    {"c_DailyStage.DailyStage", "nMonsterIdx", STAGE_MONSTERS},

    {"c_equip_items.PetEqDecom", "nBonusGroup", "c_equip_items.BonusGroup:nBonusGroup"},
    {"c_cookitemtable.DailyCook", "nCookItemIdx!", "c_cookitemtable.cookitemtable"},
    {"c_SelectBox.SelectBox", "nSelectGroup!", "c_SelectBox.SelectGroup:nGroupIdx"},
    {"c_premiumshop.packageshop", "m_ngetpackagegroup!", "c_premiumshop.packagegroup:m_npackagegroupidx"},
    {"c_premiumshop.hatchingstoneshop", "nMailLimitIdx", "c_globalconfigtable.MailLimit"},
    {"c_premiumshop.hatchingstoneshop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_premiumshop.boxshop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_premiumshop.materialshop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_premiumshop.moneyshop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_premiumshop.packageshop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_HonorShop.NormalHornorShop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_HonorShop.LimitHornorShop", "m_nshopgroup!", SHOPS_OPEN},
    {"c_guildshop.guildshoprandom", "m_shopgruop!", SHOPS_OPEN},
    {"c_globalconfigtable.shopnameidx", "m_nshopidx!", SHOPS_OPEN},

    {"c_guildquest.mainquest", "m_nquestopenidx", "c_guildquest.mainquest"},
    {"c_guildskill.guildskillpassive", "mn_nneedskillidx", "c_guildskill.guildskillpassive"},
    {"c_Assignment.AssignmentConfig", "nGroupRefer nGroupNext", "c_Assignment.AssignmentConfig"},
    {"c_Assignment.AssignmentConfig", "nRewardGroup! nOpenCondition", ASSIGNMENTS},
    {ASSIGNMENTS, "nAssginmentGroup!", "c_Assignment.AssignmentConfig"},
    {ASSIGNMENTS, "m_nquestopenidx nNextQuestIdx", ASSIGNMENTS},
    {ASSIGNMENTS, "nRewardGroup", "c_Assignment.AssignmentReward:nGroupIdx"},
    {"c_attendreward.AccumulateReward", "nMailLimitIdx", "c_globalconfigtable.MailLimit"},
    {"c_tutorial.TutoConfig", "nYoungMonsterIdx!", "c_tutorial.TutoYoung"},
    {"c_tutorial.TutoYoung", "nPointToIdx!", "c_tutorial.TutoPet"},

    {"c_Arena.ArenaNPC", "nDeckIdx!", "c_Arena.ArenaNpcDeck"},
    {"c_Arena.ArenaNpcDeck", "nArenaPetIdx!", "c_Arena.ArenaPet"},
    {"c_Arena.ArenaNpcDeck", "nGuildSkillRoleIdx", "c_guildskill.guildskillpassive"},
    {"c_Arena.ArenaPet", "nPetIdx!", SPECIES},
    {"c_Arena.ArenaRewardList", "nArenaRewardMain!", "c_Arena.ArenaRewardMain"},
    {"c_Arena.ArenaRewardMain", "nMailLimitIdx", "c_globalconfigtable.MailLimit"},
};

// Columns that hold items: "kind:id", or ":id" where the id alone tells the kind.
struct ItemLink {
    // There is no "!" here; it would be taken as part of the column's name. Kind and id are read
    // from the same row, and one rule may mix both forms, as in "m_nitemtype:m_nitemidx
    // :nUseItemIdx".
    std::string_view from, columns;
};
// An id may stand alone only where 0 means no item. Beside a kind column, a 0 is checked like any
// other id.
constexpr ItemLink ITEMS[] = {
    {"c_equip_items.AlchemyConfig", "nItemType:nItemIdx"},
    {"c_equip_items.SoftenConfig", "nItemType1:nItemIdx1 nItemType2:nItemIdx2"},
    {"c_equip_items.PetEqDecom", "nItemType:nItemIdx"},
    {"c_equip_items.BonusGroup", "nItemType:nItemIdx"},
    {"c_materialtable.ghostpieceitem", ":m_npointitemidx"},
    {"c_materialtable.Reward28", "nItemType:nItemIdx"},
    {"c_consumitem.lvupdonepoint", "m_btitemtype:m_bitemidx"},
    {"c_SelectBox.SelectGroup", "nItemType:nItemIdx"},
    {"c_altartable.petevolutiontable", ":m_npointtoidx1_1 :m_npointtoidx1_2 :m_npointtoidx2_1"},
    {"c_altartable.petrebirthtable", ":m_npointtoidx1 :m_npointtoidx2"},
    {"c_altartable.PetVariationIdx", ":nMaterialIdx1 :nMaterialIdx2 :nNeedMaterial1 :nNeedMaterial2"},
    {"c_trainingtable.petperenchant", "m_bitemtype1:m_npointtoidx1 m_bitemtype2:m_npointtoidx2"},
    {"c_trainingtable.petskillvalueenchant", "m_bitemtype1:m_npointtoidx1 m_bitemtype2:m_npointtoidx2"},
    {"c_trainingtable.PetSkillChangeConfig", "nItemType:nItemIdx"},
    {"c_stagetable.stage", ":m_nitemidx :nUseItemIdx"},
    {"c_stagetable.bossstage", "m_nitemtype:m_nitemidx :nUseItemIdx"},
    {"c_AbyssLabyrinth.LabyStage", "nItemType:nItemIdx"},
    {"c_DailyStage.DailyStage", "nItemType:nItemIdx :nUseItemIdx"},
    {"c_cookitemtable.cooklab",
     "m_nitemtype:m_nitemidx :m_nmaterialcheck1 :m_nmaterialcheck4 :m_nmaterialcheck7"},
    {"c_premiumshop.blackShop",
     "m_nitemtype:m_nitemidx :m_nmaterialcheck1 :m_nmaterialcheck4 :m_nmaterialcheck7"},
    {"c_HonorShop.TrophyShop",
     "m_nitemtype:m_nitemidx :m_nmaterialcheck1 :m_nmaterialcheck4 :m_nmaterialcheck7"},
    {"c_cookitemtable.cookmaterialshop", "m_btitemtype:m_nitemidx"},
    {"c_cookitemtable.cookshop", "m_btitemtype:m_nitemidx"},
    {"c_cookitemtable.DailyCook", "nItemType:nItemIdx"},
    {"c_blacksmith.blacksmithshop", "m_btitemtype:m_nitemidx"},
    {"c_blacksmith.reinforceconfig", "m_bitemtype1:m_npointoidx m_bitemtype2:m_npointtoidx"},
    {"c_premiumshop.materialshop", "m_btitemtype:m_nitemidx"},
    {"c_premiumshop.boxshop", "m_btitemtype:m_nitemidx"},
    {"c_premiumshop.hatchingstoneshop", "m_btitemtype:m_nitemidx"},
    {"c_premiumshop.packagegroup", "m_btitemtype:m_nitemidx"},
    {"c_premiumshop.lvupbonus", "m_btitemtype:m_nitemidx"},
    {"c_HonorShop.NormalHornorShop", "m_btitemtype:m_nitemidx"},
    {"c_HonorShop.LimitHornorShop", "m_btitemtype:m_nitemidx"},
    {"c_guildshop.guildshoprandom", "m_btitemtype:m_nitemidx"},
    {"c_guildshop.guildshopfixed", "m_btitemtype:m_nitemidx"},
    {"c_guildshop.guildshopspecial", "m_btitemtype:m_nitemidx"},
    {"c_guildquest.mainquest", "m_bitemtype2:m_npointitemidx2 m_bitemtype3:m_npointitemidx3"},
    {"c_guildquest.subquest", "m_bitemtype2:m_npointitemidx2"},
    {"c_guildquest.dailymission", "m_bitemtype2:m_npointitemidx2"},
    {"c_guildquest.weekmission", "m_bitemtype2:m_npointitemidx2"},
    {"c_guildquest.monthmission", "m_bitemtype2:m_npointitemidx2"},
    {"c_Assignment.AssignmentReward", "nItemType:nItemIdx"},
    {"c_attendreward.attendreward", "m_bitemtype:m_npointitemidx"},
    {"c_attendreward.AccumulateReward", "nItemType:nItemIdx"},
    {"c_Arena.ArenaRewardList", "nItemType:nItemIdx"},
};

// Values arrive as texts, so the number 0 is "0" here.
bool IsNothing(const std::string& value) {
    return value.empty() || value == "0";
}

// Takes one entry per row, so the column has to hold a single value: of a list only the first
// entry would count, and at(0) throws on an empty one. Rows that share a value, such as those of
// one group, give it once.
std::unordered_set<std::string> ValuesOf(const RowsView::Map& map, std::string_view column) {
    std::unordered_set<std::string> values;
    for (const RowsView::Row& row : map.rows) values.insert(map.Values(row, column).at(0));
    return values;
}

void CheckLink(const Link& link, const RowsView& rows, TableFaultList& faults) {
    // "c_SelectBox.SelectGroup:nGroupIdx" becomes the map and its column, while "c_skill.skill"
    // has one part and means the keys.
    const std::vector<std::string_view> target = Words(link.to, ':');
    const RowsView::Map* from = rows.Find(link.from);
    const RowsView::Map* to = rows.Find(target[0]);
    // Both names have been looked up by now, so a wrong one throws even if the other map is not
    // loaded.
    if (!from || !to) return;
    // With a column as the target, one row that has the value is enough: an nSelectGroup of 7
    // holds if any row of SelectGroup has the nGroupIdx 7. The set is built once per rule, not for
    // each row.
    const std::unordered_set<std::string> known = target.size() > 1 ? ValuesOf(*to, target[1]) : to->keys;

    for (std::string_view column : Words(link.columns)) {
        const bool isNeeded = column.ends_with('!');
        // The mark has to go before the column is read, since Values knows no column "skillRole!".
        if (isNeeded) column.remove_suffix(1);
        // A known value passes first, so a 0 is fine even in a needed column if the target has a
        // row "0". Otherwise nBStageIdx 0 passes, as it has no "!", and nNStageIdx 0 is a fault.
        // Keys that begin with ONLY_FACES are exempt in whichever map the rule starts from, not
        // just among the species. For "*" the fault says "it", because the row's key is passed
        // along anyway.
        for (const RowsView::Row& row : from->rows)
            for (const std::string& value : from->Values(row, column))
                if (!row.key.starts_with(ONLY_FACES) && !known.contains(value) &&
                    (isNeeded || !IsNothing(value)))
                    faults.Add(*from, row.key,
                               (column == "*" ? "it" : std::string(column) + " " + value) + " is no row of " +
                                   std::string(link.to));
    }
}

// Empty when the item exists.
std::string FaultOfItem(const RowsView& rows, const StaticTables& tables, int kind, int id) {
    using Data::ITEM_TYPE;
    // Money has no row to look up: for these kinds an id below KIND_STEP is enough. A larger id
    // goes through the tests below like that of any other item.
    if (kind >= 0 && kind < static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX) && id < Data::KIND_STEP) return "";
    // An id carries its kind in its upper part. If KIND_STEP were 1000, the id 12005 would belong
    // to kind 12, and any other kind beside it would be a fault. The lookups below can then rely
    // on kind and id agreeing.
    if (id / Data::KIND_STEP != kind) return "is no item of kind " + std::to_string(kind);
    // Skill books are looked up by the key of their row, which is the id as a text.
    if (ITEM_TYPE(kind) == ITEM_TYPE::SKILL_BOOK) {
        const RowsView::Map* books = rows.Find("c_skill_book_table.skill_book");
        return !books || books->keys.contains(std::to_string(id)) ? "" : "is no skill book";
    }
    // These ids are compared with the column m_nidx, not with the keys. CheckLinks does not wait
    // for this map, so it may well not be loaded here, and then the item passes unchecked.
    if (ITEM_TYPE(kind) == ITEM_TYPE::BUFF_ITEM) {
        const RowsView::Map* gifts = rows.Find("c_premiumshop.lvupbonus");
        return !gifts || ValuesOf(*gifts, "m_nidx").contains(std::to_string(id)) ? "" : "is no level-up pack";
    }
    // All other kinds are left to the item tables themselves. Those that CheckLinks waits for are
    // loaded by now, so no row means that the id is wrong and not that its table is still to come.
    return FindItemRow(tables, ITEM_TYPE(kind), id) ? "" : "is no row of any item table";
}

// Goes through the pairs of columns one by one and, for each, through all rows, so a row can get
// several faults: one for each entry that names no item, in each pair.
void CheckItems(const ItemLink& link, const RowsView& rows, const StaticTables& tables,
                TableFaultList& faults) {
    const RowsView::Map* from = rows.Find(link.from);
    if (!from) return;
    for (std::string_view pair : Words(link.columns)) {
        // A pair needs its colon. ":m_nitemidx" gives an empty kind column, which stands for "the
        // id tells the kind"; without any colon both names would be the whole word.
        const std::string_view kindColumn = pair.substr(0, pair.find(':'));
        const std::string_view idColumn = pair.substr(pair.find(':') + 1);
        for (const RowsView::Row& row : from->rows) {
            const std::vector<std::string> ids = from->Values(row, idColumn);
            std::vector<std::string> kinds;
            if (!kindColumn.empty()) kinds = from->Values(row, kindColumn);
            // Kinds and ids are lists that run side by side. With 3 ids and 2 kinds nobody can
            // tell which belong together, and kinds[2] would lie beyond the end, so the row gets
            // one fault for this pair and its entries are left alone.
            if (!kindColumn.empty() && kinds.size() != ids.size()) {
                faults.Add(*from, row.key,
                           std::string(kindColumn) + " and " + std::string(idColumn) + " differ in length");
                continue;
            }
            for (size_t i = 0; i < ids.size(); ++i) {
                // Item columns have to hold whole numbers, since stoi throws on a text that does
                // not begin with one or does not fit an int.
                const int id = std::stoi(ids[i]);
                // Only for ids that stand alone. With a kind beside it, 0 is a proper id for
                // money, and for an item of another kind it is a fault.
                if (kindColumn.empty() && id == 0) continue;
                // Taken from the id itself, the kind always agrees with it in FaultOfItem, so
                // there only the lookup can fail.
                const int kind = kindColumn.empty() ? id / Data::KIND_STEP : std::stoi(kinds[i]);
                const std::string fault = FaultOfItem(rows, tables, kind, id);
                if (!fault.empty())
                    faults.Add(*from, row.key, std::string(idColumn) + " " + ids[i] + " " + fault);
            }
        }
    }
}

}  // namespace

// Plain links come first because each needs just its own two maps, so they are checked even when
// only some of the tables are loaded. The items are checked all together or not at all.
void CheckLinks(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    for (const Link& link : LINKS) CheckLink(link, rows, faults);
    // Items are spread over many tables: their links wait until all of them are there.
    for (std::string_view map :
         {"c_equip_items.equip_items", "c_materialtable.materialitem", "c_cookitemtable.cookitemtable",
          "c_hatchtable.hatchingstoneitem", "c_skill_book_table.skill_book", "c_GachaItem.gachaitem",
          "c_GachaMoney.GachaMoney", "c_SelectBox.SelectBox", "c_consumitem.consumitem"})
        if (!rows.Find(map)) return;
    // Reached only when every map in the list above is loaded. If items come to live in a further
    // table, its map belongs in that list too, or they may be reported as having no row while it
    // is not loaded.
    for (const ItemLink& link : ITEMS) CheckItems(link, rows, tables, faults);
}
