#include "screens/battlescene/hud/status/battle_buff_icon.h"

#include <algorithm>

#include "battle/look/buff_looks.h"
#include "battle/units/target_base.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(BuffIcon)
COMPONENT(BattleBuffIcon)

void BuffIcon::Show(const BuffIconStr& look) {
    constexpr float PALEST = 0.5f;  // good and bad can still be told apart
    if (bg) {
        bg->SetSpriteName(std::string(look.bg));
        bg->SetColor(Color(1, 1, 1, std::max(look.alpha, PALEST)));
    }
    if (icon) icon->SetSpriteName(look.icon);
}

void BattleBuffIcon::SetBuffIcon(const TargetBase& target) {
    if (!icon) return;
    BuffIcons entries;
    BuffLooks::AddBuffCondition(entries, target._Conditions.items, false);
    BuffLooks::AddBuffCondition(entries, target._PassiveConditions.items, false);
    size_t shown = 0;
    for (const BuffIconData& entry : entries) {
        const BuffIconStr look = BuffLooks::GetBuffIconStr(entry, target.GetState());
        if (look.icon.empty()) continue;
        if (shown == _Icons.size()) _Icons.emplace_back(Object::Instantiate(*icon, &Owner()).Get<BuffIcon>());
        BuffIcon* slot = _Icons[shown++].get();
        slot->Owner().SetActive(true);
        slot->Show(look);
    }
    for (size_t i = shown; i < _Icons.size(); ++i) _Icons[i]->Owner().SetActive(false);
    if (auto* grid = Owner().Get<ChildLayout>()) grid->Reposition();
}
