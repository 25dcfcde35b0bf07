#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;
class GaugeBar;
class Label;
class PetPortrait;
class StateBase;
class Widget;

// What one unit has dealt, taken and healed so far, and how much it has dealt beside the best of its side.
class DealMeta : public Component {
public:
    void Init(std::shared_ptr<const StateBase> unit);
    void UpdateValue(int best);
    // Texts are larger on narrow screens.
    float LineHeight() const;

private:
    Ref<PetPortrait> _Face;
    Ref<Label> _Name, _Value;
    Ref<GaugeBar> _Share;
    std::shared_ptr<const StateBase> stateBase_;
    std::array<int, 4> shown_{-1};

    FIELDS(DealMeta, _Face, _Name, _Value, _Share)
};

// The same for everybody on the player's side: the summoner, then the pets of the deck. It lies over the
// hills, so that nobody who fights is covered.
class DealMeter : public Component {
public:
    // Who is on the side may have changed.
    void Fill();
    void SetOpen(bool isOpen);
    // What lies in the middle of the screen's upper edge now.
    void StandBelow(const Widget& plate);

    void Frame() override;

private:
    Ref<Widget> _Plate;
    Ref<CellGrid> _DealMetaGrid;
    std::vector<std::shared_ptr<const StateBase>> units_;

    FIELDS(DealMeter, _Plate, _DealMetaGrid)
};
