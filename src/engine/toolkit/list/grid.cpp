/*
 * Puts the active children of an object in places, as equal cells or as columns and lines of their
 * own sizes, and reports the room they take. Reposition only sets a mark and hands the layout to
 * the toolkit for later; Settle does the work once, and Bounds and Count settle first. Settle
 * filters and sorts the children, then the derived class places them so that its pivot falls on
 * the object's position. All of it is in the object's own pixels, with y growing upward.
 */
#include "engine/toolkit/list/grid.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Grid)
COMPONENT(Table)

namespace {

// Keeps the depth that the child was given.
void Put(Object& child, Vec2 place) {
    child.SetPosition({place, child.Position().z});
}

}  // namespace

void ChildLayout::Created() {
    Reposition();
}

void ChildLayout::Reposition() {
    if (std::exchange(waiting_, true)) return;
    Toolkit::Current().LayOutLater(*this);
}

void ChildLayout::SetOrder(Order order) {
    order_ = std::move(order);
}

void ChildLayout::Settle() {
    // The mark is cleared before the work, so an order function that asks for Bounds or Count gets
    // the previous values and does not start a second layout.
    if (!std::exchange(waiting_, false)) return;
    std::vector<Object*> children = Owner().Children();
    std::erase_if(children, [](const Object* child) { return !child->ActiveSelf(); });
    if (order_) World::Current().Guard("a grid's order", [&] { order_(children); });
    const Rect room = Place(children);
    if (count_ != children.size() || bounds_ != room) SizeChanged();
    count_ = children.size();
    bounds_ = room;
    if (const Panel* panel = Owner().GetAbove<Panel>()) panel->Content().MarkStale();
}

const Rect& ChildLayout::Bounds() {
    Settle();
    return bounds_;
}

size_t ChildLayout::Count() {
    Settle();
    return count_;
}

void Grid::SetCellSize(Vec2 size) {
    cellWidth = size.x;
    cellHeight = size.y;
    Reposition();
}

void Grid::SetPerLine(int count) {
    if (perLine == count) return;
    perLine = count;
    Reposition();
}

void Grid::SetRoomBelow(float height) {
    if (below_ == height) return;
    below_ = height;
    Reposition();
}

// With `evenLines`, 9 cells at 4 in a line need 3 lines and get 3 each, not 4, 4 and 1. The count
// must be above 0, which Place sees to, or there would be a division by 0.
int Grid::InLine(int count) const {
    if (perLine == 0) return count;
    if (fullLines) return perLine;
    if (!evenLines) return std::min(perLine, count);
    const int lines = (count + perLine - 1) / perLine;
    return (count + lines - 1) / lines;
}

Rect Grid::Place(const std::vector<Object*>& children) {
    const int count = static_cast<int>(children.size());
    if (count == 0) return {};
    const int inLine = InLine(count);
    const int lines = (count + inLine - 1) / inLine;
    const bool across = direction == Direction::Horizontal;
    const Vec2 size = Vec2(across ? inLine : lines, across ? lines : inLine) * Step();
    const Rect room = Rect::Around(-PivotPoint(pivot) * size, size);
    for (int i = 0; i < count; ++i) Put(*children[static_cast<size_t>(i)], CellIn(room, i, inLine));
    return room;
}

Vec2 Grid::CellIn(const Rect& room, int index, int inLine) const {
    const int along = index % inLine, lines = index / inLine;
    const bool across = direction == Direction::Horizontal;
    const Vec2 cell = (Vec2(across ? along : lines, across ? lines : along) + 0.5f) * Step();
    // Step includes the room below, so its middle lies half of that too low. With a height of 100
    // and 20 below, the first middle is 60 under the top and is raised by 10 to 50; the 20 stay
    // free under the cell.
    return {room.min.x + cell.x, room.max.y - cell.y + below_ / 2};
}

Rect Table::Place(const std::vector<Object*>& children) {
    const size_t count = children.size();
    const size_t inLine = columns > 0 ? std::min(static_cast<size_t>(columns), count) : count;
    largest_ = Vec2(0);
    if (count == 0) return {};

    // Each child as measured around its own position, in its full size, into which it may still be growing;
    // columns and lines take the largest in them.
    std::vector<Rect> rects;
    std::vector<float> widths(inLine), heights((count + inLine - 1) / inLine);
    for (size_t i = 0; i < count; ++i) {
        const Rect rect = WidgetBounds(*children[i]);
        rects.push_back(rect);
        largest_ = glm::max(largest_, glm::max(glm::abs(rect.min), glm::abs(rect.max)));
        widths[i % inLine] = std::max(widths[i % inLine], rect.Size().x);
        heights[i / inLine] = std::max(heights[i / inLine], rect.Size().y);
    }
    Vec2 size(gapX * static_cast<float>(widths.size() - 1), gapY * static_cast<float>(heights.size() - 1));
    for (float each : widths) size.x += each;
    for (float each : heights) size.y += each;

    const Rect room = Rect::Around(-PivotPoint(pivot) * size, size);
    float top = room.max.y;
    for (size_t line = 0; line < heights.size(); ++line) {
        float left = room.min.x;
        for (size_t column = 0; column < inLine && line * inLine + column < count; ++column) {
            const size_t i = line * inLine + column;
            const float lower = middle ? (heights[line] - rects[i].Size().y) / 2 : 0;
            const float inner = centred ? (widths[column] - rects[i].Size().x) / 2 : 0;
            // Not the child's origin but its measured edge has to meet the column. A child
            // reaching from -20 to 40, centred in a column of 100 that starts at 0, goes to 0 + 20
            // + 20 = 40 and so fills 20 to 80.
            Put(*children[i], {left + inner - rects[i].min.x, top - lower - rects[i].max.y});
            left += widths[column] + gapX;
        }
        top -= heights[line] + gapY;
    }
    return room;
}
