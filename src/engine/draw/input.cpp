/*
 * Queues input events until they are taken as one batch, noting then which kinds it held and where
 * the pointer last was. The wish for text entry travels the other way, through flags that reading
 * clears.
 */
#include "engine/draw/input.h"

#include <cstdint>
#include <utility>

namespace {

std::vector<InputEvent> events;
uint32_t heard = 0;  // one bit for each kind of the last frame's events
bool textWanted = false;
bool textChanged = false, textEnded = false;
Rect textPlace;
Vec2 mousePlace{0};

}  // namespace

void Input::Push(InputEvent event) {
    events.push_back(std::move(event));
}

std::vector<InputEvent> Input::Take() {
    heard = 0;
    for (const InputEvent& event : events) {
        using Kind = InputEvent::Kind;
        // Hover has the value 4 and so sets bit 4; the 13 kinds fit well into 32 bits.
        heard |= 1u << static_cast<int>(event.kind);
        const bool hasPlace =
            event.kind == Kind::Press || event.kind == Kind::Move || event.kind == Kind::Hover;
        if (hasPlace && event.finger == 0) mousePlace = event.place;
    }
    return std::exchange(events, {});
}

bool Input::WasHeard(InputEvent::Kind kind) {
    return heard >> static_cast<int>(kind) & 1;
}

Vec2 Input::MousePlace() {
    return mousePlace;
}

void Input::SetTextWanted(bool wanted, const Rect& place) {
    textWanted = wanted;
    textPlace = place;
    textChanged = true;
    // Added up, not overwritten: false and then true in one frame still reports an end.
    textEnded |= !wanted;
}

bool Input::TakeTextChange() {
    return std::exchange(textChanged, false);
}

bool Input::TakeTextEnd() {
    return std::exchange(textEnded, false);
}

bool Input::IsTextWanted() {
    return textWanted;
}

Rect Input::TextPlace() {
    return textPlace;
}
