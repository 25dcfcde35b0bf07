/*
 * Starts a timer when the component is created and destroys the owning object when it ends.
 */
#include "battle/effects/shows/self_destruct.h"

#include "engine/scene/object.h"

namespace ProjectilesVFX {

COMPONENT(SelfDestruct)

void SelfDestruct::Created() {
    if (selfdestruct_in != 0) CallAfter<&SelfDestruct::End>(selfdestruct_in);
}

void SelfDestruct::End() {
    Owner().Destroy();
}

}  // namespace ProjectilesVFX
