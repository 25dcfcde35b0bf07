/*
 * Clicks its own TouchArea in each frame in which Holding says that a step is due.
 */
#include "ui/pieces/values/repeating.h"

COMPONENT(Repeating)

void Repeating::Frame() {
    if (!holding_.IsStepDue()) return;
    Touch::Current().isClick = false;  // the release adds none
    TouchArea::On(Owner()).click(Owner());
}
