#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/scene/event_source.h"

// What touches tell an object. Any component may derive from it to hear what happens to its own object;
// others add themselves to the events of its TouchArea. All of them are told, in no fixed order.
class TouchListener {
public:
    virtual void OnTouchClick();
    virtual void OnTouchPress(bool down) { (void)down; }
    // Only a touch that somebody hears as a long press loses its click.
    virtual void OnTouchLongPress();
    // Only where somebody hears drags a touch becomes one; elsewhere it stays a click.
    virtual void OnTouchDragStart();
    virtual void OnTouchDrag(Vec2 delta);  // layout pixels
    virtual void OnTouchDragEnd() {}
    virtual void OnTouchDrop(Object& dropped) { (void)dropped; }

protected:
    ~TouchListener() = default;
};

// A component that decides whether its object, and all below it, takes touches now. Others go through to what
// lies there.
class TouchGate {
public:
    virtual bool TakesTouches() const = 0;

protected:
    ~TouchGate() = default;
};

// Makes an object touchable. It is as large as `width` and `height` say, else as the widget on the same
// object or, if there is none, as those below it. Of all areas under a finger only the topmost gets the
// touch, and the 3D world nothing.
//
// Each press(true) is followed by one press(false), also when the object hides in between. A touch that
// became a long press or a drag is no click; one that ends on the same object is, however far the thumb
// rolled. Cells inside a scroll view scroll it when they are dragged.
class TouchArea : public Component, public EventSource {
public:
    using Sender = Object&;

    Event<Sender> click;
    Event<Sender, bool> press;
    Event<Sender> longPress;
    Event<Sender> dragStart;
    Event<Sender, Vec2> drag;  // the way since the last one, in layout pixels
    Event<Sender> dragEnd;
    Event<Sender, Object&> drop;  // told to the object under the finger: what was dragged onto it

    // The one on that object; added when missing.
    static TouchArea& On(Object& object);
    // Switching it off lets touches through to what lies below: SetEnabled(false).

    void SetTouchSize(Vec2 size);
    // In the pixels of its object.
    virtual Rect TouchRect() const;
    // Areas in one panel lie on top of each other like widgets of this depth would.
    virtual int TouchDepth() const;
    // Buttons take touches a little beside them, too; grounds leave them to the buttons on them.
    virtual bool IsButton() const { return false; }
    virtual bool IsGround() const { return false; }

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Shown() override;
    void Hidden() override;

protected:
    float width = 0;
    float height = 0;
    std::string argument;  // handed to operations that layouts bind to the click

private:
    friend class Fingers;
    size_t place_ = 0;  // among the areas in sight

public:
    FIELDS(TouchArea, width, height, argument)
};

// Takes every touch on the whole screen and so blocks all that lies below it. When one comes or goes, the
// rest of a double tap is dropped: it was not meant for what is under the finger now.
//
// Each window and popup stands on one, which is a widget; those that are none only stop touches.
class Cover : public TouchArea {
public:
    // Of windows and popups, in the order in which they came.
    static const std::vector<Ref<Cover>>& InSight() { return inSight_; }
    // How many of them have ever come.
    static long Came() { return came_; }
    // That many had come, and now a later one lies above all others: something has opened since.
    static bool HasOpenedSince(long came);
    // One of them lies above that object, which may be hidden itself.
    static bool LiesAbove(const Object& object);

    Rect TouchRect() const override;
    bool IsGround() const override { return true; }
    void Shown() override;
    void Hidden() override;

private:
    static inline std::vector<Ref<Cover>> inSight_;
    static inline long came_ = 0;
    long number_ = 0;  // among all that have come

    FIELDS_OF(Cover, TouchArea)
};

// The touch that is being told right now, or was told last.
struct Touch {
    Vec2 place{0};        // world units of the 2D screen
    Vec2 start{0};        // where it went down
    Ref<Object> pressed;  // what it went down on; absent: nothing
    bool isClick = true;  // may still become one: set to false inside a handler to prevent it
    bool isDown = false;
    bool isLifted = false;  // the finger has come up; a touch can end without that
    // The rest of a double tap: the same object was clicked a moment before. Who takes a click back at the
    // next one leaves this one alone, so that a double tap does what a single one does.
    bool isRepeated = false;
    // Dragging moves the list around the object: set to false inside a press or a drag to keep it still.
    bool scrolls = true;

    static Touch& Current();

    // One press, one act. Whatever changes the game for good or what lies under the finger ends all touches
    // and takes no new ones for the time of a double tap. Popups, covers, requests and scene changes do so by
    // themselves; no screen has to.
    static constexpr float DOUBLE_TAP = 0.35f;  // seconds, for slow thumbs, too
    static void Pause(float seconds = DOUBLE_TAP);
    // The same, but only if a click has led to it.
    static void PauseAfterClick();
    static bool IsPaused();
    // The current touch has clicked something in this frame. It may have come down in it, too.
    static bool WasClicked();

    // Seconds until a held touch counts as a long press.
    static float LongPressDelay();
    // The 2D screen was touched there (world units), not the 3D world below it. `ignored` and all below it do
    // not count.
    static bool IsOnWidget(Vec2 place, const Object* ignored = nullptr);
    // All such places, found once a frame: for those who ask about many.
    static const std::vector<Rect>& OnWidgets();
    // The same without what a finger is granted around a picture.
    static const std::vector<Rect>& OnSeenWidgets();
    // The phone's back button (or Escape) came up in this frame; can be asked until its end.
    static bool IsBackReleased();

    // Where touches go that no widget takes: answers the touched object of the 3D world, or null. Filled
    // in by the stage.
    using WorldPicker = std::function<Object*(Vec2 place)>;
    static void SetWorldPicker(WorldPicker picker);
};
