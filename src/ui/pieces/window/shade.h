#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Widget;

// Darkens what lies below a popup. Where several lie over one another, they darken the scene as much as one:
// each gives way as the next one fades in, so that nothing ever turns black.
class Shade : public Component {
public:
    void Shown() override;
    void Hidden() override;
    void AfterFrame() override;

private:
    // How far it has faded in, popup and all.
    float Presence() const;
    bool LiesBelow(const Shade& other) const;

    static inline std::vector<const Shade*> inSight_;
    Ref<Widget> dark;

    FIELDS(Shade, dark)
};
