/*
 * Turns the widgets below a panel into a draw list and sets its depth, clip and alpha on screen.
 * Settle gathers widgets into groups, looks which cells of long lists are in sight, sorts, refills
 * the list and places it; the earlier steps run only when something asks for them, and mark the
 * later ones, while the last runs each time. Panels within panels take depth, clip, fade and alpha
 * from the nearest panel above. Order has to number the panels before their lists are placed.
 */
#include "engine/toolkit/panel_content.h"

#include <algorithm>

#include "engine/time/clock.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/panel.h"

namespace {

// Shorter lists are shown whole.
constexpr size_t LONG_LIST = 24;

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.max.x && b.min.x < a.max.x && a.min.y < b.max.y && b.min.y < a.max.y;
}

bool Covers(const Rect& outer, const Rect& inner) {
    return outer.Contains(inner.min) && outer.Contains(inner.max);
}

}  // namespace

Affine LocalPlace(const Object& object) {
    const Vec3& scale = object.Scale();
    Affine place{{scale.x, 0}, {0, scale.y}, object.Position()};
    if (const Quat& turn = object.Rotation(); turn != Quat(1, 0, 0, 0)) {
        place.x = turn * Vec3(scale.x, 0, 0);
        place.y = turn * Vec3(0, scale.y, 0);
    }
    return place;
}

Affine Joined(const Affine& outer, const Affine& inner) {
    auto turned = [&outer](Vec2 way) { return outer.x * way.x + outer.y * way.y; };
    return {turned(inner.x), turned(inner.y), outer(inner.origin)};
}

Affine PlaceBelow(const Object& object, const Object& top) {
    Affine place;
    for (const Object* each = &object; each && each != &top; each = each->Parent())
        place = Joined(LocalPlace(*each), place);
    return place;
}

Rect Placed(const Affine& place, const Rect& part) {
    // A negative scale swaps the corners, so they are sorted again: 0 to 10 at scale -1 becomes
    // -10 to 0, not 0 to -10.
    const Vec2 a = place(part.min), b = place(part.max);
    return {glm::min(a, b), glm::max(a, b)};
}

Rect PlaceOnScreen(const Widget& widget) {
    return Placed(Affine::Of(widget.Owner().WorldMatrix()), widget.LocalRect());
}

Vec2 PointOn(const Object& object, Vec2 point) {
    return Vec2(glm::inverse(object.WorldMatrix()) * Vec4(point, 0, 1));
}

void WidgetGroup::Add(Widget& widget, float above) {
    Drop(widget);
    widget.group_ = this;
    widget.place_ = static_cast<uint32_t>(widgets.size());
    widget.alphaAbove_ = above;
    widgets.push_back(&widget);
}

void WidgetGroup::Drop(Widget& widget) {
    // The slot is emptied, not erased, because the other widgets remember their index in the
    // vector; whoever walks it has to skip null.
    if (widget.group_) widget.group_->widgets[widget.place_] = nullptr;
    widget.group_ = nullptr;
}

void WidgetGroup::Clear() {
    for (Widget* widget : widgets)
        if (widget) widget->group_ = nullptr;
    widgets.clear();
}

void WidgetGroup::MarkStale() {
    stale = true;
    // Without this, Settle would look at the cells only after the view has left the area it looked
    // at last.
    content.someStale_ = true;
}

uint32_t PanelContent::alphaVersion = 0;

PanelContent::PanelContent(const Panel& panel) : panel_(panel), own_(*this, panel.Owner()) {}

PanelContent::~PanelContent() = default;

// Finds the nearest cell around the object, or else the panel's own group. The key is a bare
// address, which a new object can get from a dead one; comparing `top` tells them apart.
WidgetGroup& PanelContent::GroupOf(const Object& object) {
    if (!cells_.empty())
        for (const Object* each = &object; each && each != &panel_.Owner(); each = each->Parent())
            if (auto found = cells_.find(each); found != cells_.end() && found->second->top == each)
                return *found->second;
    return own_;
}

