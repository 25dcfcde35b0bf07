/*
 * Each wish for a view goes through CameraChange, which drops a repeated one, to Go, which works
 * out where the move ends and tweens place, turn, field of view and framing together. AfterFrame
 * lets the view follow those who fight, changes the size of figures softly and trails a followed
 * object. FollowObject, FocusObject and LookAt empty asked_, so that the next CameraChange is not
 * mistaken for a repetition. Init has to hand over the middle of the board before a view of it can
 * be taken, as Approach has to name the young monster before Capture.
 */
#include "screens/battlescene/stage/battle_camera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_field.h"
#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/image_effect.h"
#include "engine/stage/world/sheet.h"
#include "screens/battlescene/hud/battle_panel.h"

COMPONENT(BattleCamera)
COMPONENT(CameraOption)

namespace {

// How much of both sides a screen cuts off: 0 at 16:9, 1 at 4:3.
float Narrowness(float aspect) {
    constexpr float WIDE = 16 / 9.0f, NARROW = 4 / 3.0f;
    // An aspect of 1.6 gives (1.778 - 1.6) / 0.444 = 0.4. Wider screens than 16:9 stay at 0,
    // narrower ones than 4:3 at 1.
    return std::clamp((WIDE - aspect) / (WIDE - NARROW), 0.0f, 1.0f);
}

// False as long as there is no battle field, no player's side or no summoner.
bool IsByHand() {
    const PlayerMgrBase* side =
        BattleField::current ? BattleField::current->GetPlayerMgr(Data::ControlType::Player) : nullptr;
    return side && side->_Summoner && !side->_Summoner->IsAuto();
}

// Nobody swells from one frame to the next, however quickly the camera sets out.
float Softly(float from, float to) {
    constexpr float FASTEST = 2.2f;  // as a share, a second
    // The limit is a factor, so a second allows the same change at any frame rate, about 9 times.
    // A frame of 1/60 s allows exp(0.037) = 1.037: from 1 it goes to 1.037 at most and 0.964 at
    // least. A size of 0 could never grow again.
    const float most = std::exp(FASTEST * Time::UnscaledDelta());
    return std::clamp(to, from / most, from * most);
}

// Whoever has just come is as large as all others.
void GrowCast(const Framing& framing) {
    // AfterFrame has checked that there is a battle field; nothing is checked here.
    BattleField& battle = *BattleField::current;
    for (const bool isOwn : {true, false})
        battle.GetTargetBase(Data::ControlType::Player, isOwn).ForEach([&framing](TargetBase& unit) {
            unit.Model().Grow(framing.GrowthOf(Cast::KindOf(unit)));
        });
}

}  // namespace

void BattleCamera::Created() {
    current = this;
    camera_ = Owner().Get<Camera>();
}

void BattleCamera::Init(Object* centerPos, Sheet* scenery) {
    centerPos_ = centerPos;
    scenery_ = scenery;
}

void BattleCamera::Shown() {
    if (auto* finish = Owner().Get<MobilePostProcessing>())
        finish->SetEnabled(Data::GlobalData::Instance()->appData.isCameraEffect);
}

// Null when the list has no such option. The view from behind takes the place of Basic alone, and
// only if the layout has one.
const CameraOption* BattleCamera::GetCameraPos(CameraPositon position) const {
    const bool isFromBehind = !Data::GlobalData::Instance()->appData.sideView;
    if (position == CameraPositon::Basic && isFromBehind && _BasicFromBehind) return _BasicFromBehind.get();
    const auto index = static_cast<size_t>(position);
    return index < _Option.size() ? _Option[index].get() : nullptr;
}

void BattleCamera::Approach(Object& young) {
    // Set first, because CameraChange refuses Capture without it.
    youngPos_ = &young;
    CameraChange(CameraPositon::Capture);
}

void BattleCamera::CameraChange(CameraPositon type) {
    const bool isClose = type == CameraPositon::Capture;
    if (!camera_ || !(isClose ? youngPos_ : centerPos_)) return;
    // Set before Go, since LookFrom and FindFraming read it. It also stays set when the option is
    // missing or keeps the camera where it is.
    cameraPos_ = type;
    const CameraOption* option = GetCameraPos(type);
    if (!option || option->fieldOfView < 0) return;
    // Who asks for the same view again is led to the same place; the move there goes on.
    const Asked asked{option, camera_->Aspect(), hasFreePlaces_, IsByHand(), isClose ? 0 : meter_};
    // The meter counts as 0 for Capture, which has no framing to make room with, so opening it
    // does not start the approach anew.
    if (std::exchange(asked_, asked) == asked) return;
    // Noted before Go, whose framing asks for the members.
    cast_.Note();
    Go(*option, isClose ? APPROACH : _FocusDuration, isClose ? Ease::Linear : _EaseType);
}

