#pragma once

#include <limits>

#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

// A window onto content that is larger than it. Scrolling moves its object, and with it all below, while
// the window stays where it was laid out: the object's position is the scroll position. What lies far
// outside the window costs nothing.
class ScrollView : public Panel {
public:
    enum class Movement { Horizontal, Vertical, Free };

    bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
    bool CanMoveVertically() const { return movement != Movement::Horizontal; }
    void SetMovement(Movement movement) { this->movement = movement; }
    bool CanDrag() const { return canDrag; }
    // Switched off under the finger, the list is let go at once.
    void SetCanDrag(bool canDrag);

    // To the start: the content's point that `contentPivot` names lies at that point of the window. If
    // `centresFew`, content that has no need to scroll stands in the middle.
    void ResetPosition();
    void SetContentPivot(Pivot pivot) { contentPivot = pivot; }
    void SetCentresFew(bool centres) { centresFew = centres; }
    // Content that has left a gap moves back, at once or with a spring.
    void RestrictWithinBounds(bool instant = true);
    // Moves to a local position of its object, and stays there even if that leaves a gap.
    void SpringTo(const Vec3& position, float strength = 8);

    // To keep and restore; setting it ends every movement.
    const Vec3& ScrollPosition() const;
    void SetScrollPosition(const Vec3& position);

    // All below, in the view's own pixels; waiting grids are laid out first.
    Rect ContentBounds() const;
    Rect View() const override;
    // What is seen of the content keeps its distance from the start.
    void SetViewSize(Vec2 size) override;
    Vec4 Beyond() const override;
    void ContentChanged() const override { isMeasured_ = false; }

    // What a finger on the content does.
    void Press(bool down);
    void Drag(Vec2 way);

    // Told when a movement has come to rest.
    Event<> stopped;

    ScrollView() { clip = true; }
    void Created() override;
    void Started() override;
    void Frame() override;
    void AfterFrame() override;

private:
    bool CanMove(int axis) const { return axis == 0 ? CanMoveHorizontally() : CanMoveVertically(); }
    Vec2 StartingPoint(Vec2 contentSize) const;
    Vec2 Gap() const;
    void MoveBy(Vec2 way);
    void Stop();

    Movement movement = Movement::Vertical;
    Pivot contentPivot = Pivot::TopLeft;
    bool centresFew = false;
    bool canDrag = true;
    mutable Rect measured_;                                       // its content, not long ago
    mutable long measuredIn_ = std::numeric_limits<long>::min();  // that frame
    mutable bool isMeasured_ = false;
    Vec3 home_{0};
    bool isPlaced_ = false;
    bool isResized_ = false;
    bool isHeld_ = false;
    Vec2 dragged_{0};  // since the last frame
    Vec2 speed_{0};
    Vec3 target_{0};
    float strength_ = 0;  // of the spring; 0: none

public:
    FIELDS_OF(ScrollView, Panel, movement, contentPivot, centresFew, canDrag)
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
