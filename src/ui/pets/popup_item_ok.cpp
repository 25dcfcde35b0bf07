/*
 * Fills a result window with either items and currencies or pets. Both entry points first call
 * Show, then ShowOnly to empty both grids and leave just the needed one active, then add the cells
 * and scroll to the start. Item keys and pet ids are resolved through UserData, and those it does
 * not know get no cell.
 */
#include "ui/pets/popup_item_ok.h"

#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/pets/pet_portrait.h"

COMPONENT(PopupItemOk)

namespace {

using Data::ITEM_TYPE;

constexpr size_t MOST_PETS = 5;

void ShowMoney(const Object& cell, const std::string& amount, bool isStressed) {
    Object* money = cell.Parent() ? cell.Parent()->Find("Money") : nullptr;
    if (!money) return;
    money->SetActive(!amount.empty());
    money->Get<Label>()->SetType(isStressed ? Label::Type::Heading : Label::Type::Small);
    money->Get<Label>()->SetText(amount);
}

}  // namespace

// Both grids are cleared, the hidden one too, so nothing from an earlier showing comes back.
void PopupItemOk::ShowOnly(CellGrid* list) const {
    for (const Ref<CellGrid>& each : {_ItemList, _PetList}) {
        if (!each) continue;
        each->Clear();
        each->Owner().SetActive(each.get() == list);
    }
}

void PopupItemOk::ShowItemList(const std::string& title, const std::string& content,
                               const OrderedMap<int64_t, int>& items, PopupCallback callback) {
    Show(title, content, std::move(callback));
    ShowOnly(_ItemList.get());
    for (const auto& [key, count] : items)
        if (count != 0) AddItem(key, count, items.size() == 1);
    // The hint names a place of use only for a single entry that UserData knows as an item.
    const auto only = items.size() == 1 ? Data::UserData::Instance().GetItem(items.begin()->first) : nullptr;
    _Hint->SetText(only ? ItemActs::PlaceFor(*only) : "");
    _ItemList->ShowFromStart();
}

void PopupItemOk::AddItem(int64_t key, int count, bool isOnly) {
    // Currencies and items share one key space: keys below MONEY_TYPE_MAX are currency types, the
    // others ids of owned items.
    const bool isMoney = key < static_cast<int64_t>(ITEM_TYPE::MONEY_TYPE_MAX);
    const auto item = isMoney ? nullptr : Data::UserData::Instance().GetItem(key);
    if (!isMoney && !item) return;
    Object* cell = _ItemList->Add();
    auto* portrait = cell ? cell->GetBelow<ItemPortrait>(true) : nullptr;
    if (!portrait) return;
    portrait->ExplainAtTouch();
    if (isMoney) {
        portrait->SetItemInfo(static_cast<ITEM_TYPE>(key), 0);
    } else {
        portrait->SetItemInfo(item);
        portrait->StressCount(isOnly);
        portrait->SetCount(count);
        portrait->SetTooltipInfo(ItemTooltip::TYPE::SIMPLE_P, {}, {});
    }
    // Called for items too, with an empty amount, which hides the money label.
    ShowMoney(*cell, isMoney ? Format("{0:n0}", count) : "", isOnly);
}

void PopupItemOk::ShowPetList(const std::string& title, const std::string& content,
                              const std::vector<int64_t>& pets, PopupCallback callback) {
    Show(title, content, std::move(callback));
    ShowOnly(_PetList.get());
    _Hint->SetText("");
    // The limit counts ids, not cells: of seven ids with the second unknown, four pets appear.
    for (size_t i = 0; i < std::min(pets.size(), MOST_PETS); ++i)
        if (const auto pet = Data::UserData::Instance().GetPetData(pets[i]))
            if (auto* portrait = _PetList->Add<PetPortrait>()) portrait->SetPetInfo(pet);
    _PetList->ShowFromStart();
}
