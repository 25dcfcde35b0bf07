/*
 * Keeps a queue of text lines and writes into one label those that fit, counted upward from the
 * newest that is not skipped. Adding, dragging and resizing set a mark; AfterFrame then measures
 * and joins the lines once, however many changes a frame brought.
 */
#include "engine/toolkit/list/text_list.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(TextList)

void TextList::Created() {
    if (!label) label = Owner().GetBelow<Label>(true);
    if (label) label->SetOverflow(Label::Overflow::Break);
    TouchArea::On(Owner());
    changed_ = true;
}

void TextList::Add(std::string line) {
    lines_.push_back({CloseMarkup(std::move(line))});
    while (lines_.size() > static_cast<size_t>(std::max(limit, 1))) lines_.pop_front();
    // Who reads older lines keeps them before his eyes.
    if (skipped_ > 0) SetSkipped(skipped_ + 1);
    changed_ = true;
}

void TextList::Clear() {
    lines_.clear();
    skipped_ = 0;
    changed_ = true;
}

void TextList::SetSize(Vec2 size) {
    height = size.y;
    if (label) label->SetWidth(size.x);
    TouchArea::On(Owner()).SetTouchSize(size);
    Refresh();
}

void TextList::Refresh() {
    for (Line& line : lines_) line.height = 0;
    changed_ = true;
}

void TextList::SetSkipped(size_t lines) {
    skipped_ = std::min(lines, lines_.empty() ? 0 : lines_.size() - 1);
    changed_ = true;
}

void TextList::OnTouchDrag(Vec2 way) {
    if (!label) return;
    const float line = std::max(label->Measure(" ").y, 1.0f);
    dragged_ += way.y;
    // Only whole lines scroll; the rest waits for the next drag. At a line height of 20, -50 makes
    // -2 lines, leaves -10 and skips 2 more.
    const float lines = std::trunc(dragged_ / line);
    dragged_ -= lines * line;
    // Pulling down brings the older ones.
    SetSkipped(static_cast<size_t>(std::max(static_cast<float>(skipped_) - lines, 0.0f)));
}

void TextList::AfterFrame() {
    if (!changed_ || !label) return;
    changed_ = false;
    const size_t end = lines_.size() - std::min(skipped_, lines_.size());
    size_t first = end;
    const float gap = label->Measure(" \n ").y - 2 * label->Measure(" ").y;
    // Each line is charged with a gap, though the last has none below it, so one gap is added:
    // lines of 20 with gaps of 4 need 68 for three, and 68 + 4 = 3 * 24.
    for (float room = height + gap; first > 0; --first) {
        Line& line = lines_[first - 1];
        if (line.height == 0) line.height = label->Measure(line.text).y;
        room -= line.height + gap;
        if (room < 0 && first < end) break;  // the newest is seen, however long it is
    }
    std::string text;
    for (size_t i = first; i < end; ++i) text += (i == first ? "" : "\n") + lines_[i].text;
    label->SetText(std::move(text));
}
