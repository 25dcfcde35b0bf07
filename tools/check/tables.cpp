/*
 * Runs all checks of the static tables and joins their faults into one list. The documents are
 * read and checked first, which also fills the tables; the view of rows is built on these, and the
 * checks of art and scenes walk through it. Those two share one list of row faults, while the
 * checks of layouts share one LayoutBook. Art is compared with the sprites and bundles of the
 * content plan, never with picture files.
 */
#include "tools/check/tables.h"

#include "battle/look/buff_looks.h"
#include "data/looks/look.h"
#include "tools/check/documents.h"
#include "tools/check/doors.h"
#include "tools/check/faults.h"
#include "tools/check/flights.h"
#include "tools/check/layout_book.h"
#include "tools/check/lists.h"
#include "tools/check/scenery.h"
#include "tools/check/scenes.h"
#include "tools/check/tour.h"
#include "tools/pack/plan.h"

namespace {

// Columns that name a sprite, in whatever atlas.
constexpr std::string_view ICONS[][2] = {
    {"c_equip_items.equip_items", "m_strIcon"},
    {"c_equip_items.equippetitems", "m_strIcon"},
    {"c_materialtable.materialitem", "m_strIcon str_UsIcon"},
    {"c_consumitem.consumitem", "m_strIcon"},
    {"c_GachaItem.gachaitem", "m_strIcon"},
    {"c_GachaMoney.GachaMoney", "m_strIcon"},
    {"c_SelectBox.SelectBox", "m_strIcon"},
    {"c_skill_book_table.unidentified_skill_book", "m_strIcon"},
    {"c_skill_book_table.skill_book", "m_strIcon"},
    {"c_skill_book_table.petskillbook", "m_strIcon"},
    {"c_skill_book_table.UnidentifiedSkillCore", "m_strIcon"},
    {"c_skill_book_table.SkillCore", "m_strIcon"},
    {"c_cookitemtable.cookitemtable", "m_strIcon"},
    {"c_cookitemtable.cooklab", "m_strIcon m_nmaterialsicon1 m_nmaterialsicon2 m_nmaterialsicon3"},
    {"c_premiumshop.blackShop", "m_strIcon m_nmaterialsicon1 m_nmaterialsicon2 m_nmaterialsicon3"},
    {"c_HonorShop.TrophyShop", "m_strIcon m_nmaterialsicon1 m_nmaterialsicon2 m_nmaterialsicon3"},
    {"c_cookitemtable.cookmaterialshop", "m_strIcon"},
    {"c_cookitemtable.cookshop", "m_strIcon"},
    {"c_premiumshop.moneyshop", "m_stricon"},
    {"c_premiumshop.materialshop", "m_stricon"},
    {"c_premiumshop.packageshop", "m_stricon"},
    {"c_premiumshop.boxshop", "m_stricon"},
    {"c_premiumshop.hatchingstoneshop", "m_stricon"},
    {"c_HonorShop.NormalHornorShop", "m_stricon"},
    {"c_HonorShop.LimitHornorShop", "m_stricon"},
    {"c_guildskill.guildskillpassive", "m_strIcon"},
    {"c_guildquest.mainquest", "m_strquesticon"},
    {"c_guildquest.subquest", "m_strquesticon"},
    {"c_guildquest.dailymission", "m_strquesticon"},
    {"c_guildquest.weekmission", "m_strquesticon"},
    {"c_guildquest.monthmission", "m_strquesticon"},
    {"c_Assignment.AssignmentList", "nIcon"},
    {"c_hatchtable.HatchPointGroup", "strIconIdx"},
    {"c_blacksmith.blacksmithshop", "m_nequipicon"},
    {"c_tutorial.TutoDialog", "strDialogImage"},
};

// Columns that name a face: the first three characters are the atlas that has it.
constexpr std::string_view FACES[][2] = {
    {"c_pettable.pettable", "m_strpetico"},
    {"c_petbook.petbook", "m_strpetico"},
    {"c_stagetable.monster", "m_strpetico"},
    {"c_AbyssLabyrinth.LabyMonster", "m_strpetico"},
    {"c_materialtable.ghostpieceitem", "m_strIcon"},
    {"c_hatchtable.hatchingstoneitem", "m_strIcon"},
    {"c_tutorial.TutoPet", "strPetIco"},
};

// Columns with the number of a creature's model.
constexpr std::string_view MODELS[][2] = {
    {"c_pettable.pettable", "m_nmodelprefab"},
    {"c_pettable.youngmonster", "m_nmodelprefab"},
    {"c_petbook.petbook", "m_nmodelprefab"},
    {"c_stagetable.monster", "m_nmodelprefep"},
    {"c_AbyssLabyrinth.LabyMonster", "m_nmodelprefep"},
    {"c_AbyssLabyrinth.LabyStage", "nModelPrefep"},
    {"c_stagetable.capturefieldconfig", "m_nmodelprefep"},
    {"c_tutorial.TutoPet", "nModelPrefab"},
    {"c_tutorial.TutoYoung", "nModelprefab"},
};

// Looks up each sprite and model that rows or code name in the plan. The constants above say which
// columns to read, except for item icons, whose tables are found by their columns.
class ArtCheck {
public:
    ArtCheck(const ContentPlan& plan, const RowsView& rows, TableFaultList& faults)
        : plan_(plan), rows_(rows), faults_(faults) {}

