#pragma once

#include <array>
#include <optional>

#include "engine/record/fields.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "screens/world/stages/entry_row.h"
#include "ui/pieces/list/cell_grid.h"

class ButtonFace;
class PriceLabel;
class Table;
class UILabelLocalize;
class Unfolding;
class Widget;

namespace StageUI {

class EntryGroups;
class EntryWells;

// A button of a row that leads into one of its ways, with the price.
class EntryButton : public Component {
public:
    void Show(const EntryRow& row, Way way);
    void Created() override;

private:
    Color textColor{0x3A / 255.0f, 0x24 / 255.0f, 0x10 / 255.0f, 1};  // brown
    Ref<ButtonFace> _Face;
    Ref<Table> _Parts;
    Ref<Object> _Lock, _Cost;
    Ref<PriceLabel> _Price;

    FIELDS(EntryButton, textColor, _Face, _Parts, _Lock, _Cost, _Price)
};

// A stage, a floor of a labyrinth or a stage of the day. A touch unfolds what waits there and the ways in.
class StageListItem : public Component, public GridCell, public TouchListener {
public:
    // With no others it needs no touch to unfold.
    void Show(const EntryRow& row, int place, int others);
    void OnTouchClick() override;
    void Unfold();
    void Empty() override;

    void Created() override;
    void Shown() override;
    void Resized() override;

private:
    float RoomInList(int others) const;
    void PlaceButtons(float width);
    void SetLock();
    void ShowPower();
    void ShowMark();
    void ShowDetail();
    float ShowText(Label::Type type, float width);
    Way OnlyWay() const;  // of what is no stage
    void OnClickField();
    void OnClickAdventure();
    void OnClickLabyrinth();

    std::optional<EntryRow> row_;
    std::array<Ref<Object>, 2> _StageTitle;  // open, locked
    Ref<UILabelLocalize> _StageName, _Content;
    Ref<Label> _Number, _APValue, _Reason;
    Ref<Table> _Power;
    Ref<Object> _Mark;  // points to where the detail unfolds
    Ref<Unfolding> _StageDetail;
    Ref<Widget> _Sheet;
    Ref<Table> _Parts;
    int others_ = 0;
    Ref<EntryGroups> _Groups;
    Ref<EntryWells> _Wells;  // instead, where there is room for them
    Ref<Object> _NormalBtns, _LabyrinthBtns;
    Ref<EntryButton> _Field, _Adventure, _Labyrinth;

    FIELDS(StageListItem, _StageTitle, _StageName, _Content, _Number, _APValue, _Power, _Reason, _Mark,
           _StageDetail, _Sheet, _Parts, _Groups, _Wells, _NormalBtns, _LabyrinthBtns, _Field, _Adventure,
           _Labyrinth)
    ACTIONS(StageListItem, OnClickField, OnClickAdventure, OnClickLabyrinth)
};

}  // namespace StageUI
