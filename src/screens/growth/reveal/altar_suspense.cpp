/*
 * Plays the wait before an altar's result as one timeline that Work lays out in advance on
 * course_. The goods fly into the creature one by one, then three growing beats follow, then a
 * still moment, and Close ends it. All steps share light_, the present strength of the light,
 * which Shine alone moves after Work has set it to 0.
 */
#include "screens/growth/reveal/altar_suspense.h"

#include <algorithm>

#include "core/sound/sound_manager.h"
#include "data/model/pets/pet_data.h"
#include "engine/stage/world/particles.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(AltarSuspense)

namespace {

// Seconds.
constexpr float LOOK = 0.7f;  // so long everybody sees what is given
// A flight lasts longer than the gap between two starts, so each good sets off 0.1 seconds before
// the one ahead of it arrives.
constexpr float EACH = 0.4f, FLIGHT = 0.5f;
constexpr float BEAT = 0.6f, BREATH = 0.7f;
constexpr int BEATS = 3;

constexpr float FAINT = 0.2f;  // light, before anything is given

}  // namespace

void AltarSuspense::Work(const Offering& offering, bool isLucky, PopupCallback next) {
    Begin(std::move(next));
    // The outcome is used for this colour alone; the timeline is the same for success and failure.
    _Flash->SetColor(isLucky ? Color(1, 1, 1, 1) : Color(0.06f, 0.05f, 0.16f, 1));
    _PetModel->ShowPet(*offering.pet);
    StopTweens(*_Figure);
    _Figure->SetScale(Vec3(1));
    // Shine starts from light_, so the rest of an earlier run has to be cleared first.
    light_ = 0;
    Shine(FAINT, 0.4f);
    LayOut(offering.goods);

    course_ = Tween(*this);
    // Goods beyond the number of portraits are neither shown nor given a flight.
    const int count = static_cast<int>(std::min(offering.goods.size(), _Goods.size()));
    for (int good = 0; good < count; ++good)
        course_.At(LOOK + EACH * static_cast<float>(good), {this, [this, good] { TakeIn(good); }});
    // With three goods the flights start at 0.7, 1.1 and 1.5 seconds and the last one lands at
    // 2.0. The beats fall at 2.4, 3.0 and 3.6. The loop leaves time one beat further, so the
    // breath is held from 4.2 and Close comes at 4.9.
    float time = LOOK + EACH * static_cast<float>(count) + FLIGHT;
    for (int beat = 1; beat <= BEATS; ++beat, time += BEAT)
        course_.At(time, {this, [this, beat] { Swell(beat); }});
    course_.At(time, {this, &AltarSuspense::HoldBreath}).At(time + BREATH, {this, &AltarSuspense::Close});
}

void AltarSuspense::Ended() {
    course_.Stop();
    // The flights run on the portraits, not on course_, so stopping the course would not stop
    // them.
    for (const Ref<ItemPortrait>& good : _Goods) StopTweens(good->Owner());
}

// In a row before the creature.
void AltarSuspense::LayOut(const std::vector<AltarRecipe::Good>& goods) {
    constexpr float APART = 150, LOW = -262;
    const size_t count = std::min(goods.size(), _Goods.size());
    for (size_t i = 0; i < _Goods.size(); ++i) {
        Object& thing = _Goods[i]->Owner();
        // A flight or growth from an earlier run would otherwise go on moving the portrait against
        // the new values.
        StopTweens(thing);
        thing.SetActive(i < count);
        if (i >= count) continue;
        _Goods[i]->SetItemInfo(Data::ItemTypeOf(goods[i].item), goods[i].item);
        _Goods[i]->SetCount(goods[i].count);
        _Goods[i]->SetTouchEnable(false);
        // Centres the row: three goods stand at -150, 0 and 150, two at -75 and 75. With no goods
        // the loop never gets here, so count - 1 cannot wrap around.
        const float middle = static_cast<float>(count - 1) / 2;
        thing.SetPosition({(static_cast<float>(i) - middle) * APART, LOW, 0});
        // A flight leaves its portrait turned and shrunk, so both are reset before it grows in
        // again.
        thing.SetRotation(Quat(1, 0, 0, 0));
        thing.SetScale(Vec3(0));
        Tween(thing).ScaleTo(1, 0.3f).Ease(Ease::OutBack);
    }
}

void AltarSuspense::TakeIn(int good) {
    constexpr float BOW = 130;
    Object& thing = _Goods[static_cast<size_t>(good)]->Owner();
    const Vec2 from(thing.Position()), heart(_Glow->Owner().Position());
    // Goods on the left swing out to the left, the others to the right, the middle one included.
    const float side = from.x < 0 ? -1 : 1;
    Tween(thing)
        .Value(0, 1, FLIGHT,
               [&thing, from, heart, side](float share) {
                   const Vec2 way = glm::mix(from, heart, share);
                   thing.SetPosition({way.x + side * BOW * Bow(share), way.y, 0});
                   thing.SetRotation(Turned(glm::radians(-360 * side * share)));
                   thing.SetScale(Vec3(1 - 0.7f * share));
               })
        .Ease(Ease::InQuad)
        .Then({this, [this, &thing, good] {
                   thing.SetActive(false);
                   // Adds to the light as it is now: three goods raise it from 0.2 to 0.28, 0.36
                   // and 0.44, still below the 0.6 of the first beat.
                   Shine(light_ + 0.08f, 0.2f);
                   _Sparks->Play();
                   SoundManager::Instance()->PlaySE(_GoodSound, false,
                                                    0.8f + 0.15f * static_cast<float>(good));
               }});
}

void AltarSuspense::Swell(int beat) {
    const auto strength = static_cast<float>(beat);
    // The three beats reach 0.6, 0.8 and 1, while the figure swells to 1.05, 1.1 and 1.15 and the
    // shaking triples.
    Shine(0.4f + 0.2f * strength, 0.35f);
    StopTweens(*_Figure);
    Tween(*_Figure).ScaleTo(1 + 0.05f * strength, 0.12f).Ease(Ease::OutQuad).ScaleTo(1, 0.3f);
    Tween(*_Figure).Shake(0.4f, 3 * strength);
    _Sparks->Play();
    SoundManager::Instance()->PlaySE(_SwellSound, false, 0.7f + 0.2f * strength);
}

// No sound, and the light draws itself together.
void AltarSuspense::HoldBreath() {
    Shine(0.55f, BREATH * 0.7f);
}

void AltarSuspense::Shine(float strength, float seconds) {
    Object& glow = _Glow->Owner();
    // A new change replaces the one under way. As light_ is written at each step, it goes on from
    // the strength now seen, without a jump.
    StopTweens(glow);
    Tween(glow)
        .Value(light_, strength, seconds,
               [this, &glow](float now) {
                   light_ = now;
                   glow.SetScale(Vec3(0.4f + now));
                   _Glow->SetAlpha(std::min(0.3f + now, 1.0f));
                   _Veil->Owner().SetScale(Vec3(0.3f + now * 0.8f));
                   // The veil stays invisible up to a strength of about 0.36 and reaches 0.9 at
                   // full light, so it covers the creature only during the beats.
                   _Veil->SetAlpha(std::clamp(now * 1.4f - 0.5f, 0.0f, 1.0f));
               })
        .Ease(Ease::OutCubic);
}
