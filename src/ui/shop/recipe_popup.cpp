/*
 * Shows one recipe, its product and its materials, and hands the same recipe back when the button
 * is pressed. Open and Appear both store recipe and callback through Take before the popup opens,
 * since Opened fills the pictures from the stored copy. Only Open adds the jump of the product.
 */
#include "ui/shop/recipe_popup.h"

#include "data/looks/look.h"
#include "data/tables/rows/bases.h"
#include "data/tables/rows/shops.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/shop/cook_material_popup.h"

COMPONENT(RecipePopup)

bool RecipePopup::Take(const CookLabData& data, Chosen callBack) {
    // Refused before anything is stored, so an earlier recipe and its callback stay as they were.
    if (!data.itemTableData) return false;
    recipe_ = data;
    callback_ = std::move(callBack);
    _Name->SetText(data.itemTableData->GetName());
    return true;
}

void RecipePopup::Open(const CookLabData& data, Chosen callBack) {
    if (!Take(data, std::move(callBack))) return;
    Popup::Open();
    JumpIn(*_Product->Owner().Parent());
}

void RecipePopup::Appear(const CookLabData& data, Chosen callBack) {
    if (Take(data, std::move(callBack))) Popup::Appear();
}

void RecipePopup::Opened() {
    if (const auto look = LookOf(recipe_.cookLabTableData->GetItemType(), recipe_.itemTableData->GetIndex()))
        _Product->SetSprite(look->atlas, look->icon);
    for (size_t place = 0; place < _MaterialItem.size(); ++place) {
        _MaterialItem[place]->Show(recipe_, static_cast<int>(place));
        _MaterialItem[place]->SetNeed(recipe_.materialInfo[place].count);
    }
}

void RecipePopup::BtnOK() {
    if (IsOpen()) callback_(recipe_);
}
