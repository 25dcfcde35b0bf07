// Shops and recipes: what cannot be bought or handed over, and what would make money out of nothing.

#include <algorithm>
#include <map>

#include "core/kinds.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "net/packets/items.h"
#include "tools/check/faults.h"

namespace {

constexpr std::string_view SHOPS[] = {
    "c_blacksmith.blacksmithshop",    "c_cookitemtable.cookmaterialshop", "c_cookitemtable.cookshop",
    "c_guildshop.guildshoprandom",    "c_guildshop.guildshopfixed",       "c_guildshop.guildshopspecial",
    "c_HonorShop.NormalHornorShop",   "c_HonorShop.LimitHornorShop",      "c_premiumshop.moneyshop",
    "c_premiumshop.materialshop",     "c_premiumshop.packageshop",        "c_premiumshop.boxshop",
    "c_premiumshop.hatchingstoneshop"};

constexpr std::string_view SOLD[] = {
    "c_equip_items.equip_items",     "c_equip_items.equippetitems",
    "c_materialtable.materialitem",  "c_materialtable.ghostpieceitem",
    "c_GachaItem.gachaitem",         "c_hatchtable.hatchingstoneitem",
    "c_cookitemtable.cookitemtable", "c_skill_book_table.unidentified_skill_book",
    "c_skill_book_table.skill_book", "c_skill_book_table.UnidentifiedSkillCore"};

// Compared with the cell as text, not as a number.
constexpr std::string_view FOR_GOLD = "2";

// Columns that say in what something is paid, besides those that are called so.
struct Prices {
    std::string_view map, column;
};
constexpr Prices PRICES[] = {
    {"c_altartable.evolutionconfig", "m_btitemtype"},
    {"c_altartable.rebirthconfig", "m_btitemtype"},
    {"c_altartable.PetVariationConfig", "nItemType"},
    {"c_blacksmith.blacksmithreinforce", "m_bitemtype"},
    {"c_trainingtable.petperenchant", "m_btitemtype"},
    {"c_trainingtable.petskillvalueenchant", "m_btitemtype"},
    {"c_globalconfigtable.statsreset", "m_bitemtype"},
    {"c_guildskill.guildskillconfig", "m_bitemtype"},
};

// Run gathers what it needs on the way: first worth_ from the goods that sell for gold, then
// prices_ from the offers of the shops, and from both the judgement of recipes. With another
// order, offers and recipes would be compared with empty maps and pass. The cook, premium shop and
// honor shop tables must be loaded.
class TradeCheck {
public:
    TradeCheck(const RowsView& rows, const StaticTables& tables, TableFaultList& faults)
        : rows_(rows), tables_(tables), faults_(faults) {}

    void Run() {
        for (const Prices& each : PRICES) CheckCurrency(*rows_.Find(each.map), each.column);
        for (const RowsView::Map& map : rows_.Maps()) {
            // Without a record there are no column names to go by.
            if (!map.record) continue;
            for (const Field& column : map.record->fields)
                if (column.name.ends_with("moneytype") || column.name.ends_with("MoneyType"))
                    CheckCurrency(map, column.name);
        }
        // Only goods that sell for gold get a worth, since amounts of other money cannot be
        // compared with it.
        for (std::string_view name : SOLD)
            for (const RowsView::Row& row : rows_.Find(name)->rows)
                if (Number(name, row, "nSellType") > 0 && Text(name, row, "nMoneyType") == FOR_GOLD)
                    worth_[std::stoi(row.key)] = Number(name, row, "nSellMoney");
        for (std::string_view name : SHOPS)
            for (const RowsView::Row& row : rows_.Find(name)->rows) CheckOffer(name, row);
        CheckRecipes("c_cookitemtable.cooklab", tables_._CookItemTable->cooklab);
        CheckRecipes("c_premiumshop.blackShop", tables_._PremiumShopTable->blackShop);
        CheckRecipes("c_HonorShop.TrophyShop", tables_._HonorShopTable->TrophyShop);
    }

private:
    std::string Text(std::string_view map, const RowsView::Row& row, std::string_view column) const {
        return rows_.Find(map)->Values(row, column).at(0);
    }
    // `other` stands in for a column that the table does not have. A cell that is there must hold
    // a number, or stoi throws.
    int Number(std::string_view map, const RowsView::Row& row, std::string_view column, int other = 0) const {
        return rows_.Find(map)->FindColumn(column) ? std::stoi(Text(map, row, column)) : other;
    }

