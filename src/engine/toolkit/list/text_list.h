#pragma once

#include <deque>
#include <string>

#include "engine/toolkit/touch/touch.h"

class Label;

// Lines that come in one after another, the newest at the bottom; older ones are reached by dragging. It
// keeps the last `limit` of them and writes as many as fit into `height` into its label.
class TextList : public Component, public TouchListener {
public:
    void Add(std::string line);  // mark-up allowed; it ends with the line
    void Clear();
    // The room that its label fills; the text breaks anew.
    void SetSize(Vec2 size);
    void Refresh();  // breaks the lines again, after the label changed
    size_t Count() const { return lines_.size(); }
    // How many of the newest lines are scrolled out of sight; 0 follows new ones.
    void SetSkipped(size_t lines);

    void Created() override;
    void AfterFrame() override;
    void OnTouchDrag(Vec2 delta) override;

private:
    int limit = 100;
    Ref<Label> label;
    float height = 200;
    struct Line {
        std::string text;
        float height = 0;  // 0: not measured
    };
    std::deque<Line> lines_;
    size_t skipped_ = 0;
    float dragged_ = 0;
    bool changed_ = false;

public:
    FIELDS(TextList, limit, OPTIONAL(label), height)
};