void PanelContent::Forget() {
    own_.Clear();
    own_.MarkStale();
    for (auto& [object, cell] : cells_) {
        cell->Clear();
        cell->stale = true;
    }
}

void PanelContent::GatherOwn() {
    own_.Clear();
    cellLists_.clear();
    // Cells not met again by Gather are dropped below. Those that are met keep their widgets, so a
    // change in the panel's own part does not gather every cell anew.
    for (auto& [object, cell] : cells_) cell->listed = false;
    Gather(own_, panel_.Owner(), 1);
    std::erase_if(cells_, [](const auto& cell) { return !cell.second->listed; });
    own_.stale = false;
    sort_ = true;
    FindAbove();
}

void PanelContent::FindAbove() {
    alphaVersion_ = alphaVersion;
    alphaAbove_ = 1;
    above_ = nullptr;
    for (const Object* object = panel_.Owner().Parent(); object && !above_; object = object->Parent()) {
        if (auto* widget = object->Get<Widget>()) alphaAbove_ *= widget->Alpha();
        above_ = object->Get<Panel>();
    }
}

// Widgets get the alpha of what lies above their object, without their own, since Fill multiplies
// it by the alpha of their colour; the children get the product. Objects with a panel of their own
// are left out, with all below. In a clipping panel, a layout with 25 children or more has them
// gathered as cells, but not inside another cell, for that group is not `own_`.
void PanelContent::Gather(WidgetGroup& group, const Object& object, float alpha) {
    const float above = alpha;
    const ChildLayout* layout = nullptr;
    for (const auto& component : object.Components()) {
        if (auto* widget = dynamic_cast<Widget*>(component.get())) {
            if (!widget->IsRunning()) continue;
            group.Add(*widget, above);
            alpha *= widget->Alpha();
        } else if (!layout && &group == &own_ && panel_.IsClipping() && object.ChildCount() > LONG_LIST) {
            layout = dynamic_cast<const ChildLayout*>(component.get());
        }
    }
    if (layout) return GatherCells(object, *layout, alpha);
    for (size_t i = 0; i < object.ChildCount(); ++i)
        if (const Object& child = object.Child(i); child.IsShown() && !child.Get<Panel>())
            Gather(group, child, alpha);
}

void PanelContent::GatherCells(const Object& object, const ChildLayout& layout, float alpha) {
    // Remembers how many own widgets came before this list, so that SortEntries can put the cells
    // between them in tree order: at 3, own widgets 0 to 2, then the cells, then the rest.
    CellList list{own_.widgets.size(), {}};
    const Affine place = PlaceBelow(object, panel_.Owner());
    const Vec2 reach = layout.LargestCell();
    for (size_t i = 0; i < object.ChildCount(); ++i) {
        const Object& child = object.Child(i);
        if (!child.IsShown() || child.Get<Panel>()) continue;
        std::unique_ptr<WidgetGroup>& cell = cells_[&child];
        if (!cell || cell->top != &child) cell = std::make_unique<WidgetGroup>(*this, child);
        cell->listed = true;
        if (cell->alphaAbove != alpha) cell->stale = true;
        cell->alphaAbove = alpha;
        const Vec2 centre = child.Position();
        cell->box = Placed(place, {centre - reach, centre + reach});
        list.cells.push_back(cell.get());
    }
    cellLists_.push_back(std::move(list));
}

// A view 400 high is looked up as 600, so it can move by 100 either way before Settle looks again.
// A stale cell out of sight stays stale and costs no gathering until it comes into sight.
void PanelContent::LookForCells(const Rect& view) {
    // A little more than what is in sight, so that scrolling rarely needs another look.
    seen_ = Rect::Around(view.Centre(), view.Size() * 1.5f);
    for (CellList& list : cellLists_)
        for (WidgetGroup* cell : list.cells) {
            bool inView = Overlap(cell->box, seen_);
            if (inView != cell->inView) sort_ = true;
            cell->inView = inView;
            if (!inView || !cell->stale) continue;
            cell->Clear();
            if (const Object* top = cell->top.get(); top && top->IsShown())
                Gather(*cell, *top, cell->alphaAbove);
            cell->stale = false;
            sort_ = true;
        }
}

