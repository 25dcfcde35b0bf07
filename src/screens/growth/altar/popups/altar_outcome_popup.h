#pragma once

#include <memory>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "engine/sound/sound_clip.h"
#include "ui/pieces/window/popup.h"

class GradeGlory;
class Label;
class ModelStage;
class PetData;
class PetStatus;
class SoulPanel;

// A pet after its time at an altar, and how much soul power that took: one that was born again comes in a
// burst of light, one that failed to evolve is shaken by it.
class AltarOutcomePopup : public Popup {
public:
    // `lost` in percent.
    void Open(const std::shared_ptr<PetData>& pet, int lost);

    void Hidden() override;

private:
    void BtnCancle() { Close(); }
    Cue OpeningCue() const override { return isLucky ? Cue::LevelUp : Cue::Open; }
    void Appear(Object& figure);
    void ShowNextChance(const PetData& pet);

    bool isLucky = false;
    SoundRef _Sound;
    Ref<PetStatus> _PetStatus;
    Ref<ModelStage> _PetModel;
    Ref<Object> _Jump;  // it grows from here
    Ref<GradeGlory> _Glory;
    Ref<SoulPanel> _Soul;
    Ref<Label> _NextChance;  // of another attempt to evolve

    FIELDS_OF(AltarOutcomePopup, Popup, isLucky, _Sound, _PetStatus, _PetModel, OPTIONAL(_Jump),
              OPTIONAL(_Glory), _Soul, OPTIONAL(_NextChance))
    ACTIONS_OF(AltarOutcomePopup, Popup, BtnCancle)
};
