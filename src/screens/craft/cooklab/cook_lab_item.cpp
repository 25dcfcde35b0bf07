#include "screens/craft/cooklab/cook_lab_item.h"

#include "data/model/progress/shop_data.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"
#include "ui/screen_hooks.h"

COMPONENT(CookLabItem)

void CookLabItem::SetCookLabItem(const ShopItemInfo& recipe) {
    for (const Ref<Label>& name : _Name) name->SetText(recipe.ItemName);
    _Portrait->SetItemInfo(recipe.TargetItemType, recipe.TargetItemIndex);
    _Portrait->SetTouchEnable(false);
}

void CookLabItem::SetSelected(bool isSelected) {
    _Name[0]->Owner().SetActive(isSelected);
    _Name[1]->Owner().SetActive(!isSelected);
    if (auto* ground = Owner().Get<Sprite>()) ground->SetSpriteName(isSelected ? "row_done" : "row");
}

void CookLabItem::OnTouchPress(bool down) {
    if (!down || !ScreenHooks::IsTouchAwaited()) ItemTooltip::ShowPress(down);
}

void CookLabItem::OnTouchLongPress() {
    if (!ScreenHooks::IsTouchAwaited()) _Portrait->ShowTooltip();
}
