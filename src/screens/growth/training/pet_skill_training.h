#pragma once

#include <array>

#include "screens/growth/training/training_view.h"

class PetSkillLine;
class Sprite;
class SkillText;

// Skill retraining: the server rolls the two values of a skill again.
class PetSkillTraining : public TrainingView {
public:
    void Created() override;

private:
    void Refresh() override;
    void Choose(int place);
    RowRef<JsonData::TrainingCost> CostOf(int species) const override;
    bool CanTrain() const override;
    void Send(int place, int material) const override;
    void ShowBefore() override;
    void ShowPossible() override;
    void ShowOutcome() override;
    bool IsTelling() const override;

    Ref<PetSkillLine> _SkillLine;
    Ref<Label> _SkillContent;
    std::array<Ref<Object>, 2> _TrainingResultText;  // what comes of it, or that nothing can
    Ref<SkillText> _ResultContent;
    Ref<Sprite> _Change;  // better, worse or the same
    int before_ = 0;      // how strong it was,
    int now_ = 0;         // and has become

    FIELDS_OF(PetSkillTraining, TrainingView, _SkillLine, _SkillContent, _TrainingResultText, _ResultContent,
              _Change)
};
