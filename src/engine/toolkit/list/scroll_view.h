#pragma once

#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

// A window onto content that is larger than it. Scrolling moves its object, and with it all below, while
// the window stays where it was laid out: the object's position is the scroll position.
//
// What lies far outside the window costs nothing. Disabled (SetEnabled) it cannot be dragged.
class ScrollView : public Panel {
public:
    enum class Movement { Horizontal, Vertical, Free };

    bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
    bool CanMoveVertically() const { return movement != Movement::Horizontal; }
    void SetMovement(Movement movement);

    // The content's corner that `contentPivot` names lies at that corner of the window.
    void ResetPosition();
    void SetContentPivot(Pivot pivot);
    // Moves content that left a gap back, at once or with a spring.
    void RestrictWithinBounds(bool instant = true);
    // Moves to a local position of its object. Nothing holds it there: see RestrictWithinBounds.
    void SpringTo(Vec3 position, float strength = 8);
    void StopSpring();

    // To keep and restore; ends every movement.
    Vec3 ScrollPosition() const;
    void SetScrollPosition(Vec3 position);
    // From 0 (start) to 1 (end) both ways.
    Vec2 ScrollShare() const;

    // The widgets of the content, in the view's own pixels; waiting grids are laid out first.
    Rect ContentBounds() const;
    Rect View() const override;

    // From a cell that is dragged or released.
    void Drag(Vec2 delta);
    void Press(bool down);

    // Told when a movement has come to rest.
    Event<> stopped;

    void Created() override;
    void Frame() override;

private:
    Movement movement = Movement::Vertical;
    Pivot contentPivot = Pivot::TopLeft;
    Vec3 home_{0};
    bool homeKnown_ = false;
    Vec2 speed_{0};
    Vec3 target_{0};
    float strength_ = 0;  // of the spring; 0: none
    bool held_ = false;

public:
    FIELDS_OF(ScrollView, Panel, movement, contentPivot)
};

ENUM_NAMES(ScrollView::Movement, Horizontal, Vertical, Free)

// Cells scroll the list around them by themselves. Add this to a cell to choose another list, or disable
// it to keep the cell from scrolling.
class DragScroll : public Component {
public:
    void SetScrollView(ScrollView* view);
    ScrollView* GetScrollView() const;

private:
    Ref<ScrollView> scrollView;

public:
    FIELDS(DragScroll, scrollView)
};
