/*
 * Stops running tweens, shrinks the object to a tenth, then after a pause grows it past full size.
 */
#include "ui/pieces/stage/jump_in.h"

#include "engine/scene/object.h"
#include "engine/tween/tween.h"

void JumpIn(Object& place) {
    StopTweens(place);
    place.SetScale(Vec3(0.1f));
    Tween(place)
        .Wait(0.15f)
        .ScaleTo(1.12f, 0.25f)
        .Ease(Ease::OutQuad)
        .ScaleTo(1, 0.15f)
        .Ease(Ease::InOutQuad)
        .Unscaled();
}
