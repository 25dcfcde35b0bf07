/*
 * Passes the two events on to listeners that ask for them by name, and refuses other names with
 * false.
 */
#include "engine/toolkit/shown_events.h"

COMPONENT(ShownEvents)

bool ShownEvents::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    if (event != "shown" && event != "hidden") return false;
    const bool isShown = event == "shown";
    (isShown ? shown : hidden).Add([this, isShown, listener] {
        listener({.sender = &Owner(), .flag = isShown});
    });
    return true;
}