    void Run() {
        // The bare sprite name is enough here, whichever atlas has it. The checks below ask for
        // "atlas/sprite" instead, because there the atlas is settled by the name, the item kind or
        // the battle.
        Each(ICONS, [&](const std::string& icon) {
            return plan_.sprites.contains(icon) ? "" : "no atlas has the sprite " + icon;
        });
        CheckItemIcons();
        CheckConditionIcons();
        Each(FACES, [&](const std::string& icon) {
            // The prefix also stays part of the sprite's name: a face "abc_07" is looked up as
            // "abc/abc_07". A name shorter than three characters is its own atlas.
            const std::string atlas = icon.substr(0, 3);
            return plan_.sprites.contains(atlas + "/" + icon) ? ""
                                                              : "atlas " + atlas + " has no sprite " + icon;
        });
        Each(MODELS, [&](const std::string& model) {
            // Each model has a bundle for itself: the number 12 needs a layout named 12, held by
            // the bundle pets/12. A layout of that name in another bundle is a fault as well.
            return plan_.Find(BundlePart::Template, model) && plan_.Holding(model) == "pets/" + model
                       ? ""
                       : "there is no layout pets/" + model;
        });
    }

private:
    // Items are drawn from the atlas of their kind.
    void CheckItemIcons() {
        for (const RowsView::Map& map : rows_.Maps()) {
            // Any table with both columns is taken, so a new item table is checked without being
            // listed. One that also stands in ICONS is checked twice: there for any atlas, here
            // for the right one.
            if (!map.FindColumn("m_btitemtype") || !map.FindColumn("m_strIcon")) continue;
            for (const RowsView::Row& row : map.rows) {
                const std::string icon = map.Values(row, "m_strIcon").at(0);
                const auto kind =
                    static_cast<Data::ITEM_TYPE>(std::stoi(map.Values(row, "m_btitemtype").at(0)));
                // The kind alone does not settle the atlas; the icon's name has a say in it too.
                const std::string atlas = AtlasOf(kind, icon);
                // Only an empty icon is passed over here. Unlike in Each, a "0" is looked up like
                // any other name.
                if (!icon.empty() && !plan_.sprites.contains(atlas + "/" + icon))
                    faults_.Add(map, row.key, "m_strIcon: atlas " + atlas + " has no sprite " + icon);
            }
        }
    }

    // What lies on a unit is drawn from the battle's own atlas.
    void CheckConditionIcons() {
        // These names come from code and not from a row, so the fault can only point at the table
        // c_skill as a whole.
        for (const std::string& icon : BuffLooks::Icons())
            if (!plan_.sprites.contains("Battle/" + icon))
                faults_.Add("c_skill", "a condition has no icon: atlas Battle has no sprite " + icon);
    }

    // Calls the check for each value in the listed columns and adds what it returns, with the
    // column's name in front. The size is a template parameter because the lists differ in length.
    // The check returns an empty text when nothing is wrong.
    template <size_t N, class Check>
    void Each(const std::string_view (&columns)[N][2], Check check) {
        for (const auto& [name, list] : columns) {
            const RowsView::Map* map = rows_.Find(name);
            if (!map) continue;
            // One entry may name several columns, parted by spaces: "m_strIcon str_UsIcon" goes
            // through the rows twice.
            for (std::string_view column : Words(list))
                for (const RowsView::Row& row : map->rows) {
                    const std::string value = map->Values(row, column).at(0);
                    // Empty and "0" both stand for no picture, so the check never sees them.
                    const std::string fault = value.empty() || value == "0" ? "" : check(value);
                    if (!fault.empty()) faults_.Add(*map, row.key, std::string(column) + ": " + fault);
                }
        }
    }

    const ContentPlan& plan_;
    const RowsView& rows_;
    TableFaultList& faults_;
};

}  // namespace

std::vector<std::string> CheckTables(const ContentPlan& plan, StaticTables& tables) {
    const TableDocuments documents = ReadTableDocuments(plan);
    // Content without any table is a piece for itself, such as an example.
    if (documents.empty()) return {};

    // This fills the tables, so it has to come before the view of rows is built on them.
    std::vector<std::string> faults = CheckDocuments(documents, tables);
    // Each table that the game loads must have been read and must lie in the bundle its list
    // names. Either lack gives the same fault.
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list)
            if (!documents.contains(std::string(table.asset)) || plan.Holding(table.asset) != table.bundle)
                faults.push_back("bundles: the bundle " + std::string(table.bundle) + " must hold tables/" +
                                 std::string(table.asset) + ".json");
    // What could not be read is not in the tables, so the checks of rows see only the rest.
    const RowsView rows(tables);
    TableFaultList rowFaults(documents);
    ArtCheck(plan, rows, rowFaults).Run();
    CheckScenes(plan, rows, rowFaults);
    const LayoutBook layouts(plan);
    // The row faults are taken only now, after both checks that add to them. The order in these
    // braces is the order of the report, behind the faults of documents and bundles.
    for (const std::vector<std::string>& found :
         {rowFaults.Take(), CheckDoors(layouts), CheckLists(layouts), CheckScenery(layouts),
          CheckFlights(plan, layouts), CheckTour(plan, tables)})
        faults.insert(faults.end(), found.begin(), found.end());
    return faults;
}
