/*
 * Keeps the local inventory in step with the server: full lists, worn equipment, selling,
 * enchanting, skill books and food. Handlers find the item by its key, change it or replace its
 * record, then raise the signals that redraw the screens. Where a quest check or a message needs
 * the old value, it is read before the answer is applied. Equipment sets and skill slots are
 * numbered from 1 in the answers, and 0 means not worn or not in a slot.
 */
#include <algorithm>

#include "core/global/belongings.h"
#include "core/notices.h"
#include "data/tables/rows/shops.h"
#include "engine/text/format.h"
#include "handlers/steps.h"
#include "net/commands/item.h"
#include "net/commands/user.h"
#include "signals/craft.h"
#include "signals/interface.h"
#include "signals/roster.h"
#include "signals/world.h"

// The inventory, what the summoner wears, skill books and food.
namespace MessageProc::Items {

namespace {

using Data::EquipSummonerItemData;
using Data::SkillBookItemData;
using SummonerInfoUI::SLOT_TYPE;

// The list type is part of the key, since the server's idx alone does not say which list the item
// belongs to. Callers have to expect null for an item that is not held.
std::shared_ptr<EquipSummonerItemData> Equipment(int64_t idx) {
    return User().GetItem<EquipSummonerItemData>(ItemKey(idx, LIST_TYPE::SUMMONER_ITEM));
}
std::shared_ptr<SkillBookItemData> Book(int64_t idx) {
    return User().GetItem<SkillBookItemData>(ItemKey(idx, LIST_TYPE::SKILL_BOOK));
}

// `worn` counts the two sets from 1.
void Wear(const std::shared_ptr<EquipSummonerItemData>& item, int worn, bool equip) {
    // The set number is turned into a slot type that starts at 0: 1 becomes 0 and 2 becomes 1. A 0
    // means the item is in neither set, so nothing is done, and a null item is ignored as well.
    if (item && worn > 0) User().SetEquipItem(static_cast<SLOT_TYPE>(worn - 1), item, equip);
}
void WearAll(const std::vector<SummonerEquipItem>& records) {
    for (const SummonerEquipItem& record : records) Wear(Equipment(record.idx), record.isEquip, true);
}

void RaiseEquipment() {
    Raise(EquipSlotViewSignals::RefreshEquipSlot, SummonerInfoStatusSignals::RefreshSummonerInfo,
          SummonerInfoMainSignals::RefreshSummonerObject, ZoneSceneSignals::RefreshSummonerObject);
}

void P_USER_ASSET_INFO(const P_USER_ASSET_INFO_RESULT& answer) {
    // The items have to be stored first, because WearAll looks them up by idx and skips those it
    // cannot find.
    User().UpdateUserItemData(answer, SILENTLY);
    WearAll(answer.equip);
}

void P_ITEM_EQUIP_LIST(const P_ITEM_EQUIP_LIST_RESULT& answer) {
    if (!answer.list) return;
    WearAll(*answer.list);
    RaiseEquipment();
}

void P_ITEM_STACK_LIST(const P_ITEM_STACK_LIST_RESULT& answer) {
    ApplyStacks(answer.list, SILENTLY);
}

void P_ITEM_EQUIP(const P_ITEM_EQUIP_RESULT& answer) {
    if (const auto item = Equipment(answer.item_idx)) {
        Wear(item, answer.is_equip, true);
        GuildQuestManager::EquipCheck(item.get());
    }
    RaiseEquipment();
}

void P_ITEM_UNEQUIP(const P_ITEM_UNEQUIP_RESULT& answer) {
    // The answer does not say which set the item leaves, so the item's own isEquip tells it. An
    // item that is not worn has 0 there, and Wear ignores it.
    if (const auto item = User().GetItem<EquipSummonerItemData>(KeyOf(answer.item_idx, answer.item_sidx)))
        Wear(item, item->isEquip, false);
    RaiseEquipment();
}

void P_ITEM_LOCK(const P_ITEM_LOCK_RESULT& answer) {
    const auto item = User().GetItem(KeyOf(answer.item_idx, answer.item_sidx));
    if (!item) return;
    item->isLock = answer.isLock;
    // The list gets the key of the one item whose lock icon changed, while the detail view is
    // simply told to refresh.
    ItemListViewSignals::RefreshLockIconIdx.Raise(item->UIdx());
    ItemDetailInfoSignals::RefreshItemLockInfo.Raise();
}

void P_ITEM_SELL(const P_ITEM_SELL_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    if (answer.item_objs)
        for (const ItemListInfo& sold : *answer.item_objs)
            TakeItem(KeyOf(sold.item_idx, sold.item_sidx), sold.item_cnt);
    Raise(SummonerInfoTapSignals::RefreshListView, PetInfoSignals::RefreshPetWeaponList);
}

void P_ITEM_ENCHANT(const P_ITEM_ENCHANT_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    ApplyStacks(answer.stack_info, SILENTLY);
    if (!answer.item_info) return;
    const int64_t key = answer.item_info->GetUIdx();
    const auto old = User().GetItem<EquipSummonerItemData>(key);
    // Read before ApplyEquip brings in the new record, because the smith quest check needs the
    // level from before the attempt. It is 0 when the item was not held.
    const int before = old ? old->enchant : 0;
    ApplyEquip(answer.item_info, SILENTLY);
    SmithForceMainSignals::RefreshEnchantInfo.Raise(ResultCode(answer.success, answer.greate));
    // The item is looked up again so that the check gets its state after the enchant, next to the
    // old level.
    GuildQuestManager::SmithCheck(User().GetItem(key).get(), answer.success > 0, before);
}

void P_ITEM_COMBINE(const P_ITEM_COMBINE_RESULT& answer) {
    ApplyStacks(answer.stack_item_list, SILENTLY);
    if (answer.stack_item_list)
        for (const StackItem& item : *answer.stack_item_list) {
            // The answer may hold stacks of other types too, so the quest check is kept to the two
            // kinds of soul piece.
            const auto type = static_cast<Data::ITEM_TYPE>(item.GetItemTypeToSidx());
            if (type == Data::ITEM_TYPE::COMMON_SOUL_PIECE || type == Data::ITEM_TYPE::EACH_SOUL_PIECE)
                GuildQuestManager::GhostPieceCombineCheck(item.sidx);
        }
    SummonerInfoTapSignals::RefreshListView.Raise();
}

void P_SKILL_BOOK_UNLOCK(const P_SKILL_BOOK_UNLOCK_RESULT& answer) {
    User().UpdateSkillBookItemData(answer.skills, TELL_MISSIONS);
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
    const ItemModels books = ModelsOf(answer.skills);
    // The callback runs later, so it captures the key by value. With exactly one book, that book's
    // key is passed on to be chosen; with none or several, the key is 0.
    ShowItems("봉인해제 완료", books, [key = books.size() == 1 ? books[0]->UIdx() : 0] {
        SummonerInfoTapSignals::ChooseItem.Raise(key);
    });
    SummonerInfoTapSignals::RefreshListView.Raise();
}

void EmptySkillSlot(int slot) {
    // An empty slot holds a blank book and not null. The slot search in P_SKILL_BOOK_LEARN reads
    // sidx through the entries and depends on that.
    User().SetEquipSkill(std::make_shared<SkillBookItemData>(), slot);
}

// A learned book takes the place of the one of the same kind that was learned before.
void P_SKILL_BOOK_LEARN(const P_SKILL_BOOK_LEARN_RESULT& answer) {
    const auto learned = Book(answer.item_idx);
    // The keys are gathered first and removed at the end, since erasing from the list inside the
    // loop could break its iteration. The newly learned book is left out by comparing pointers.
    std::vector<int64_t> older;
    for (const auto& [key, book] : User()._SkillBookItemList)
        if (book != learned && book->sidx == answer.item_sidx && book->skillItem->isLearn == 1)
            older.push_back(key);
    const auto& slots = User()._EquipSummonerSkill;
    const auto worn = std::ranges::find(slots, answer.item_sidx, [](const auto& book) { return book->sidx; });
    // The array position starts at 0 and slot numbers at 1, so a match at position 2 empties slot
    // 3. This is done before the older books are removed, so the slot does not keep showing one of
    // them.
    if (worn != slots.end()) EmptySkillSlot(static_cast<int>(worn - slots.begin()) + 1);
    if (learned) {
        learned->skillItem->isLearn = 1;
        Belongings::Mark();
        Data::UserData::ShowSkillLearnPopup(learned);
    }
    for (int64_t key : older) User().Remove(key);
    Raise(SkillSlotViewSignals::RefreshSkillSlot, SummonerInfoTapSignals::RefreshListView);
}

void P_USER_SET_SKILL_EQUIP(const P_USER_SET_SKILL_EQUIP_RESULT& answer) {
    if (const auto book = Book(answer.skill_idx)) {
        // A slot of 0 or less means the book was taken off. The answer then does not name the
        // slot, so the one recorded on the book is emptied.
        if (answer.slot > 0)
            User().SetEquipSkill(book, answer.slot);
        else
            EmptySkillSlot(book->skillItem->slot);
    }
    SkillSlotViewSignals::RefreshSkillSlot.Raise();
}

void P_USER_SKILL_EQUIPLIST(const P_USER_SKILL_EQUIPLIST_RESULT& answer) {
    for (const SkillItem& record : answer.skill_list)
        if (record.slot > 0)
            if (const auto book = Book(record.idx)) User().SetEquipSkill(book, record.slot);
}

void P_ITEM_ADD_FOOD(const P_ITEM_ADD_FOOD_RESULT& answer) {
    const Data::GlobalData& global = *Data::GlobalData::Instance();
    // Read through a reference to the live global data, so the same field gives the new value
    // after SetUserInfo below.
    const int before = global.actionCoin;
    int most = 0;  // that the food can bring; the player may have rested, too
    if (answer.stack_info) {
        const auto food = User().GetItem<Data::CookItemData>(answer.stack_info->GetUIdx());
        // Works out how much the eaten food can restore, and has to come before ApplyStacks lowers
        // the count. With 5 held, 3 left and 10 points each, most is (5 - 3) * 10 = 20.
        if (food) most = (food->cnt - answer.stack_info->cnt) * food->tableData->m_nactionpoint;
        GuildQuestManager::CookItemCheck(food.get());
        ApplyStacks(answer.stack_info, TELL_MISSIONS);
    }
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // The smaller of the real rise and the food's share is shown: a rise of 26 with a share of 20
    // shows 20. Without a stack in the answer the share stays 0, and no line appears.
    if (const int gained = std::min(global.actionCoin - before, most); gained > 0)
        Notices::ShowLine(Format(DisplayText("행동력 +{0:n0}"), gained), Notices::YELLOW);
    Raise(TopPanelSignals::RefreshPlayerInfo, SummonerInfoTapSignals::RefreshListView,
          BagMainSignals::RefreshBagItem);
}

void P_ITEM_GIVE_FOOD(const P_ITEM_GIVE_FOOD_RESULT& answer) {
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
}

const AnswerHandlers handlers{
    {HttpProtocol::P_USER_ASSET_INFO, &P_USER_ASSET_INFO},
    {HttpProtocol::P_ITEM_EQUIP_LIST, &P_ITEM_EQUIP_LIST},
    {HttpProtocol::P_ITEM_STACK_LIST, &P_ITEM_STACK_LIST},
    {HttpProtocol::P_ITEM_EQUIP, &P_ITEM_EQUIP},
    {HttpProtocol::P_ITEM_UNEQUIP, &P_ITEM_UNEQUIP},
    {HttpProtocol::P_ITEM_LOCK, &P_ITEM_LOCK},
    {HttpProtocol::P_ITEM_SELL, &P_ITEM_SELL},
    {HttpProtocol::P_ITEM_ENCHANT, &P_ITEM_ENCHANT},
    {HttpProtocol::P_ITEM_COMBINE, &P_ITEM_COMBINE},
    {HttpProtocol::P_SKILL_BOOK_UNLOCK, &P_SKILL_BOOK_UNLOCK},
    {HttpProtocol::P_SKILL_BOOK_LEARN, &P_SKILL_BOOK_LEARN},
    {HttpProtocol::P_USER_SET_SKILL_EQUIP, &P_USER_SET_SKILL_EQUIP},
    {HttpProtocol::P_USER_SKILL_EQUIPLIST, &P_USER_SKILL_EQUIPLIST},
    {HttpProtocol::P_ITEM_ADD_FOOD, &P_ITEM_ADD_FOOD},
    {HttpProtocol::P_ITEM_GIVE_FOOD, &P_ITEM_GIVE_FOOD},
};

}  // namespace

}  // namespace MessageProc::Items
