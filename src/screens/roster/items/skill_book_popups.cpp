/*
 * Asks whether a learnt skill should give way to a new one, and reports a skill that has been
 * learnt. Both popups keep their book from Open until a button needs it.
 */
#include "screens/roster/items/skill_book_popups.h"

#include "core/texts/text.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/items/unused_items.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/toolkit/widget/label.h"
#include "screens/roster/items/skill_item_list_mgr.h"
#include "ui/items/details/skill_detail_info.h"
#include "ui/menu/doors.h"
#include "ui/pieces/button_face.h"

COMPONENT(SkillExchangePopup)
COMPONENT(SkillBookUsePopup)

void SkillExchangePopup::Open(BookRef before, BookRef next, SkillExchangeCallback callback) {
    if (!before || !next) return;
    // Copied, because next is still needed for the panel below, where it is moved away.
    newSkill_ = next;
    callback_ = std::move(callback);
    Popup::Open();
    beforeSkillInfo->Open({}, before);
    newSkillInfo->Open({}, std::move(next));
    newSkillInfo->CompareWith(*before);
}

void SkillExchangePopup::BtnOk() {
    // The copy keeps the running callback alive if it leads to another Open, which would replace
    // callback_.
    const SkillExchangeCallback callback = callback_;
    callback(newSkill_);
    Close();
}

void SkillBookUsePopup::Open(const std::shared_ptr<Data::SkillBookItemData>& book) {
    // Set before the other Open, whose texts depend on HasPlace and so on book_.
    book_ = book;
    Open(book, "스킬 습득", "스킬 습득이 완료 되었습니다!");
}

bool SkillBookUsePopup::HasPlace() const {
    return book_ && Data::IsUnused(*book_, Data::UserData::Instance());
}

void SkillBookUsePopup::Open(const ItemRef& item, const std::string& title, const std::string& content) {
    if (!item) return;
    Popup::Open();
    _Title->SetText(DisplayText(title));
    _Content->SetText(DisplayText(content));
    _Hint->SetText(
        DisplayText(HasPlace() ? "슬롯이 비었어요. 장착해야 싸움에서 써요." : "슬롯에 넣어 주세요."));
    _ToSkills->SetText(HasPlace() ? "장착하기" : "스킬 슬롯 보기");
    _ItemPortrait->SetItemInfo(item);
    _ItemPortrait->SetTouchEnable(true);
    _ItemPortrait->SetEnableTooltip(true, false);
}

void SkillBookUsePopup::BtnSkills() {
    // Asked again, as the slot may have been filled since the popup opened; it also rules out a
    // null book_. Slots count from one in the table and from zero in the call, so nSkillSlot 3 is
    // passed as 2.
    if (HasPlace()) SkillItemListMgr::SEND_EQUIP_SKILL_PACKET(book_->tableData->nSkillSlot - 1, *book_, true);
    Close();  // the list that it lies over may come back
    Doors::Enter("SummonerSkills");
}
