#pragma once

#include <memory>
#include <vector>

#include "data/growth/altar_recipe.h"
#include "engine/sound/sound_clip.h"
#include "engine/tween/tween.h"
#include "screens/growth/reveal/suspense.h"

class ItemPortrait;
class ModelStage;
class Particles;
class PetData;

// What a pet brings before an altar that may change it.
struct Offering {
    std::shared_ptr<PetData> pet;
    std::vector<AltarRecipe::Good> goods;
};

// The altar works: one thing after the other goes into the creature, light and sound grow until it can no
// longer be seen, and everything holds its breath. Only the last moment tells a success from a failure.
class AltarSuspense : public Suspense {
public:
    void Work(const Offering& offering, bool isLucky, PopupCallback next);

private:
    void Ended() override;
    void LayOut(const std::vector<AltarRecipe::Good>& goods);
    void TakeIn(int good);
    void Swell(int beat);
    void HoldBreath();
    // From 0 to 1.
    void Shine(float strength, float seconds);

    Tween course_;
    float light_ = 0;

    Ref<ModelStage> _PetModel;
    Ref<Object> _Figure;  // grows and trembles with it
    std::vector<Ref<ItemPortrait>> _Goods;
    Ref<Sprite> _Glow, _Veil;  // light behind it, and before it
    Ref<Particles> _Sparks;
    SoundRef _GoodSound, _SwellSound;

    FIELDS_OF(AltarSuspense, Suspense, _PetModel, _Figure, _Goods, _Glow, _Veil, _Sparks, _GoodSound,
              _SwellSound)
};
