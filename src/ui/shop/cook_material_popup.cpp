/*
 * Lets the player fill the places of a recipe with items they own and sends the order. Open shows
 * the product and the places, and setting up the counter calls ChangeCount, which creates choice_,
 * the state that the rest reads. ItemTouch changes the current place and lists what fits there,
 * TouchCandidate asks for an amount, and MaterialOK writes it into choice_. BtnOK sends the order
 * once choice_ is enough. Each place is a CookingMaterialItem, which opens a tooltip when held.
 */
#include "ui/shop/cook_material_popup.h"

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/shops.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "ui/items/item_portrait.h"
#include "ui/items/popups/button_counter.h"
#include "ui/items/use/item_use_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/screen_hooks.h"
#include "ui/shop/craft_order.h"
#include "ui/tutorial_object.h"

COMPONENT(CookingMaterialItem)
COMPONENT(CookMaterialPopup)

namespace {

using Data::ITEM_TYPE;
using Data::UserData;

}  // namespace

// The place must exist in materialInfo. One that the recipe does not use is hidden and left
// otherwise unchanged.
void CookingMaterialItem::Show(const CookLabData& recipe, int place) {
    const RecipeMaterial& material = recipe.materialInfo[static_cast<size_t>(place)];
    Owner().SetActive(material.IsUsed());
    if (!material.IsUsed()) return;
    recipe_ = recipe.cookLabTableData;
    place_ = place;
    // The cook lab's materials are always drawn as animalities; other counters say in the material
    // itself what kind its icon is.
    const auto kind =
        recipe.shopGroup == Data::SHOP_GROUP::COOKLAB ? ITEM_TYPE::ANIMALITY : ITEM_TYPE(material.iconKind);
    _Portrait->SetMaterial(kind, material.icon);
    _Portrait->SetTouchEnable(false);
    // A place that takes one particular item bears the name of that item. One without, or whose
    // item has no look, falls back on the text of the material.
    const auto only = material.item > 0 ? LookOf(ItemTypeOf(material.item), material.item) : std::nullopt;
    _Name->SetText(only ? only->name : DisplayText(material.text));
    ShowName();
}

void CookingMaterialItem::SetNeed(int need) {
    Count->SetText(Format("{0:n0}", need));
}

void CookingMaterialItem::SetCookItemCount(int count, int need) {
    Count->SetText(NeedText(count, need));
}

void CookingMaterialItem::SetSelected(bool isSelected) {
    _Portrait->SetSelectedItem(isSelected);
}

void CookingMaterialItem::OnTouchPress(bool down) {
    ItemTooltip::ShowPress(down);
}

void CookingMaterialItem::OnTouchLongPress() {
    constexpr float GAP = 8;
    // Beside the whole recipe, so that all of it stays in sight.
    auto* recipe = Owner().GetAbove<ChildLayout>();
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (!recipe || !tooltip) return;
    const Rect& row = recipe->Bounds();
    // A point 8 units left of the row at half its height, in world space; the 1 lets the matrix
    // apply its translation. The tooltip's pivot puts its far edge there, so it extends away from
    // the row.
    const Vec3 place(recipe->Owner().WorldMatrix() * Vec4(row.min.x - GAP, row.Centre().y, 0, 1));
    tooltip->ShowCraftTooltip(recipe_, place_, place, {ItemTooltip::PIVOT::MAX, ItemTooltip::PIVOT::CENTER},
                              {this, &CookingMaterialItem::ShowName});
    // ShowName, handed to the tooltip above, brings the name back.
    _Name->Owner().SetActive(false);
}

void CookingMaterialItem::ShowName() {
    _Name->Owner().SetActive(true);
}

void CookMaterialPopup::Created() {
    _Candidates->chosen.Add({this, &CookMaterialPopup::TouchCandidate});
}

void CookMaterialPopup::Open(const CookLabData& data) {
    // The product's row is needed for the name and the portrait below. Returning here also leaves
    // the recipe and the choice of the last time untouched.
    if (!data.itemTableData) return;
    recipe_ = data;
    _Name->SetText(data.itemTableData->GetName());
    Popup::Open();
    _Product->SetItemInfo(data.cookLabTableData->GetItemType(), data.itemTableData->GetIndex());
    _Product->SetEnableTooltip(true, true);
    _Product->SetTouchEnable(true);
    for (size_t place = 0; place < _MaterialItem.size(); ++place)
        _MaterialItem[place]->Show(recipe_, static_cast<int>(place));
    // Before the counter, because ChangeCount lists the candidates of the current place.
    Select(0);
    _ButtonCounter->InitButtonCounter(1, ItemCombineLab::MOST_AT_ONCE,
                                      {this, &CookMaterialPopup::ChangeCount});  // chooses
    ScreenHooks::ReachMoment(TourMoment::MaterialsAsked);
}

