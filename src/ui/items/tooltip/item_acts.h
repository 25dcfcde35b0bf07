#pragma once

#include <string>

#include "core/kinds.h"

namespace Data {
class ItemDataBase;
}

// What an item's tooltip shows and what its button does, by the item's kind.
struct ItemActs {
    enum class Panel { Equip, Consum, Gacha, Skill, Core };
    enum class Act { None, Wear, Use, Learn, Compose, TakeApart };

    Data::ITEM_TYPE first, last;
    Panel panel = Panel::Consum;
    Act act = Act::None;
    const char* place = "";  // says where that is done, for those who see it elsewhere; a source text

    static const ItemActs& Of(Data::ITEM_TYPE kind);
    // The same in the player's language, or from which level on; empty when it has been done.
    static std::string PlaceFor(const Data::ItemDataBase& item);
    // From which level on equipment can be worn, for offers of any shop: in red, and only while nobody has
    // come so far.
    static std::string LevelFor(int row);
};
