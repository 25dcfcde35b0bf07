#pragma once

#include <string>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

class FreeRoom;
class Label;
class TutorialObject;

// Hand and bubble of the guided tour (TutorialManager), on the same object. Both stand beside what a step
// points at, where they hide least; the bubble near to the place that its row gives it, if any.
class TutorialPointer : public Component {
public:
    // The name of what is meant; empty: nothing.
    void PointAt(const std::string& target);
    // In each frame: what is meant may move, come and go.
    void Follow(bool isTouchAwaited);
    const TutorialObject* Target() const;       // null: it is not there
    const Rect& Hole() const { return hole_; }  // where it is; empty: not on the screen
    // Something else was touched: it draws back, and points again.
    void WaveHand();

    void Say(const std::string& text, Vec2 place);
    void FallSilent();
    // The bubble lies over this part of the screen.
    bool Hides(const Rect& place) const;

    void Created() override;

private:
    void FindRoom(bool isRead);
    // A bubble lies over the money in the top bar, which nobody misses for a sentence: so it hides nothing of
    // what it speaks of. Empty where no bar is in sight, and for rows with a place of their own, such as the
    // one that asks for money.
    Rect PlaceInBar() const;
    void StandInBar();
    void FitWords();
    // In two lines, where it then has room beside a popup's sheet.
    void FitBeside(const Rect& sheet);
    // Around its object's place, in the pixels of the overlay.
    Rect BubbleShape() const;
    // Answers the room that it takes.
    Rect ShowHand(const FreeRoom& room);

    Ref<Object> _Hand;  // beside what has to be touched
    Ref<Object> _Arm;   // moves it to and fro there
    Ref<Object> _BubbleObj;
    Ref<Label> _BubbleTalkText;

    std::string target_;
    Rect hole_;
    float unsettled_ = 0;  // seconds in which more may come into sight
    Rect hand_;            // the room that it takes
    Vec2 bubblePlace_{0};
    Rect bar_;              // where the bubble stands; empty: beside what it speaks of
    float bearable_ = -1;   // what may be bad about where the bubble stands; below 0: it stands nowhere yet
    float widestLine_ = 0;  // of the bubble
    float beside_ = 0;      // the room between a popup's sheet and the edge

    Tween wave_;

    FIELDS(TutorialPointer, _Hand, _Arm, _BubbleObj, _BubbleTalkText)
};
