// The bag: lists, wearing, locking, enchanting, selling and donating.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "net/commands/item.h"
#include "sandbox/game/commands/families.h"

namespace {

using namespace JsonData;

constexpr int MOST_ENCHANT = 20;

P_ITEM_EQUIP_LIST_RESULT ListEquipment(GameVisit& visit, const P_ITEM_EQUIP_LIST&) {
    return {visit.me.bag.equip};
}

P_ITEM_STACK_LIST_RESULT ListStacks(GameVisit& visit, const P_ITEM_STACK_LIST& ask) {
    std::vector<StackItem> stacks;
    std::ranges::copy_if(visit.me.bag.stack, std::back_inserter(stacks), [&](const StackItem& stack) {
        return std::ranges::count(ask.stack_lists, std::to_string(stack.GetItemTypeToSidx())) > 0;
    });
    return {stacks};
}

P_ITEM_EQUIP_RESULT Equip(GameVisit& visit, const P_ITEM_EQUIP& ask) {
    SummonerEquipItem& piece = visit.Equipment(ask.item_idx);
    const auto row = FindRow(visit.tables._EquipItems, &EquipItems::equip_items, piece.sidx);
    const bool isSet = ask.is_equip == 1 || ask.is_equip == 2;
    if (!row || visit.me.user.lv < row->m_nlimitLV || !isSet) Refuse();
    for (SummonerEquipItem& other : visit.me.bag.equip)
        if (other.equip_slot == piece.equip_slot && other.isEquip == ask.is_equip) other.isEquip = 0;
    piece.isEquip = ask.is_equip;
    return {piece.sidx, piece.idx, piece.isEquip};
}

P_ITEM_UNEQUIP_RESULT Unequip(GameVisit& visit, const P_ITEM_UNEQUIP& ask) {
    SummonerEquipItem& piece = visit.Equipment(ask.item_idx);
    piece.isEquip = 0;
    return {piece.idx, piece.sidx};
}

P_ITEM_LOCK_RESULT Lock(GameVisit& visit, const P_ITEM_LOCK& ask) {
    const bool isPets = ListTypeOf(ask.item_sidx) == LIST_TYPE::PET_ITEM;
    EquipBase& piece =
        isPets ? static_cast<EquipBase&>(visit.PetEquipment(ask.item_idx)) : visit.Equipment(ask.item_idx);
    piece.isLock = static_cast<int>(ask.LOCK);
    return {piece.idx, piece.sidx, piece.isLock};
}

P_ITEM_ENCHANT_RESULT Enchant(GameVisit& visit, const P_ITEM_ENCHANT& ask) {
    SummonerEquipItem& piece = visit.Equipment(ask.item_idx);
    const auto price =
        FindRow(visit.tables._BlackSmithTable, &BlackSmithTable::blacksmithreinforce, piece.enchant);
    const auto odds = FindRow(visit.tables._BlackSmithTable, &BlackSmithTable::reinforceconfig, 1);
    if (!price || !odds || piece.enchant >= MOST_ENCHANT) Refuse();
    const bool isAdvanced = ask.mat_sidx == odds->m_npointtoidx;
    const int stones = isAdvanced ? price->m_badvancerstone : price->m_brstone;
    if ((!isAdvanced && ask.mat_sidx != odds->m_npointoidx) || stones == 0) Refuse();
    visit.Pay(price->m_bitemtype, price->m_breinforcemoney);
    const StackItem stack = visit.Take(ask.mat_sidx, stones);

    const int roll = visit.Roll(1, 100);
    const bool isGreat = roll <= odds->m_bgsuccessvalue;
    // Advanced stones forgive one failure.
    const int chance = odds->m_bgsuccessvalue + odds->m_bsuccessvalue;
    const bool isSuccess = roll <= chance || (isAdvanced && visit.Roll(1, 100) <= chance);
    piece.enchant = std::min(piece.enchant + isSuccess + isGreat, MOST_ENCHANT);
    ++piece.enchant_total_cnt;
    return {isSuccess, piece, isGreat, visit.me.user, stack};
}

template <class List>
void Remove(List& list, int64_t idx) {
    const auto found = std::ranges::find(list, idx, [](const auto& each) { return each.idx; });
    if (found == list.end()) Refuse();
    if constexpr (requires { found->isLock; })
        if (found->isLock || found->isEquip > 0) Refuse();
    if constexpr (requires { found->pidx; })
        if (found->pidx > 0) Refuse();
    list.erase(found);
}

// Takes goods of any kind out of the bag.
void Remove(GameVisit& visit, const ItemListInfo& item) {
    if (item.item_cnt < 1) Refuse(ERR_PARAMS);
    switch (ListTypeOf(item.item_sidx)) {
        case LIST_TYPE::SUMMONER_ITEM:
            return Remove(visit.me.bag.equip, item.item_idx);
        case LIST_TYPE::PET_ITEM:
            return Remove(visit.me.bag.pet_item, item.item_idx);
        case LIST_TYPE::SKILL_BOOK:
            return Remove(visit.me.bag.skill_book, item.item_idx);
        case LIST_TYPE::PET_SKILL_CORE:
            return Remove(visit.me.bag.pet_skill_core, item.item_idx);
        default:
            visit.Take(item.item_idx, item.item_sidx, item.item_cnt);
    }
}

P_ITEM_SELL_RESULT Sell(GameVisit& visit, const P_ITEM_SELL& ask) {
    for (const ItemListInfo& item : ask.sellItem) {
        const ItemColumns& row = visit.Item(item.item_sidx);
        if (row.nSellType == 0) Refuse();
        Remove(visit, item);
        visit.Earn(row.nMoneyType, int64_t{row.nSellMoney} * item.item_cnt);
    }
    return {ask.sellItem, visit.me.user};
}

P_ITEM_CONTRIBUTE_GUILD_RESULT Donate(GameVisit& visit, const P_ITEM_CONTRIBUTE_GUILD& ask) {
    for (const ItemListInfo& item : ask.contributeItem) {
        Remove(visit, item);
        visit.me.user.contribute_point +=
            int64_t{visit.Item(item.item_sidx).m_ncontributepoint} * item.item_cnt;
    }
    return {visit.me.user};
}

}  // namespace

const GameCommands ITEM_COMMANDS{
    Command<&ListEquipment>(), Command<&ListStacks>(), Command<&Equip>(), Command<&Unequip>(),
    Command<&Lock>(),          Command<&Enchant>(),    Command<&Sell>(),  Command<&Donate>(),
};
