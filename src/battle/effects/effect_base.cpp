#include "battle/effects/effect_base.h"

#include <set>

#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_screen.h"
#include "core/sound/sound_manager.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/stage/world/particles.h"
#include "engine/tween/tween.h"

COMPONENT(EffectBase)

namespace {

// Effects share a handful of sounds. They stay in memory, since reading one takes as long as many frames.
void Keep(const SoundRef& sound) {
    static std::set<SoundRef> kept;
    kept.insert(sound);
}

}  // namespace

void EffectBase::Created() {
    _System = Owner().GetBelow<Particles>(true);
    if (audioClip) {
        Keep(audioClip);
        CallAfter<&EffectBase::PlayAudio>(audioDelay);
    }
    if (cameraShake.y > 0) CallAfter<&EffectBase::StartCameraShake>(cameraShake.x);
}

void EffectBase::SetPosition(std::shared_ptr<FXStackData> entry) {
    _StackData = std::move(entry);
    Owner().SetWorldPosition(_StackData->targetPos[static_cast<size_t>(positionType)]);
    if (_StackData->isRotate) Owner().SetRotation(glm::angleAxis(glm::pi<float>(), Vec3(0, 1, 0)));
    EffectManager::Apply(_StackData->skillData, "EffectBase");
    EffectManager::RemoveEffectStack(_StackData);
}

void EffectBase::Firing(std::shared_ptr<FXStackData> entry) {
    constexpr auto CENTER = static_cast<size_t>(PositionType::Center);
    _IsFllowCamera = true;
    _StackData = std::move(entry);
    const Vec3 from = _StackData->basePos[CENTER], to = _StackData->targetPos[CENTER];
    Owner().SetWorldPosition(from);
    Owner().SetWorldRotation(LookRotation(to - from, Owner().WorldRotation()));
    Tween(*this).MoveTo(to, AtSpeed(speed)).Ease(ease).Then({this, &EffectBase::FiringComplete});
}

void EffectBase::FiringComplete() {
    _IsFllowCamera = false;
    if (_StackData)
        EffectManager::Arrive(_StackData, explosionEffect);
    else
        Log::Error("StackData is null!");
    Owner().Destroy();
}

void EffectBase::StopPlay() {
    if (_System) _System->Stop();
}

void EffectBase::Frame() {
    if (_System && !_IsFllowCamera && !_System->IsAlive()) Owner().Destroy();
}

void EffectBase::PlayAudio() {
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlaySE(audioClip);
}

void EffectBase::StartCameraShake() {
    if (BattleScreen::current) BattleScreen::current->CameraShake(cameraShake.y, cameraShake.z);
}
