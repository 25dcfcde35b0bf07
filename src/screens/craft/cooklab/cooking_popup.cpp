#include "screens/craft/cooklab/cooking_popup.h"

#include "data/looks/look.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/screen_hooks.h"
#include "ui/shop/cook_material_popup.h"

COMPONENT(CookingPopup)

void CookingPopup::Open(const CookLabData& data, Chosen callBack) {
    const auto* dish = dynamic_cast<const JsonData::CookItemData*>(data.itemTableData.get());
    if (!dish) return;
    recipe_ = data;
    _CallBack = std::move(callBack);
    _Name->SetText(dish->GetName());
    _FoodFull->SetText(Format("{0:n0}", dish->m_nfoodfull));
    _Like->SetText(Format("{0:n0}", dish->m_nlike));
    _ActionPoint->SetText(Format("{0:n0}", dish->m_nactionpoint));
    if (const auto look = LookOf(data.cookLabTableData->GetItemType(), dish->GetIndex()))
        _Dish->SetSprite(look->atlas, look->icon);
    for (size_t place = 0; place < _MaterialItem.size(); ++place) {
        _MaterialItem[place]->Show(recipe_, static_cast<int>(place));
        _MaterialItem[place]->SetNeed(recipe_.materialInfo[place].count);
    }
    Popup::Open();
    JumpIn(*_Dish->Owner().Parent());
    ScreenHooks::ReachMoment(TourMoment::RecipeChosen);
}

void CookingPopup::BtnOK() {
    if (IsOpen()) _CallBack(recipe_);
}
