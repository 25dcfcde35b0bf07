/*
 * Lets the player wear learnt skills from a list and take them off again. A touch on a book
 * selects it and lights the empty slot it fits; a later touch on a slot ends in EquipSkill, which
 * checks the selected book and posts a request. Nothing here changes the worn skills themselves:
 * they are read from the user data, and RefreshEquipMark clears the marks once a slot has been
 * given its book.
 */
#include "screens/roster/items/skill_item_list_mgr.h"

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/roster/items/skill_slots.h"
#include "ui/notices/refuse.h"

COMPONENT(SkillItemListMgr)

using Data::SkillBookItemData;
using Data::UserData;

void SkillItemListMgr::Shown() {
    ListItemMgrBase::Shown();
    HideSkillSlotSelectMark();
    ShowHint();
}

void SkillItemListMgr::Hidden() {
    ListItemMgrBase::Hidden();
    HideSkillSlotSelectMark();
}

// Comparing with hinted_ catches a selection changed by the base class too, and ShowHint stores
// the new one, so the text is built once per change.
void SkillItemListMgr::Frame() {
    if (hinted_ != SelectedItem) ShowHint();
}

void SkillItemListMgr::ShowHint() {
    hinted_ = SelectedItem;
    const auto book = std::dynamic_pointer_cast<SkillBookItemData>(SelectedItem);
    // The cast gives null both for no selection and for an item that is not a skill book.
    if (!book)
        return _Hint->SetText(DisplayText("스킬을 고르고 위 자리를 누르세요. 길게 누르면 설명이 나와요."));
    const char* advice = book->IsEquip()                    ? "{0}: 길게 누르면 설명이 나와요."
                         : book->tableData->nSkillSlot == 2 ? "{0}: 위의 발동 자리를 누르면 끼워요."
                                                            : "{0}: 위의 기본 자리를 누르면 끼워요.";
    _Hint->SetText(Format(DisplayText(advice), book->GetName()));
}

void SkillItemListMgr::ItemTouch(const ItemRef& itemData) {
    ListItemMgrBase::ItemTouch(itemData);
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
    HideSkillSlotSelectMark();
    const auto book = std::dynamic_pointer_cast<SkillBookItemData>(itemData);
    // In another state of the list the touch ends with what the base class has done.
    if (!book || ListState() != STATE::NORMAL) return;
    Select(book);
    // A book with nSkillSlot 2 lights the slot whose Number() is 2, which is SLOT_1.
    if (!book->IsEquip()) ShowSkillSlotSelectMark(book->tableData->nSkillSlot);
}

void SkillItemListMgr::ItemLongPress(const ItemRef& itemData) {
    ListItemMgrBase::ItemLongPress(itemData);
    if (itemData && ListState() == STATE::NORMAL) Select(itemData);
}

void SkillItemListMgr::TooltipOff() {
    HideSkillSlotSelectMark();
    ListItemMgrBase::TooltipOff();
}

void SkillItemListMgr::EquipSkill(int slot) {
    const auto book = std::dynamic_pointer_cast<SkillBookItemData>(SelectedItem);
    if (!book) return;
    const ItemPortrait* cell = View()->GetItemPortraitInfo(book->UIdx());
    // isEnable comes from RefreshEnable. A book without a cell in the list passes this check.
    if (cell && !cell->isEnable) return Refuse("필요무기를 착용하고 있지 않습니다.");
    // Slots count from 0 here and from 1 in the table: slot 1 takes books with nSkillSlot 2.
    if (book->tableData->nSkillSlot != slot + 1) return Refuse("장착 가능한 슬롯이 아닙니다.");
    if (book->UIdx() > 0 && !book->IsEquip()) SEND_EQUIP_SKILL_PACKET(slot, *book, true);
}

void SkillItemListMgr::TakeOffSkill(int slot) {
    const auto& worn = UserData::Instance()._EquipSummonerSkill.at(static_cast<size_t>(slot));
    // An empty slot holds an object with number 0, for which nothing is sent. at() throws when the
    // slot is outside the array.
    if (worn->UIdx() > 0) SEND_EQUIP_SKILL_PACKET(slot, *worn, false);
}

void SkillItemListMgr::SEND_EQUIP_SKILL_PACKET(int slot, const SkillBookItemData& book, bool isEquip) {
    Log::Info("SEND EQUIP SKILL rIdx :", book.UIdx());
    // The request counts slots from 1, so slot 0 goes out as 1, and 0 is left to mean taking off.
    HttpManager::SendPost(
        P_USER_SET_SKILL_EQUIP{
            .skill_idx = book.idx, .skill_sidx = book.sidx, .slot = isEquip ? slot + 1 : 0},
        LoadingOption::Full);
}

void SkillItemListMgr::ListFilled() {
    ListItemMgrBase::ListFilled();
    // The base class goes first, so that the new portraits get their state from the weapon.
    RefreshEnable();
}

void SkillItemListMgr::RefreshEnable() {
    const auto weapon =
        UserData::Instance().GetEquipItem(SummonerInfoUI::SLOT_TYPE::PVE, SummonerInfoUI::ITEM_SLOT::WEAPON);
    for (const auto& [key, portrait] : View()->GetItemList())
        if (const auto book =
                portrait ? std::dynamic_pointer_cast<SkillBookItemData>(portrait->ItemData) : nullptr)
            portrait->SetEnable(book->CanUseWeaponType(weapon->GetItemType()));
}

void SkillItemListMgr::RefreshEquipMark() {
    ListItemMgrBase::RefreshEquipMark();
    HideSkillSlotSelectMark();
    // The tooltip and the lit slot belong to the state before the change.
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}

void SkillItemListMgr::ShowSkillSlotSelectMark(int slot) {
    for (const Ref<SkillBookSkillSlot>& each : _SkillSlot)
        if (each->Number() == slot && each->ItemUID() == 0) each->ShowSelectMark(true);
}

void SkillItemListMgr::HideSkillSlotSelectMark() {
    for (const Ref<SkillBookSkillSlot>& each : _SkillSlot) each->ShowSelectMark(false);
}
