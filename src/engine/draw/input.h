#pragma once

#include <string>
#include <vector>

#include "engine/draw/shapes.h"

enum class Key { None, Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, Tab, Escape, Paste };

// What a person did, as the window reports it.
struct InputEvent {
    enum class Kind {
        Press,         // a finger or the left button went down
        Move,          // it moved while down; the free mouse reports Hover instead
        Release,       // it went up
        Cancel,        // the system took the touch away: release without a click
        Hover,         // the mouse moved with no button down, or with the right one
        RightPress,    // the right button went down; it touches nothing
        RightRelease,  // it went up
        Wheel,         // `wheel` notches, up is positive
        KeyDown,       // a key that writes nothing
        Text,          // written text, UTF-8
        Composing,     // text that an input method is still putting together; empty when it ends
        Back,          // the phone's back button, or Escape
        Return,        // the game is in sight again, or the device has slept
    };
    Kind kind = Kind::Press;
    int finger = 0;  // 0 for the mouse and the first finger
    Vec2 place{0};   // world units of the 2D screen: centre at 0, height 2, y up
    float wheel = 0;
    Key key = Key::None;
    std::string text = {};
};

// Between the window and those who listen. Tests push events of their own: it is the real way in.
namespace Input {

void Push(InputEvent event);
// All events since the last call, in order. The 2D toolkit takes them once per frame, first of all.
std::vector<InputEvent> Take();
// Whether such an event was among those of this frame.
bool WasHeard(InputEvent::Kind kind);
// Where the mouse or the first finger was last.
Vec2 MousePlace();

// An input field is being edited at that place: the window opens the keyboard or the input method.
void SetTextWanted(bool wanted, const Rect& place = {});
bool IsTextWanted();
// True once after every call of that.
bool TakeTextChange();
// True once after the editing has ended, even if it goes on elsewhere: the input method has to forget what it
// was putting together.
bool TakeTextEnd();
Rect TextPlace();

// What was copied elsewhere. Filled in by the window.
inline std::string (*clipboard)() = nullptr;

}  // namespace Input
