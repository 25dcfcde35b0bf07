#pragma once

#include <string>
#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class UILabelLocalize;

// The text of a button: <Use layout="GoldButton" text="확인" click="OnOk"/>. It makes the button as wide as
// the text needs, since that is longer in some languages, but never narrower than laid out; a row (Table)
// around it makes room.
class ButtonFace : public Component {
public:
    void SetText(const std::string& source);
    // The look of a button that does nothing now. It can still be touched, and then says why. One that takes
    // no clicks at all (Button::SetInteractive) looks the same.
    void SetOff(bool off);
    // Its colour: gold for the step on, blue for one that only leads back, red for one that destroys. For a
    // button that is on: one that is off takes its earlier look again.
    enum class Meaning { GoesOn, LeadsBack, Destroys };
    void SetMeaning(Meaning meaning);
    // That of its text while it is on.
    void SetTextColor(const Color& colour);

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    void ShowOff();

    std::string text;
    float padding = 28;  // on both sides of the text
    Ref<UILabelLocalize> label;
    // With those that a layout puts into the button itself; they take over the colour.
    std::vector<Ref<Label>> labels_;
    float least_ = 0;     // the width that the layout or a screen has given it
    float width_ = 0;     // the one that the texts made of that
    std::string sprite_;  // while it is off: the look before
    Color colour_;
    bool isOff_ = false;

    FIELDS(ButtonFace, text, padding, OPTIONAL(label))
};
