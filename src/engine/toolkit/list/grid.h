#pragma once

#include <functional>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/toolkit/widget/pivot.h"
#include "engine/toolkit/widget/sized.h"

// Lays out the children of its object; hidden and dying ones take no room.
class ChildLayout : public Sized {
public:
    // May be asked for after every added cell: it only marks the layout. It is done once, at the end of
    // the frame or when somebody needs it earlier (Settle, or a scroll view's geometry).
    void Reposition();
    void Settle();

    // Sorts the shown children each time they are laid out; empty: they stand in their own order.
    using Order = std::function<void(std::vector<Object*>& children)>;
    void SetOrder(Order order);

    // How far the widgets of any child reach from its position, at most.
    virtual Vec2 LargestCell() const = 0;
    // The room that all children take, in the pixels of its object.
    const Rect& Bounds();
    // How many it has laid out.
    size_t Count();

    void Created() override;

protected:
    // Puts the children in their places and answers the room that they take.
    virtual Rect Place(const std::vector<Object*>& children) = 0;

private:
    bool HasOwnSize() const override { return false; }  // it is as large as its cells

    Rect bounds_;
    size_t count_ = 0;
    Order order_;
    bool waiting_ = false;
};

// Equal cells in lines.
class Grid : public ChildLayout {
public:
    enum class Direction { Horizontal, Vertical };  // which way cells follow each other

    void SetCellSize(Vec2 size);
    Vec2 CellSize() const { return {cellWidth, cellHeight}; }
    // Cells in a line (or column); 0: all in one.
    void SetPerLine(int count);
    int PerLine() const { return perLine; }
    void SetFullLines(bool full) { fullLines = full; }
    // Between the lines, for what hangs below each cell.
    void SetRoomBelow(float height);
    Vec2 Step() const { return CellSize() + Vec2(0, below_); }  // from cell to cell
    // The middle of a cell, also of one that is not there yet if lines are full.
    Vec2 PlaceOf(int index) { return CellIn(Bounds(), index, perLine); }

    Vec2 LargestCell() const override { return CellSize(); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    int InLine(int count) const;
    Vec2 CellIn(const Rect& room, int index, int inLine) const;

    Direction direction = Direction::Horizontal;
    float cellWidth = 100;
    float cellHeight = 100;
    int perLine = 0;
    bool fullLines = false;        // a few cells stand where they would with many, not in the middle
    bool evenLines = false;        // all lines have alike many, instead of one with the rest
    Pivot pivot = Pivot::TopLeft;  // of the whole grid, on its object's position
    float below_ = 0;

public:
    FIELD_MARKS({.field = "cellWidth", .least = 1}, {.field = "cellHeight", .least = 1},
                {.field = "perLine", .least = 0})
    FIELDS(Grid, direction, cellWidth, cellHeight, perLine, fullLines, evenLines, pivot)
};

ENUM_NAMES(Grid::Direction, Horizontal, Vertical)

// Children of different sizes: each takes the room of the widgets in it.
class Table : public ChildLayout {
public:
    Vec2 Gap() const { return {gapX, gapY}; }
    Vec2 LargestCell() const override { return largest_; }

protected:
    Rect Place(const std::vector<Object*>& children) override;

    int columns = 1;  // 0: all in one line
    float gapX = 0;
    bool centred = false;  // narrower ones stand in the middle of their column, not at its left edge

private:
    Vec2 largest_{0};
    float gapY = 0;
    bool middle = false;  // lower ones stand in the middle of their line, not at its upper edge
    Pivot pivot = Pivot::TopLeft;

public:
    FIELDS(Table, columns, gapX, gapY, middle, centred, pivot)
};