    // Nobody can pay in what is none.
    void CheckCurrency(const RowsView::Map& map, std::string_view column) {
        for (const RowsView::Row& row : map.rows) {
            const std::string value = map.Values(row, column).at(0);
            const Data::Currency& currency =
                Data::Currency::Of(static_cast<Data::ITEM_TYPE>(std::stoi(value)));
            // Real money passes although it may lack the PRICES use.
            if (!(currency.uses & Data::Currency::PRICES) && currency.kind != Data::ITEM_TYPE::REAL_CASH)
                faults_.Add(map, row.key, std::string(column) + " " + value + " is no currency for prices");
        }
    }

    void CheckOffer(std::string_view shop, const RowsView::Row& row) {
        auto add = [&](const std::string& reason) { faults_.Add(*rows_.Find(shop), row.key, reason); };
        if (Number(shop, row, "m_nbuylimit") == 0)
            add("m_nbuylimit 0 is sold out from the start; -1 is no limit");
        const int byQuantity = Number(shop, row, "m_bbuycnt");
        if (byQuantity != 0 && byQuantity != 1) add("m_bbuycnt must be 1 for goods sold by quantity, else 0");
        // A shop without this column sells single goods, hence the 1.
        const int count = Number(shop, row, "m_nitemcnt", 1);
        if (count != 1 && (shop.starts_with("c_guildshop") || shop.starts_with("c_cookitemtable") ||
                           shop.starts_with("c_blacksmith")))
            add("m_nitemcnt must be 1: this shop shows its goods as single ones");
        const int item = Number(shop, row, "m_nitemidx");
        // Offers without an item of their own, such as a shop that lacks the column, end here, and
        // so do those for other money; neither gets into prices_.
        if (item == 0 || Text(shop, row, "m_btmoneytype") != FOR_GOLD) return;
        // The price of one piece, rounded down: 3 for 100 gold are 33 each. If one sells for 40,
        // that is a fault, since the three bring 120. The max keeps a count of 0 from dividing by
        // zero.
        const int price = Number(shop, row, "m_nbuymoney") / std::max(count, 1);
        // An item that cannot be sold for gold gets a worth of 0 here, which no price from 0 up
        // falls below.
        if (price < worth_[item]) add("it costs less than it sells for");
        // Keeps the lowest price of all shops: 50, then 30, then 45 leave 30.
        const auto known = prices_.try_emplace(item, price).first;
        known->second = std::min(known->second, price);
    }

    void CheckRecipes(std::string_view counter, const OrderedMap<int, JsonData::CookLabData>& recipes) {
        for (const auto& [index, recipe] : recipes) {
            auto add = [&](const std::string& reason) {
                faults_.Add(*rows_.Find(counter), std::to_string(index), reason);
            };
            // The answer to whoever makes it has room for a stack only.
            if (ListTypeOf(recipe.m_nitemidx) != LIST_TYPE::STACK_ITEM)
                add("it must make something stackable");
            int cost = 0;
            bool isBuyable = true;
            for (const RecipeMaterial& material : MaterialsOf(recipe)) {
                // Points into prices_, which does not change during the search. Comparing the
                // price first spares the call of Accepts for items that could not win anyway.
                const int* cheapest = nullptr;
                for (const auto& [item, price] : prices_)
                    if ((!cheapest || price < *cheapest) && material.Accepts(tables_, item))
                        cheapest = &price;
                // One material that no shop sells for gold leaves the cost unknown, so the recipe
                // is then not judged by money at all.
                isBuyable = isBuyable && cheapest;
                cost += cheapest ? material.count * *cheapest : 0;
            }
            // Two materials at 30 and one at 50 cost 110: a product worth 110 passes, one worth
            // 120 is a fault. A product that does not sell for gold counts as 0.
            if (isBuyable && cost < worth_[recipe.m_nitemidx])
                add("it sells for more than its materials cost");
        }
    }

    const RowsView& rows_;
    const StaticTables& tables_;
    TableFaultList& faults_;
    std::map<int, int> worth_;   // of an item when it is sold
    std::map<int, int> prices_;  // in gold, where it is cheapest
};

}  // namespace

void CheckTrade(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    TradeCheck(rows, tables, faults).Run();
}
