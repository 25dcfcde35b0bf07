/*
 * Divides the width of its widget between its first two children by moving their inner edges, with
 * a gap between.
 */
#include "ui/pieces/window/beside_list.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(BesideList)

void BesideList::Resized() {
    constexpr float GAP = 18;
    const float all = Owner().Get<Widget>()->Width();
    const std::vector<Object*> children = Owner().Children();
    // At a width of 1000 the list gets 1000 - 646 - 18 = 336; from 1158 on it has its full 494.
    const float width = std::min(list, all - least - GAP);
    children.at(0)->Get<Edges>()->SetRight(all - width);
    children.at(1)->Get<Edges>()->SetLeft(width + GAP);
}
