/*
 * Replaces the colour "soft" by `color` in the labels below, once, when it is created.
 */
#include "ui/pieces/values/soft_text.h"

#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(SoftText)

void SoftText::Created() {
    if (!color) return;
    for (Label* text : Owner().GetAllBelow<Label>(true))
        if (text->GetColor() == NamedColor("soft")) text->SetColor(*color);
}
