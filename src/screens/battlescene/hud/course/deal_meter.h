#pragma once

#include <array>
#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;
class Label;
class StateBase;
class Widget;

// What one unit has dealt, taken and healed so far.
class DealMeta : public Component {
public:
    void Init(std::shared_ptr<const StateBase> unit);
    void Frame() override { UpdateValue(); }

private:
    void UpdateValue();

    Ref<Label> _Name, _Value;
    std::shared_ptr<const StateBase> _StateBase;
    std::array<int, 3> shown_{-1};

    FIELDS(DealMeta, _Name, _Value)
};

// The same for everybody on the player's side: the summoner, then the pets of the deck.
class DealMeter : public Component {
public:
    // Who is on the side may have changed.
    void Fill();
    void SetOpen(bool isOpen);

private:
    Ref<Widget> _Plate;
    Ref<CellGrid> _DealMetaGrid;

    FIELDS(DealMeter, _Plate, _DealMetaGrid)
};
