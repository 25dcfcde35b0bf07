/*
 * Shows the two materials and the money a training takes, and answers whether the player can pay.
 * Show stores the cost, fills both portraits and ends in Choose, which keeps the chosen item in
 * useItem_ and sets the button. A change of belongings runs Show again with the stored cost, so
 * counts and button follow what the player owns.
 */
#include "screens/growth/training/training_price.h"

#include "core/global/belongings.h"
#include "data/model/items/item_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/popup/money_popups.h"

COMPONENT(TrainingPrice)

void TrainingPrice::Created() {
    for (size_t i = 0; i < _Items.size(); ++i)
        TouchArea::On(_Items[i]->Owner()).click.Add({this, [this, i](Object&) {
                                                         // Without training there may be no cost either, and
                                                         // Choose reads it.
                                                         if (canTrain_) Choose(i);
                                                     }});
    Belongings::changed.Add({this, [this] {
                                 if (cost_) Show(cost_, canTrain_, Material::AsBefore);
                             }});
}

std::array<TrainingPrice::Need, 2> TrainingPrice::Needs() const {
    return {{{cost_->m_bitemtype1, cost_->m_npointtoidx1, cost_->m_npointcnt1},
             {cost_->m_bitemtype2, cost_->m_npointtoidx2, cost_->m_npointcnt2}}};
}

void TrainingPrice::Show(RowRef<JsonData::TrainingCost> cost, bool canTrain, Material material) {
    cost_ = std::move(cost);
    // True only with a cost, so what asks for canTrain_ first may read cost_.
    canTrain_ = canTrain && cost_;
    Owner().SetActive(cost_ != nullptr);
    _Button->Owner().SetActive(canTrain_);
    if (!cost_) return;
    const auto needs = Needs();
    for (size_t i = 0; i < needs.size(); ++i) {
        const auto& [type, item, count] = needs[i];
        _Items[i]->SetItemInfo(static_cast<Data::ITEM_TYPE>(type), item);
        _Items[i]->SetSellCheck(false);
        _Items[i]->SetEnable(canTrain_);
        _Counts[i]->SetText(canTrain_ ? NeedText(Data::UserData::Instance().CountUsingIdx(item), count) : "");
    }
    // Leaves before Choose, so the material chosen last survives a skill that cannot be trained.
    if (!canTrain_) return;
    _Price->ShowPrice(static_cast<Data::ITEM_TYPE>(cost_->m_btitemtype), cost_->m_nneedmoney);
    // AsBefore goes by item, not by place: if useItem_ is the second material of this cost, that
    // one stays chosen, else the first is.
    Choose(material == Material::AsBefore && useItem_ == cost_->m_npointtoidx2 ? 1 : 0);
}

void TrainingPrice::Choose(size_t which) {
    useItem_ = Needs()[which].item;
    for (size_t i = 0; i < _Items.size(); ++i) _Items[i]->SetSellCheck(i == which);
    _Button->SetOff(!HasMaterial());
}

bool TrainingPrice::HasMaterial() const {
    // Looks up the need with the chosen item; if neither has it, the answer is no.
    for (const auto& [type, item, count] : Needs())
        if (item == useItem_) return Data::UserData::Instance().CountUsingIdx(item) >= count;
    return false;
}

bool TrainingPrice::Check() const {
    if (!canTrain_) return false;
    const auto money = static_cast<Data::ITEM_TYPE>(cost_->m_btitemtype);
    // Money is checked first, so a player short of both hears of the money alone.
    if (!DataStringConverter::MoneyCheckPopup(money, cost_->m_nneedmoney)) return false;
    if (!HasMaterial()) Refuse("영혼 조각이 부족합니다.");
    return HasMaterial();
}
