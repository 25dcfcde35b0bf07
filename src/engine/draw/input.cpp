#include "engine/draw/input.h"

#include <utility>

namespace {

std::vector<InputEvent> events;
bool textWanted = false;
Rect textPlace;

}  // namespace

void Input::Push(InputEvent event) {
    events.push_back(std::move(event));
}

std::vector<InputEvent> Input::Take() {
    return std::exchange(events, {});
}

void Input::SetTextWanted(bool wanted, const Rect& place) {
    textWanted = wanted;
    textPlace = place;
}

bool Input::IsTextWanted() {
    return textWanted;
}

Rect Input::TextPlace() {
    return textPlace;
}
