#pragma once

#include <string>
#include <vector>

#include "core/kinds.h"
#include "data/growth/grade_climb.h"
#include "engine/record/fields.h"
#include "engine/sound/sound_clip.h"
#include "engine/toolkit/tween/tweens.h"
#include "screens/growth/reveal/suspense.h"

class GradeGlory;
class Label;
class Particles;

// The moment before a creature is seen: light climbs from grade to grade and back to the creature's own,
// races fly past until one stays, and the egg rocks. A touch goes on once all is settled; the skip button
// does so at once.
class HatchAniEffect : public Suspense {
public:
    void ShowHatchEffect(int grade, Data::PetRace race, PopupCallback callback);

    void Frame() override;

private:
    static constexpr float finishTime_ = 15;  // seconds until the race is known

    void SpinRace();
    void ShowRace(Data::PetRace race);
    void ClimbOn();
    void ShowLevel();
    void Knock();
    void Rock(float lean);
    void Stir();
    void FinishGrade();
    void PlayGradeBurst(int colour);

    int grade_ = 0;
    GradeClimb climb_;
    int prevSpriteIndex_ = 0;  // the grade that the light was in
    Data::PetRace selectedRace_ = Data::PetRace::NONE;
    float time_ = 0, changeTime_ = 0,
          moveSpeed_ = 0;  // seconds: of the spinning, since the last race, between two
    float still_ = 0;      // seconds since the egg has moved
    bool finishRaceSprite_ = false, finishGradeSprite_ = false;

    std::vector<Ref<Sprite>> _GradeSprite;  // a bar for each grade
    Ref<Object> _GradeLight;                // rides on top of the bar that is being filled
    Ref<Particles> _GradeEffect;
    std::vector<Color> _GradeColor;
    Ref<Sprite> _RaceSptire;
    Ref<TweenAlpha> _RaceAlpha;
    Ref<Label> _RaceName;
    Ref<Object> _Egg;
    std::vector<Ref<Object>> _Cracks;  // one more with each stop of the light
    Ref<Sprite> _Glow;                 // behind the egg
    Ref<GradeGlory> _Glory;
    Ref<Object> _Meaning;  // of the bars, while they fill
    Ref<Object> _Hint;     // that a touch goes on
    SoundRef _KnockSound, _GradeSound, _FinishSound;

    FIELDS_OF(HatchAniEffect, Suspense, _GradeSprite, _GradeLight, _GradeEffect, _GradeColor, _RaceSptire,
              _RaceAlpha, _RaceName, _Egg, _Cracks, _Glow, _Glory, _Meaning, _Hint, _KnockSound, _GradeSound,
              _FinishSound)
};
