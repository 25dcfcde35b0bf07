#include "screens/battlescene/hud/status/boss_status.h"

#include <vector>

#include "battle/units/target_base.h"
#include "data/looks/look.h"
#include "data/model/pets/pet_data.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/list/card_cell.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(BossStatus)

void BossStatus::Init(const TargetBase& boss) {
    if (_Name) _Name->SetText(boss.GetState().GetName());
    if (const auto* pet = dynamic_cast<const PetData*>(&boss.GetState())) SetSkill(*pet);
    UpdateState(boss, true);
    UpdateTimeBar(boss);
}

void BossStatus::SetSkill(const PetData& boss) {
    if (!_Skills) return;
    std::vector<Look> looks;
    for (const auto& skill : {boss.skill_normal, boss.skill_active, boss.skill_passive})
        if (const auto look = LookOf(Data::ITEM_TYPE::PET_SKILL_BOOK, skill->skill_idx))
            looks.push_back(*look);
    _Skills->Fill<CardCell>(looks.size(), [looks](CardCell& cell, int index) {
        const Look& look = looks[static_cast<size_t>(index)];
        cell.SetPicture(look.atlas, look.icon);
        cell.SetGrade(look.grade);
    });
}

void BossStatus::UpdateState(const TargetBase& boss, bool refreashBuff) {
    if (_HpBar) _HpBar->Set(UnitGauges::Of(boss).life);
    if (_BallGrid) _BallGrid->Show(boss.GetState().magicBallStack);
    if (refreashBuff && _BuffIcon) _BuffIcon->SetBuffIcon(boss);
}

void BossStatus::UpdateTimeBar(const TargetBase& boss) {
    const UnitGauges gauges = UnitGauges::Of(boss);
    if (_NormalTimeBar) _NormalTimeBar->Set(gauges.normal);
    if (_ActiveTimeBar) _ActiveTimeBar->Set(gauges.active);
}
