/*
 * Holds the game's tables against what the program expects of them: rows that must be there, keys
 * without gaps, columns that agree with keys, and values that must not shrink from level to level.
 * CheckNumbers is the way in and hands one fault list to its helpers, which go on after a fault.
 * Some rules read the cells as text through RowsView, others the parsed StaticTables; the latter
 * turn to RowsView only to say where a fault stands. A table that is not loaded is passed over
 * without a fault.
 */
#include <algorithm>

#include "core/kinds.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "engine/number.h"
#include "tools/check/faults.h"

namespace {

// Levels run from 0 to 20. blacksmithreinforce needs a row for each of them, petPerEinchentChance
// only up to 19, and CheckHammer leaves the price in row 20 alone.
constexpr int HIGHEST_ENCHANT = 20;
constexpr int HIGHEST_GRADE = static_cast<int>(Data::Grade::MYTHOLOGY);

// Rows that code asks for by their keys.
struct NeededRows {
    // The keys stand in one text with blanks between them, which Words splits, so a key that holds
    // a blank cannot be listed here.
    std::string_view map, keys;
};
constexpr NeededRows NEEDED[] = {
    {"c_skill.skill", "1000030 1000031 1000032"},  // attacks with sword, bow and staff
    {"c_BattleConfig.BattleCfgData", "100001"},    // the arena
    {"c_pettable.youngmonster", "200133"},         // the tutorial's capture
    {"c_pettable.pettable", "999998"},             // creatures not shown yet
    {"c_materialtable.materialitem", "20510001 20610001 20610028 20610029"},
    {"c_equip_items.equip_items", "30101001"},
    {"c_equip_items.AlchemyConfig", "1"},
    {"c_equip_items.PetEqTakeOff", "1"},
    {"c_guildquest.mainquest", "100000 100001"},
    {"c_Assignment.AssignmentList", "601025"},
    {"c_premiumshop.packageshop", "101000017 101000018"},
    {"c_globalconfigtable.socialtable", "1"},
    {"c_globalconfigtable.statsreset", "1"},
    {"c_globalconfigtable.buydonatepoint", "1"},
    {"c_globalconfigtable.OperConfig",
     "MAX_PET MAX_EQUIP_ITEM MAX_PET_EQUIP_ITEM ChatSecond ChatDuplicate cs_mail unidentified_skill_book "
     "GachaItem game_ko game_en"},
    {"c_blacksmith.reinforceconfig", "1"},
    {"c_altartable.PetVariationConfig", "1"},
    {"c_Arena.ArenaTicket", "1"},
    {"c_Arena.ArenaMatching", "1"},
    {"c_CafeTable.CafeTable", "KO EN"},
    {"c_ZStringTable.buttonurl", "terms privacyinfo agreeservice agreeprivate chanceinfo event notice"},
    {"c_ZStringTable.uistring",
     "HatchEvent_Title_1 HatchEvent_Desc_1 reward28/001 reward28/002 reward28_1_dsec/001 reward28_1_dsec/002 "
     "reward28_2_dsec/002 lvupbonus_dsec"},
};

// Maps without gaps: keys from `first` on, up to `last`, or as many as there are rows.
struct Run {
    std::string_view map;
    int first;
    int last = -1;
};
constexpr Run RUNS[] = {
    {"c_exptable.exptable", 1},
    {"c_globalconfigtable.loadingtip", 0},
    {"c_attendreward.AccumulateReward", 1},
    {"c_blacksmith.blacksmithreinforce", 0, HIGHEST_ENCHANT},
    {"c_trainingtable.petPerEinchentChance", 0, HIGHEST_ENCHANT - 1},
    {"c_attendreward.attendreward", 1, 28},
    {"c_guildskill.buyskillpoint", 1},
    {"c_altartable.evolutionconfig", 1, HIGHEST_GRADE},
    {"c_altartable.rebirthconfig", 1, HIGHEST_GRADE},
    {"c_globalconfigtable.hatchingeffect", 1, HIGHEST_GRADE},
    {"c_globalconfigtable.petskillvaluemax", 1, HIGHEST_GRADE},
    {"c_hatchtable.hatchconfig", 1, HIGHEST_GRADE},
    {"c_trainingtable.PetSkillChangeConfig", 1, HIGHEST_GRADE},
};

// Keys are compared as text, so a row "01" does not answer for "1".
void NeedRow(const RowsView::Map& map, const std::string& key, TableFaultList& faults) {
    if (!map.keys.contains(key)) faults.Add(map, key, "this row is needed");
}

// Rows repeat their key in a column of these names.
void CheckKeyColumns(const RowsView& rows, TableFaultList& faults) {
    for (const RowsView::Map& map : rows.Maps())
        for (std::string_view column : {"m_nidx", "nIdx", "idx", "strIdx"}) {
            // A map need not have these columns; where it has one, the first entry of the cell
            // must be the key, letter for letter.
            if (!map.FindColumn(column) || map.name == "c_premiumshop.lvupbonus") continue;
            for (const RowsView::Row& row : map.rows)
                if (map.Values(row, column).at(0) != row.key)
                    faults.Add(map, row.key, std::string(column) + " is not the key of the row");
        }
}

// The kind of an item stands in its id.
void CheckItemIds(const RowsView& rows, TableFaultList& faults) {
    // The key is divided without remainder: with a step S, the ids from 5*S up to 6*S - 1 give the
    // kind 5. The outcome is compared as text, so a cell "05" would not match it.
    for (std::string_view name :
         {"c_equip_items.equip_items", "c_equip_items.equippetitems", "c_materialtable.materialitem",
          "c_materialtable.ghostpieceitem", "c_consumitem.consumitem", "c_GachaItem.gachaitem",
          "c_GachaMoney.GachaMoney", "c_SelectBox.SelectBox", "c_hatchtable.hatchingstoneitem",
          "c_cookitemtable.cookitemtable", "c_skill_book_table.unidentified_skill_book",
          "c_skill_book_table.skill_book", "c_skill_book_table.petskillbook",
          "c_skill_book_table.UnidentifiedSkillCore", "c_skill_book_table.SkillCore"})
        if (const RowsView::Map* map = rows.Find(name))
            for (const RowsView::Row& row : map->rows)
                if (std::to_string(std::stoi(row.key) / Data::KIND_STEP) !=
                    map->Values(row, "m_btitemtype").at(0))
                    faults.Add(*map, row.key, "m_btitemtype is not the kind that the id tells");
}

void CheckLevels(const RowsView& rows, TableFaultList& faults) {
    const RowsView::Map* levels = rows.Find("c_exptable.exptable");
    if (!levels) return;
    for (std::string_view column : {"nSummonerAccExp", "nNormalAccExp", "nRareAccExp", "nSoleAccExp",
                                    "nHeroAccExp", "nLegendAccExp", "nMythologyAccExp"}) {
        // Starts below 0 so that the first level may ask for 0 experience.
        long before = -1;
        for (const RowsView::Row& row : levels->rows) {
            const long sum = std::stol(levels->Values(row, column).at(0));
            if (sum <= before) faults.Add(*levels, row.key, std::string(column) + " does not grow");
            // Each row is measured against its neighbour, not against the highest sum so far: of
            // 0, 100, 90, 95 only 90 is reported. Equal sums are a fault too.
            before = sum;
        }
    }
    // The last row stands beyond the highest level.
    const int highest = static_cast<int>(levels->rows.size()) - 1;
    // With 61 rows the highest level is 60, and costconfig needs the keys 1 to 60. An empty table
    // gives -1 and asks for nothing.
    if (const RowsView::Map* costs = rows.Find("c_globalconfigtable.costconfig"))
        for (int level = 1; level <= highest; ++level) NeedRow(*costs, std::to_string(level), faults);
    if (const RowsView::Map* points = rows.Find("c_globalconfigtable.summoner_lv_states"))
        for (int level = 2; level <= highest; ++level) NeedRow(*points, std::to_string(level), faults);
}

// The conditions of a core are drawn from these.
void CheckCores(const RowsView& rows, TableFaultList& faults) {
    if (const RowsView::Map* cores = rows.Find("c_skill_book_table.UnidentifiedSkillCore"))
        for (const RowsView::Row& row : cores->rows)
            for (std::string_view column : {"nPetIdx", "nPetLv", "nPetGrade", "nPetStat", "nPetStatPoten"})
                if (cores->Values(row, column).empty())
                    faults.Add(*cores, row.key, std::string(column) + " must offer something to draw");
}

// What equipment gives is a stat.
void CheckLines(const RowsView& rows, TableFaultList& faults) {
    for (std::string_view name : {"c_equip_make_rate.equipmakerate", "c_equip_make_rate.petequipmakerate"})
        if (const RowsView::Map* lines = rows.Find(name))
            for (const RowsView::Row& row : lines->rows)
                if (const std::string stat = lines->Values(row, "m_strStates").at(0);
                    !EnumValue<Data::Abilitys>(stat))
                    faults.Add(*lines, row.key, "m_strStates: there is no stat " + stat);
}

void CheckRanks(const RowsView& rows, TableFaultList& faults) {
    // Only the count is compared. The empty key in the report means that the fault lies in the map
    // as a whole, not in one row.
    constexpr size_t RANKS = 15;
    for (std::string_view name : {"c_globalconfigtable.PetPotenGrade", "c_tutorial.PetPotenGrade"})
        if (const RowsView::Map* ranks = rows.Find(name))
            if (ranks->rows.size() != RANKS) faults.Add(*ranks, "", "there must be 15 ranks, SS to F");
}

void CheckSpecies(const StaticTables& tables, const RowsView& rows, TableFaultList& faults) {
    if (!tables._PetTable) return;
    // The smallest of the five gains decides, so a species gets one fault however many of them are
    // low: 999 beside four times 2000 is enough.
    for (const auto& [key, pet] : tables._PetTable->pettable)
        if (std::min({pet.m_nstrengthincrease, pet.m_nagileincrease, pet.m_nintelligenceincrease,
                      pet.m_ndefenceincrease, pet.m_nconstitutionincrease}) < 1000)
            faults.Add(*rows.Find("c_pettable.pettable"), std::to_string(key),
                       "a stat must grow by 1000 a level, or its letters jump");
}

// Each blow of the smith's hammer is worth its price.
void CheckHammer(const StaticTables& tables, const RowsView& rows, TableFaultList& faults) {
    if (!tables._BlackSmithTable) return;
    constexpr float FIRST_SWORD = 3;  // its best line
    const auto& levels = tables._BlackSmithTable->blacksmithreinforce;
    for (const auto& [level, row] : levels) {
        auto add = [&](const char* reason) {
            faults.Add(*rows.Find("c_blacksmith.blacksmithreinforce"), std::to_string(level), reason);
        };
        // Level 0 has no row before it and is skipped; level 1 has no earlier one, so the last
        // test below leaves it out.
        const auto *before = levels.Get(level - 1), *earlier = levels.Get(level - 2);
        if (!before) continue;
        if (row.m_fstatesinc < before->m_fstatesinc || row.m_fallstatesinc < before->m_fallstatesinc)
            add("it gives less than the level before");
        // The money in a row pays for the blow that leads on from it. From the highest level none
        // does, so its price may be anything.
        if (level < HIGHEST_ENCHANT && row.m_breinforcemoney < before->m_breinforcemoney)
            add("the next blow costs less than the one before");
        // One blow may change nothing that is shown, two may not. From 1.1 to 1.15 in two levels
        // the sword goes from 3.3 to 3.45, the same whole number, which is a fault; 1.5 gives 4.5
        // and passes.
        if (earlier && ToInt(FIRST_SWORD * row.m_fstatesinc) <= ToInt(FIRST_SWORD * earlier->m_fstatesinc))
            add("two levels bring a first sword nothing that is shown");
    }
}

}  // namespace

