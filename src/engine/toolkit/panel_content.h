#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/draw/draw_list.h"
#include "engine/scene/object.h"

class ChildLayout;
class Panel;
class PanelContent;
class Widget;

// The shown widgets below one object, in tree order: all of a panel, or those of one cell of a long list.
class WidgetGroup {
public:
    WidgetGroup(PanelContent& content, const Object& top) : content(content), top(&top) {}
    ~WidgetGroup() { Clear(); }

    void Add(Widget& widget, float alphaAbove);
    void Clear();
    static void Drop(Widget& widget);
    // What is in it must be gathered anew.
    void MarkStale();

    PanelContent& content;
    Ref<const Object> top;
    std::vector<Widget*> widgets;  // null where one has left
    bool stale = true;
    bool inView = true;
    bool listed = true;
    float alphaAbove = 1;
    Rect box;  // of a cell, in the panel
};

// What a panel shows, kept between frames. Nothing is done for a panel in which nothing changed, and
// cells of a long list that lie outside a clipping panel are not even looked at.
class PanelContent {
public:
    explicit PanelContent(const Panel& panel);
    ~PanelContent();

    // The group that an object below the panel belongs to.
    WidgetGroup& GroupOf(const Object& object);
    bool HasCells(const WidgetGroup& group) const { return &group == &own_ && !cells_.empty(); }
    // Objects have moved within the tree: everything is gathered anew.
    void Forget();
    void MarkStale() { own_.MarkStale(); }
    void Refill() { refill_ = true; }
    // Grows when a widget that has others below it changes its alpha.
    static uint32_t alphaVersion;

    // Once per frame, after everything has found its place.
    void Settle();
    void Leave();
    // What it showed in the last frame, when it has been hidden since. It begins anew itself.
    std::vector<std::unique_ptr<DrawList>> TakeLastSeen();

    // What panels above let through of the screen, and of the alpha.
    std::optional<Rect> Clip() const;
    SoftEdges Fade() const;
    float ShownAlpha() const;
    // Where it lies: panels of a higher depth on top, of equal ones that with the higher place. The panels
    // inside another follow it.
    int ShownDepth() const { return shownDepth_; }
    int Place() const { return place_; }
    static void Order(std::vector<Panel*>& panels);

    // Figures, particles and the like that stand below a panel are shown by it, right above its widgets. The
    // painter, which the stage fills in, paints them anew in every frame, in places of the world.
    Mesh& RenewFigures();
    using Painter = std::function<void()>;
    static Painter& FigurePainter();

private:
    friend class WidgetGroup;
    struct Entry {
        int depth;
        size_t number;  // in tree order
        Widget* widget;
        const Object* object;
        uint32_t placeVersion;
        Affine place;
    };
    struct CellList {
        size_t place;  // how many of the panel's own widgets come before it
        std::vector<WidgetGroup*> cells;
    };

    void GatherOwn();
    void Gather(WidgetGroup& group, const Object& object, float alpha);
    void GatherCells(const Object& object, const ChildLayout& layout, float alpha);
    void LookForCells(const Rect& view);
    void SortEntries();
    bool HasMoved();
    void Fill();
    void PlaceList();
    void PutOnScreen(DrawList& list, int place);
    void FindDepth();
    bool LiesBelow(const PanelContent& other) const;
    void FindAbove();

    const Panel& panel_;
    std::unique_ptr<DrawList> list_ = std::make_unique<DrawList>();
    std::unique_ptr<DrawList> figures_;
    long leftIn_ = -1;  // the frame in which it was hidden, and what was to be seen until then
    bool showedList_ = false;
    bool showedFigures_ = false;
    WidgetGroup own_;
    std::unordered_map<const Object*, std::unique_ptr<WidgetGroup>> cells_;
    std::vector<CellList> cellLists_;
    std::vector<Entry> entries_;
    Rect seen_;  // the part in which cells were looked for
    bool someStale_ = true;
    bool sort_ = true;
    bool refill_ = true;
    int shownDepth_ = 0;
    int place_ = 0;
    const PanelContent* follows_ = nullptr;  // the one above it, where both have the same depth
    int level_ = 0;                          // how many it follows
    uint32_t alphaVersion_ = 0;
    Ref<Panel> above_;
    float alphaAbove_ = 1;  // of the widgets between this panel and the one above
};

// Where an object stands on its parent's plane; and what stands in `inner`, which itself stands in `outer`.
Affine LocalPlace(const Object& object);
Affine Joined(const Affine& outer, const Affine& inner);
// Where `object` stands on the plane of `top`, which is above it or the same.
Affine PlaceBelow(const Object& object, const Object& top);
// The upright rectangle between the corners of `part` where `place` puts them.
Rect Placed(const Affine& place, const Rect& part);
// Where a widget is seen, in world units.
Rect PlaceOnScreen(const Widget& widget);
// A point of the screen (world units) in the pixels of an object.
Vec2 PointOn(const Object& object, Vec2 point);