void PanelContent::SortEntries() {
    entries_.clear();
    auto add = [this](const std::vector<Widget*>& widgets, size_t first, size_t end) {
        for (size_t i = first; i < end; ++i)
            if (Widget* widget = widgets[i])
                entries_.push_back({widget->Depth(), entries_.size(), widget, &widget->Owner(), 0, {}});
    };
    size_t done = 0;
    for (const CellList& list : cellLists_) {
        add(own_.widgets, done, list.place);
        done = list.place;
        for (const WidgetGroup* cell : list.cells)
            if (cell->inView) add(cell->widgets, 0, cell->widgets.size());
    }
    add(own_.widgets, done, own_.widgets.size());
    // A stable sort would ask for memory.
    std::ranges::sort(entries_, {}, [](const Entry& entry) { return std::pair(entry.depth, entry.number); });
    sort_ = false;
    refill_ = true;
}

bool PanelContent::HasMoved() {
    bool moved = false;
    // No early return: each entry has to get its new place. Places are relative to the panel, so
    // moving the panel with all below it changes none, and the list need not be filled again for
    // it.
    for (Entry& entry : entries_) {
        uint32_t version = entry.object->PlaceVersion();
        if (version == entry.placeVersion) continue;
        entry.placeVersion = version;
        Affine place = PlaceBelow(*entry.object, panel_.Owner());
        if (place == entry.place) continue;
        entry.place = place;
        moved = true;
    }
    return moved;
}

void PanelContent::Fill() {
    list_->Clear();
    for (const Entry& entry : entries_) {
        Color color = entry.widget->GetColor();
        color.a *= entry.widget->alphaAbove_;
        if (color.a <= 0) continue;
        list_->SetPen(entry.place);
        entry.widget->Draw(*list_, color);
    }
    refill_ = false;
}

void PanelContent::Settle() {
    if (own_.stale) GatherOwn();
    if (!cellLists_.empty()) {
        const Rect view = panel_.View();
        if (someStale_ || !Covers(seen_, view)) LookForCells(view);
    }
    someStale_ = false;
    if (sort_) SortEntries();
    // HasMoved has to come first. Behind a true `refill_` it would be skipped, and Fill would draw
    // new entries without their place.
    if (HasMoved() || refill_ || !list_->IsFresh()) {
        Fill();
        panel_.ContentChanged();
    }
    PlaceList();
}

void PanelContent::PlaceList() {
    if (alphaVersion_ != alphaVersion) FindAbove();
    list_->SetShown(!entries_.empty());
    // Even places are for the lists, odd ones for the figures: at equal depth, panel 3 gets 6 and
    // 7 and so lies whole below panel 4 at 8.
    PutOnScreen(*list_, 2 * place_);
    list_->SetMatrix(panel_.Owner().WorldMatrix());
    // Figures are hidden at each placing and show only if RenewFigures is called afterwards.
    if (figures_) figures_->SetShown(false);
}

void PanelContent::PutOnScreen(DrawList& list, int place) {
    const float alpha = ShownAlpha();
    if (alpha <= 0) list.SetShown(false);
    if (!list.IsShown()) return;
    list.SetAlpha(alpha);
    list.SetDepth(shownDepth_, place);
    list.SetLayer(panel_.Owner().Layer());
    list.SetInWorld(panel_.IsInWorld());
    list.SetClip(Clip());
    list.SetFade(Fade());
}

Mesh& PanelContent::RenewFigures() {
    if (!figures_) {
        figures_ = std::make_unique<DrawList>();
        figures_->SetMatrix(Mat4(1));
    }
    figures_->Clear();
    figures_->SetShown(true);
    PutOnScreen(*figures_, 2 * place_ + 1);
    return figures_->Contents();
}

PanelContent::Painter& PanelContent::FigurePainter() {
    static Painter painter;
    return painter;
}

