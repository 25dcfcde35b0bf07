#pragma once

#include "engine/record/enum_names.h"
#include "ui/topbar/stack_window.h"

class CardCell;
class CellGrid;
class TabBar;

enum class SampleTab { Weapons, Armour, Jewellery, Food, Materials, Cores };
ENUM_NAMES(SampleTab, {Weapons, "무기"}, {Armour, "방어구"}, {Jewellery, "장신구"}, {Food, "소비"},
           {Materials, "재료"}, {Cores, "코어"})

// A full-screen window as most are: tabs, a list, and more about what was chosen.
class SampleWindow : public StackWindow {
private:
    std::string Title() const override { return "가방"; }
    void Refresh() override;
    void ShowTab(SampleTab tab);
    void ShowThing(CardCell& cell, int index);
    void Choose(int index);

    Ref<TabBar> _Tabs;
    Ref<CellGrid> _List;
    Ref<CardCell> _Portrait;
    int chosen_ = 0;

    FIELDS(SampleWindow, _Tabs, _List, _Portrait)
};
