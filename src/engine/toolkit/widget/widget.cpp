/*
 * Keeps widgets in step with the panel that draws them, and measures them. A widget enters the
 * Toolkit when shown; while it is in a group, Changed() asks that group's content to refill, and a
 * change of size also goes through SizeChanged(). Showing or hiding one lets a ChildLayout on its
 * parent place its children again. WidgetBounds walks a subtree and joins the rectangles it meets.
 */
#include "engine/toolkit/widget/widget.h"

#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Widget)

Vec2 PivotPoint(Pivot pivot) {
    static constexpr float L = -0.5f, R = 0.5f, B = -0.5f, T = 0.5f;
    // Indexed by the value of Pivot, so both must keep the same order.
    static constexpr Vec2 POINTS[] = {{0, 0}, {L, T}, {0, T}, {R, T}, {L, 0}, {R, 0}, {L, B}, {0, B}, {R, B}};
    return POINTS[static_cast<int>(pivot)];
}

Widget::~Widget() {
    WidgetGroup::Drop(*this);
}

void Widget::SetSize(Vec2 size) {
    if (size == Vec2(width, height)) return;
    width = size.x;
    height = size.y;
    Changed();
    SizeChanged();
}

void Widget::SetPivot(Pivot pivot) {
    this->pivot = pivot;
    Changed();
}

void Widget::SetColor(const Color& color) {
    if (this->color == color) return;
    // Compared before the colour is overwritten. Only a new alpha concerns the children, so a new
    // tint, or a widget without children, stops after Changed().
    const bool faded = this->color.a != color.a;
    this->color = color;
    Changed();
    if (!faded || Owner().ChildCount() == 0) return;
    ++PanelContent::alphaVersion;
    if (group_) group_->MarkStale();
}

void Widget::SetAlpha(float alpha) {
    SetColor({color.r, color.g, color.b, alpha});
}

float AlphaAt(const Object& object) {
    float alpha = 1;
    for (const Object* each = &object; each; each = each->Parent()) {
        if (auto* widget = each->Get<Widget>()) alpha *= widget->Alpha();
        if (auto* panel = each->Get<Panel>()) alpha *= panel->Alpha();
    }
    return alpha;
}

Rect Widget::LocalRect() const {
    const Vec2 size = Size();
    // The pivot must land on the origin, so the centre moves the other way: TopLeft with 100 x 40
    // puts it at (50, -20).
    return Rect::Around(-PivotPoint(pivot) * size, size);
}

namespace {

// Hidden children take no room: the others close up, or make room.
void LayOutRowOf(const Object& child) {
    const Object* parent = child.Parent();
    if (!parent || !parent->IsShown()) return;
    if (auto* row = parent->Get<ChildLayout>()) row->Reposition();
}

}  // namespace

void Widget::Shown() {
    Toolkit::Current().Enter(*this);
    LayOutRowOf(Owner());
    ComesOrGoes();
}

void Widget::Hidden() {
    // Comes before Drop, while group_ still names the group.
    if (group_) group_->MarkStale();
    WidgetGroup::Drop(*this);
    if (Toolkit* toolkit = Toolkit::Existing()) toolkit->Leave(*this);
    LayOutRowOf(Owner());
    ComesOrGoes();
}

void Widget::Draw(DrawList&, const Color&) {}

void Widget::Changed() {
    // A group out of view causes no refill.
    if (group_ && group_->inView) group_->content.Refill();
}

namespace {

struct Bounds {
    bool hiddenToo;
    bool any = false;
    Rect rect{};

    // `place` is where the object stands on the plane that is measured.
    void Add(const Object& object, const Affine& place) {
        for (const auto& component : object.Components())
            if (auto* widget = dynamic_cast<const Widget*>(component.get()))
                Add(place, widget->LocalRect());
            else if (auto* panel = dynamic_cast<const Panel*>(component.get()); panel && panel->IsClipping())
                return Add(place, panel->View());  // a list takes its own room, not that of its content
        for (size_t i = 0; i < object.ChildCount(); ++i)
            if (const Object& child = object.Child(i); hiddenToo || child.ActiveSelf())
                Add(child, Joined(place, LocalPlace(child)));
    }
    void Add(const Affine& place, const Rect& local) {
        // All four corners are needed, since a turned object can have its extremes at any of them.
        for (Vec2 corner :
             {local.min, local.max, Vec2(local.min.x, local.max.y), Vec2(local.max.x, local.min.y)})
            Add(place(corner));
    }
    void Add(Vec2 point) {
        // The first point replaces the empty rectangle; joining it would always include the
        // origin.
        rect = any ? Rect{glm::min(rect.min, point), glm::max(rect.max, point)} : Rect{point, point};
        any = true;
    }
};

Affine PlaceIn(const Object& object, const Object& space) {
    // With `space` above the object, the places between them are enough; otherwise the way leads
    // through both world matrices.
    for (const Object* above = &object; above; above = above->Parent())
        if (above == &space) return PlaceBelow(object, space);
    return Affine::Of(glm::inverse(space.WorldMatrix()) * object.WorldMatrix());
}

}  // namespace

Rect WidgetBounds(const Object& root, const Object* space, bool hiddenToo) {
    // Layouts settle first, so that the children are measured where they will stand.
    for (ChildLayout* layout : root.GetAllBelow<ChildLayout>(hiddenToo)) layout->Settle();
    Bounds bounds{hiddenToo};
    bounds.Add(root, space ? PlaceIn(root, *space) : Affine());
    return bounds.rect;
}
