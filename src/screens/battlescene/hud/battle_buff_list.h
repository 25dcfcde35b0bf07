/*
 * Declares the popup that lists a unit's conditions and the item that makes up one of its rows.
 * The popup has three grids, for active, passive and guild effects, and fills them anew each time
 * it is shown for a unit.
 */
#pragma once

#include <string>
#include <vector>

#include "battle/look/buff_looks.h"
#include "ui/pieces/window/popup.h"

class BuffIcon;
class CellGrid;
class Label;
class ScrollView;
class Sprite;
class Table;
class TargetBase;
class Widget;

class BattleBuffListItem : public Component {
public:
    void Init(const BuffIconStr& look, const std::string& text, const std::string& deed);

private:
    Ref<BuffIcon> _Icon;
    Ref<Table> _Lines;
    Ref<Label> _Text, _Deed;

    FIELDS(BattleBuffListItem, _Icon, _Lines, _Text, _Deed)
};

// All that changes a unit at the moment: what passes, what lasts, and the guild's bonuses. Opens when
// somebody touches the unit.
class BattleBuffList : public Popup {
public:
    // Null is logged and leaves the popup as it was.
    void Show(TargetBase* unit);
    void Hide() { Close(); }

private:
    void Arrange();
    // isGuild takes part in choosing the conditions, isPassive only in wording their text.
    void Fill(CellGrid& list, const std::vector<ConditionRef>& conditions, const TargetBase& unit,
              bool isPassive, bool isGuild);

    Ref<Label> _BuffInfoTitle;
    Ref<Sprite> _ElementalMain, _ElementalSub;
    Ref<Widget> _Sheet;
    Ref<ScrollView> _View;
    Ref<Table> _Groups;
    // One for each grid, shown while that grid has no rows.
    std::vector<Ref<Object>> _Nothing;
    Ref<CellGrid> _ActiveGrid, _PassiveGrid, _GuildGrid;

    FIELDS_OF(BattleBuffList, Popup, _BuffInfoTitle, _ElementalMain, _ElementalSub, _Sheet, _View, _Groups,
              _Nothing, _ActiveGrid, _PassiveGrid, _GuildGrid)
};
