#pragma once

#include "engine/toolkit/widget/widget.h"

// The part of a window where the details of what is chosen in its list appear: a tooltip at its middle fills
// it. <Use layout="DetailPlace"/>, below the list manager, whose _FixedTooltipPos is in it.
class DetailPlace : public Component {
public:
    float Height() const;
    // Its own pixels against those of another object.
    float ScaleAgainst(const Object& other) const;

    FIELDS(DetailPlace)
};
