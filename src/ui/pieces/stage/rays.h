#pragma once

#include "engine/toolkit/widget/sprite.h"

// The rays of light behind a moment of joy: <Rays atlas="Festive" sprite="rays" width="1100" height="1100"/>
// They lie over whole screens, so the gaps between them are not painted.
class Rays : public Sprite {
protected:
    void Draw(DrawList& list, const Color& shown) override;

    FIELDS_OF(Rays, Sprite)
};