void CheckNumbers(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    for (const NeededRows& needed : NEEDED)
        if (const RowsView::Map* map = rows.Find(needed.map))
            for (std::string_view key : Words(needed.keys)) NeedRow(*map, std::string(key), faults);
    for (const Run& run : RUNS)
        if (const RowsView::Map* map = rows.Find(run.map)) {
            // Without a fixed end the rows are counted: 50 rows from 1 on must have the keys 1 to
            // 50. If 30 is missing and 51 stands there instead, 30 is reported. An empty map gives
            // an end before the start, and nothing is asked.
            const int last = run.last >= 0 ? run.last : run.first + static_cast<int>(map->rows.size()) - 1;
            for (int key = run.first; key <= last; ++key) NeedRow(*map, std::to_string(key), faults);
        }
    // None of these looks at what another found, so their order matters only to the list of
    // faults.
    CheckKeyColumns(rows, faults);
    CheckItemIds(rows, faults);
    CheckLevels(rows, faults);
    CheckCores(rows, faults);
    CheckLines(rows, faults);
    CheckRanks(rows, faults);
    CheckSpecies(tables, rows, faults);
    CheckHammer(tables, rows, faults);

    // One key that names a stat is enough; which stats lack one is not reported.
    if (const RowsView::Map* settings = rows.Find("c_globalconfigtable.OperConfig"))
        if (std::ranges::none_of(settings->keys, [](const std::string& key) {
                return EnumValue<Data::Abilitys>(key).has_value();
            }))
            faults.Add(*settings, "", "no stat has a ceiling");
    // The report names the row and leaves out what stands in the cell. Keys of this table are
    // text, such as KO, so they need no conversion.
    if (tables._CafeTable)
        for (const auto& [key, row] : tables._CafeTable->CafeTable)
            if (!row.clientSecret.empty())
                faults.Add(*rows.Find("c_CafeTable.CafeTable"), key, "clientSecret must be empty");
}
