#pragma once

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"

// The list that an object stands right behind; none where something else stands there.
inline ScrollView* ListBefore(const Object& object) {
    const size_t place = object.Parent() ? object.ChildIndex() : 0;
    return place > 0 ? object.Parent()->Child(place - 1).Get<ScrollView>() : nullptr;
}
