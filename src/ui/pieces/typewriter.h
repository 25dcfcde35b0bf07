#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// Types the text of the label beside it, letter by letter: <Label field="_Msg"><add.Typewriter/></Label>
class Typewriter : public Component {
public:
    // From the first letter on.
    void Restart();
    // The rest at once.
    void Finish();
    bool IsTyping() const { return isTyping_; }

    void Created() override;
    void Frame() override;

private:
    float perSecond = 40;  // letters

    Ref<Label> label_;
    bool isTyping_ = false;
    float typed_ = 0;

    FIELDS(Typewriter, perSecond)
};
