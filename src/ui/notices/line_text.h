#pragma once

#include <string>

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// As wide as its text, until that is wider than the label's room: then it breaks into lines.
void WrapIfWide(Label& label);

// A line of text that drifts away by itself. The one that a host keeps stays hidden and makes copies of its
// layout beside itself; any number may be under way at once. Texts are display texts already.
class LineText : public Component {
public:
    void CreateLineText(const std::string& text, const Color& color);
    void SetText(const std::string& text, const Color& color);
    void DestroyLineText();

private:
    TemplateRef copy;
    Ref<Label> _Label;

    FIELDS(LineText, copy, _Label)
    ACTIONS(LineText, DestroyLineText)
};
