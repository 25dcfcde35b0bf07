#include "battle/effects/effect_base.h"

#include "engine/scene/object.h"
#include "engine/stage/world/particles.h"

COMPONENT(EffectBase)

void EffectBase::StopPlay() {
    if (Particles* particles = Owner().GetBelow<Particles>(true)) particles->Stop();
}
