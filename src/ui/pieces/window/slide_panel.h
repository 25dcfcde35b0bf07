#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Slides its object in when it opens; slides it out again and hides it when it closes. `from` is the way from
// its place to where it comes from: <add.SlidePanel from="420,0" field="_Detail"/>
class SlidePanel : public Component {
public:
    void Open();
    void Close();
    void Toggle() { isOpen_ ? Close() : Open(); }
    bool IsOpen() const { return isOpen_; }

    // Closed when what it stands in comes back.
    void Hidden() override;

private:
    void Hide();

    Vec2 from{0};
    Vec3 home_{0};
    bool isOpen_ = false;
    bool isMoved_ = false;  // stands elsewhere than laid out

    FIELDS(SlidePanel, from)
    ACTIONS(SlidePanel, Open, Close, Toggle)
};
