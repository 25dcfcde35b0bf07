#pragma once

#include "engine/toolkit/widget/widget.h"

// Colours the whole screen below its panel: as a sprite over all of it would, but without painting it again.
class VeilView : public Widget {
protected:
    void Draw(DrawList& list, const Color& shownColor) override;

private:
    Color veil;

    FIELDS_OF(VeilView, Widget, veil)
};
