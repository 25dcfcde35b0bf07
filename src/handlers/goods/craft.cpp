/*
 * Applies the answers of crafting, box opening, skill cores and pet equipment alchemy to the
 * inventory, then shows the player what changed. A typical handler applies the spent stacks and
 * the user info, adds the new items, works out what was gained, and raises the signals that redraw
 * the screens. Answers carry the new total of a stack and not the gain, so the old count has to be
 * read before ApplyStacks overwrites it. ConsumeItems and RaiseBag are the steps that several
 * handlers share.
 */
#include "net/commands/craft.h"

#include <map>
#include <utility>

#include "engine/number.h"
#include "handlers/steps.h"
#include "signals/battle.h"
#include "signals/craft.h"
#include "signals/roster.h"

// Items that turn into other items: the three crafting counters, boxes, skill cores and the alchemy.
namespace MessageProc::Craft {

namespace {

// Materials first, then what was made of them.
std::vector<StackItem> Craft(const P_ITEM_COMBINE_LAB_RESULT& answer) {
    // A copy of the material list, so that materials and product go through one ApplyStacks call.
    // The list is returned for the lab, which checks quests per stack; the two shops ignore it.
    std::vector<StackItem> changed = answer.mat_item_info_list;
    changed.push_back(answer.target_item_info);
    ApplyStacks(changed, TELL_MISSIONS);
    return changed;
}
void P_ITEM_COMBINE_LAB(const P_ITEM_COMBINE_LAB_RESULT& answer) {
    // Runs over the materials as well as the product. The items are looked up after Craft has
    // applied them, so the check sees the new counts.
    for (const StackItem& item : Craft(answer))
        GuildQuestManager::ItemCraftCheck(User().GetItem(item.GetUIdx()).get());
    CookLabMainSignals::RecvCraftResult.Raise();
}
void P_ITEM_COMBINE_BLACK_SHOP(const P_ITEM_COMBINE_BLACK_SHOP_RESULT& answer) {
    Craft(answer);
    CashShopMainSignals::RecvCraftResult.Raise();
}
void P_ITEM_COMBINE_TROPHY_SHOP(const P_ITEM_COMBINE_TROPHY_SHOP_RESULT& answer) {
    Craft(answer);
    ColosseumShopMainSignals::RecvCraftResult.Raise();
}

void RaiseBag() {
    Raise(SummonerInfoTapSignals::RefreshListView, BagMainSignals::RefreshBagItem);
}
void Append(ItemModels& items, const ItemModels& more) {
    items.insert(items.end(), more.begin(), more.end());
}

// Opens a box: its own stack is updated first, then the loot is added and shown. An answer without
// loot stops after the first step, with no popup and no redraw.
void P_ITEM_GACHA_ITEM(const P_ITEM_GACHA_ITEM_RESULT& answer) {
    ApplyStacks(answer.stack_info, SILENTLY);
    if (!answer.itemList) return;
    const ItemList& loot = *answer.itemList;
    ApplyEquip(loot.equip_infos, TELL_MISSIONS);
    ApplyPetEquip(loot.pet_equip_items, TELL_MISSIONS);
    std::map<int64_t, int> owned;  // before
    // Has to run before the loot stacks are applied, or the old counts are lost. A stack not found
    // here counts as 0 before, because the map's operator[] creates a zero.
    for (const auto& stack : ModelsOf(loot.stack_items)) owned[stack->UIdx()] = stack->cnt;
    ApplyStacks(loot.stack_items, TELL_MISSIONS);
    ItemModels shown = ModelsOf(loot.equip_infos);
    Append(shown, ModelsOf(loot.pet_equip_items));
    for (const auto& stack : ModelsOf(loot.stack_items)) {
        // The exchange stores the new count as it reads the old one, so a stack listed twice in
        // the loot is shown once. With 5 before and 8 now, the first pass gains 8 - 5 = 3 and the
        // second 8 - 8 = 0, which is skipped.
        const int gained = stack->cnt - std::exchange(owned[stack->UIdx()], stack->cnt);
        if (gained <= 0) continue;  // told already
        // The gain is written on a clone, because the model itself carries the player's full
        // count.
        shown.push_back(stack->Clone());
        shown.back()->cnt = gained;
    }
    ShowItems("봉인해제 완료", shown);
    RaiseBag();
}

void P_ITEM_GACHA_MONEY(const P_ITEM_GACHA_MONEY_RESULT& answer) {
    ApplyStacks(answer.stack_info, SILENTLY);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    if (!answer.item_info) return;
    ItemModels shown;
    for (const MoneyGachaItemInfoData& money : *answer.item_info) {
        // Money has no entry in the inventory to look up, so a model is built from a bare record
        // just for the popup. The item id serves as both idx and sidx, and an id for which no
        // model can be made is left out.
        ItemBase record;
        record.idx = record.sidx = money.itemId;
        record.cnt = money.cnt;
        if (auto item = Data::ItemDataBase::CreateItemData(record)) shown.push_back(std::move(item));
    }
    ShowItems("사용 완료", shown);
    RaiseBag();
}

void P_ITEM_BUY_ITEM(const P_ITEM_BUY_ITEM_RESULT& answer) {
    ApplyStacks(answer.stack_info, SILENTLY);
    if (!answer.itemList) return;
    const ItemList& goods = *answer.itemList;
    ApplyEquip(goods.equip_infos, TELL_MISSIONS);
    ApplyPetEquip(goods.pet_equip_items, TELL_MISSIONS);
    Gains gains;
    // A piece of equipment is a single item, so its gain is 1; the stacks further down need a
    // difference of counts.
    for (const auto& item : ModelsOf(goods.equip_infos)) gains[item->UIdx()] = 1;
    for (const auto& item : ModelsOf(goods.pet_equip_items)) gains[item->UIdx()] = 1;
    Gains before;
    // Counted before ApplyStacks replaces the totals. Going from 10 to 15 is then shown as a gain
    // of 5, and a stack listed twice just writes the same number again.
    for (const StackItem& stack : goods.stack_items)
        before[stack.GetUIdx()] = User().CountOf(stack.GetUIdx());
    ApplyStacks(goods.stack_items, TELL_MISSIONS);
    for (const auto& item : ModelsOf(goods.stack_items))
        gains[item->UIdx()] = item->cnt - before[item->UIdx()];
    ShowGains("아이템 획득완료", DisplayText("아이템을 획득하였습니다."), gains);
    RaiseBag();
}

void P_ITEM_PET_SKILL_CORE_UNLOCK(const P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT& answer) {
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
    User().UpdatePetSkillCoreItemData(answer.skills, TELL_MISSIONS);
    ShowItems("아이템 획득완료", ModelsOf(answer.skills));
    RaiseBag();
}

void P_ITEM_PET_SKILL_CORE_DISMANTLE(const P_ITEM_PET_SKILL_CORE_DISMANTLE_RESULT& answer) {
    if (answer.stack_item) {
        const int64_t shards = answer.stack_item->GetUIdx();
        // The shards are counted on both sides of ApplyStacks, as the popup shows the difference
        // and not the new total.
        const int before = User().CountOf(shards);
        ApplyStacks(answer.stack_item, TELL_MISSIONS);
        Gains gains;
        gains[shards] = User().CountOf(shards) - before;
        ShowGains("분해 완료", DisplayText("코어 파편"), gains);
    }
    // Stands outside the condition: the core is gone even when the answer brings no stack.
    User().Remove(ItemKey(answer.skill_core_idx, LIST_TYPE::PET_SKILL_CORE));
    RaiseBag();
}

// Removes the pieces that went into the alchemy. A missing list removes nothing.
void ConsumeItems(const std::optional<std::vector<EquipAlchemyData>>& items) {
    if (items)
        for (const EquipAlchemyData& item : *items) User().Remove(KeyOf(item.item_idx, item.item_sidx));
}

void P_ITEM_PET_EQUIP_ALCHEMY(const P_ITEM_PET_EQUIP_ALCHEMY_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // A new piece needs both a success and an item in the answer. The materials below are consumed
    // either way, so a failed attempt still costs them.
    if (answer.success > 0 && answer.pet_equip_item) {
        ApplyPetEquip(answer.pet_equip_item, TELL_MISSIONS);
        AlchemyComposeViewSignals::SuccessItemUidx.Raise(answer.pet_equip_item->GetUIdx());
    }
    ConsumeItems(answer.delete_item);
    ApplyStacks(answer.stack_item, SILENTLY);
    AlchemyComposeViewSignals::RefreshItemList.Raise();
}

void P_ITEM_PET_EQUIP_SOFTEN(const P_ITEM_PET_EQUIP_SOFTEN_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    if (answer.pet_equip_item) {
        const int64_t key = answer.pet_equip_item->GetUIdx();
        // The view compares the piece before and after. The clone is sent before ApplyPetEquip
        // changes what is held under this key, so it keeps the old values.
        if (const auto old = User().GetItem(key))
            AlchemyDuctilityViewSignals::BeforeItemData.Raise(old->Clone());
        ApplyPetEquip(answer.pet_equip_item, TELL_MISSIONS);
        if (const auto now = User().GetItem(key))
            AlchemyDuctilityViewSignals::AfterItemData.Raise(now->Clone());
    }
    ConsumeItems(answer.delete_item);
    ApplyStacks(answer.stack_items, SILENTLY);
    Raise(AlchemyDuctilityViewSignals::CompleteFlag, AlchemyDuctilityViewSignals::RefreshItemList);
}

void P_ITEM_PET_EQUIP_DISASSEMBLE(const P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT& answer,
                                  const ::P_ITEM_PET_EQUIP_DISASSEMBLE& request) {
    // Takes the request as a second argument, because the pieces to remove are listed there.
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // The answer does not name the pieces, and the screen that chose them may be closed by now.
    for (const ItemListInfo& piece : request.disassembleItem)
        User().Remove(KeyOf(piece.item_idx, piece.item_sidx));
    // The stacks go in before the yields are looked up below, so that a material the player did
    // not have until now is found too.
    ApplyStacks(answer.stack_items, SILENTLY);
    Gains gains;
    if (answer.add_items)
        for (const ItemListInfo& yield : *answer.add_items)
            if (const auto item = User().GetItemUsingIdx(yield.item_sidx)) {
                // A reference into the map, so repeated yields of one item add up: 3 and then 4
                // give 7. The sum is made in double and brought back by ToInt, which avoids an
                // overflowing int addition.
                int& gained = gains[item->UIdx()];
                gained = ToInt(static_cast<double>(gained) + yield.item_cnt);
            }
    // The popup is left out when no yield was found in the inventory, but the view is still told
    // that the work is complete.
    if (!gains.empty()) ShowGains("확인", DisplayText("분해 완료"), gains);
    Raise(AlchemyDisassembleViewSignals::CompleteFlag, AlchemyDisassembleViewSignals::RefreshItemList);
}

const AnswerHandlers handlers{
    {HttpProtocol::P_ITEM_COMBINE_LAB, &P_ITEM_COMBINE_LAB},
    {HttpProtocol::P_ITEM_COMBINE_BLACK_SHOP, &P_ITEM_COMBINE_BLACK_SHOP},
    {HttpProtocol::P_ITEM_COMBINE_TROPHY_SHOP, &P_ITEM_COMBINE_TROPHY_SHOP},
    {HttpProtocol::P_ITEM_GACHA_ITEM, &P_ITEM_GACHA_ITEM},
    {HttpProtocol::P_ITEM_GACHA_MONEY, &P_ITEM_GACHA_MONEY},
    {HttpProtocol::P_ITEM_BUY_ITEM, &P_ITEM_BUY_ITEM},
    {HttpProtocol::P_ITEM_PET_SKILL_CORE_UNLOCK, &P_ITEM_PET_SKILL_CORE_UNLOCK},
    {HttpProtocol::P_ITEM_PET_SKILL_CORE_DISMANTLE, &P_ITEM_PET_SKILL_CORE_DISMANTLE},
    {HttpProtocol::P_ITEM_PET_EQUIP_ALCHEMY, &P_ITEM_PET_EQUIP_ALCHEMY},
    {HttpProtocol::P_ITEM_PET_EQUIP_SOFTEN, &P_ITEM_PET_EQUIP_SOFTEN},
    {HttpProtocol::P_ITEM_PET_EQUIP_DISASSEMBLE, &P_ITEM_PET_EQUIP_DISASSEMBLE},
};

}  // namespace

}  // namespace MessageProc::Craft
