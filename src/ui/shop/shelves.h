#pragma once

#include "engine/layout/template.h"
#include "engine/toolkit/list/grid.h"

class Widget;

// The places of a shop's tiles, from one edge of the list to the other: in as few lines as have room for all,
// with alike many in each.
class Shelves : public ChildLayout {
public:
    Vec2 LargestCell() const override { return cell_; }
    int InLine() const { return inLine_; }
    int Lines() const { return lines_; }
    // The middle of a place, also of one where nothing stands.
    Vec2 PlaceOf(int index) const;

    void Shown() override { Reposition(); }
    void Resized() override { Reposition(); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    float narrowest = 188;  // a place
    float height = 257;     // from board to board
    Vec2 cell_{0};
    int inLine_ = 0, lines_ = 0;

    FIELDS(Shelves, narrowest, height)
};

// The boards below the goods, and empty ones that share the room below them. Whoever lives in the shop sits
// on the first free place, and keeps some things on the first empty board. They take no room themselves;
// their object stands where that of the Shelves stands.
class ShelfBoards : public ChildLayout {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;
    Vec2 LargestCell() const override;

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    Shelves* Goods() const;
    int Boards() const;

    TemplateRef board;
    float least = 134;  // that an empty one needs, with what could stand on it
    Ref<Object> _Guest;
    Ref<Widget> _Household;
    std::vector<Ref<Widget>> boards_;

    FIELDS(ShelfBoards, board, least, _Guest, _Household)
};

// Goods on a counter, each of which brings its piece of it. One or two stand side by side at the left, beside
// whoever sells them; more of them stand before him, in as few and as low lines as leave each wide enough.
class CounterGoods : public ChildLayout {
public:
    Vec2 LargestCell() const override { return largest_; }

    void Shown() override { Reposition(); }
    void Resized() override { Reposition(); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    float narrowest = 110;           // one of them
    float lowest = 126, high = 166;  // a line,
    float highest = 250;             // or one thing alone
    float board = 52;                // its piece of the counter
    float alone = 166, pair = 244;   // the width that one takes, or two,
    float aside = 18;                // and how far one stands from the wall
    float besidePair = 206;          // how wide who sells two of them is
    float face = 130;                // above many, what stays free of them if there is room
    float words = 34;                // below them, where each has a name
    Vec2 largest_{0};

    FIELDS(CounterGoods, narrowest, lowest, high, highest, board, alone, pair, aside, besidePair, face, words)
};
