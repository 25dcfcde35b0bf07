#pragma once

#include "ui/items/tooltip/detail_panel.h"

class Backing;
class Label;

// A sentence or two in the tooltip.
class WordDetail : public DetailPanel {
public:
    void Created() override;
    void Fill(const DetailRequest& request) override;
    Rect PopupRect() const override;

private:
    Ref<Label> _Words;
    Ref<Backing> _Ground;
    float widest_ = 0;  // of the words, as the layout says
    float least_ = 0;   // height of the ground

    FIELDS_OF(WordDetail, DetailPanel, _Words, _Ground)
};
