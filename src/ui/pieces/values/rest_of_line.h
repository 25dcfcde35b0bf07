#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// A text at the left end of a line has what the one at its right end leaves. Where the line is high
// enough for two, each has its own:
//     <Widget><add.RestOfLine/> <Label field="left" pivot="Left" .../> <Label field="right" pivot="Right"
//     .../></Widget>
class RestOfLine : public Component {
public:
    void Shown() override { Fit(); }
    void AfterFrame() override { Fit(); }

private:
    void Fit();

    Ref<Label> left, right;

    FIELDS(RestOfLine, left, right)
};
