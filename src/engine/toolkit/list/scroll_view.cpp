/*
 * Scrolls by moving the object itself and computing the window back from the distance to its home
 * position, so content and window are compared in the object's own pixels. A finger calls Press
 * and Drag; Frame then turns the dragged way into a speed, lets the list run on with friction
 * after release, or follows a spring to a target. A gap left by the content ends the run with a
 * spring back. Stop clears speed and spring and fixes the home position on its first call;
 * SpringTo and SetScrollPosition start with it.
 */
#include "engine/toolkit/list/scroll_view.h"

#include <limits>

#include "engine/time/clock.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"

COMPONENT(ScrollView)
COMPONENT(DragScroll)

namespace {

constexpr float BACK = 12;           // spring that closes a gap
constexpr float FRICTION = 4;        // share of its speed that a thrown list loses in a second, about
constexpr float MEMORY = 40;         // how fast the finger's earlier speed is forgotten
constexpr float BEYOND = 0.4f;       // how far a list follows the finger past its end
constexpr float SLOWEST = 15;        // pixels in a second
constexpr float NEAR_ENOUGH = 0.5f;  // pixels

// Between the cells of a list, and below them, a touch scrolls as well.
class ListBackground : public TouchArea {
public:
    Rect TouchRect() const override { return Owner().Get<ScrollView>()->View(); }
    bool IsGround() const override { return true; }
    int TouchDepth() const override { return std::numeric_limits<int>::min(); }
};

// Joins the rectangles of the active objects below a view, in that view's pixels. A layout or a
// clipping panel answers for everything below it and ends the descent; a plain widget is added and
// its children are visited too.
struct Extent {
    const Object& view;
    bool any = false;
    Rect rect{};

    void AddBelow(const Object& object) {
        for (size_t i = 0; i < object.ChildCount(); ++i)
            if (object.Child(i).ActiveSelf()) Add(object.Child(i));
    }
    // A grid without cells counts as the point from which it will grow.
    void Add(const Object& object) {
        const Affine place = PlaceBelow(object, view);
        for (const auto& component : object.Components())
            if (auto* layout = dynamic_cast<ChildLayout*>(component.get()))
                return Add(place, layout->Bounds());
            else if (auto* panel = dynamic_cast<const Panel*>(component.get()); panel && panel->IsClipping())
                return Add(place, panel->View());
            else if (auto* widget = dynamic_cast<const Widget*>(component.get());
                     widget && widget->Size() != Vec2(0))
                Add(place, widget->LocalRect());
        AddBelow(object);
    }
    void Add(const Affine& place, const Rect& part) {
        const Rect added = Placed(place, part);
        rect = any ? Rect{glm::min(rect.min, added.min), glm::max(rect.max, added.max)} : added;
        any = true;
    }
};

}  // namespace

void ScrollView::Created() {
    if (!isPlaced_) home_ = Owner().Position();
    Owner().Add<ListBackground>();
}

void ScrollView::Started() {
    if (!isPlaced_) ResetPosition();
}

Rect ScrollView::View() const {
    const Vec2 scale = glm::max(glm::abs(Vec2(Owner().Scale())), Vec2(1e-6f));
    // The object moves and the window does not, so in the object's pixels the window moves the
    // other way: scrolled from home by 50 at scale 2, its middle lies at -25.
    return Rect::Around(isPlaced_ ? Vec2(home_ - Owner().Position()) / scale : Vec2(0), ViewSize());
}

void ScrollView::SetViewSize(Vec2 size) {
    const Vec2 growth = size - ViewSize();
    Panel::SetViewSize(size);
    if (growth == Vec2(0) || !isPlaced_) return;
    isResized_ = true;
    const Vec3 place = Owner().Position();
    MoveBy(growth * PivotPoint(contentPivot));
    // MoveBy leaves out an axis that cannot move, so a running spring's target is shifted by the
    // way really made, not by the way asked for.
    target_ += Owner().Position() - place;
}

Rect ScrollView::ContentBounds() const {
    Extent extent{Owner()};
    extent.AddBelow(Owner());
    return extent.any ? extent.rect : View();
}

Vec4 ScrollView::Beyond() const {
    constexpr long SELDOM = 6;  // frames, while all of it moves
    // The frames are subtracted from the present count because the count minus `measuredIn_` would
    // overflow at its first value, the smallest long.
    if (!isMeasured_ && Time::FrameCount() - SELDOM >= measuredIn_) {
        measured_ = ContentBounds();
        measuredIn_ = Time::FrameCount();
        isMeasured_ = true;
    }
    const Rect view = View();
    const Vec2 moves(CanMoveHorizontally(), CanMoveVertically());
    const Vec2 before = (view.min - measured_.min) * moves, behind = (measured_.max - view.max) * moves;
    return glm::max(Vec4(before, behind), 0.0f);
}

const Vec3& ScrollView::ScrollPosition() const {
    return Owner().Position();
}

void ScrollView::Stop() {
    // A list can be filled before it is first seen.
    if (!std::exchange(isPlaced_, true)) home_ = Owner().Position();
    speed_ = dragged_ = Vec2(0);
    strength_ = 0;
}

