/*
 * Shows what changes a unit as three groups of rows in a popup that scrolls. Show writes the
 * heading and the elements, has Fill turn conditions into rows for each grid, and calls Arrange
 * last, since the heights follow from the number of rows. The passive and the guild grid read the
 * same list of conditions and differ by the isGuild flag.
 */
#include "screens/battlescene/hud/battle_buff_list.h"

#include <algorithm>
#include <array>

#include "battle/units/target_base.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(BattleBuffListItem)
COMPONENT(BattleBuffList)

void BattleBuffListItem::Init(const BuffIconStr& look, const std::string& text, const std::string& deed) {
    _Icon->Show(look);
    _Text->SetText(text);
    _Deed->SetText(deed);
    _Deed->Owner().SetActive(!deed.empty());
    _Lines->Reposition();
}

void BattleBuffList::Show(TargetBase* unit) {
    if (!unit) return Log::Error("sBase is null!!!!");
    const StateBase& state = unit->GetState();
    Open();
    _BuffInfoTitle->SetText(state.GetName());
    auto show = [](const Ref<Sprite>& sprite, Data::Elemental element) {
        const std::string icon = DataStringConverter::GetElementalIconName(static_cast<int>(element));
        sprite->Owner().SetActive(!icon.empty());
        sprite->SetSpriteName(icon);
    };
    show(_ElementalMain, state.GetElementalMain());
    show(_ElementalSub, state.GetElementalSub());
    Fill(*_ActiveGrid, unit->_Conditions.items, *unit, false, false);
    Fill(*_PassiveGrid, unit->_PassiveConditions.items, *unit, true, false);
    Fill(*_GuildGrid, unit->_PassiveConditions.items, *unit, true, true);
    Arrange();
}

// What does not fit on the highest sheet can be scrolled.
void BattleBuffList::Arrange() {
    constexpr float FREE = 24, OTHERS = 86, HIGHEST = 440;
    const std::array groups{_ActiveGrid.get(), _PassiveGrid.get(), _GuildGrid.get()};
    for (size_t i = 0; i < groups.size(); ++i) {
        // Two cells share a line, and an empty group keeps one line for its notice: 0 rows give 1
        // line, 3 give 2, 5 give 3.
        const size_t lines = std::max<size_t>((groups[i]->Count() + 1) / 2, 1);
        const float line = groups[i]->Layout()->LargestCell().y;
        groups[i]->Owner().Get<Widget>()->SetHeight(line * static_cast<float>(lines) + FREE);
        // Matched by position, so _Nothing needs an entry for each grid, in the order of groups.
        _Nothing[i]->SetActive(groups[i]->Count() == 0);
    }
    _Groups->Reposition();
    // Measured after Reposition, when the new heights count. Groups 300 high make a sheet of 386;
    // groups 600 high are cut to 440, the sheet is 526 and the rest scrolls.
    const float height = std::min(_Groups->Bounds().Size().y, HIGHEST);
    _Sheet->SetHeight(height + OTHERS);
    _View->SetViewSize({_View->ViewSize().x, height});
    _View->ResetPosition();
}

void BattleBuffList::Fill(CellGrid& list, const std::vector<ConditionRef>& conditions, const TargetBase& unit,
                          bool isPassive, bool isGuild) {
    struct Row {
        BuffIconStr look;
        std::string text, deed;
    };
    BuffIcons entries;
    BuffLooks::AddBuffCondition(entries, conditions, isGuild);
    std::vector<Row> rows;
    // Entries without an icon are dropped, so a group can be empty although the unit has
    // conditions.
    for (const BuffIconData& entry : entries)
        if (BuffIconStr look = BuffLooks::GetBuffIconStr(entry, unit.GetState()); !look.icon.empty())
            rows.push_back({std::move(look), BuffLooks::GetBuffText(entry, unit.GetState(), isPassive),
                            BuffLooks::WhatItDoes(entry)});
    // The callback holds its own copy of the rows and does not depend on this function's locals.
    list.Fill<BattleBuffListItem>(rows.size(), [rows](BattleBuffListItem& item, int index) {
        const Row& row = rows[static_cast<size_t>(index)];
        item.Init(row.look, row.text, row.deed);
    });
}
