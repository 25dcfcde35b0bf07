#pragma once

#include "data/model/items/item_data.h"
#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"

class ItemPortrait;
class Label;

// A dish that can be fed to a young monster: how well it fills and pleases, and how many are left.
class BattleFoodItem : public Component, public GridCell {
public:
    void Init(const std::shared_ptr<Data::CookItemData>& dish);
    void SetSelect(bool isSelected);

    void Empty() override {}

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _HungerLabel, _SatisLabel;

    FIELDS(BattleFoodItem, _Portrait, _Name, _HungerLabel, _SatisLabel)
};
