/*
 * Adds the dish's own figures (fullness, liking and action points) once the base recipe popup has
 * opened.
 */
#include "screens/craft/cooklab/cooking_popup.h"

#include "data/tables/rows/shops.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/shop/cook_material_popup.h"

COMPONENT(CookingPopup)

void CookingPopup::Opened() {
    RecipePopup::Opened();
    const auto* dish = dynamic_cast<const JsonData::CookItemData*>(Recipe().itemTableData.get());
    // A recipe whose item row is no dish leaves the three labels as they were.
    if (!dish) return;
    _FoodFull->SetText(Format("{0:n0}", dish->m_nfoodfull));
    _Like->SetText(Format("{0:n0}", dish->m_nlike));
    _ActionPoint->SetText(Format("{0:n0}", dish->m_nactionpoint));
}
