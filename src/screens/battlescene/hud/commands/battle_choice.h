#pragma once

#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"

class CardCell;
class Label;
struct Look;

// A pet or skill that the summoner can pay for: its card, and what it costs on the lower edge.
class BattleChoice : public Component, public GridCell {
public:
    CardCell& Card() const { return *_Card; }
    void SetLook(const Look& look);
    // In mana, red when there is not enough of it; 0 or less: nothing to pay.
    void SetCost(int mana, bool isEnough);
    void Empty() override;

private:
    Ref<CardCell> _Card;
    Ref<Object> _Cost;
    Ref<Label> _CostText;

    FIELDS(BattleChoice, _Card, _Cost, _CostText)
};