// Capture, or a scene without a battle field, gets a default framing. In other views centerPos_
// has to be set, which CameraChange sees to.
Framing BattleCamera::FindFraming(const Outlook& from) const {
    if (cameraPos_ == CameraPositon::Capture || !BattleField::current) return {};
    // The axes are those of the camera once it is turned, not as it stands now. The slope is the
    // tangent of half the view: 60 degrees give tan(30) = 0.58.
    const Framing::View view{.eye = {.place = centerPos_->WorldPosition() + from.offset,
                                     .right = from.turn * Vec3(1, 0, 0),
                                     .up = from.turn * Vec3(0, 1, 0),
                                     .forward = from.turn * Vec3(0, 0, 1),
                                     .slope = std::tan(glm::radians(from.view) / 2)},
                             .width = Screen::LAYOUT_HEIGHT * camera_->Aspect(),
                             .horizon = scenery_ ? scenery_->Horizon() : 0,
                             .above = BattlePanel::upper,
                             .isArena = BattleField::current->IsColosseum(),
                             .isByHand = IsByHand(),
                             .isPanelOpen = cameraPos_ == CameraPositon::Basic,
                             .meter = meter_};
    return Framing::Of(hasFreePlaces_ ? Cast::WithWhoeverMayCome() : cast_.Members(), view);
}

BattleCamera::Outlook BattleCamera::LookFrom(const CameraOption& option) const {
    // A narrow screen shows the board from further off. From close by it leaves more room for the summoner.
    constexpr float MORE = 6, ASIDE = 0.35f;  // degrees; to the left
    const float narrowness = Narrowness(camera_->Aspect());
    const bool isClose = cameraPos_ == CameraPositon::Capture;
    // Halfway to 4:3, at narrowness 0.5, a narrow of 0.8 leaves 0.9 of the offset, and the view
    // opens by 3 degrees. Capture does not open it but moves 0.175 to the left.
    Outlook from{.offset = option.offset * glm::mix(1.0f, option.narrow, narrowness) -
                           Vec3(isClose ? ASIDE * narrowness : 0, 0, 0),
                 .turn = option.Owner().Rotation(),
                 .view = static_cast<float>(option.fieldOfView) + (isClose ? 0 : MORE * narrowness),
                 .framing = {}};
    // Comes last, as it is worked out from the offset, turn and view above.
    from.framing = FindFraming(from);
    return from;
}

void BattleCamera::Go(const CameraOption& option, float seconds, Ease ease, float least) {
    Outlook to = LookFrom(option);
    // The option for summoning that belongs to the view from behind must not be mixed up with the
    // other one, or the camera would change sides.
    const Ref<CameraOption>& near = &option == _BasicFromBehind.get() ? _SummonFromBehind : _Summon;
    if (hasFreePlaces_ && near && cameraPos_ == CameraPositon::Basic && Cast::MaySomebodyCome())
        if (const Outlook nearer = LookFrom(*near); nearer.framing.size > to.framing.size) to = nearer;
    const Framing& goal = to.framing;
    // Measured against the goal, not against the present picture, so small changes that were
    // passed over add up until they count. With 0.03, a size going from 1 to 1.02 is left alone
    // and one going to 1.05 is followed. With 0 nothing is held back.
    if (std::abs(goal.size / goal_.size - 1) < least) return;
    goal_ = goal;
    // It goes around the middle, which crosses the picture in a straight line and never leaves it.
    const Vec3 point = (cameraPos_ == CameraPositon::Capture ? youngPos_ : centerPos_)->WorldPosition();
    const Quat before = Owner().Rotation(), after = to.turn;
    // Both ways to the middle are measured along the camera's own axes, before and after the turn.
    // Mixing them and turning the result back gives today's place at share 0, and the middle plus
    // the offset, moved by goal.nearer, at share 1.
    const Vec3 away = glm::inverse(before) * (point - Owner().WorldPosition());
    const Vec3 close = glm::inverse(after) * -to.offset - goal.nearer;
    const float width = camera_->FieldOfView();
    // Two moves would both set the place. The new one sets out from the pose, field of view and
    // framing reached so far, so nothing jumps.
    move_.Stop();
    move_ = Tween(*this);
    move_
        .Value(0, 1, seconds,
               [=, this, from = framing_](float share) {
                   const Quat turned = glm::slerp(before, after, share);
                   Owner().SetRotation(turned);
                   Owner().SetWorldPosition(point - turned * glm::mix(away, close, share));
                   camera_->SetFieldOfView(glm::mix(width, to.view, share));
                   Show(from.Towards(goal_, share));
               })
        .Ease(ease);
    camera_->SetClipDistances(static_cast<float>(option.near), static_cast<float>(option.far));
}

