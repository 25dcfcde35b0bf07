/*
 * Shows the two worn skills in slots and passes touches on them to the skill list above, if there
 * is one. SkillSlotView reads the worn books from the user data when it is shown or
 * RefreshSkillSlot was raised, and gives them to both sets of slots. A slot with a list above it
 * then has that list renew its marks; without one Manager() is null and touches do nothing.
 */
#include "screens/roster/items/skill_slots.h"

#include <algorithm>

#include "data/model/items/unused_items.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "screens/roster/items/skill_item_list_mgr.h"
#include "ui/pieces/window/shown.h"
#include "ui/pieces/window/slide_panel.h"

COMPONENT(SkillBookSkillSlot)
COMPONENT(SkillSlotView)
COMPONENT(SummonerSkillList)

SkillItemListMgr* SkillBookSkillSlot::Manager() const {
    return Owner().GetAbove<SkillItemListMgr>();
}

int64_t SkillBookSkillSlot::ItemUID() const {
    return itemData_ ? itemData_->UIdx() : 0;
}

void SkillBookSkillSlot::SetItemInfo(BookRef book) {
    itemData_ = std::move(book);
    // No book and a book with number 0 both count as empty.
    const bool isTaken = ItemUID() > 0;
    if (isTaken) {
        _ItemPortrait->SetItemInfo(itemData_);
        // Whatever lies in a slot is worn, so the mark would tell nothing.
        _ItemPortrait->SetEquipMark(false);
    }
    SetTextIfAny(_Name, isTaken ? itemData_->GetName() : "");
    _ItemPortrait->Owner().SetActive(isTaken);
    // Taking off goes through the list, so without one there is no button.
    _OffBtn->SetActive(isTaken && Manager());
}

void SkillBookSkillSlot::ItemExchange(BookRef book) {
    // Null leaves the slot as it was; a book with number 0 empties it.
    if (!book) return;
    SetItemInfo(std::move(book));
    if (SkillItemListMgr* manager = Manager()) {
        manager->RefreshEquipMark();
        manager->ClearSelectMark();
    }
}

void SkillBookSkillSlot::ShowSelectMark(bool isShown) {
    _EquipableMark->SetActive(isShown);
}

void SkillBookSkillSlot::OnSlot() {
    if (SkillItemListMgr* manager = Manager()) manager->EquipSkill(static_cast<int>(_Slot));
}

void SkillBookSkillSlot::OnTakeOff() {
    if (SkillItemListMgr* manager = Manager()) manager->TakeOffSkill(static_cast<int>(_Slot));
}

void SkillSlotView::Refresh() {
    const auto& worn = Data::UserData::Instance()._EquipSummonerSkill;
    for (const auto* slots : {&_SkillSlots, &_StatusSkillSlot})
        for (size_t i = 0; i < slots->size(); ++i)
            if ((*slots)[i]) (*slots)[i]->ItemExchange(worn[i]);
}

void SkillSlotView::ShowNews() {
    const auto& user = Data::UserData::Instance();
    // One learnt, unused book with the slot's number is enough to light it.
    for (const Ref<SkillBookSkillSlot>& slot : _StatusSkillSlot)
        slot->ShowSelectMark(std::ranges::any_of(user._SkillBookItemList, [&](const auto& entry) {
            const Data::SkillBookItemData& book = *entry.second;
            return book.skillItem->isLearn == 1 && book.tableData->nSkillSlot == slot->Number() &&
                   Data::IsUnused(book, user);
        }));
}

void SkillSlotView::Frame() {
    if (RefreshSkillSlot.Take()) Refresh();
}

void SummonerSkillList::Show() {
    _SkillListSlideAni->Open();
    auto* list = Owner().GetBelow<ItemListView>(true);
    auto* manager = Owner().GetBelow<SkillItemListMgr>(true);
    // The panel has been opened by now, even if there is no list to fill.
    if (!list || !manager) return;
    manager->SetShowTooltip(true, ItemTooltip::TYPE::SIMPLE, true, false);
    list->InitListView(ItemListView::ITEM_TAB::SKILL);
}

void SummonerSkillList::RefreshEnable() {
    if (auto* manager = Owner().GetBelow<SkillItemListMgr>(true)) manager->RefreshEnable();
}

void SummonerSkillList::Close() {
    _SkillListSlideAni->Close();
}
