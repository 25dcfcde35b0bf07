#include "ui/pieces/window/shade.h"

#include <algorithm>

#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(Shade)

void Shade::Shown() {
    inSight_.push_back(this);
}

void Shade::Hidden() {
    std::erase(inSight_, this);
}

void Shade::AfterFrame() {
    static const float DARK = NamedColor("cover").a;
    float above = 0;
    if (inSight_.size() > 1) {
        Toolkit::Current().OrderPanels();
        for (const Shade* other : inSight_)
            if (LiesBelow(*other)) above = std::max(above, other->Presence());
    }
    const float own = Presence();
    // What is still lacking, seen through those above.
    const float lacking = above < own ? (own - above) / (own * (1 - DARK * above)) : 0;
    if (dark->Alpha() != lacking) dark->SetAlpha(lacking);
}

float Shade::Presence() const {
    return Owner().Get<Widget>()->ShownAlpha();
}

bool Shade::LiesBelow(const Shade& other) const {
    const auto place = [](const Shade& shade) { return shade.Owner().GetAbove<Panel>()->Content().Place(); };
    return place(*this) < place(other);
}
