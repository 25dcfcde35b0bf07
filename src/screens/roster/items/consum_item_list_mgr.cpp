/*
 * Leads each kind of consumable from the player's wish to the request that uses it up. Food and
 * boxes first open a popup, whose answer returns to one of the methods ending in OK; soul pieces
 * are sent at once, and skill books only ask when a learnt one has to give way. News of a learnt
 * skill comes the other way, through UserData::ShowSkillLearnPopup, and is heard only between
 * Shown and Hidden.
 */
#include "screens/roster/items/consum_item_list_mgr.h"

#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "net/commands/craft.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "screens/roster/items/skill_book_popups.h"
#include "ui/items/use/item_use.h"
#include "ui/items/use/item_use_popup.h"
#include "ui/items/use/item_use_select_popup.h"
#include "ui/popup/asked_about.h"

COMPONENT(ConsumItemListMgr)

using Data::UserData;

void ConsumItemListMgr::Shown() {
    ListItemMgrBase::Shown();
    // Kept in a member because Hidden has to take off the very callback that was added here;
    // otherwise a hidden list would go on opening the popup.
    learnt_ = {this, &ConsumItemListMgr::ShowSkillLearnPopup};
    UserData::ShowSkillLearnPopup.Add(learnt_);
}

void ConsumItemListMgr::Hidden() {
    ListItemMgrBase::Hidden();
    UserData::ShowSkillLearnPopup.Remove(learnt_);
}

void ConsumItemListMgr::ItemTouch(const ItemRef& itemData) {
    ListItemMgrBase::ItemTouch(itemData);
    // Null when the touch was on no item or the item has no portrait in this list.
    const ItemPortrait* cell = itemData ? View()->GetItemPortraitInfo(itemData->UIdx()) : nullptr;
    if (cell && cell->issClickShowToolTip) OpenBook(itemData);
}

void ConsumItemListMgr::ItemLongPress(const ItemRef& itemData) {
    ListItemMgrBase::ItemLongPress(itemData);
    OpenBook(itemData);
}

// Books are chosen here like everything else; in the list of skills a touch means something else.
void ConsumItemListMgr::OpenBook(const ItemRef& item) {
    // The null test has to come first, since the type is read from the item.
    if (!item || item->GetItemType() != Data::ITEM_TYPE::SKILL_BOOK || ListState() != STATE::NORMAL) return;
    Select(item);
}

// --- Food, boxes, pouches, sealed books ---

void ConsumItemListMgr::UseItem(const ItemRef& item) {
    // Boxes with a choice are tested first, as they would also fit the general popup below, which
    // asks only for a number. A null item fails both tests and opens nothing.
    if (const auto box = std::dynamic_pointer_cast<Data::SelectBoxItemData>(item)) {
        _ItemSelectPopup->Open(box, {this, &ConsumItemListMgr::SelectOK});
    } else if (item) {
        _ItemUsePopup->Open(item, std::string(ItemUse::TitleOf(item->GetItemType())), true,
                            {this, &ConsumItemListMgr::UseOK});
    }
}

void ConsumItemListMgr::UseOK(ItemRef item, int count) {
    if (item) ItemUse::Send(*item, count);
}

void ConsumItemListMgr::SelectOK(ItemSelectPopup::PopupReturn chosen) {
    Log::Info("selectBoxIdx :", chosen.selectBoxIdx, " selectItemIdx :", chosen.selectItemIdx,
              " itemCount :", chosen.itemCount);
    const auto row = FindRow(DataManager::Instance()._SelectBoxTable, &JsonData::SelectBoxTable::SelectBox,
                             chosen.selectBoxIdx);
    // One number serves for both lookups, the table row and the box among the player's items; if
    // either is missing, nothing is sent.
    const ItemRef box = UserData::Instance().GetItemUsingIdx(chosen.selectBoxIdx);
    if (!row || !box) return;
    // Type 0 opens a single box whatever itemCount says. Other types ask for the number first, and
    // that answer arrives at the same UseSelectPopupOK.
    if (row->nOpenType == 0)
        UseSelectPopupOK(box, chosen.selectItemIdx, 1);
    else
        _ItemUseSelectPopup->Open(box, chosen.selectItemType, chosen.selectItemIdx, chosen.itemCount,
                                  "수량 선택", {this, &ConsumItemListMgr::UseSelectPopupOK});
}

void ConsumItemListMgr::UseSelectPopupOK(ItemRef box, int chosen, int count) {
    if (box) HttpManager::SendPost(P_ITEM_BUY_ITEM{box->idx, box->sidx, chosen, count}, LoadingOption::Full);
}

void ConsumItemListMgr::ComposeCallBack(const std::shared_ptr<Data::GhostPieceItemData>& pieces) {
    // Without pieces the number is never used: the next line tests the pointer before it reads
    // cnt.
    const int needed = pieces ? pieces->tableData->m_bthatchingcomplete : 0;
    if (!pieces || pieces->cnt < needed) return;
    ItemUse::Send(*pieces, needed);
    // With 50 needed, a cnt of 120 leaves some over and the selection stays; a cnt of exactly 50
    // clears it and hides the tooltip.
    if (pieces->cnt > needed) return;
    // None are left.
    ClearSelectMark();
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}

// --- Skill books ---

void ConsumItemListMgr::UseSkillBookCallBack(const std::shared_ptr<Data::SkillBookItemData>& book) {
    if (!book) return;
    std::shared_ptr<Data::SkillBookItemData> learnt;
    // A learnt book of the same sidx is the one that the new book would replace; if several
    // matched, the last would be taken.
    for (const auto& [key, each] : UserData::Instance()._SkillBookItemList)
        if (each->skillItem->isLearn == 1 && each->sidx == book->sidx) learnt = each;
    if (learnt)
        _ExchangePopup->Open(learnt, book, {this, &ConsumItemListMgr::ExchangeOK});
    else
        ExchangeOK(book);
}

void ConsumItemListMgr::ExchangeOK(std::shared_ptr<Data::SkillBookItemData> book) {
    // Reached directly when nothing is replaced, and from the popup's answer when something is.
    if (book) ItemUse::Send(*book, 1);
}

void ConsumItemListMgr::ShowSkillLearnPopup(const std::shared_ptr<Data::SkillBookItemData>& book) {
    _SKillBookUsePopup->Open(book);
}

// --- Skill cores ---

void ConsumItemListMgr::SkillCoreDecomeCallBack(const std::shared_ptr<Data::PetSkillCoreItemData>& core) {
    if (!core) return;
    Log::Info("DecomeItem :", core->UIdx());
    tmpItemData_ = core;
    AskAbout({Subject(*core)}, "스킬 코어 분해", "스킬 코어를 분해 합니다.\n분해 하시겠습니까?",
             {this, &ConsumItemListMgr::DecomeOK});
}

void ConsumItemListMgr::DecomeOK() {
    // Emptied before sending, so a second answer finds no core and sends nothing. A declined
    // question leaves the core here until the next question overwrites it.
    const auto core = std::exchange(tmpItemData_, nullptr);
    if (!core) return;
    HttpManager::SendPost(P_ITEM_PET_SKILL_CORE_DISMANTLE{core->idx, core->tableData->GetIndex()},
                          LoadingOption::Full);
}
