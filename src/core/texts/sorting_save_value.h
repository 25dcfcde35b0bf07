#pragma once

#include "engine/record/fields.h"

namespace Data {

// The order that a player chose for a list: by what, and in which direction.
struct SortingSaveValue {
    int sortingType = 0;
    int orderby = 0;
    FIELDS(SortingSaveValue, sortingType, orderby)
};

}  // namespace Data