// Another count needs another choice.
void CookMaterialPopup::ChangeCount(int value) {
    // Built anew from the recipe and the count, so amounts entered for the former count are not
    // carried over. Both calls below read the new choice.
    choice_ = MaterialChoice(recipe_.materialInfo, value);
    ShowMaterialItemList();
    RefreshMaterialCount();
}

void CookMaterialPopup::ItemTouch(int place) {
    Select(place);
    ShowMaterialItemList();
    RefreshMaterialCount();
}

void CookMaterialPopup::Select(int place) {
    currentMaterialSlot_ = place;
    for (size_t i = 0; i < _MaterialItem.size(); ++i)
        _MaterialItem[i]->SetSelected(static_cast<int>(i) == place);
}

void CookMaterialPopup::ShowMaterialItemList() {
    const auto place = static_cast<size_t>(currentMaterialSlot_);
    materialItemList_.clear();
    // A place beyond the recipe's materials leaves the list empty, and the grid is still filled,
    // with nothing.
    if (place < recipe_.materialInfo.size())
        for (const auto& [key, item] : UserData::Instance()._AllItemList)
            if (recipe_.materialInfo[place].Accepts(DataManager::Instance(), item->sidx))
                materialItemList_.push_back(item);
    _Candidates->Fill<ItemPortrait>(materialItemList_.size(), {this, &CookMaterialPopup::ShowCandidate});
}

void CookMaterialPopup::ShowCandidate(ItemPortrait& cell, int index) {
    if (index == 0) TutorialObject::Mark(cell.Owner(), TutorialObject::MATERIAL);
    const ItemRef& item = materialItemList_[static_cast<size_t>(index)];
    cell.SetItemInfo(item);
    // What is left after all places have taken their share: of 10 owned, with 3 used here and 2
    // elsewhere, the cell shows 5. The check mark below looks at the current place alone.
    cell.SetCount(item->cnt - choice_.Used(item->sidx));
    cell.SetSellCheck(choice_.CountOf(currentMaterialSlot_, item->sidx) > 0);
    cell.SetTouchEnable(true);
    cell.SetDragScrollEnable(true);
    cell.SetTooltipInfo(ItemTooltip::TYPE::SIMPLE, {}, {});
    cell.SetEnableTooltip(true, false);
}

void CookMaterialPopup::TouchCandidate(int index) {
    const ItemRef item = materialItemList_[static_cast<size_t>(index)];
    const int most = choice_.MostOf(currentMaterialSlot_, item->sidx, item->cnt);
    const int present = choice_.CountOf(currentMaterialSlot_, item->sidx);
    // How many of this item would complete the place, counting those already in it. If it needs 10
    // and holds 7, of which 3 are this item, that is 10 - 7 + 3 = 6.
    const int need = choice_.Need(currentMaterialSlot_) - choice_.Sum(currentMaterialSlot_) + present;
    // Nothing can be put in for one of two reasons: other items already fill the place, or the
    // whole stock of this item is used in other places.
    if (most == 0) return Refuse(need == 0 ? "이 자리는 다 찼어요." : "모두 다른 자리에 넣었어요.");
    _ItemUsePopup->Open(item, "재료 넣기", false, {this, &CookMaterialPopup::MaterialOK});
    _ItemUsePopup->SetMaxCount(most);
    // Down to 0, so that an item can be taken out again.
    _ItemUsePopup->SetMinCount(0);
    _ItemUsePopup->SetStartCount(present);
    _ItemUsePopup->SetHint(Format(DisplayText("{0:n0}개가 필요해요."), need));
}

void CookMaterialPopup::MaterialOK(ItemRef item, int count) {
    choice_.Set(currentMaterialSlot_, item->sidx, count);
    // The candidates are the same as before, only their counts and check marks differ, so a
    // refresh will do.
    _Candidates->Refresh();
    RefreshMaterialCount();
    ScreenHooks::ReachMoment(TourMoment::MaterialIn);
}

void CookMaterialPopup::RefreshMaterialCount() {
    for (size_t i = 0; i < _MaterialItem.size(); ++i) {
        const int place = static_cast<int>(i);
        _MaterialItem[i]->SetCookItemCount(choice_.Sum(place), choice_.Need(place));
    }
    // The hint would be of no use in a place for which the player has no item at all.
    _HowToAdd->SetActive(!choice_.IsEnough() && !materialItemList_.empty());
    _Make->SetOff(!choice_.IsEnough());
}

void CookMaterialPopup::BtnOK() {
    if (!IsOpen()) return;
    if (!choice_.IsEnough()) {
        // Moves to a place that still lacks something before refusing, so the player sees where to
        // go on.
        if (const auto place = choice_.Missing()) ItemTouch(*place);
        return Refuse("재료가 부족합니다.");
    }
    // Closed first, so a second press ends at the check above and cannot order twice. The recipe
    // and the choice are still there for the order.
    Close();
    CraftOrder::Send(recipe_, MakeCount(), choice_.List());
}
