#include "screens/battlescene/hud/battle_buff_list.h"

#include "battle/units/target_base.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(BattleBuffListItem)
COMPONENT(BattleBuffList)

void BattleBuffListItem::Init(const BuffIconStr& look, const std::string& text) {
    _Icon->Show(look);
    _Text->SetText(text);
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
}

void BattleBuffList::Fill(CellGrid& list, const std::vector<ConditionRef>& conditions, const TargetBase& unit,
                          bool isPassive, bool isGuild) {
    struct Row {
        BuffIconStr look;
        std::string text;
    };
    BuffIcons entries;
    BuffLooks::AddBuffCondition(entries, conditions, isGuild);
    std::vector<Row> rows;
    for (const BuffIconData& entry : entries)
        if (BuffIconStr look = BuffLooks::GetBuffIconStr(entry, unit.GetState()); !look.icon.empty())
            rows.push_back({std::move(look), BuffLooks::GetBuffText(entry, unit.GetState(), isPassive)});
    list.Fill<BattleBuffListItem>(rows.size(), [rows](BattleBuffListItem& item, int index) {
        const Row& row = rows[static_cast<size_t>(index)];
        item.Init(row.look, row.text);
    });
}
