#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// Makes the window on its object as high as its message needs. A very long message is written smaller.
// What belongs to the upper or lower edge stands below `head` and `foot`; without a title there is no head.
class PopupWindow : public Component {
public:
    static constexpr int ORDER = 100;  // after those who write the texts

    void Shown() override;
    void AfterFrame() override;

private:
    void Fit();

    Ref<Label> title;
    Ref<Label> message;
    Ref<Object> head;
    Ref<Object> foot;
    float above = 62;  // what the title takes
    float below = 85;  // what the buttons take
    float margin = 28;
    float least = 230;
    float most = 660;
    std::string shown_;
    std::string shownTitle_;
    float fontSize_ = 0;

    FIELDS(PopupWindow, title, message, head, foot, above, below, margin, least, most)
};
