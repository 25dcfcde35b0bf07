#pragma once

#include "ui/items/tooltip/detail_panel.h"

class Label;

// A sentence or two in the tooltip.
class WordDetail : public DetailPanel {
public:
    void Fill(const DetailRequest& request) override;
    Rect PopupRect() const override;

private:
    Ref<Label> _Words;

    FIELDS_OF(WordDetail, DetailPanel, _Words)
};