void ScrollView::SetScrollPosition(const Vec3& position) {
    Stop();
    Owner().SetPosition(position);
}

void ScrollView::SpringTo(const Vec3& position, float strength) {
    Stop();
    target_ = position;
    strength_ = strength;
}

void ScrollView::ResetPosition() {
    SetScrollPosition(home_);
    const Rect content = ContentBounds();
    const Rect view = View();
    const Vec2 point = StartingPoint(content.Size());
    MoveBy((view.Centre() + point * view.Size()) - (content.Centre() + point * content.Size()));
}

Vec2 ScrollView::StartingPoint(Vec2 contentSize) const {
    Vec2 point = PivotPoint(contentPivot);
    for (int i = 0; i < 2; ++i)
        if (centresFew && CanMove(i) && contentSize[i] <= View().Size()[i]) point[i] = 0;
    return point;
}

// How the content has to move so that it leaves no gap that it could fill.
Vec2 ScrollView::Gap() const {
    const Rect content = ContentBounds(), view = View();
    const Vec2 point = StartingPoint(content.Size());
    // Positive means to the right or up. A window from -100 to 100 over content from -80 to 220
    // gives -100 + 80 = -20.
    Vec2 gap(0);
    for (int i = 0; i < 2; ++i)
        if (!CanMove(i))
            continue;
        else if (content.Size()[i] <= view.Size()[i])
            gap[i] = view.Centre()[i] - content.Centre()[i] + point[i] * (view.Size()[i] - content.Size()[i]);
        else if (content.min[i] > view.min[i])
            gap[i] = view.min[i] - content.min[i];
        else if (content.max[i] < view.max[i])
            gap[i] = view.max[i] - content.max[i];
    return gap;
}

void ScrollView::MoveBy(Vec2 way) {
    if (!CanMoveHorizontally()) way.x = 0;
    if (!CanMoveVertically()) way.y = 0;
    Owner().SetPosition(Owner().Position() + Vec3(way, 0) * Owner().Scale());
}

void ScrollView::RestrictWithinBounds(bool instant) {
    const Vec2 gap = Gap();
    if (instant) {
        Stop();
        MoveBy(gap);
    } else if (glm::length(gap) > NEAR_ENOUGH) {
        SpringTo(Owner().Position() + Vec3(gap, 0) * Owner().Scale(), BACK);
    }
}

void ScrollView::SetCanDrag(bool canDrag) {
    // Before the flag changes, since Press does nothing once dragging is off.
    if (!canDrag) Press(false);
    this->canDrag = canDrag;
}

// Let go with no way or speed left, the list looks for a gap at once, for Frame would return early
// and not do it.
void ScrollView::Press(bool down) {
    if (!canDrag || isHeld_ == down) return;
    isHeld_ = down;
    if (down)
        Stop();
    else if (speed_ == Vec2(0) && dragged_ == Vec2(0))
        RestrictWithinBounds(false);
}

void ScrollView::Drag(Vec2 way) {
    if (!canDrag) return;
    const Vec2 gap = Gap();
    // The gap points the way back, so an opposite sign means pulling further out: with a gap of
    // 30, a way of -10 becomes -4, while a way of 10 is followed in full.
    for (int i = 0; i < 2; ++i)
        if (gap[i] * way[i] < 0) way[i] *= BEYOND;
    dragged_ += way;
    MoveBy(way);
}

void ScrollView::Frame() {
    const float seconds = Time::UnscaledDelta();
    if (seconds <= 0) return;
    if (isHeld_) {
        // The exponent keeps the blend alike at different frame rates; at 60 frames in a second,
        // the newest speed counts for about 0.49.
        speed_ = glm::mix(speed_, dragged_ / seconds, 1 - std::exp(-seconds * MEMORY));
        dragged_ = Vec2(0);
        return;
    }
    if (strength_ > 0) {
        const Vec3 now = glm::mix(Owner().Position(), target_, 1 - std::exp(-strength_ * seconds));
        const bool isThere = glm::distance(now, target_) < NEAR_ENOUGH;
        Owner().SetPosition(isThere ? target_ : now);
        if (!isThere) return;
        // Ended before the event, so that a listener can start the next movement without having it
        // wiped out.
        Stop();
        stopped();
        return;
    }
    // A drag that begins and ends between two frames leaves a way but no speed, and still has to
    // reach the look for a gap below.
    if (speed_ == Vec2(0) && dragged_ == Vec2(0)) return;
    dragged_ = Vec2(0);
    MoveBy(speed_ * seconds);
    speed_ *= std::exp(-FRICTION * seconds);
    if (glm::length(Gap()) > NEAR_ENOUGH) return RestrictWithinBounds(false);
    if (glm::length(speed_) > SLOWEST) return;
    Stop();
    stopped();
}

// A larger window can show a gap, but a list may first arrange its cells for it.
void ScrollView::AfterFrame() {
    if (std::exchange(isResized_, false) && strength_ == 0 && !isHeld_) MoveBy(Gap());
}

void DragScroll::SetScrollView(ScrollView* view) {
    scrollView = view;
}

ScrollView* DragScroll::GetScrollView() const {
    return scrollView ? scrollView.get() : Owner().GetAbove<ScrollView>();
}
