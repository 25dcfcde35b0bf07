#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

class Label;
class ModelStage;
class PetData;
class TextureView;

// A boss comes: its figure and name have the screen for a moment, or until a touch, before the scenery that
// it fights in. The battle waits for it.
class BossCall : public Component {
public:
    void Show(const PetData& boss, Callback<void()> gone);
    void Hide();

private:
    void Leave();

    Ref<ModelStage> _Figure;
    Ref<Label> _Name;
    Ref<TextureView> _Evening;
    Tween course_;
    Callback<void()> gone_;

    FIELDS(BossCall, _Figure, _Name, _Evening)
    ACTIONS(BossCall, Leave)
};
