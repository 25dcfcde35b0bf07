/*
 * Chooses two sprites by the name of a creature: "fox" gives "look_fox" and "paws_fox".
 */
#include "ui/pieces/window/looker.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(Looker)

void Looker::Become(const std::string& creature) {
    who = creature;
    face->SetSpriteName("look_" + who);
    paws->SetSpriteName("paws_" + who);
}
