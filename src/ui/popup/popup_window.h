#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class ScrollView;
class Sprite;

// Makes the window on its object as large as its message needs. A very long message can be scrolled.
// What belongs to the upper or lower edge stands below `head` and `foot`; without a title there is no head.
class PopupWindow : public Component {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    Ref<Label> title;
    Ref<Label> message;
    Ref<Object> body;  // in the middle of what head and foot leave
    Ref<ScrollView> view;
    Ref<Object> head;
    Ref<Object> foot;
    Ref<Object> looker;  // stands near the left end of the head
    Ref<Sprite> face;
    std::string who = "owl";
    float above = 30;  // what the title takes
    float below = 88;  // what the buttons take
    float margin = 28;
    float lift = 0;         // of the buttons, above an inner line
    float narrowest = 500;  // its buttons need that
    float widest = 600;
    float least = 216;
    float most = 660;

    FIELDS(PopupWindow, title, message, body, view, head, foot, OPTIONAL(looker), OPTIONAL(face), who, above,
           below, margin, lift, narrowest, widest, least, most)
};
