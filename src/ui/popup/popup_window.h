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
    float around = 190;  // what the window needs besides its message
    float least = 250;
    float most = 640;
    std::string shown_;
    std::string shownTitle_;
    float fontSize_ = 0;

    FIELDS(PopupWindow, title, message, head, foot, around, least, most)
};
