/*
 * Places or flies a single battle effect, plays its sound and shake, and ends it. On creation it
 * looks up its particles and schedules the sound and the shake. Its user then puts it somewhere
 * with SetPosition or sends it off with Firing or FlyTo. While isFollowCamera_ is set, Frame
 * leaves the object alone even when no particle is alive; otherwise it destroys it once the
 * particles are dead.
 */
#include "battle/effects/effect_base.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_screen.h"
#include "core/sound/sound_manager.h"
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

// A blow that strikes five at once, or nearly so, sounds like one.
bool IsFirstOfMoment(const SoundClip& sound) {
    constexpr double MOMENT = 0.05;  // seconds
    static std::map<const SoundClip*, double> heard;
    const double now = Time::UnscaledSinceStart();
    const auto [last, isNew] = heard.try_emplace(&sound, now);
    // A refused sound does not renew the moment: of plays asked for at 0, 0.04 and 0.06 seconds,
    // the first and the third are heard.
    if (!isNew && std::abs(now - last->second) < MOMENT) return false;
    last->second = now;
    return true;
}

}  // namespace

void EffectBase::Created() {
    system_ = Owner().GetBelow<Particles>(true);
    if (audioClip) {
        Keep(audioClip);
        CallAfter<&EffectBase::PlayAudio>(audioDelay);
    }
    // A shake that lasts no time is none, whatever its delay and strength.
    if (cameraShake.y > 0) CallAfter<&EffectBase::StartCameraShake>(cameraShake.x);
}

void EffectBase::SetPosition(const FXStackData& entry) {
    Owner().SetWorldPosition(entry.targetPos[static_cast<size_t>(positionType)]);
    if (entry.isRotate) Owner().SetRotation(glm::angleAxis(glm::pi<float>(), Vec3(0, 1, 0)));
}

float EffectBase::Firing(const FXStackData& entry, float shortest) {
    constexpr auto CENTER = static_cast<size_t>(PositionType::Center);
    isFollowCamera_ = true;
    const Vec3 from = entry.basePos[CENTER], to = entry.targetPos[CENTER];
    Owner().SetWorldPosition(from);
    Owner().SetWorldRotation(LookRotation(to - from, Owner().WorldRotation()));
    // `shortest` may be negative, and then the speed alone decides.
    const float seconds = std::max(AtSpeed(speed).SecondsFor(entry.way), shortest);
    Tween(*this).MoveTo(to, seconds).Ease(ease).Then({this, &EffectBase::FiringComplete});
    return seconds;
}

// isFollowCamera_ is not cleared on this path, so Frame never ends the effect and the last step of
// the tween has to destroy it.
void EffectBase::FlyTo(const Vec3& place, float after, float seconds) {
    isFollowCamera_ = true;
    Owner().SetActive(false);
    Tween(*this)
        .Wait(after)
        .Then({this, [this] { Owner().SetActive(true); }})
        .MoveTo(place, seconds)
        .Ease(Ease::InQuad)
        .Then({this, [this] { Owner().Destroy(); }});
}

void EffectBase::StopPlay() {
    if (system_) system_->Stop();
}

void EffectBase::Frame() {
    if (system_ && !isFollowCamera_ && !system_->IsAlive()) Owner().Destroy();
}

void EffectBase::PlayAudio() {
    SoundManager* sounds = SoundManager::Instance();
    if (sounds && IsFirstOfMoment(*audioClip)) sounds->PlaySE(audioClip);
}

void EffectBase::StartCameraShake() {
    if (BattleScreen::current) BattleScreen::current->CameraShake(cameraShake.y, cameraShake.z);
}
