/*
 * Keeps a strip of gauges at the rim of a pet's foot, with its condition icons. Created measures
 * the layout once, and Widen works from those four measures ever after. Init binds the strip to a
 * place and hides it until the pet has landed. UpdateState and UpdateTimeBar push values in from
 * outside, while Frame decides size, offset and which of the two numbers is seen. A change of life
 * reaches Frame through sinceLifeChanged_, which UpdateState sets to zero and Frame counts up.
 */
#include "screens/battlescene/units/pet_status_widget.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/ground/battle_places.h"
#include "battle/look/unit_model.h"
#include "battle/units/target_base.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(PetStatusWidget)

void PetStatusWidget::Created() {
    const auto place = [](const GaugeBar& gauge) {
        return Rect::Around(gauge.Owner().Position(), gauge.Owner().Get<Widget>()->Size());
    };
    // Taken before anything is moved, as Widen overwrites these same positions and widths.
    const Rect life = place(*_HpBar);
    start_ = life.min.x;
    end_ = life.max.x;
    // With life 80 wide and the shield 76, the difference of 4 is kept, and Widen takes it off
    // again at whatever width life has then.
    rims_ = life.Size().x - place(*_Shield).Size().x;
    apart_ = place(*_ActiveTimeBar).min.x - place(*_NormalTimeBar).max.x;
}

void PetStatusWidget::Init(const TargetBase& pet) {
    body_ = &pet.Model();
    place_ = pet.Owner().WorldPosition();
    const bool isOwn = pet.GetState().controlType == Data::ControlType::Player;
    _FllowTarget->SetPoint(place_);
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

void PetStatusWidget::UpdateState(const TargetBase& pet, bool refreshBuff) {
    const UnitGauges gauges = UnitGauges::Of(pet);
    _HpBar->Set(gauges.life);
    // The exchange stores the new life and hands back the old, so the text is written and the
    // clock restarted only on a change. Life below zero reads as 0.
    if (std::exchange(life_, pet.GetState().NOW_HP) != pet.GetState().NOW_HP) {
        _HpText->SetText(Format("{0:n0}", std::max(life_, 0)));
        sinceLifeChanged_ = 0;
    }
    _Shield->Owner().SetActive(gauges.shield > 0);
    _Shield->Set(gauges.shield);
    _BallGrid->Show(pet.GetState().magicBallStack);
    if (refreshBuff) _BuffIcon->SetBuffIcon(pet);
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
    constexpr float IS_READ = 1;    // seconds
    const BattleCamera* camera = BattleCamera::current.get();
    const bool isShort = camera && camera->GetFraming().hasShortStrips;
    // Comes before StandOnTheRim, which divides by the scale that SetShort sets.
    if (isShort != isShort_) SetShort(isShort);
    StandOnTheRim();
    // It hides how much is left of a short strip, so there it only shows when it changes.
    sinceLifeChanged_ += Time::Delta();
    const bool hasRoom = !isShort_ && Screen::Aspect() >= NARROW;
    const bool isLifeRead = hasRoom || sinceLifeChanged_ < IS_READ;
    _HpText->Owner().SetActive(isLifeRead);
    // A short strip has room for one number, and two side by side would read as one.
    const bool isAlone = isShort_ && isLifeRead;
    _Level->Owner().SetActive(!isAlone);
    constexpr float WIDENS = 0.1f;
    // A full change takes 0.1 seconds. Widen clamps to exactly 0 or 1, so this comparison ends the
    // movement instead of letting it swing about its goal.
    if (wide_ != (isAlone ? 1 : 0)) Widen(wide_ + (isAlone ? 1 : -1) * Time::Delta() / WIDENS);
}

void PetStatusWidget::Widen(float share) {
    wide_ = std::clamp(share, 0.0f, 1.0f);
    // The right end stays and the left one moves until the bar is centred on 0. With ends at -30
    // and 50, a share of 1 gives start -50, width 100 and middle 0; a share of 0.5 gives start
    // -40, width 90 and middle 5.
    const float start = std::lerp(start_, -end_, wide_), width = end_ - start, middle = (start + end_) / 2;
    // The two time gauges divide the width, less the gap between them: width 100 and gap 4 give
    // half 48 and aside 26, so around a middle of 0 they run from -50 to -2 and from 2 to 50.
    const float half = (width - apart_) / 2, aside = (half + apart_) / 2;
    const auto stand = [](Component& part, float x, float width = 0) {
        part.Owner().SetPosition({x, part.Owner().Position().y, 0});
        if (width > 0) part.Owner().Get<Widget>()->SetWidth(width);
    };
    stand(*_HpBar, middle, width);
    stand(*_Shield, middle, width - rims_);
    stand(*_NormalTimeBar, middle - aside, half);
    stand(*_ActiveTimeBar, middle + aside, half);
    stand(*_HpText, middle);
    stand(*_BallGrid, middle);
}

void PetStatusWidget::StandOnTheRim() {
    const Camera* camera = Camera::Seeing(0);
    // Without a camera or a body the strip keeps its last offset.
    if (!camera || !body_) return;
    const Eye eye = camera->GetEye();
    // At this distance the screen shows a height of 2 * slope * distance, and the foot gets its
    // share of that in units of the layout. Twice as far away it comes out half as large.
    const float foot = BattlePlaces::PET.foot * body_->Growth() * Screen::LAYOUT_HEIGHT /
                       (2 * eye.slope * eye.Distance(place_));
    const Vec2 strip(0, PetStrip::OnTheRim(foot));
    _FllowTarget->SetOffset(strip);
    // Over the studs.
    _BuffIcon->SetBar(strip + Vec2(_BallGrid->Owner().Position().x * _FllowTarget->Owner().Scale().x, 0));
    // The strip's own scale is divided out, so the ring fits the foot on a short strip too: a foot
    // twice USUAL_FOOT on a strip scaled by 0.5 gives 4, and 4 * 0.5 is 2 again.
    _Ring->SetScale(Vec3(foot / PetStrip::USUAL_FOOT / _FllowTarget->Owner().Scale().x));
}

// Texts get the inverse of the strip's scale, so the two multiply to 1 and the writing keeps its
// size.
void PetStatusWidget::SetShort(bool isShort) {
    constexpr float SHORT = PetStrip::SHORT;
    isShort_ = isShort;
    _FllowTarget->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    _BuffIcon->Owner().SetScale(Vec3(isShort ? SHORT : 1));
    // Texts are as small as they may be already.
    for (const Ref<Label>& text : {_Level, _HpText}) text->Owner().SetScale(Vec3(isShort ? 1 / SHORT : 1));
}
