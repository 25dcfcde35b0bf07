#pragma once

#include "core/at_restart.h"
#include "engine/draw/picture/texture.h"

// The face of the player's summoner, taken from the model with its hair and clothes. Empty until one stands.
struct FacePicture {
    static inline TextureRef shotFace;
};

inline const AtRestart forgetFace([] { FacePicture::shotFace = nullptr; });
