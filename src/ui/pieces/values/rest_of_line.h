#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// A text at the left end of a line has what the one at its right end leaves. Where that is too little and the
// line is high enough for two, each has its own:
//     <Widget><add.RestOfLine/> <Label field="left" pivot="Left" .../> <Label field="right" pivot="Right"
//     .../></Widget>
class RestOfLine : public Component {
public:
    void Shown() override { Fit(); }
    void AfterFrame() override { Fit(); }

private:
    void Fit();

    struct Fitted {
        std::string left, right;
        float width = 0, height = 0, letters = 0;
        bool operator==(const Fitted&) const = default;
    };

    Ref<Label> left, right;
    Fitted fitted_;

    FIELDS(RestOfLine, left, right)
};
