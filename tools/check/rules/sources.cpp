// Whether everything in the world can be had. What leads to something are the ways below; from a new player's
// bag on they are gone until nothing new turns up.

#include <algorithm>

#include "data/battle/battle_level.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "sandbox/game/rules/gifts.h"
#include "tools/check/faults.h"

namespace {

// Each row of a map gives all that its `gives` columns name to those who have what its `needs` columns name.
// "a|b" needs one of both, "*" is the row itself. Things are known by their number; "column#word" names
// something in between, such as the contents of a package.
struct Way {
    // `needs` and `gives` are split at spaces. Each entry of `needs` must be met, so an empty one
    // gives from the start.
    std::string_view from, needs, gives;
};
// A word after # links two ways only if both spell it alike: a stage with m_nchellengbattleidx 501
// gives "501battle", which is what row 501 of battledata needs by "*#battle". Each table named
// here must exist, since the result of Find is used unchecked.
constexpr Way WAYS[] = {
    {"c_stagetable.stage", "nUseItemIdx",
     "m_nitemidx m_nchellengbattleidx#battle m_ncapturebattleidx#battle"},
    {"c_stagetable.bossstage", "nUseItemIdx", "m_nitemidx *#battle"},
    {"c_stagetable.battledata", "*#battle", "m_nyoungmonsterid"},
    {"c_AbyssLabyrinth.LabyStage", "", "nItemIdx nNStageIdx#battle nBStageIdx#battle"},
    {"c_AbyssLabyrinth.LabyStageData", "*#battle", "nYoungMonsterIdx"},
    {"c_DailyStage.DailyStage", "nUseItemIdx", "nItemIdx nBattleDataIdx#battle"},
    {"c_pettable.youngmonster", "*", "m_npointtoidx"},

    {"c_guildquest.mainquest", "", "m_npointitemidx2 m_npointitemidx3"},
    {"c_guildquest.subquest", "", "m_npointitemidx2"},
    {"c_guildquest.dailymission", "", "m_npointitemidx2"},
    {"c_guildquest.weekmission", "", "m_npointitemidx2"},
    {"c_guildquest.monthmission", "", "m_npointitemidx2"},
    {"c_Assignment.AssignmentReward", "", "nItemIdx"},
    {"c_attendreward.attendreward", "", "m_npointitemidx"},
    {"c_attendreward.AccumulateReward", "", "nItemIdx"},
    {"c_Arena.ArenaRewardList", "", "nItemIdx"},

    {"c_blacksmith.blacksmithshop", "m_btmoneytype", "m_nitemidx"},
    {"c_cookitemtable.cookmaterialshop", "m_btmoneytype", "m_nitemidx"},
    {"c_cookitemtable.cookshop", "m_btmoneytype", "m_nitemidx"},
    {"c_cookitemtable.DailyCook", "nItemIdx", "nCookItemIdx"},
    {"c_guildshop.guildshoprandom", "m_btmoneytype", "m_nitemidx"},
    {"c_guildshop.guildshopfixed", "m_btmoneytype", "m_nitemidx"},
    {"c_guildshop.guildshopspecial", "m_btmoneytype", "m_nitemidx"},
    {"c_HonorShop.NormalHornorShop", "m_btmoneytype", "m_nitemidx"},
    {"c_HonorShop.LimitHornorShop", "m_btmoneytype", "m_nitemidx"},
    {"c_premiumshop.materialshop", "m_btmoneytype", "m_nitemidx"},
    {"c_premiumshop.boxshop", "m_btmoneytype", "m_nitemidx"},
    {"c_premiumshop.hatchingstoneshop", "m_btmoneytype", "m_nitemidx"},
    {"c_premiumshop.packageshop", "m_btmoneytype", "*#offer m_ngetpackagegroup#package"},
    {"c_premiumshop.packagegroup", "m_npackagegroupidx#package", "m_nitemidx"},
    {"c_premiumshop.lvupbonus", "m_nidx", "m_nitemidx"},
    {"c_materialtable.Reward28", "nGroupIdx#pass", "nItemIdx"},

    {"c_SelectBox.SelectBox", "*", "nSelectGroup#choice"},
    {"c_SelectBox.SelectGroup", "nGroupIdx#choice", "nItemIdx"},
    {"c_skill_book_table.unidentified_skill_book", "*", "m_nuseweapone#book"},
    {"c_skill_book_table.skill_book", "m_nuseweapone#book", "*"},
    {"c_skill_book_table.UnidentifiedSkillCore", "*", "m_nskilltype#core"},
    {"c_skill_book_table.SkillCore", "m_nskilltype#core", "*"},
    {"c_equip_items.equip_items", "m_bttier#loot", "*"},
    {"c_equip_items.equippetitems", "m_bttier#loot", "*"},
    {"c_equip_items.equippetitems", "*", "m_bttier#melted"},
    {"c_equip_items.PetEqDecom", "nTierType#melted", "nItemIdx nBonusGroup#bonus"},
    {"c_equip_items.BonusGroup", "nBonusGroup#bonus", "nItemIdx"},

    {"c_materialtable.ghostpieceitem", "*", "m_npointitemidx"},
    {"c_hatchtable.musthatchtable", "*", "m_npetidx"},
    {"c_petbook.petbook", "m_bpetgrade#hatched", "*"},
    {"c_pettable.pettable", "*", "m_npointtoidx"},
    {"c_altartable.petevolutiontable", "* m_npointtoidx1_1|m_npointtoidx1_2 m_npointtoidx2_1",
     "m_nevolutionsuccessidx1 m_nevolutionsuccessidx2 m_nevolutionsuccessidx3 m_nevolutionsuccessidx4 "
     "m_nevolutionsuccessidx5 m_nevolutionsuccessidx6 m_nevolutionsuccessidx7 m_nevolutionsuccessidx8 "
     "m_nevolutionsuccessidx9 m_nevolutionsuccessidx10"},
    {"c_altartable.PetVariation", "*", "nPetVariationIdx#variation"},
    {"c_altartable.PetVariationIdx", "*#variation nMaterialIdx1|nMaterialIdx2 nNeedMaterial1 nNeedMaterial2",
     "nPetVariationIdx"},
};

// Money that comes in by itself. Goods for real money are no way: everything can be had by playing.
using enum Data::ITEM_TYPE;
// Money and goods share one space of names, so a shop whose m_btmoneytype is not among these stays
// shut until another way gives that number.
constexpr Data::ITEM_TYPE EARNED[] = {CRISTAL,      GOLD,         CONTRIBUTION_POINT, SOCIAL_POINT,
                                      ACTION_POINT, CASH_CRISTAL, ARENA_TICKET,       GUILD_SKILL_POINT};

// CheckSources asks for these rows in the end, and the materials of recipes are chosen from them.
// Their keys must be numbers, as they are read with stoi.
constexpr std::string_view THINGS[] = {
    "c_equip_items.equip_items",
    "c_equip_items.equippetitems",
    "c_materialtable.materialitem",
    "c_materialtable.ghostpieceitem",
    "c_consumitem.consumitem",
    "c_GachaItem.gachaitem",
    "c_GachaMoney.GachaMoney",
    "c_SelectBox.SelectBox",
    "c_hatchtable.hatchingstoneitem",
    "c_cookitemtable.cookitemtable",
    "c_skill_book_table.unidentified_skill_book",
    "c_skill_book_table.skill_book",
    "c_skill_book_table.UnidentifiedSkillCore",
    "c_skill_book_table.SkillCore",
    "c_petbook.petbook",
};

// The constructor turns ways, recipes and gifts into steps of one form, which Gather then follows.
// The rows and tables are held by reference and must outlive the object.
class Sources {
public:
    Sources(const RowsView& rows, const StaticTables& tables) : rows_(rows), tables_(tables) {
        for (const Way& way : WAYS)
            for (const RowsView::Row& row : rows.Find(way.from)->rows) AddRow(way, row);
        // This must come before the recipes: AddRecipes looks for fitting materials in items_, and
        // with an empty list no recipe that uses a material could be made.
        for (std::string_view things : THINGS)
            for (const RowsView::Row& row : rows.Find(things)->rows) items_.push_back(std::stoi(row.key));
        AddRecipes(tables._CookItemTable->cooklab);
        AddRecipes(tables._PremiumShopTable->blackShop);
        AddRecipes(tables._HonorShopTable->TrophyShop);
        AddGifts();
    }

