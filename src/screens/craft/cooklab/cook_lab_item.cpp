#include "screens/craft/cooklab/cook_lab_item.h"

#include "data/model/progress/shop_data.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"
#include "ui/screen_hooks.h"

COMPONENT(CookLabItem)

void CookLabItem::SetCookLabItem(const ShopItemInfo& recipe) {
    _Name->SetText(recipe.ItemName);
    _Portrait->SetItemInfo(recipe.TargetItemType, recipe.TargetItemIndex);
    _Portrait->SetTouchEnable(false);
}

void CookLabItem::SetSelected(bool isSelected) {
    if (auto* ground = Owner().Get<Sprite>()) ground->SetSpriteName(isSelected ? "tag_on" : "tag");
}

void CookLabItem::OnTouchPress(bool down) {
    if (!down || !ScreenHooks::IsTouchAwaited()) ItemTooltip::ShowPress(down);
}

void CookLabItem::OnTouchLongPress() {
    if (!ScreenHooks::IsTouchAwaited()) _Portrait->ShowTooltip();
}
