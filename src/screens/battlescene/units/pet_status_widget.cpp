#include "screens/battlescene/units/pet_status_widget.h"

#include "battle/look/unit_model.h"
#include "battle/units/target_base.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(PetStatusWidget)

void PetStatusWidget::Init(const TargetBase& pet) {
    constexpr float BESIDE = 56;
    const bool isOwn = pet.GetState().controlType == Data::ControlType::Player;
    if (_FllowTarget) _FllowTarget->SetTarget(&pet.Owner());
    if (_HeadTarget) {
        // Behind its back.
        _HeadTarget->SetTarget(&pet.Model().GetHudPos());
        _HeadTarget->SetOffset({isOwn ? -BESIDE : BESIDE, 0});
    }
    if (_HpBar) _HpBar->SetColour(isOwn ? "gauge_green" : "gauge_red");
    if (_Level) _Level->SetText(std::to_string(pet.GetState().GetLevel()));
}

void PetStatusWidget::UpdateState(const TargetBase& pet, bool refreashBuff) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    if (_HpBar) _HpBar->Set(gauges.life);
    if (_HpText) _HpText->SetText(Format("{0:n0}", pet.GetState().NOW_HP));
    if (_Shield) {
        _Shield->Owner().SetActive(gauges.shield > 0);
        _Shield->Set(gauges.shield);
    }
    if (_BallGrid) _BallGrid->Show(pet.GetState().magicBallStack);
    if (refreashBuff && _BuffIcon) _BuffIcon->SetBuffIcon(pet);
}

void PetStatusWidget::UpdateTimeBar(const TargetBase& pet) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    if (_NormalTimeBar) _NormalTimeBar->Set(gauges.normal);
    if (_ActiveTimeBar) _ActiveTimeBar->Set(gauges.active);
}

void PetStatusWidget::SetVisible(bool isVisible) {
    for (const Ref<Follow>& part : {_FllowTarget, _HeadTarget})
        if (part) part->Owner().SetActive(isVisible);
}
