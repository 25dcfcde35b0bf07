#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/toolkit/touch/touch.h"

// Whatever comes over the screen without being asked for has this on its object: a card, a line, a letter, a
// panel. One rule holds for them all.
//
// - It waits while something lies above: whoever shows it asks `MayCome` before.
// - It takes no touch in its first moment. Who taps just then means what was there before, and gets that.
// - It leaves when a window or popup opens: `disturbed` is told then.
// - It leads to the very thing that it speaks of: its Doorway names a door that opens just there
//   (ui/menu/doors.h), and a red dot stands also on the cell that calls.
//
//     <Sprite name="SummonerGrew"><add.Unasked/><add.Doorway to="SummonerPoints" stays="true"/> ... </Sprite>
//
// Toasts, the gifts of the day and the line of a refusal come at once, above whatever lies there.
class Unasked : public Component, public TouchGate {
public:
    // Nobody is talking, and no window or popup lies above that object, which may be hidden.
    static bool MayCome(const Object& object);

    // The same for what covers the whole screen: nothing lies under the finger any more.
    static void HoldTouches();

    Event<> disturbed;

    bool TakesTouches() const override;
    void Shown() override;
    void Frame() override;

private:
    double seenSince_ = 0;
    long covers_ = 0;  // that had come by then

    FIELDS(Unasked)
};
