// Shops and recipes: what cannot be bought or handed over, and what would make money out of nothing.

#include <algorithm>
#include <map>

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

constexpr std::string_view FOR_GOLD = "2";

class TradeCheck {
public:
    TradeCheck(const RowsView& rows, const StaticTables& tables, TableFaultList& faults)
        : rows_(rows), tables_(tables), faults_(faults) {}

    void Run() {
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
    int Number(std::string_view map, const RowsView::Row& row, std::string_view column, int other = 0) const {
        return rows_.Find(map)->FindColumn(column) ? std::stoi(Text(map, row, column)) : other;
    }

    void CheckOffer(std::string_view shop, const RowsView::Row& row) {
        auto add = [&](const std::string& reason) { faults_.Add(*rows_.Find(shop), row.key, reason); };
        if (Number(shop, row, "m_nbuylimit") == 0)
            add("m_nbuylimit 0 is sold out from the start; -1 is no limit");
        const int byQuantity = Number(shop, row, "m_bbuycnt");
        if (byQuantity != 0 && byQuantity != 1) add("m_bbuycnt must be 1 for goods sold by quantity, else 0");
        const int count = Number(shop, row, "m_nitemcnt", 1);
        if (count != 1 && (shop.starts_with("c_guildshop") || shop.starts_with("c_cookitemtable") ||
                           shop.starts_with("c_blacksmith")))
            add("m_nitemcnt must be 1: this shop shows its goods as single ones");
        const int item = Number(shop, row, "m_nitemidx");
        if (item == 0 || Text(shop, row, "m_btmoneytype") != FOR_GOLD) return;
        const int price = Number(shop, row, "m_nbuymoney") / std::max(count, 1);
        if (price < worth_[item]) add("it costs less than it sells for");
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
                const int* cheapest = nullptr;
                for (const auto& [item, price] : prices_)
                    if ((!cheapest || price < *cheapest) && material.Accepts(tables_, item))
                        cheapest = &price;
                isBuyable = isBuyable && cheapest;
                cost += cheapest ? material.count * *cheapest : 0;
            }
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
