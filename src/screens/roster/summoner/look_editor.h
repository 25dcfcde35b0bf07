#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class CardCell;
class CellGrid;
class SummonerAppearance;

namespace SummonerInfoUI {

// Changes the summoner's hair. What the player tries on is seen on the figure in the window, and stays only
// when it is taken.
class LookEditor : public Component {
public:
    Event<> closed;

    void Open(SummonerAppearance& figure);
    // The figure has its own look: nothing is tried on any more.
    void StartAnew();
    // Without taking anything.
    void Close();

    void Created() override;

private:
    void ShowHair(CardCell& cell, int style);
    void ShowHairColor(CardCell& cell, int color);
    void OnClickHair(int style);
    void OnClickHairColor(int color);
    void OnClickLookSubmit();
    void End();

    Ref<CellGrid> _HairGrid, _HairColorGrid;
    Ref<SummonerAppearance> figure_;
    int hairType_ = 0, hairColor_ = 0;

    FIELDS(LookEditor, _HairGrid, _HairColorGrid)
    ACTIONS(LookEditor, Close, OnClickLookSubmit)
};

}  // namespace SummonerInfoUI
