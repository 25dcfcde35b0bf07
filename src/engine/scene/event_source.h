#pragma once

#include <string>
#include <string_view>

#include "engine/maths.h"
#include "engine/scene/callback.h"

class Object;

// What an event tells the operation that a layout bound to it.
struct EventArgs {
    Object* sender = nullptr;  // the object that was touched, switched, finished ...
    bool flag = false;         // press: down or up; change of a toggle: on or off
    float value = 0;           // change of a slider
    Vec2 delta{0};             // drag: the way since the last one, in layout pixels
    Object* other = nullptr;   // drop: what was dropped here
    std::string text = {};     // submit: the text; click: the argument of the button
};

// A component whose events layouts may bind: click="OnOk". Answers false for an event that it does not
// have; then the next component of the object is asked.
class EventSource {
public:
    virtual bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) = 0;

protected:
    ~EventSource() = default;
};
