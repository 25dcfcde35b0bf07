#pragma once

#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"

class Model;

// Lets one hear somebody walk: whenever the figure comes down to the ground.
class Footsteps : public Component {
public:
    void Created() override;
    void Frame() override;

private:
    Ref<Model> model_;
    SoundRef sound_;
    bool isUp_ = false;
    bool isLeft_ = false;  // the foot that is next
};
