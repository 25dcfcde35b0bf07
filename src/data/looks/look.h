#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/kinds.h"

// How something is shown, whether the player has it or not.
struct Look {
    std::string atlas;  // empty: none of its own, and the picture stays as it is
    std::string icon;   // a sprite of the atlas
    std::string frame, ground;
    std::string mark;  // in the cell's corner, for soul pieces and moonstones; else empty
    int grade = 0;     // 0 and 1 look the same
    int tier = 0;      // 0: none
    std::string name = {}, explain = {};
};

// Of a currency, an item, a guild skill or a package: rewards, prices and offers name them by kind and table
// number. None when there is no such row.
std::optional<Look> LookOf(Data::ITEM_TYPE kind, int number);
inline std::optional<Look> LookOf(int kind, int number) {
    return LookOf(static_cast<Data::ITEM_TYPE>(kind), number);
}
using Data::ItemTypeOf;

// What follows from the kind alone, for things that the caller knows already.
std::string AtlasOf(Data::ITEM_TYPE kind, std::string_view icon);
std::string FrameOf(Data::ITEM_TYPE kind, int grade);
std::string GroundOf(Data::ITEM_TYPE kind, int grade);
std::string_view MarkOf(Data::ITEM_TYPE kind);
