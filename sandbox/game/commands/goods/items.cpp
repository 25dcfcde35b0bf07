// The bag: lists, wearing, locking, enchanting, selling and donating.

#include <algorithm>

#include "core/global/global_data.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "net/commands/item.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;

constexpr int MOST_HAMMERED = Data::GlobalData::MAX_EQUIP_ITEM_UPGRADE_LEVEL;

P_ITEM_EQUIP_LIST_RESULT ListEquipment(GameVisit& visit, const P_ITEM_EQUIP_LIST&) {
    return {visit.me.bag.equip};
}

P_ITEM_STACK_LIST_RESULT ListStacks(GameVisit& visit, const P_ITEM_STACK_LIST& ask) {
    const auto isAsked = [&](const std::string& kind) {
        return std::ranges::count(ask.stack_lists, kind) > 0;
    };
    std::vector<StackItem> stacks;
    std::ranges::copy_if(visit.me.bag.stack, std::back_inserter(stacks), [&](const StackItem& stack) {
        return isAsked(std::to_string(stack.GetItemTypeToSidx()));
    });
    std::erase_if(visit.me.changedKinds, isAsked);
    return {stacks};
}

P_ITEM_EQUIP_RESULT Equip(GameVisit& visit, const P_ITEM_EQUIP& ask) {
    SummonerEquipItem& piece = visit.Equipment(ask.item_idx);
    const auto row =
        Need(FindRow(visit.tables._EquipItems, &EquipItems::equip_items, piece.sidx), "equipment");
    if (visit.me.user.lv < row->m_nlimitLV) Refuse("it is for higher levels");
    if (ask.is_equip != 1 && ask.is_equip != 2) Refuse("there are two sets of equipment");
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

// What a hit with the hammer comes to, and the levels that it brings. None takes one away.
struct HammerBlow {
    int ReinforceConfigData::* weight;
    int levels;
    bool isGreat;
};
constexpr HammerBlow HAMMER_BLOWS[] = {{&ReinforceConfigData::m_bgsuccessvalue, 2, true},
                                       {&ReinforceConfigData::m_bsuccessvalue, 1, false},
                                       {&ReinforceConfigData::m_nfailvalue, 0, false},
                                       {&ReinforceConfigData::m_ngfailvalue, 0, true}};

const HammerBlow& Hammer(GameVisit& visit, const ReinforceConfigData& odds) {
    int all = 0;
    for (const HammerBlow& each : HAMMER_BLOWS) all += odds.*each.weight;
    int roll = visit.Roll(1, all);
    for (const HammerBlow& each : HAMMER_BLOWS)
        if ((roll -= odds.*each.weight) <= 0) return each;
    return HAMMER_BLOWS[2];
}

P_ITEM_ENCHANT_RESULT Enchant(GameVisit& visit, const P_ITEM_ENCHANT& ask) {
    SummonerEquipItem& piece = visit.Equipment(ask.item_idx);
    if (piece.enchant >= MOST_HAMMERED) Refuse("it is enchanted to the full");
    const auto price =
        Need(FindRow(visit.tables._BlackSmithTable, &BlackSmithTable::blacksmithreinforce, piece.enchant),
             "price");
    const auto odds =
        Need(FindRow(visit.tables._BlackSmithTable, &BlackSmithTable::reinforceconfig, 1), "odds");
    const bool isAdvanced = ask.mat_sidx == odds->m_npointtoidx;
    const int stones = isAdvanced ? price->m_badvancerstone : price->m_brstone;
    if ((!isAdvanced && ask.mat_sidx != odds->m_npointoidx) || stones == 0)
        Refuse("these stones do not help");
    visit.Pay(price->m_bitemtype, price->m_breinforcemoney);
    const StackItem stack = visit.Take(ask.mat_sidx, stones);

    Remember(visit, GuildUI::QuestTrigger::EQUIPREINFORCECNT);
    const HammerBlow* outcome = &Hammer(visit, *odds);
    // Advanced stones forgive one failure.
    if (isAdvanced && outcome->levels == 0) outcome = &Hammer(visit, *odds);
    // Nobody's first blow on a piece goes wrong.
    if (piece.enchant_total_cnt == 0 && outcome->levels == 0) outcome = &HAMMER_BLOWS[1];
    if (outcome->levels > 0) Remember(visit, GuildUI::QuestTrigger::EQUIPREINFORCESUCCNT);
    piece.enchant = std::min(piece.enchant + outcome->levels, MOST_HAMMERED);
    ++piece.enchant_total_cnt;
    return {outcome->levels > 0, piece, outcome->isGreat, visit.me.user, stack};
}

// --- Parting with things ---

constexpr int KEPT = ERR_EXISTS_EQUIP_ITEM;  // not to be had from this player

// A piece that is there once, neither worn nor locked.
template <class List>
void Remove(List& list, const ItemListInfo& item) {
    const auto found = std::ranges::find(list, item.item_idx, [](const auto& each) { return each.idx; });
    if (found == list.end() || found->sidx != item.item_sidx || item.item_cnt != 1)
        Refuse("the player does not have that", KEPT);
    if constexpr (requires { found->isLock; }) {
        if (found->isLock) Refuse("it is locked", KEPT);
        if (found->isEquip > 0) Refuse("it is worn", KEPT);
    }
    if constexpr (requires { found->pidx; })
        if (found->pidx > 0) Refuse("a pet wears it", KEPT);
    if constexpr (requires { found->slot; })
        if (found->slot > 0) Refuse("it is in use", KEPT);
    list.erase(found);
}

// Takes goods of any kind out of the bag, and answers what they are worth.
const ItemColumns& Remove(GameVisit& visit, const ItemListInfo& item) {
    switch (ListTypeOf(item.item_sidx)) {
        case LIST_TYPE::SUMMONER_ITEM:
            Remove(visit.me.bag.equip, item);
            break;
        case LIST_TYPE::PET_ITEM:
            Remove(visit.me.bag.pet_item, item);
            break;
        case LIST_TYPE::SKILL_BOOK:
            Remove(visit.me.bag.skill_book, item);
            break;
        case LIST_TYPE::PET_SKILL_CORE:
            Remove(visit.me.bag.pet_skill_core, item);
            break;
        default:
            if (item.item_cnt < 1 || visit.Count(item.item_sidx) < item.item_cnt)
                Refuse("the player does not have so many", KEPT);
            visit.Take(item.item_idx, item.item_sidx, item.item_cnt);
    }
    return visit.Item(item.item_sidx);
}

P_ITEM_SELL_RESULT Sell(GameVisit& visit, const P_ITEM_SELL& ask) {
    for (const ItemListInfo& item : ask.sellItem) {
        const ItemColumns& row = Remove(visit, item);
        if (row.nSellType == 0) Refuse("nobody buys it", KEPT);
        visit.Earn(row.nMoneyType, int64_t{row.nSellMoney} * item.item_cnt);
    }
    return {ask.sellItem, visit.me.user};
}

P_ITEM_CONTRIBUTE_GUILD_RESULT Donate(GameVisit& visit, const P_ITEM_CONTRIBUTE_GUILD& ask) {
    for (const ItemListInfo& item : ask.contributeItem)
        visit.me.user.contribute_point += int64_t{Remove(visit, item).m_ncontributepoint} * item.item_cnt;
    return {visit.me.user};
}

}  // namespace

const GameCommands ITEM_COMMANDS{
    Command<&ListEquipment>(), Command<&ListStacks>(), Command<&Equip>(), Command<&Unequip>(),
    Command<&Lock>(),          Command<&Enchant>(),    Command<&Sell>(),  Command<&Donate>(),
};
