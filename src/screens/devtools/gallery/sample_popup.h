#pragma once

#include "engine/record/enum_names.h"
#include "ui/pieces/window/popup.h"

class CardCell;
class CellGrid;
class TabBar;

enum class SampleShelf { Weapons, Food, Materials, Locked };
ENUM_NAMES(SampleShelf, {Weapons, "무기"}, {Food, "요리"}, {Materials, "재료"}, {Locked, "코어"})

// What a popup with four tabs and a grid of 300 cells takes.
class SamplePopup : public Popup {
private:
    void Opened() override;
    void ShowShelf(SampleShelf shelf);
    void ShowThing(CardCell& cell, int index);
    void Choose(int index);

    Ref<TabBar> _Tabs;
    Ref<CellGrid> _Cells;
    int chosen_ = -1;

    FIELDS_OF(SamplePopup, Popup, _Tabs, _Cells)
};
