#pragma once

#include <vector>

#include "engine/scene/component.h"

class Model;
class Object;

// Lets the figures below its object play at a fight for ever: one after the other runs up to somebody on
// the other side, strikes and goes home. Shows the stage at work.
class SampleBout : public Component {
public:
    void Shown() override;

private:
    Task Fight();
    Task Strike(Ref<Model> attacker, Ref<Model> target);

    size_t turn_ = 0;
};
