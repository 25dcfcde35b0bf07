/*
 * Unfolds an object by playing its tween while the list makes room for it. Open remembers where
 * the list stood, brings the cell into view and stops dragging; Close undoes this and plays the
 * tween backwards. Frame lays the cells out again whenever the scale has changed, and switches the
 * object off once the way back is done. Fold skips the tween and leaves the list where it is.
 */
#include "ui/pieces/list/unfolding.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/tween/component_tween.h"

COMPONENT(Unfolding)

namespace {
constexpr float LIST_SPRING = 12;
}

// In a view of 0 to 100, a cell at 80 to 130 moves by -30 and one at -20 to 30 by 20. One at 10 to
// 150 is too long and moves by -50, so that its end is seen and its start is not.
float WayIntoView(float from, float to, float viewFrom, float viewTo) {
    if (to > viewTo || to - from > viewTo - viewFrom) return viewTo - to;
    return std::max(viewFrom - from, 0.0f);
}

ComponentTween* Unfolding::Move() const {
    return Owner().Get<ComponentTween>();
}

ScrollView* Unfolding::List() const {
    return Owner().GetAbove<ScrollView>();
}

ChildLayout* Unfolding::Cells() const {
    return Owner().Parent() ? Owner().Parent()->GetAbove<ChildLayout>() : nullptr;
}

void Unfolding::Open() {
    // A second Open must not get past here, or earlier_ would be overwritten with the place the
    // list was moved to.
    if (std::exchange(isOpen_, true)) return;
    Touch::PauseAfterClick();
    Owner().SetActive(true);
    ScrollView* list = List();
    if (list) {
        // Taken before Reveal, which sets the list moving.
        earlier_ = list->ScrollPosition();
        Reveal(*list);
        list->SetCanDrag(false);
    }
    if (ComponentTween* move = Move()) move->PlayForward();
}

// Measures the cell as it will be, since the list has no room for it yet.
void Unfolding::Reveal(ScrollView& list) const {
    ChildLayout* cells = Cells();
    ComponentTween* move = Move();
    if (!cells || !move) return;
    // Put back after measuring, so that the tween starts from where it was and not from its end.
    const float progress = move->Progress();
    move->SetProgress(1);
    // Climbs to the child directly below the layout. Cells looks upwards from the same object, so
    // the climb meets its owner.
    const Object* cell = &Owner();
    while (cell->Parent() != &cells->Owner()) cell = cell->Parent();
    BringIntoView(list, *cell);
    move->SetProgress(progress);
}

void BringIntoView(ScrollView& list, const Object& cell, float around) {
    // Around its place; it may still be growing into its full size.
    const Vec2 place(glm::inverse(list.Owner().WorldMatrix()) * Vec4(cell.WorldPosition(), 1));
    Rect room = WidgetBounds(cell);
    room = {room.min + place - around, room.max + place + around};
    const Rect view = list.View();
    // Heights grow upwards but lists are read downwards, so the vertical way is reckoned with
    // signs turned and turned back. A cell at -130 to -80 in a view of -100 to 0 moves up by 30.
    const Vec2 way(
        list.CanMoveHorizontally() ? WayIntoView(room.min.x, room.max.x, view.min.x, view.max.x) : 0,
        list.CanMoveVertically() ? -WayIntoView(-room.max.y, -room.min.y, -view.max.y, -view.min.y) : 0);
    list.SpringTo(list.ScrollPosition() + Vec3(way, 0) * list.Owner().Scale(), LIST_SPRING);
}

void Unfolding::Close() {
    if (!std::exchange(isOpen_, false)) return;
    Touch::PauseAfterClick();
    if (ScrollView* list = List()) {
        list->SetCanDrag(true);
        list->SpringTo(earlier_, LIST_SPRING);
    }
    if (ComponentTween* move = Move()) move->PlayReverse();
}

void Unfolding::Fold() {
    if (std::exchange(isOpen_, false))
        if (ScrollView* list = List()) list->SetCanDrag(true);
    if (ComponentTween* move = Move()) {
        move->Stop();
        move->SetProgress(0);
    }
    Owner().SetActive(false);
    // With the size forgotten, the next Frame after opening sees a difference and lays the cells
    // out anew.
    size_ = Vec3(0);
}

void Unfolding::Frame() {
    const ComponentTween* move = Move();
    const bool isFolded = !isOpen_ && (!move || !move->IsPlaying());
    if (!isFolded && size_ == Owner().Scale()) return;
    size_ = Owner().Scale();
    // Comes before Reposition, so that the cells are laid out without it.
    if (isFolded) Owner().SetActive(false);
    if (ChildLayout* cells = Cells()) cells->Reposition();
    // Where it goes back to may lie beyond what is left of the list.
    if (ScrollView* list = isFolded ? List() : nullptr) list->RestrictWithinBounds(false);
}
