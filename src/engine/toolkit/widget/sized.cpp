/*
 * Queues a changed size with the Toolkit once: while isTold_ is false, further changes add nothing
 * to the queue.
 */
#include "engine/toolkit/widget/sized.h"

#include "engine/scene/object.h"
#include "engine/toolkit/toolkit.h"

void Sized::SizeChanged() {
    hasChangedUnseen_ = !Owner().IsShown();
    if (!isTold_ || (hasChangedUnseen_ && listeners_.empty())) return;
    isTold_ = false;
    Toolkit::Current().TellSizeLater(*this);
}

Sized::~Sized() {
    if (!isTold_ && Toolkit::Existing()) Toolkit::Existing()->TellLater(listeners_);
}
