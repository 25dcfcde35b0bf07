/*
 * Plays a step in the frame in which the model's pose sinks back to the ground, with two values in
 * turn.
 */
#include "screens/world/walk/footsteps.h"

#include "core/sound/sound_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/scene/object.h"
#include "engine/stage/model/model.h"

void Footsteps::Created() {
    model_ = Owner().GetBelow<Model>(true);
    sound_ = LoadedBundles::FindSound("se_step");
}

void Footsteps::Frame() {
    constexpr float LIFTED = 0.04f;  // of its height: more than a breath
    constexpr float LEFT = 0.94f, RIGHT = 1.06f;
    const bool wasUp = std::exchange(isUp_, model_ && model_->GetPose().offset.y > LIFTED);
    // Only the change from up to down sounds: a height share of 0.05 followed by 0.03 is a step.
    if (!wasUp || isUp_) return;
    isLeft_ = !isLeft_;
    if (SoundManager* sounds = SoundManager::Instance())
        sounds->PlaySE(sound_, false, isLeft_ ? LEFT : RIGHT);
}
