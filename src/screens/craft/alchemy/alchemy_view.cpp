#include "screens/craft/alchemy/alchemy_view.h"

#include <algorithm>

#include "core/global/belongings.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "screens/craft/alchemy/alchemy_parts.h"
#include "ui/items/list/sorting_item.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/popup/asked_about.h"
#include "ui/popup/money_popups.h"

namespace EquipAlchemy {

void AlchemyView::Created() {
    _ItemListMgr->EquipTooltipOK.Add({this, &AlchemyView::AddItemList});
    _ItemListView->pick.changed.Add({this, &AlchemyView::PickChanged});
    Belongings::changed.Add({this, [this] {
                                 if (Owner().IsShown()) Refresh();
                             }});
}

void AlchemyView::SetView() {
    Owner().SetActive(true);
    _ItemListMgr->Reset();
    if (auto* sorting = Owner().GetBelow<SortingItem>(true)) sorting->InitCheck();
    _ItemListView->InitListView(source_);
    Clear();
    Refresh();
}

// Only what is picked has a place.
void AlchemyView::PickChanged() {
    for (AlchemySlot* slot : Slots())
        if (slot->Item() && !_ItemListView->pick.Has(slot->Item()->UIdx())) slot->Clear();
    Refresh();
}

void AlchemyView::ShowHint(std::string_view hint) {
    _Known->SetActive(hint.empty());
    _Hint->Owner().SetActive(!hint.empty());
    if (!hint.empty()) _Hint->SetText(DisplayText(hint));
}

void AlchemyView::SetBill(Bill bill) {
    bill_ = std::move(bill);
    _Price->ShowPrice(bill_.moneyType, bill_.money);
    _Start->SetOff(CheckBtnState() != CHECK_CONDITION::NONE);
}

int64_t AlchemyView::Owned(const AlchemyCosts::Material& material) {
    return Data::UserData::Instance().CountUsingIdx(material.item);
}

std::string AlchemyView::CountText(const AlchemyCosts::Material& material) {
    return NeedText(Owned(material), material.count);
}

AlchemyView::CHECK_CONDITION AlchemyView::CheckBill() const {
    if (std::ranges::any_of(bill_.materials, [](const auto& each) { return each.count > Owned(each); }))
        return CHECK_CONDITION::NEED_MATERIAL;
    return Data::UserData::Instance().MoneyCheck(bill_.moneyType, bill_.money) > 0
               ? CHECK_CONDITION::NONE
               : CHECK_CONDITION::NEED_MONEY;
}

void AlchemyView::Release(const AlchemySlot& slot) {
    _ItemListMgr->ReleaseItem(slot.Item());
}

void AlchemyView::RefusePiece(const ItemRef& item, std::string_view reason) {
    Refuse(reason);
    _ItemListMgr->ReleaseItem(item);
}

void AlchemyView::BtnStart() {
    const CHECK_CONDITION reason = CheckBtnState();
    if (reason != CHECK_CONDITION::NONE) return BtnCheckFail(reason);
    std::string question = DisplayText(words_.question);
    if (_ItemListView->HasPickedRare())
        question += "\n[E75D5D]" + DisplayText("레어 아이템이 포함되어 있습니다.") + "[-]";
    AskAbout(_ItemListView->PickedSubjects(), "확인", question, {this, &AlchemyView::Confirmed});
}

// The window may have been left, and opened anew, below the question.
void AlchemyView::Confirmed() {
    if (Owner().IsShown() && CheckBtnState() == CHECK_CONDITION::NONE) Send();
}

void AlchemyView::BtnCheckFail(CHECK_CONDITION reason) {
    using enum CHECK_CONDITION;
    switch (reason) {
        case NONE:
            break;
        case NEED_MONEY:
            DataStringConverter::MoneyCheckPopup(bill_.moneyType, bill_.money);
            break;
        case NEED_MATERIAL:
            Refuse(words_.needMaterial);
            break;
        case NEED_ITEM:
            Refuse(words_.needItem);
            break;
        case NEED_MAIN_ITEM:
            Refuse(words_.needMainItem);
            break;
        case UNKNOWN:
            Refuse(words_.unknown);
            break;
    }
}

}  // namespace EquipAlchemy
