#pragma once

#include <memory>
#include <vector>

#include "data/model/progress/material_choice.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/pieces/window/popup.h"

class ButtonCounter;
class ButtonFace;
class CellGrid;
class ItemPortrait;
class ItemUsePopup;
class Label;
class UILabelLocalize;
namespace Data {
class ItemDataBase;
}

// A place of a recipe: what belongs there, and how much of it is there. A long press tells more.
class CookingMaterialItem : public Component, public TouchListener {
public:
    // Hidden when the recipe has no such place.
    void Show(const CookLabData& recipe, int place);
    // How many it takes to make one.
    void SetNeed(int need);
    // Red while there are too few.
    void SetCookItemCount(int count, int need);
    void SetSelected(bool isSelected);

    void OnTouchPress(bool down) override;
    void OnTouchLongPress() override;

private:
    // Not while the tooltip says it.
    void ShowName();

    Ref<ItemPortrait> _Portrait;
    Ref<Label> Count, _Name;
    RowRef<JsonData::CookLabData> recipe_;
    int place_ = 0;

    FIELDS(CookingMaterialItem, _Portrait, Count, _Name)
};

// Asks how often to make something, and out of what, and orders it:
//     <Use layout="CookMaterial" field="_CookMaterialPopup"/>
class CookMaterialPopup : public Popup {
public:
    // Nothing opens for a recipe without a product.
    void Open(const CookLabData& data);
    // Of the last time; they stay for the answer.
    const CookLabData& Recipe() const { return recipe_; }
    int MakeCount() const { return choice_.MakeCount(); }

    void Created() override;

private:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    void BtnOK();
    void BtnClose() { Close(); }
    void ChangeCount(int value);
    void ItemTouch(int place);
    void Select(int place);
    void ShowMaterialItemList();
    void ShowCandidate(ItemPortrait& cell, int index);
    void TouchCandidate(int index);
    void MaterialOK(ItemRef item, int count);
    void RefreshMaterialCount();

    CookLabData recipe_;
    MaterialChoice choice_;
    int currentMaterialSlot_ = 0;
    std::vector<ItemRef> materialItemList_;  // that fit there

    Ref<UILabelLocalize> _Name;
    Ref<ItemPortrait> _Product;
    std::vector<Ref<CookingMaterialItem>> _MaterialItem;
    Ref<ButtonCounter> _ButtonCounter;
    Ref<CellGrid> _Candidates;
    Ref<Object> _HowToAdd;  // while something is missing that the player has
    Ref<ButtonFace> _Make;
    Ref<ItemUsePopup> _ItemUsePopup;

    FIELDS_OF(CookMaterialPopup, Popup, _Name, _Product, _MaterialItem, _ButtonCounter, _Candidates,
              _HowToAdd, _Make, _ItemUsePopup)
    ACTIONS_OF(CookMaterialPopup, Popup, BtnOK, BtnClose, ItemTouch)
};
