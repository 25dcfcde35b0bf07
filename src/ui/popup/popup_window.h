#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/laid_out.h"

class Label;
class Looker;
class ScrollView;
class Widget;

// Makes the sheet on its object as large as its message needs; above it there is always room for whoever
// looks over its edge. A very long message can be scrolled. What belongs to the upper or lower edge stands
// below `head` and `foot`; without a title there is no head.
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
    Ref<Widget> about;  // a picture below the message, smaller where it lacks room; without height: none
    Ref<Object> head;
    Ref<Object> foot;
    Ref<Object> above;  // the buttons, in the foot: a row that takes room only while it is there
    Ref<Looker> looker;
    std::string who = "owl";
    float below = 88;  // what the buttons take
    float lift = 0;    // of the buttons, above an inner line
    LaidOut narrowest_;

    FIELDS(PopupWindow, title, message, body, view, OPTIONAL(about), head, foot, OPTIONAL(above), looker, who,
           below, lift)
};
