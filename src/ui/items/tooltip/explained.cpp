#include "ui/items/tooltip/explained.h"

#include "core/texts/text.h"
#include "ui/items/tooltip/item_tooltip.h"

COMPONENT(Explained)

void Explained::OnTouchClick() {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (tooltip && !text.empty()) tooltip->ShowWords(DisplayText(text), Owner().WorldPosition());
}