    // Everything that a player can have.
    std::unordered_set<std::string> Gather() const {
        // The empty name stands for nothing and is had from the start, so a need read from an
        // empty cell without a word is met at once.
        std::unordered_set<std::string> had = {""};
        auto isHad = [&](const std::string& thing) { return had.contains(thing); };
        // Goes over the steps until a pass adds nothing. If the first step needs "7" and gives
        // "8", and the second gives "7" freely, pass one adds "7", pass two "8", and pass three
        // ends it. The set only grows and the names are finite, so it does end; things that lead
        // only to each other are not had.
        for (size_t before = 0; before != had.size();) {
            before = had.size();
            for (const Step& step : steps_)
                if (std::ranges::all_of(
                        step.needs, [&](const auto& either) { return std::ranges::any_of(either, isHad); }))
                    had.insert(step.gives.begin(), step.gives.end());
        }
        return had;
    }

private:
    using Names = std::vector<std::string>;
    struct Step {
        // No lists at all are met at once, but an empty list among them can never be met. AddRow
        // therefore drops empty lists, while AddRecipes keeps them.
        std::vector<Names> needs;  // one out of each list
        Names gives;
    };

    // Must spell names as AddRow does, without the #: 12 and "pass" make "12pass". A plain 0 is
    // nothing, but with a word it counts, as in "0loot".
    static std::string Name(int number, std::string_view word = {}) {
        return number == 0 && word.empty() ? "" : std::to_string(number) + std::string(word);
    }