// A second call in the same frame finds all hidden and leaves the notes of the first as they are,
// so TakeLastSeen still works after an earlier Leave.
void PanelContent::Leave() {
    const bool showedList = list_->IsShown() && !list_->IsEmpty();
    const bool showedFigures = figures_ && figures_->IsShown();
    if (showedList || showedFigures) {
        leftIn_ = Time::FrameCount();
        showedList_ = showedList;
        showedFigures_ = showedFigures;
    }
    list_->SetShown(false);
    if (figures_) figures_->SetShown(false);
}

std::vector<std::unique_ptr<DrawList>> PanelContent::TakeLastSeen() {
    std::vector<std::unique_ptr<DrawList>> seen;
    Leave();
    if (leftIn_ != Time::FrameCount()) return seen;
    // Keeps a second call in this frame from giving away lists that are already gone.
    leftIn_ = -1;
    if (showedList_) seen.push_back(std::exchange(list_, std::make_unique<DrawList>()));
    if (showedFigures_) seen.push_back(std::move(figures_));
    list_->SetShown(false);
    return seen;
}

// The panel above is worked out first. A panel does not show lower than the one that holds it: own
// depth 2 within 5 gives 5 and follows it one level further; own depth 7 stays 7 and starts anew
// at level 0.
void PanelContent::FindDepth() {
    FindAbove();
    PanelContent* above = above_ ? &above_->Content() : nullptr;
    if (above) above->FindDepth();
    shownDepth_ = above ? std::max(panel_.Depth(), above->shownDepth_) : panel_.Depth();
    follows_ = above && above->shownDepth_ == shownDepth_ ? above : nullptr;
    level_ = follows_ ? follows_->level_ + 1 : 0;
}

bool PanelContent::LiesBelow(const PanelContent& other) const {
    if (shownDepth_ != other.shownDepth_) return shownDepth_ < other.shownDepth_;
    // At equal depth, the deeper one climbs to the other's level, then both climb until they
    // follow the same panel or none. There the two are siblings, and their own depths and then
    // their numbers decide for all that follow them.
    const PanelContent *a = this, *b = &other;
    while (a->level_ > b->level_) a = a->follows_;
    while (b->level_ > a->level_) b = b->follows_;
    if (a == b) return level_ < other.level_;  // one holds the other
    for (; a->follows_ != b->follows_; b = b->follows_) a = a->follows_;
    return std::pair(a->panel_.Depth(), a->panel_.Number()) <
           std::pair(b->panel_.Depth(), b->panel_.Number());
}

void PanelContent::Order(std::vector<Panel*>& panels) {
    for (const Panel* panel : panels) panel->Content().FindDepth();
    std::sort(panels.begin(), panels.end(),
              [](const Panel* a, const Panel* b) { return a->Content().LiesBelow(b->Content()); });
    int place = 0;
    for (const Panel* panel : panels) panel->Content().place_ = place++;
}

std::optional<Rect> PanelContent::Clip() const {
    std::optional<Rect> clip = above_ ? above_->Content().Clip() : std::nullopt;
    if (!panel_.IsClipping()) return clip;
    return clip ? clip->Within(panel_.WorldView()) : panel_.WorldView();
}

// Where a list goes on, no hard edge cuts through its texts and pictures.
SoftEdges PanelContent::Fade() const {
    if (panel_.IsClipping())
        if (const Vec4 width = glm::min(panel_.Beyond(), Panel::SOFT); width != Vec4(0)) {
            const Rect place = panel_.WorldView();
            // Widths come in the panel's pixels, the place in world units: a view of 200 pixels
            // that is 2 wide makes 30 pixels into 0.3.
            const Vec2 scale = place.Size() / panel_.ViewSize();
            return {place, width * Vec4(scale, scale)};
        }
    return above_ ? above_->Content().Fade() : SoftEdges();
}

float PanelContent::ShownAlpha() const {
    return panel_.Alpha() * alphaAbove_ * (above_ ? above_->Content().ShownAlpha() : 1);
}
