#pragma once

#include <vector>

#include "data/model/progress/material_choice.h"
#include "ui/pieces/window/popup.h"

class CookingMaterialItem;
class Label;
class Sprite;

// A recipe, open on the kitchen's counter: the dish, what it does for those who eat it, and what it takes.
class CookingPopup : public Popup {
public:
    using Chosen = Callback<void(const CookLabData&)>;

    // Nothing opens for a recipe without a dish.
    void Open(const CookLabData& data, Chosen callBack);

private:
    void BtnOK();

    CookLabData recipe_;
    Chosen _CallBack;

    Ref<Label> _Name, _FoodFull, _Like, _ActionPoint;
    Ref<Sprite> _Dish;
    std::vector<Ref<CookingMaterialItem>> _MaterialItem;

    FIELDS_OF(CookingPopup, Popup, _Name, _FoodFull, _Like, _ActionPoint, _Dish, _MaterialItem)
    ACTIONS_OF(CookingPopup, Popup, BtnOK)
};
