#include "screens/battlescene/units/pet_status_widget.h"

#include <algorithm>
#include <utility>

#include "battle/ground/battle_field.h"
#include "battle/units/target_base.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(PetStatusWidget)

namespace {

// On a narrow screen, and seen from behind the player's side.
bool ArePlacesClose() {
    constexpr float ROOM = 105;  // pixels for a whole strip
    const BattleField* battle = BattleField::current;
    const Follow::Projection& see = Follow::GetProjection();
    if (!battle || !see) return false;
    const Vec3 middle = battle->places._CenterPos;
    Vec2 here(0), next(0);
    return see(middle, 0, here) && see(middle + Vec3(BattlePlaces::ROW, 0, 0), 0, next) &&
           glm::distance(here, next) < ROOM * Screen::UNITS_PER_PIXEL;
}

}  // namespace

void PetStatusWidget::Init(const TargetBase& pet) {
    const bool isOwn = pet.GetState().controlType == Data::ControlType::Player;
    _FllowTarget->SetPoint(pet.Owner().WorldPosition());
    _BuffIcon->Init(pet);
    _HpBar->SetColour(isOwn ? "gauge_green" : "gauge_red");
    _Level->SetText(std::to_string(pet.GetState().GetLevel()));
    SetAway(false);
    // When it has jumped out of the ground.
    constexpr float LANDED = 0.3f;
    _FllowTarget->Owner().SetActive(false);
    CallAfter<&PetStatusWidget::Come>(LANDED);
}

void PetStatusWidget::Come() {
    _FllowTarget->Owner().SetActive(true);
    _FllowTarget->Owner().Get<Panel>()->SetAlpha(0);  // it returns as after a text that rose over it
}

void PetStatusWidget::UpdateState(const TargetBase& pet, bool refreashBuff) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    _HpBar->Set(gauges.life);
    if (std::exchange(life_, pet.GetState().NOW_HP) != pet.GetState().NOW_HP) {
        _HpText->SetText(Format("{0:n0}", std::max(life_, 0)));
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
    if (ArePlacesClose() != isShort_) SetShort(!isShort_);
    // It hides how much is left of a short strip, so there it only shows when it changes.
    sinceLifeChanged_ += Time::Delta();
    const bool hasRoom = !isShort_ && Screen::Aspect() >= NARROW;
    _HpText->Owner().SetActive(hasRoom || sinceLifeChanged_ < IS_READ);
}

void PetStatusWidget::SetShort(bool isShort) {
    constexpr float SHORT = 0.75f, NEARER = 2, APART = 3;
    isShort_ = isShort;
    _FllowTarget->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    _FllowTarget->SetOffset({0, isShort ? NEARER : 0});  // feet are smaller, too
    _BuffIcon->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    // Texts hardly shrink: from 20 to 18.
    for (const Ref<Label>& text : {_Level, _HpText}) text->Owner().SetScale(Vec3(isShort ? 0.9f / SHORT : 1));
    // So they need more of the strip, and the longest life comes near the level.
    const float apart = isShort ? APART : -APART;
    _Level->Owner().SetPosition(_Level->Owner().Position() - Vec3(apart, 0, 0));
    _HpText->Owner().SetPosition(_HpText->Owner().Position() + Vec3(apart, 0, 0));
}
