#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/items/equip/exchange_compare.h"

class Label;

// How much better or worse the new piece is in one stat; stands beside the stat's line.
class CompareItem : public Component {
public:
    void Show(const ExchangeCompare::Ability& difference);

private:
    Ref<Object> upArrow, downArrow, same;
    Ref<Label> value;

    FIELDS(CompareItem, upArrow, downArrow, same, value)
};
