#include "screens/battlescene/units/pet_status_widget.h"

#include <utility>

#include "battle/units/target_base.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(PetStatusWidget)

void PetStatusWidget::Init(const TargetBase& pet) {
    const bool isOwn = pet.GetState().controlType == Data::ControlType::Player;
    _FllowTarget->SetPoint(pet.Owner().WorldPosition());
    _BuffIcon->Init(pet);
    _HpBar->SetColour(isOwn ? "gauge_green" : "gauge_red");
    _Level->SetText(std::to_string(pet.GetState().GetLevel()));
    SetAway(false);
}

void PetStatusWidget::UpdateState(const TargetBase& pet, bool refreashBuff) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    _HpBar->Set(gauges.life);
    if (std::exchange(life_, pet.GetState().NOW_HP) != pet.GetState().NOW_HP) {
        _HpText->SetText(Format("{0:n0}", life_));
        _HpText->Owner().SetActive(true);
        sinceLifeChanged_ = 0;
    }
    _Shield->Owner().SetActive(gauges.shield > 0);
    _Shield->Set(gauges.shield);
    _BallGrid->Show(pet.GetState().magicBallStack);
    if (refreashBuff) _BuffIcon->SetBuffIcon(pet);
}

void PetStatusWidget::UpdateTimeBar(const TargetBase& pet) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    _NormalTimeBar->Set(gauges.normal);
    _ActiveTimeBar->Set(gauges.active);
}

void PetStatusWidget::SetAway(bool isAway) {
    _Ring->SetActive(isAway);
    _BuffIcon->Owner().SetActive(!isAway);
}

void PetStatusWidget::Frame() {
    constexpr float NARROW = 1.5f;  // width by height of a screen
    constexpr float IS_READ = 1;
    if ((Screen::Aspect() < NARROW) != isShort_) SetShort(!isShort_);
    if (!isShort_ || !_HpText->Owner().ActiveSelf()) return;
    sinceLifeChanged_ += Time::Delta();
    if (sinceLifeChanged_ > IS_READ) _HpText->Owner().SetActive(false);
}

void PetStatusWidget::SetShort(bool isShort) {
    constexpr float SHORT = 0.77f;
    isShort_ = isShort;
    _FllowTarget->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    _BuffIcon->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    // Texts keep their size.
    for (const Ref<Label>& text : {_Level, _HpText}) text->Owner().SetScale(Vec3(isShort ? 1 / SHORT : 1));
    _HpText->Owner().SetActive(true);
}
