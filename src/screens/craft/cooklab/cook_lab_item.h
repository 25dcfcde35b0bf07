#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/touch/touch.h"

class ItemPortrait;
class Label;
struct ShopItemInfo;

// A recipe in the kitchen's list. A long press tells more about the dish.
class CookLabItem : public Component, public TouchListener {
public:
    void SetCookLabItem(const ShopItemInfo& recipe);
    // The one that is open.
    void SetSelected(bool isSelected);

    void OnTouchPress(bool down) override;
    void OnTouchLongPress() override;

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name;

    FIELDS(CookLabItem, _Portrait, _Name)
};
