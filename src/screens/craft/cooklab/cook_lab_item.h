#pragma once

#include <array>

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
    std::array<Ref<Label>, 2> _Name;  // on paper, on dark

    FIELDS(CookLabItem, _Portrait, _Name)
};
