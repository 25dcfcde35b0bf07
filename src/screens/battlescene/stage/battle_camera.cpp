#include "screens/battlescene/stage/battle_camera.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/image_effect.h"

COMPONENT(BattleCamera)
COMPONENT(CameraOption)

namespace {

// How much of both sides a screen cuts off: 0 at 16:9, 1 at 4:3.
float Narrowness(float aspect) {
    constexpr float WIDE = 16 / 9.0f, NARROW = 4 / 3.0f;
    return std::clamp((WIDE - aspect) / (WIDE - NARROW), 0.0f, 1.0f);
}

}  // namespace

void BattleCamera::Created() {
    current = this;
    _Camera = Owner().Get<Camera>();
}

void BattleCamera::Shown() {
    if (auto* finish = Owner().Get<MobilePostProcessing>())
        finish->SetEnabled(Data::GlobalData::Instance()->appData.isCameraEffect);
}

const CameraOption* BattleCamera::GetCameraPos(CameraPositon position) const {
    const bool isFromBehind = !Data::GlobalData::Instance()->appData.sideView;
    if (position == CameraPositon::Basic && isFromBehind && _BasicFromBehind) return _BasicFromBehind.get();
    const auto index = static_cast<size_t>(position);
    return index < _Option.size() ? _Option[index].get() : nullptr;
}

void BattleCamera::Approach(Object& young) {
    _YoungPos = &young;
    CameraChange(CameraPositon::Capture);
}

void BattleCamera::CameraChange(CameraPositon type) {
    const Object* middle = (type == CameraPositon::Capture ? _YoungPos : _CenterPos).get();
    if (!_Camera || !middle) return;
    _CameraPos = type;
    const CameraOption* option = GetCameraPos(type);
    if (!option || option->fieldOfView < 0) return;
    // A narrow screen shows the board from further off. From close by it leaves more room for the summoner.
    constexpr float MORE = 6, ASIDE = 0.17f;  // degrees; to the left
    const float narrowness = Narrowness(_Camera->Aspect());
    const bool isClose = type == CameraPositon::Capture;
    const float view = static_cast<float>(option->fieldOfView) + (isClose ? 0 : MORE * narrowness);
    const Vec3 offset = option->offset * glm::mix(1.0f, option->narrow, narrowness) -
                        Vec3(isClose ? ASIDE * narrowness : 0, 0, 0);
    // It goes around the middle, which crosses the picture in a straight line and never leaves it.
    const Vec3 point = middle->WorldPosition();
    const Quat before = Owner().Rotation(), after = option->Owner().Rotation();
    const Vec3 away = glm::inverse(before) * (point - Owner().WorldPosition());
    const Vec3 close = glm::inverse(after) * -offset;
    const float width = _Camera->FieldOfView();
    move_.Stop();
    move_ = Tween(*this);
    move_
        .Value(0, 1, isClose ? APPROACH : _FocusDuration,
               [=, this](float share) {
                   const Quat turned = glm::slerp(before, after, share);
                   Owner().SetRotation(turned);
                   Owner().SetWorldPosition(point - turned * glm::mix(away, close, share));
                   _Camera->SetFieldOfView(glm::mix(width, view, share));
               })
        .Ease(isClose ? Ease::Linear : _EaseType);
    _Camera->SetClipDistances(static_cast<float>(option->near), static_cast<float>(option->far));
}

void BattleCamera::CameraChange() {
    constexpr int COUNT = static_cast<int>(CameraPositon::Side) + 1;
    CameraChange(static_cast<CameraPositon>((static_cast<int>(_CameraPos) + 1) % COUNT));
}

void BattleCamera::CameraShake(float duration, float strength) {
    constexpr int VIBRATIONS = 40;
    if (_Camera) Tween(*this).Shake(duration, strength, VIBRATIONS);
}

void BattleCamera::FollowObject(Object* object) {
    if (_Camera && _CameraPos != CameraPositon::Capture) _FollowObj = object;
}

void BattleCamera::UnFollowObject() {
    _FollowObj = nullptr;
    UnFocusObject();
}

void BattleCamera::UnFocusObject() {
    if (_Camera && !_FollowObj) CameraChange(_CameraPos);
}

Vec3 BattleCamera::MovePosition(float dist, const Vec3& target) const {
    const Vec3 way = Owner().WorldPosition() - target;
    const float length = glm::length(way);
    return length > 0 ? target + way / length * dist : target;
}

void BattleCamera::FocusObject(float dist, const Vec3& point) {
    move_.Stop();
    move_ = Tween(*this);
    move_.MoveTo(MovePosition(dist, point), _FocusDuration).Ease(_EaseType);
}

void BattleCamera::LookAt(float duration, const Vec3& point) {
    if (point == _LastLookAt) return;
    _LastLookAt = point;
    Tween(*this).LookAt(point, duration).Ease(_EaseType);
}

void BattleCamera::AfterFrame() {
    const CameraOption* option = _FollowObj ? GetCameraPos(_CameraPos) : nullptr;
    if (!option) return;
    const Vec3 there = _FollowObj->WorldPosition() + option->offset / _FocusM;
    Owner().SetWorldPosition(glm::mix(Owner().WorldPosition(), there, _SmoothSpeed));
}
