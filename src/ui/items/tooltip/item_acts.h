#pragma once

#include "core/kinds.h"

// What an item's tooltip shows and what its button does, by the item's kind.
struct ItemActs {
    enum class Panel { Equip, Consum, Gacha, Skill, Core };
    enum class Act { None, Wear, Use, Learn, Compose, TakeApart };

    Data::ITEM_TYPE first, last;
    Panel panel = Panel::Consum;
    Act act = Act::None;

    static const ItemActs& Of(Data::ITEM_TYPE kind);
};
