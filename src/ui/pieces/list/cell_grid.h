#pragma once

#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

class ChildLayout;
class ListState;
class ScrollView;
class Widget;

// A cell that can be emptied, so that a spare one remembers nothing of what it showed.
class GridCell {
public:
    virtual void Empty() = 0;
    // Before it shows something else at once, which need not say what it is not.
    virtual void Reuse() { Empty(); }
    // Of what it shows, in the player's language; for a list that writes it below its cells (RestOfList).
    virtual std::string Name() const { return {}; }

protected:
    ~GridCell() = default;
};

// A list or grid that makes its own cells. A screen says how many there are and writes one at a time:
//
//     <Use layout="CellList" field="_Items" cell="ThingCell" empty="아직 아무것도 없어요."/>
//
//     _Items->chosen.Add({this, &Bag::ChooseItem});                  // void ChooseItem(int index); once
//     _Items->Fill<CardCell>(items.size(), {this, &Bag::ShowItem});  // void ShowItem(CardCell&, int index)
//
// Cells are kept: the one at a place is the grid's child of that number's name, and those that are not needed
// are emptied and hidden. Which cell stands where on the screen is the grid's own matter (SortPanel).
class CellGrid : public Component {
public:
    Event<int> chosen;    // a cell was touched
    Event<Object&> made;  // a new cell, for further listeners; each cell is told once
    Event<> begins;       // a new list, before it is seen from its start
    Event<> changed;      // its cells are others now, or show something else

    // A new list, from its start; the cells in sight appear one after the other.
    template <class Cell>
    void Fill(size_t count, Callback<void(Cell&, int)> write) {
        Fill(count, [write = std::move(write)](Object& cell, int index) {
            if (auto* found = cell.GetBelow<Cell>(true)) write(*found, index);
        });
    }
    void Fill(size_t count, Callback<void(Object&, int)> write);
    // The same list where it stands, after something in it has changed.
    void Refresh(size_t count);
    void Refresh() { Refresh(count_); }

    // For lists that grow one by one: no cells; a further one; and the whole shown as a new list.
    void Clear();
    Object* Add();
    template <class Cell>
    Cell* Add() {
        const Object* added = Add();
        return added ? added->GetBelow<Cell>(true) : nullptr;
    }
    void ShowFromStart();
    // Takes away the cells that are no longer needed. Done by itself at the end of the frame.
    void Tidy();

    // Instead of cells, until the next Fill: paw prints, or a lock with the reason.
    void ShowLoading();
    void ShowLocked(const std::string& reason);
    // A filter has hidden or shown cells; where it hides all, the list says so.
    void SetFiltered(bool isFiltered);

    size_t Count() const { return count_; }
    // The cell at a place, without its wrapper; null past the end.
    Object* Cell(int index) const;
    // What it says it shows; empty past the end.
    std::string NameOf(int index) const;
    ChildLayout* Layout() const { return _Grid.get(); }
    ScrollView* View() const { return _View.get(); }
    bool IsCentred() const { return centred; }
    // Draws the cells larger, in as many columns as have room then.
    void Enlarge(float scale);
    float Scale() const { return scale_; }
    // Above the first line, for the seal of a cell that is not drawn larger.
    float RoomForSeals() const { return seals_; }
    ListState* State() const { return _State.get(); }

    void Created() override;
    void Shown() override {
        Tidy();
        FitColumns();
    }
    void AfterFrame() override;

private:
    struct Place {
        Ref<Object> top;   // the grid's child
        Ref<Object> cell;  // on it or below it
        Vec3 scale{1};
    };
    Place& Make(size_t index);
    void Write(size_t count);
    void Appear();
    static void Appear(const Place& place, float after);
    bool IsInSight(const Object& cell) const;
    void FitColumns();
    void ShowState() const;

    TemplateRef cell;
    TemplateRef wrapper;    // stands around each cell, if there is one
    std::string inside;     // the path of the wrapper's object that the cell stands in
    std::string empty;      // said when there are no cells
    bool centred = false;   // a few cells stand in the middle
    bool twoPages = false;  // of an open book: as many columns on either side of the fold
    bool atOnce = false;    // the cells are all there with the first picture, like the button beside them
    Ref<ChildLayout> _Grid;
    Ref<ScrollView> _View;
    Ref<Widget> _RoomForSeals;
    Ref<ListState> _State;
    std::vector<Place> places_;
    Callback<void(Object&, int)> write_;
    size_t count_ = 0;
    size_t used_ = 0;  // that show something, though perhaps nothing of the present list
    bool isNew_ = false;
    bool isFiltered_ = false;
    bool appears_ = false;  // with the next picture
    float width_ = 0;       // in pixels of the cells
    float scale_ = 1;
    float seals_ = 0;

    FIELDS(CellGrid, cell, wrapper, inside, empty, centred, twoPages, atOnce, OPTIONAL(_Grid),
           OPTIONAL(_View), OPTIONAL(_RoomForSeals), OPTIONAL(_State))
};
