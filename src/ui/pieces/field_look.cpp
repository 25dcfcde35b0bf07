/*
 * Chooses the edge's sprite anew after each frame; writing wins over a refusal and clears it, so
 * the red does not return when writing ends.
 */
#include "ui/pieces/field_look.h"

#include "engine/scene/object.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(FieldLook)

void FieldLook::AfterFrame() {
    const auto* field = Owner().Get<InputField>();
    auto* sprite = Owner().Get<Sprite>();
    if (!field || !sprite) return;
    const bool isWriting = field->IsWriting();
    if (isWriting) isRefused_ = false;
    sprite->SetSpriteName(isWriting ? "field_on" : isRefused_ ? "field_bad" : "field");
}
