#pragma once

#include <deque>
#include <string>

#include "engine/toolkit/touch/touch.h"

class Label;

// Lines that come in one after another, the newest at the bottom; older ones are reached by dragging. It
// keeps the last `limit` of them and writes what fits into the label on its object.
class TextList : public Component, public TouchListener {
public:
    void Add(std::string line);  // mark-up allowed; it ends with the line
    void Clear();
    void Refresh();  // breaks the lines again, after the label changed its size
    size_t Count() const { return lines_.size(); }
    // 0: the newest line is in sight; 1: the oldest.
    float Scrolled() const;
    void SetScrolled(float share);

    void Created() override;
    void Shown() override;
    void AfterFrame() override;
    void OnTouchDrag(Vec2 delta) override;

private:
    int limit = 100;
    Ref<Label> label;
    std::deque<std::string> lines_;
    float offset_ = 0;  // lines above the newest
    bool changed_ = false;

public:
    FIELDS(TextList, limit, label)
};
