#pragma once

#include <string>

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ComponentTween;
class Label;

// As wide as its text, until that is wider than the label's room: then it breaks into lines.
void WrapIfWide(Label& label);

// How long somebody needs for it who was looking elsewhere.
float ReadingSeconds(const std::string& text);

// Where lines come up while this is in sight, in the pixels of the screen; elsewhere it is the middle.
// Battles have theirs in the sky, where nobody stands.
class LinePlace : public Component {
public:
    static Vec3 Place();
    void Shown() override { current = this; }
    void Hidden() override;

private:
    static inline Ref<LinePlace> current;

    FIELDS(LinePlace)
};

// A line of text that drifts away by itself, when there was time to read it, a later one comes, or a window
// or popup opens. The one that a host keeps stays hidden and makes copies of its layout beside itself; those
// that come in the same frame are under way together. Texts are display texts already.
class LineText : public Component {
public:
    void CreateLineText(const std::string& text, const Color& color);
    void SetText(const std::string& text, const Color& color);
    void DestroyLineText();

private:
    void Leave();

    TemplateRef copy;
    Ref<Label> _Label;
    Ref<ComponentTween> _Fade;
    long since_ = 0;  // frame

    FIELDS(LineText, copy, _Label, _Fade)
    ACTIONS(LineText, DestroyLineText)
};
