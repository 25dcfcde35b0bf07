#include "screens/roster/items/skill_book_popups.h"

#include "core/texts/text.h"
#include "data/model/items/skill_item_data.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/details/skill_detail_info.h"
#include "ui/menu/doors.h"

COMPONENT(SkillExchangePopup)
COMPONENT(SkillBookUsePopup)

void SkillExchangePopup::Open(BookRef before, BookRef next, SkillExchangeCallback callback) {
    if (!before || !next) return;
    NewSkill = next;
    _Callback = std::move(callback);
    Popup::Open();
    beforeSkillInfo->Open({}, std::move(before));
    newSkillInfo->Open({}, std::move(next));
}

void SkillExchangePopup::BtnOk() {
    const SkillExchangeCallback callback = _Callback;
    callback(NewSkill);
    Close();
}

void SkillBookUsePopup::Open(const std::shared_ptr<Data::SkillBookItemData>& book) {
    Open(book, "스킬 습득", "스킬 습득이 완료 되었습니다!");
}

void SkillBookUsePopup::Open(const ItemRef& item, const std::string& title, const std::string& content) {
    if (!item) return;
    Popup::Open();
    _Title->SetText(DisplayText(title));
    _Content->SetText(DisplayText(content));
    _Hint->SetText(DisplayText("슬롯에 넣어 주세요."));
    _ItemPortrait->SetItemInfo(item);
    _ItemPortrait->SetTouchEnable(true);
    _ItemPortrait->SetEnableTooltip(true, false);
}

void SkillBookUsePopup::BtnSkills() {
    Close();  // the list that it lies over may come back
    Doors::Enter("SummonerSkills");
}
