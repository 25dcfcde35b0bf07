#pragma once

#include <memory>

#include "engine/scene/callback.h"

class Object;
class PetData;
class TouchArea;

// Holding a pet opens its window, which a ring under the finger announces. `petOf` answers who stands there,
// or null.
void OpenInfoWhenHeld(TouchArea& area, Callback<std::shared_ptr<PetData>(Object&)> petOf);
