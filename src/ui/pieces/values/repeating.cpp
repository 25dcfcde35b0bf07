#include "ui/pieces/values/repeating.h"

#include "engine/scene/object.h"

COMPONENT(Repeating)

void Repeating::Frame() {
    if (!holding_.IsStepDue()) return;
    Touch::Current().isClick = false;  // the release adds none
    TouchArea::On(Owner()).click(Owner());
}
