#pragma once

#include "ui/shop/recipe_popup.h"

// The recipe of a dish, open on the kitchen's counter, with what it does for those who eat it.
class CookingPopup : public RecipePopup {
private:
    void Opened() override;

    Ref<Label> _FoodFull, _Like, _ActionPoint;

    FIELDS_OF(CookingPopup, RecipePopup, _FoodFull, _Like, _ActionPoint)
};
