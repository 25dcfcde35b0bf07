#pragma once

#include <array>
#include <string>

#include "engine/draw/picture/texture.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "engine/tween/tween.h"

class Label;
class ModelStage;
class Sprite;
class TextureView;

// A young creature is caught: it jumps out of the basket, large and with rays, and a ribbon says who it is.
// It stays for a while or until a touch, and then as long as it takes until something else covers it.
class CatchFeast : public Component {
public:
    enum class Length { Full, Short };
    // `creature` is the name of its model, `glade` what is seen behind.
    void Begin(const TextureRef& glade, const std::string& creature, const std::string& line, Length length);
    bool IsOn() const { return isOn_; }
    // What comes next; at once when nothing is celebrated.
    void Then(Callback<void()> next);
    // Something else has covered it.
    void Leave();

    void Hidden() override;

private:
    void StandCreature(const std::string& creature);
    void Finish();

    Ref<TextureView> _Glade;
    Ref<Object> _Figure;
    Ref<ModelStage> _Catcher;
    std::array<Ref<Object>, 6> _Joys;
    Ref<Label> _Line;
    Ref<Sprite> _Flash;
    SoundRef _Sound;
    Tween course_;
    Callback<void()> next_;
    bool isOn_ = false;

    FIELDS(CatchFeast, _Glade, _Figure, _Catcher, _Joys, _Line, _Flash, _Sound)
    ACTIONS(CatchFeast, Finish)
};