    void AddRow(const Way& way, const RowsView::Row& row) {
        const RowsView::Map& map = *rows_.Find(way.from);
        auto read = [&](std::string_view column, Names& names) {
            // For "*#battle" the mark is 1, which leaves "*" to read and "battle" to append.
            // Without a # it is the whole length, and the min below keeps substr from throwing.
            const size_t mark = std::min(column.find('#'), column.size());
            // If a column has several values, one of them is enough among the needs, while among
            // the gives all are had.
            for (const std::string& value : map.Values(row, column.substr(0, mark)))
                if (value != "0" || mark < column.size())
                    names.push_back(value + std::string(column.substr(std::min(mark + 1, column.size()))));
        };
        Step step;
        for (std::string_view group : Words(way.needs)) {
            Names either;
            for (std::string_view column : Words(group, '|')) read(column, either);
            // A plain group whose cells are all 0 asks for nothing, such as nUseItemIdx 0 of a
            // stage. Kept as an empty list it would close the step for good.
            if (!either.empty()) step.needs.push_back(std::move(either));
        }
        for (std::string_view column : Words(way.gives)) read(column, step.gives);
        steps_.push_back(std::move(step));
    }

    void AddRecipes(const OrderedMap<int, JsonData::CookLabData>& recipes) {
        for (const auto& [index, recipe] : recipes) {
            Step step{.needs = {}, .gives = {Name(recipe.m_nitemidx)}};
            for (const RecipeMaterial& material : MaterialsOf(recipe)) {
                if (!material.IsUsed()) continue;
                // Added before the search, so a material that no item fits leaves an empty list
                // and the recipe stays out of reach. Amounts play no part, since Gather never uses
                // anything up.
                Names& fitting = step.needs.emplace_back();
                for (int item : items_)
                    if (material.Accepts(tables_, item)) fitting.push_back(Name(item));
            }
            steps_.push_back(std::move(step));
        }
    }

    // What follows from rules of the servers.
    void AddGifts() {
        Step first{.needs = {}, .gives = {Name(FIRST_BOOK), Name(FIRST_NEST), Name(HATCH_EVENT_GOODS)}};
        for (Data::ITEM_TYPE money : EARNED) first.gives.push_back(Name(static_cast<int>(money)));
        for (const Gift& gift : FIRST_BAG) first.gives.push_back(Name(gift.row));
        for (const Gift& gift : FIRST_MAIL) first.gives.push_back(Name(gift.row));
        steps_.push_back(std::move(first));

        // The offer comes from a row of packageshop, and the pass opens the rows of Reward28 whose
        // nGroupIdx is pass.goods.
        for (const MonthlyPass& pass : MONTHLY_PASSES)
            steps_.push_back({{{Name(pass.offer, "offer")}}, {Name(pass.row), Name(pass.goods, "pass")}});
        // A box of grade 3 gives the item BOX_STONES + 3 and "3loot", which opens the equip_items
        // and equippetitems rows with m_bttier 3.
        for (const auto& [index, box] : tables_._GachaItemTable->gachaitem)
            steps_.push_back({{{Name(index)}},
                              {Name(BOX_STONES + box.m_btitemgrade), Name(REINFORCE_STONE),
                               Name(box.m_btitemgrade, "loot")}});
        for (const auto& [index, core] : tables_._SkillBookTable->SkillCore)
            steps_.push_back({{{Name(index)}}, {Name(CORE_SHARDS)}});
        // A stone in musthatchtable has its own way to an m_npetidx. Any other gives its grade,
        // and with it the petbook rows of that m_bpetgrade.
        for (const auto& [index, stone] : tables_._HatchTable->hatchingstoneitem)
            if (!tables_._HatchTable->musthatchtable.contains(index))
                steps_.push_back({{{Name(index)}}, {Name(stone.m_btitemgrade, "hatched")}});
        for (std::string_view battles : {"c_stagetable.battledata", "c_AbyssLabyrinth.LabyStageData"})
            for (const RowsView::Row& row : rows_.Find(battles)->rows) {
                const int level = HighestLevelOf(tables_, std::stoi(row.key));
                // The key and the word must match what "#battle" makes in WAYS. Only the tier for
                // the highest level is given, so a lower tier has to come from another battle or a
                // box.
                steps_.push_back({{{row.key + "battle"}}, {Name(TierForLevel(tables_, level), "loot")}});
            }
    }

    const RowsView& rows_;
    const StaticTables& tables_;
    std::vector<int> items_;
    // Their order changes how many passes Gather takes, but not what it finds.
    std::vector<Step> steps_;
};

}  // namespace

// Names carry no table, so a number that is had clears the rows with that key in all of THINGS.
// The tables that Sources reads through pointers must be loaded, as it does not test them for
// null.
void CheckSources(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    const std::unordered_set<std::string> had = Sources(rows, tables).Gather();
    for (std::string_view name : THINGS)
        for (const RowsView::Row& row : rows.Find(name)->rows)
            if (!had.contains(row.key))
                faults.Add(*rows.Find(name), row.key,
                           "nobody can get it: no battle, shop, reward, recipe or box leads to it");
}
