#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "engine/draw/input.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/touch/touch.h"

// Turns what the window reports into touches: which area gets them, when they become a long press or a
// drag, and which list they scroll.
class Fingers {
public:
    void HearInput();

    void Enter(TouchArea& area);
    void Leave(TouchArea& area);
    // The object under that point of the screen, or null; one that is dragged does not hide what is below.
    Object* TopmostAt(Vec2 place, const Object* dragged = nullptr) const;
    struct Areas {
        std::vector<Rect> taken;  // all that answers to a finger
        std::vector<Rect> seen;   // the same without what lies around a picture, for thumbs
    };
    const Areas& AreasNow();

    Touch& Current() { return *current_; }
    // Ends all touches without a click and takes no new ones for so long.
    void Pause(float seconds);
    bool IsPaused() const { return pause_ > 0; }
    // Something was clicked in this frame.
    bool WasClicked() const { return wasClicked_; }
    bool IsBackReleased() const { return backReleased_; }

    InputField* Writing() const { return writing_.get(); }
    void SetWriting(InputField* field) { writing_ = field; }
    // That text has been taken from the input method, which may still hand it over itself.
    void ExpectLate(std::string text);

private:
    struct Finger {
        Touch touch;
        Vec2 last{0};
        float held = 0;  // seconds
        bool isDragging = false;
        bool wasRolled = false;  // far enough for a drag
        bool wasLong = false;
        Ref<ScrollView> list;
    };

    void Hear(const InputEvent& event);
    bool IsLate(const InputEvent& event);
    void Press(Finger& finger, Vec2 place);
    void Hold(Finger& finger);
    void Move(Finger& finger, Vec2 place);
    void StartDrag(Finger& finger, Object& object, Vec2 way);
    bool IsAt(const Object& object, Vec2 place) const;
    void Release(Finger& finger, bool cancelled);
    void EndPress(Finger& finger);
    void Wheel(Vec2 place, float notches);

    std::array<Finger, 10> fingers_;
    Touch* current_ = &fingers_[0].touch;
    std::vector<TouchArea*> areas_;
    Areas places_;  // of them, in that frame
    long takenIn_ = -1;
    std::deque<InputEvent> waiting_;
    float pause_ = 0;
    bool isPauseSeen_ = false;  // a frame has passed since it began
    bool wasClicked_ = false;
    Ref<Object> clicked_;  // last, and when
    double clickedAt_ = 0;
    Ref<InputField> writing_;
    std::string late_;
    double lateUntil_ = 0;
    bool backReleased_ = false;
};
