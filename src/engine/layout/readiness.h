#pragma once

#include <vector>

#include "engine/layout/template.h"
#include "engine/scene/world.h"

// A scene's components copy many layouts in its first frame: its windows. While the scene is still being
// loaded there is time to make these copies ahead, one after the other; Object::Instantiate then hands them
// out. What nobody has taken when the scene has come in goes.
void MakeAhead(World::PendingScene& scene, const TemplateRef& source);
// The layouts that the components of this one are given by name.
std::vector<TemplateRef> LayoutsHeldBy(const Template& source);
