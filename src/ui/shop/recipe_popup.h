#pragma once

#include <vector>

#include "data/model/progress/material_choice.h"
#include "ui/pieces/window/popup.h"

class CookingMaterialItem;
class Label;
class Sprite;

// A recipe that is open beside a window's list: what is made, and what it takes. Its button asks out of what
// to make it, which is the caller's next step. <Use layout="ShopRecipeBeside"/> is one for any shop.
class RecipePopup : public Popup {
public:
    using Chosen = Callback<void(const CookLabData&)>;

    // Nothing opens for a recipe without a product.
    void Open(const CookLabData& data, Chosen callBack);
    // Before anything has been touched.
    void Appear(const CookLabData& data, Chosen callBack);

protected:
    const CookLabData& Recipe() const { return recipe_; }
    void Opened() override;

private:
    bool Take(const CookLabData& data, Chosen callBack);
    void BtnOK();

    CookLabData recipe_;
    Chosen callback_;

    Ref<Label> _Name;
    Ref<Sprite> _Product;
    std::vector<Ref<CookingMaterialItem>> _MaterialItem;

    FIELDS_OF(RecipePopup, Popup, _Name, _Product, _MaterialItem)
    ACTIONS_OF(RecipePopup, Popup, BtnOK)
};
