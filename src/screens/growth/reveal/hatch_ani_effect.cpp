/*
 * Reveals a hatched pet in two strands that run side by side: pictures of races spin until the
 * true one stays, and a light climbs the grade bars with halts on the way. ShowHatchEffect resets
 * both, Frame drives them, and each sets its own flag when it is done. Only when both flags are
 * set does the touch block end and the hint appear. The egg rocks at each halt and by itself in
 * between.
 */
#include "screens/growth/reveal/hatch_ani_effect.h"

#include <cmath>

#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/texts/data_string_converter.h"
#include "engine/number.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/stage/world/particles.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"
#include "screens/growth/reveal/grade_glory.h"
#include "ui/pieces/window/shown.h"

using Data::PetRace;

COMPONENT(HatchAniEffect)

namespace {

// Unscaled keeps the pulse at its own pace when the game's time is slowed or stopped.
void Emphasise(const Ref<Sprite>& sprite, float size) {
    if (sprite) Tween(sprite->Owner()).ScaleTo(size, 0.1f).ScaleTo(1, 0.1f).Unscaled();
}

void Play(const SoundRef& sound, float pitch = 1) {
    if (sound) SoundManager::Instance()->PlaySE(sound, false, pitch);
}

// The higher the grade, the higher the sound.
float PitchOf(int grade) {
    return 0.8f + 0.1f * static_cast<float>(grade);
}

}  // namespace

void HatchAniEffect::ShowHatchEffect(int grade, PetRace race, PopupCallback callback) {
    const auto range = FindRow(DataManager::Instance()._GlobalConfigureTable,
                               &JsonData::GlobalConfigureTable::hatchingeffect, grade);
    // Without a row for this grade the effect is skipped and the callback runs at once, so the
    // caller still gets on.
    if (!range) return callback();

    Begin(std::move(callback));
    BlockTouch = true;
    grade_ = grade;
    climb_.Start(grade, GradeClimb::DrawStops(range->nGradeNumMaxMin, range->nGradeNumMaxMax));
    selectedRace_ = race;
    time_ = changeTime_ = moveSpeed_ = still_ = 0;
    finishRaceSprite_ = finishGradeSprite_ = false;
    // A climb that starts in the first bar has 0 full bars. That differs from this 1, so the
    // ShowLevel below already plays the first sound and burst.
    prevSpriteIndex_ = 1;
    for (const auto& crack : _Cracks) SetShown(crack, false);
    ShowPair({_Hint, _Meaning}, false);
    _RaceName->SetText(DisplayText("종족"));
    _Glory->Hide();
    _RaceSptire->SetColor({1, 1, 1, 1});
    _RaceAlpha->SetDuration(finishTime_);
    _RaceAlpha->ResetToStart();
    _RaceAlpha->PlayForward();
    ShowLevel();
}

void HatchAniEffect::Frame() {
    Stir();
    if (!finishRaceSprite_) SpinRace();
    if (!finishGradeSprite_) ClimbOn();
    // BlockTouch is tested as well, so that the closing steps are not gone through again once the
    // block is off.
    if (!finishRaceSprite_ || !finishGradeSprite_ || !BlockTouch) return;
    RealeseBlock();
    ShowPair({_Hint, _Meaning}, true);
    _Skip->SetActive(false);
}

// --- The race ---

// Slower and slower in the second half.
void HatchAniEffect::SpinRace() {
    const float frame = ::Time::Delta();
    time_ += frame;
    changeTime_ += frame;
    // The end is tested before the next change, so the true race is the last one shown, whatever
    // was drawn before it.
    if (time_ >= finishTime_) {
        finishRaceSprite_ = true;
        ShowRace(selectedRace_);
        _RaceName->SetText(Format("{0}: {1}", DisplayText("종족"),
                                  DataStringConverter::GetPetRaceString(static_cast<int>(selectedRace_))));
        Emphasise(_RaceSptire, 2.5f);
        Play(_KnockSound, 1.4f);
    } else if (changeTime_ > moveSpeed_) {
        changeTime_ = 0;
        // END lies one past the last race, so that the draw can reach DEMON too.
        constexpr int FIRST = static_cast<int>(PetRace::WOLF), END = static_cast<int>(PetRace::DEMON) + 1;
        ShowRace(static_cast<PetRace>(Random::Range(FIRST, END)));
        // moveSpeed_ is the pause between two pictures. It stays 0 for the first half, which
        // changes the picture in every frame; after that each change lengthens it, by about 0.006
        // seconds at 60 frames a second.
        if (time_ > finishTime_ * 0.5f) moveSpeed_ += 0.5f * std::lerp(0.01f, 0.1f, frame);
    }
}