void BattleCamera::Show(const Framing& framing) {
    framing_ = framing;
    if (scenery_) scenery_->SetReach(framing.hills);
}

void BattleCamera::FollowCast() {
    constexpr float SECONDS = 0.9f, TOO_LITTLE = 0.03f;
    // Empty before the first view and after a focus, a look or a follow; then the cast does not
    // move the camera.
    if (!asked_.option) return;
    // A phone may be folded or turned at any time.
    if (asked_.aspect != camera_->Aspect()) return CameraChange(cameraPos_);
    const bool isStill = cameraPos_ == CameraPositon::Basic || cameraPos_ == CameraPositon::Capture;
    if (isStill || hasFreePlaces_ || !cast_.HasChanged()) return;
    // Asked before Note renews what the cast is compared with.
    const bool hasCome = cast_.HasCome();
    cast_.Note();
    // A newcomer always gets a new framing. After a fall the camera moves only if the size changes
    // by 3% or more.
    Go(*asked_.option, SECONDS, Ease::InOutQuad, hasCome ? 0 : TOO_LITTLE);
}

void BattleCamera::CameraChange() {
    // Side has to stay the last value: it leads back to 0, and later ones would never be reached.
    constexpr int COUNT = static_cast<int>(CameraPositon::Side) + 1;
    CameraChange(static_cast<CameraPositon>((static_cast<int>(cameraPos_) + 1) % COUNT));
}

void BattleCamera::LeaveRoomForMeter(float lowerEdge) {
    // Before the first view the edge is only kept, and the view asked for later takes it into
    // account.
    if (std::exchange(meter_, lowerEdge) != lowerEdge && asked_.option) UnFocusObject();
}

void BattleCamera::CameraShake(float duration, float strength) {
    constexpr int VIBRATIONS = 40;
    // A tween of its own, so that a blow does not break off the move under way.
    if (camera_) Tween(*this).Shake(duration, strength, VIBRATIONS);
}

void BattleCamera::FollowObject(Object* object) {
    if (!camera_ || cameraPos_ == CameraPositon::Capture) return;
    followObj_ = object;
    // Without this, UnFollowObject would ask for a view that seems to be there already, and the
    // camera would not go back.
    asked_ = {};
}

void BattleCamera::UnFollowObject() {
    followObj_ = nullptr;
    UnFocusObject();
}

void BattleCamera::UnFocusObject() {
    if (camera_ && !followObj_) CameraChange(cameraPos_);
}

Vec3 BattleCamera::MovePosition(float dist, const Vec3& target) const {
    const Vec3 way = Owner().WorldPosition() - target;
    const float length = glm::length(way);
    // Keeps the direction from the target to the camera: from (0, 3, 4), a distance of 10 to the
    // origin gives (0, 6, 8). A camera right at the target has no direction, and dividing by its
    // length of 0 must be avoided.
    return length > 0 ? target + way / length * dist : target;
}

void BattleCamera::FocusObject(float dist, const Vec3& point) {
    asked_ = {};
    move_.Stop();
    move_ = Tween(*this);
    move_.MoveTo(MovePosition(dist, point), _FocusDuration).Ease(_EaseType);
}

void BattleCamera::LookAt(float duration, const Vec3& point) {
    if (point == lastLookAt_) return;
    asked_ = {};
    lastLookAt_ = point;
    Tween(*this).LookAt(point, duration).Ease(_EaseType);
}

void BattleCamera::AfterFrame() {
    FollowCast();
    grown_.growth = Softly(grown_.growth, framing_.growth);
    grown_.leader = Softly(grown_.leader, framing_.leader);
    if (BattleField::current) GrowCast(grown_);
    const CameraOption* option = followObj_ ? GetCameraPos(cameraPos_) : nullptr;
    if (!option) return;
    // The option's offset is divided, so a _FocusM of 3 comes to a third of the usual distance.
    const Vec3 there = followObj_->WorldPosition() + option->offset / _FocusM;
    // With a share of 0.25, about 0.32 of the way to a resting object is left after four frames.
    Owner().SetWorldPosition(glm::mix(Owner().WorldPosition(), there, _SmoothSpeed));
}
