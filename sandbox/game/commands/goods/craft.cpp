// The three counters where a recipe turns materials into something new, and the breaking of skill cores.

#include <algorithm>

#include "data/tables/item_row.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "net/commands/craft.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/quests.h"

namespace {

using Data::SHOP_GROUP;

constexpr int SHARDS_PER_GRADE = 2;

P_ITEM_COMBINE_LAB_RESULT Craft(GameVisit& visit, SHOP_GROUP counter, const ItemCombineLab& order) {
    const auto recipe =
        Need(FindRecipeRow(visit.tables, counter, static_cast<int>(order.nCookItemIdx)), "recipe");
    if (order.nCookItemCnt < 1 || order.nCookItemCnt > ItemCombineLab::MOST_AT_ONCE)
        Refuse("so many cannot be made at once");
    P_ITEM_COMBINE_LAB_RESULT result;
    const std::vector<RecipeMaterial> places = MaterialsOf(*recipe);
    for (size_t place = 0; place < places.size(); ++place) {
        const RecipeMaterial& wanted = places[place];
        if (!wanted.IsUsed()) continue;
        const auto* given = order.list.Get(static_cast<int>(place));
        if (!given) Refuse("a material is missing");
        int64_t missing = int64_t{wanted.count} * order.nCookItemCnt;
        for (const ItemCombineList& material : *given) {
            if (material.nItemCnt == 0) continue;
            const int item = static_cast<int>(material.nItemIdx);
            if (!wanted.Accepts(visit.tables, item))
                Refuse(std::to_string(item) + " does not belong into this recipe");
            result.mat_item_info_list.push_back(visit.Take(item, material.nItemCnt));
            missing -= material.nItemCnt;
        }
        if (missing != 0) Refuse("the recipe wants another count of a material");
    }
    ItemList gained;
    visit.Give(recipe->m_nitemidx, order.nCookItemCnt, gained);
    if (gained.stack_items.empty()) Refuse("the answer has room for a stack only");
    result.target_item_info = gained.stack_items.front();
    return result;
}

P_ITEM_COMBINE_LAB_RESULT Cook(GameVisit& visit, const P_ITEM_COMBINE_LAB& ask) {
    P_ITEM_COMBINE_LAB_RESULT result = Craft(visit, SHOP_GROUP::COOKLAB, ask.mat_items);
    visit.me.knowDish.clear();
    visit.me.newDishes = ask.mat_items.nCookItemCnt;
    Remember(visit, GuildUI::QuestTrigger::COOKMAKECNT, visit.me.newDishes);
    return result;
}
P_ITEM_COMBINE_BLACK_SHOP_RESULT Exchange(GameVisit& visit, const P_ITEM_COMBINE_BLACK_SHOP& ask) {
    return {Craft(visit, SHOP_GROUP::BLACK_SHOP, ask.mat_items)};
}
P_ITEM_COMBINE_TROPHY_SHOP_RESULT ExchangeTrophies(GameVisit& visit, const P_ITEM_COMBINE_TROPHY_SHOP& ask) {
    return {Craft(visit, SHOP_GROUP::TROPHY_SHOP, ask.mat_items)};
}

P_ITEM_PET_SKILL_CORE_DISMANTLE_RESULT BreakCore(GameVisit& visit,
                                                 const P_ITEM_PET_SKILL_CORE_DISMANTLE& ask) {
    const int row = visit.Core(ask.skill_core_idx).sidx;
    const auto core = FindItemRow(visit.tables, Data::ITEM_TYPE::PET_SKILL_CORE, row);
    std::erase_if(visit.me.bag.pet_skill_core,
                  [&](const auto& each) { return each.idx == ask.skill_core_idx; });
    ItemList gained;
    visit.Give(CORE_SHARDS, SHARDS_PER_GRADE * (core ? core->GetGrade() : 1), gained);
    return {gained.stack_items.front(), ask.skill_core_idx, row};
}

}  // namespace

const GameCommands CRAFT_COMMANDS{
    Command<&Cook>(),
    Command<&Exchange>(),
    Command<&ExchangeTrophies>(),
    Command<&BreakCore>(),
};