void HatchAniEffect::ShowRace(PetRace race) {
    const std::string name = "Race_" + std::string(EnumName(race));
    // A race without a picture in the atlas leaves the one before it in place.
    if (const AtlasRef& atlas = _RaceSptire->GetAtlas(); atlas && atlas->Has(name))
        _RaceSptire->SetSpriteName(name);
}

// --- The grade ---

void HatchAniEffect::ClimbOn() {
    const int before = climb_.Reached();
    climb_.Step(::Time::Delta(), ::Time::RealTime());
    // Reached is compared with its value before the step, so the egg is knocked only in a frame in
    // which a further halt was reached.
    if (climb_.Reached() > before) Knock();
    ShowLevel();
    if (climb_.IsAtRest()) FinishGrade();
}

void HatchAniEffect::ShowLevel() {
    const float level = climb_.Level();
    // Each grade is worth 100: at a level of 250 two bars are full, the third is half full and the
    // others are empty. The tiny addition makes up for rounding just below a full hundred.
    const int full = ToInt((level + 0.00005f) * 0.01f);
    const float share = std::fmod(level, 100.0f) / 100;
    for (size_t i = 0; i < _GradeSprite.size(); ++i) {
        const int grade = static_cast<int>(i) + 1;
        _GradeSprite[i]->SetFillAmount(grade <= full ? 1 : grade == full + 1 ? share : 0);
    }
    // Sound and burst come only when the number of full bars changes, not in each frame. Counted
    // from 0, that number is also the index of the bar that fills next, and so of its colour.
    if (std::exchange(prevSpriteIndex_, full) != full) {
        PlayGradeBurst(full);
        Play(_GradeSound, PitchOf(full));
    }
    const auto filling = static_cast<size_t>(full);
    _GradeLight->SetActive(filling < _GradeSprite.size() && !climb_.IsAtRest());
    if (filling >= _GradeSprite.size()) return;
    const Sprite& bar = *_GradeSprite[filling];
    // The light rides on the edge of the filling: at the foot of the bar for a share of 0, in its
    // middle for 0.5, at its top for 1.
    _GradeLight->SetPosition(bar.Owner().Position() + Vec3(0, (share - 0.5f) * bar.Height(), 0));
    if (filling < _GradeColor.size()) _Glow->SetColor(_GradeColor[filling]);
}

// The egg answers each time that the light halts.
void HatchAniEffect::Knock() {
    const auto reached = static_cast<size_t>(climb_.Reached());
    // Halt 1 opens the first crack. Halts beyond the last crack still sound and rock the egg, each
    // harder than the one before.
    if (reached <= _Cracks.size()) SetShown(_Cracks[reached - 1], true);
    Play(_KnockSound);
    Rock(0.05f * static_cast<float>(reached));
}

// In between it moves a little by itself, more and more often.
void HatchAniEffect::Stir() {
    constexpr float SELDOM = 1.2f, OFTEN = 0.6f, LEAN = 0.035f;
    still_ += ::Time::Delta();
    // The pause shrinks from 1.2 to 0.6 seconds as the race spins, with 0.9 halfway. Rock resets
    // still_, so a knock also puts off the next stir.
    if (still_ > std::lerp(SELDOM, OFTEN, std::min(time_ / finishTime_, 1.0f))) Rock(LEAN);
}

void HatchAniEffect::Rock(float lean) {
    still_ = 0;
    // The old swing is stopped and the egg set upright first, or two tweens would pull at the same
    // rotation.
    StopTweens(*_Egg);
    _Egg->SetRotation({1, 0, 0, 0});
    Tween(*_Egg)
        .RotateTo(Turned(lean), 0.07f)
        .RotateTo(Turned(-lean), 0.12f)
        .RotateTo(Turned(lean * 0.6f), 0.1f)
        .RotateTo(Turned(0), 0.08f);
}

void HatchAniEffect::FinishGrade() {
    // From here on Frame no longer calls ClimbOn, so this happens once per reveal.
    finishGradeSprite_ = true;
    const auto bar = static_cast<size_t>(grade_ - 1);
    if (bar < _GradeSprite.size()) Emphasise(_GradeSprite[bar], 2);
    if (bar < _GradeColor.size()) _Glow->SetColor(_GradeColor[bar]);
    PlayGradeBurst(grade_ - 1);
    _Glory->Show(grade_);
    Play(_FinishSound, PitchOf(grade_));
}

void HatchAniEffect::PlayGradeBurst(int colour) {
    if (colour < 0 || colour >= static_cast<int>(_GradeColor.size())) return;
    // A burst still playing is left to finish in its own colour, and the new one is dropped.
    if (_GradeEffect->IsPlaying()) return;
    _GradeEffect->SetStartColor(_GradeColor[static_cast<size_t>(colour)]);
    _GradeEffect->Play();
}
