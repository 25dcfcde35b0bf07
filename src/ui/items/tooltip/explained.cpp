/*
 * Shows a text in the tooltip on a touch. If a part is named in over, the nearest ancestor with
 * such a part on show gives the place; otherwise the words go to the owner's position.
 */
#include "ui/items/tooltip/explained.h"

#include "core/texts/text.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/items/tooltip/item_tooltip.h"

COMPONENT(Explained)

void Explained::OnTouchClick() {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (!tooltip || text.empty()) return;
    for (const Object* around = Owner().Parent(); around && !over.empty(); around = around->Parent())
        if (const Object* part = around->Find(over); part && part->IsShown())
            return tooltip->ShowWords(DisplayText(text), *part->Get<Widget>());
    tooltip->ShowWords(DisplayText(text), Owner().WorldPosition());
}
