#pragma once

#include "engine/scene/callback.h"

// Of popups that hand back what was chosen: an item, a pet's cell, an offer of a shop.
template <class Chosen>
using PopupCallbackObj = Callback<void(Chosen)>;
