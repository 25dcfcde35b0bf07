#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// Makes the widget on its object wide enough for the label below it: buttons, ribbons and tabs, whose texts
// are longer in some languages. It is never narrower than laid out; a row (Table) around it makes room.
class GrowToText : public Component {
public:
    static constexpr int ORDER = 100;  // after those who write the text

    void Created() override;
    void Shown() override { Fit(); }
    void AfterFrame() override { Fit(); }

private:
    void Fit();

    float padding = 28;  // on both sides of the text
    float least_ = 0;
    Ref<Label> label_;

    FIELDS(GrowToText, padding)
};
