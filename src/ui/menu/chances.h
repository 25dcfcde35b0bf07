#pragma once

#include "ui/pieces/window/popup.h"

class CellGrid;
class Label;
class Sprite;

// What comes out of a moonstone.
class ChanceRow : public Component {
public:
    // One of so many species, with equal chances.
    void Show(int stone, size_t species);

private:
    Ref<Sprite> _Icon;
    Ref<Label> _Name, _Species, _Chance;

    FIELDS(ChanceRow, _Icon, _Name, _Species, _Chance)
};

// The page about chances where no community site can be reached: what comes out of the moonstones that may
// hold several, and of boxes.
class ChancesPopup : public Popup {
protected:
    void Opened() override;

private:
    Ref<CellGrid> _Stones;

    FIELDS_OF(ChancesPopup, Popup, _Stones)
};
