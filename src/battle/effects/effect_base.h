#pragma once

#include <memory>
#include <string>

#include "battle/effects/effect_point.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "engine/tween/ease.h"

class Particles;
struct FXStackData;

// The root of every effect template. It shows a result at its target or flies there with it, and leaves when
// its last spark has gone out. An effect without sparks stays until somebody ends it.
class EffectBase : public Component {
public:
    // Stands where its target was when the result was sent.
    void SetPosition(const FXStackData& entry);
    // Flies from caster to target, for no less than `shortest` seconds; answers for how long.
    float Firing(const FXStackData& entry, float shortest);
    // Comes into sight after a while, flies there and is gone. Nothing depends on it.
    void FlyTo(const Vec3& place, float after, float seconds);
    bool HasArrived() const { return !isFollowCamera_; }
    const std::string& GetExplosion() const { return explosionEffect; }
    // Nothing new comes; what is in the air ends by itself.
    void StopPlay();

    void Created() override;
    void Frame() override;

private:
    void FiringComplete() { isFollowCamera_ = false; }
    void PlayAudio();
    void StartCameraShake();

    float speed = 0;  // of a flight, in units per second
    Ease ease = Ease::Linear;
    std::string explosionEffect;  // shown where a flight ends
    PositionType positionType = PositionType::Center;
    SoundRef audioClip;
    float audioDelay = 0;
    Vec3 cameraShake{0};  // after so many seconds, for so long, and how strongly

    Ref<Particles> system_;
    bool isFollowCamera_ = false;  // on its way

public:
    FIELDS(EffectBase, speed, ease, explosionEffect, positionType, audioClip, audioDelay, cameraShake)
};
