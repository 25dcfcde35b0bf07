#pragma once

#include <array>
#include <vector>

#include "engine/draw/input.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/touch/touch.h"

// Turns what the window reports into touches: which area gets them, when they become a long press or a
// drag, and which list they scroll.
class Fingers {
public:
    static constexpr float DRAG_START = 8;  // layout pixels that a finger moves before it drags

    void HearInput();

    void Enter(TouchArea& area);
    void Leave(TouchArea& area);
    // The object under that point of the screen, or null; one that is dragged does not hide what is below.
    Object* TopmostAt(Vec2 place, const Object* dragged = nullptr) const;

    Touch& Current() { return *current_; }
    bool IsBackReleased() const { return backReleased_; }

    InputField* Writing() const { return writing_.get(); }
    void SetWriting(InputField* field) { writing_ = field; }

private:
    struct Finger {
        Touch touch;
        Vec2 last{0};
        float held = 0;  // seconds
        bool isDragging = false;
        bool wasLong = false;
        Ref<ScrollView> list;
    };

    void Press(Finger& finger, Vec2 place);
    void Hold(Finger& finger);
    void Move(Finger& finger, Vec2 place);
    void Release(Finger& finger, bool cancelled);
    void EndPress(Finger& finger);
    void Wheel(Vec2 place, float notches);

    std::array<Finger, 10> fingers_;
    Touch* current_ = &fingers_[0].touch;
    std::vector<TouchArea*> areas_;
    Ref<InputField> writing_;
    bool backReleased_ = false;
};
