/*
 * Adds a veil whose own alpha is multiplied by the shown one.
 */
#include "engine/toolkit/widget/veil_view.h"

#include "engine/draw/draw_list.h"

COMPONENT(VeilView)

void VeilView::Draw(DrawList& list, const Color& shown) {
    list.AddVeil({veil.r, veil.g, veil.b, veil.a * shown.a});
}
