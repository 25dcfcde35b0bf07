#pragma once

#include "engine/draw/gpu/view.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Changes the whole picture of the camera on the same object, while it is enabled. Several follow each
// other in the order of the components.
class ImageEffect : public Component, public View::Effect {};

// The camera's finish: bright things glow a little and the corners darken. A player can switch it off.
class MobilePostProcessing : public ImageEffect {
public:
    void Apply(Gpu& gpu, const TextureRef& source, const TextureRef& target) override;

private:
    float glow = 0.25f;
    float threshold = 0.8f;  // brightness from which on it glows
    float shade = 0.22f;     // of the corners
    TextureRef half_;
    TextureRef quarter_;
    TextureRef blurred_;

public:
    FIELDS(MobilePostProcessing, glow, threshold, shade)
};
