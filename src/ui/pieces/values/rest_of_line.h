#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// A text at the left end of a line, or the last one of a row there, has what the one at its right end leaves.
// Where that is too little and the line is high enough for two, each has its own:
//     <Widget><add.RestOfLine/> <Label field="left" pivot="Left" .../> <Label field="right" pivot="Right"
//     .../></Widget>
class RestOfLine : public Component {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    Ref<Label> left, right;

    FIELDS(RestOfLine, left, right)
};
