#pragma once

#include "engine/record/fields.h"
#include "screens/world/stages/entry_row.h"
#include "signals/world.h"
#include "ui/topbar/stack_window.h"

class CellGrid;
class DropDown;
class PriceLabel;
class TabBar;
class Table;

namespace StageUI {

class ChapterItem;

// The list of adventures: a page for each kind of content, on it a card for each chapter, and in the card its
// stages.
class ChapterPanel : public StackWindow, public LobbySceneSignals {
public:
    void Created() override;

private:
    std::string Title() const override { return "모험 하기"; }
    void Refresh() override;
    // Whoever is here already may come for another path.
    bool RefreshesWhileShown() const override { return true; }
    void ShowKind(StageType type);
    void ChangeDifficulty(int difficulty);
    void ShowChapter(ChapterItem& card, int index);
    void TouchChapter(int index);
    void ShowPath(int stage);
    void ShowTicket();

    Page page_;
    bool isMade_ = false;
    Ref<TabBar> _Tabs;
    Ref<CellGrid> _ChapterList;
    Ref<DropDown> _DifficultySelect;
    Ref<Table> _Corner;  // with what belongs to the page
    Ref<Object> _TicketGroup;
    Ref<PriceLabel> _TicketCnt;

    FIELDS(ChapterPanel, _Tabs, _ChapterList, _DifficultySelect, _Corner, _TicketGroup, _TicketCnt)
};

}  // namespace StageUI
