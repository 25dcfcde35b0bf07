#pragma once

#include <array>

#include "data/growth/training.h"
#include "screens/growth/training/training_view.h"

class PetSkillLine;
class SkillText;

// Skill retraining: the server rolls the two talents of a skill again, and the better pair stays.
class PetSkillTraining : public TrainingView {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    void Refresh() override;
    void Choose(int place);
    RowRef<JsonData::TrainingCost> CostOf(int species) const override;
    bool CanTrain() const override;
    bool IsComplete() const override;
    void Send(int place, int material) override;
    void ShowBefore() override;
    void ShowPossible() override;
    void ShowOutcome() override;
    bool IsTelling() const override;

    Ref<PetSkillLine> _SkillLine;
    Ref<Label> _SkillContent;
    std::array<Ref<Object>, 2> _TrainingResultText;  // what comes of it, or that nothing can
    Ref<SkillText> _ResultContent;
    Ref<Widget> _Compare, _Sheets;     // what it does before and after, on the stage
    std::array<Ref<Label>, 2> _Texts;  // on them
    Talents before_{};
    bool isAwaited_ = false;  // from the request until the outcome is told

    FIELDS_OF(PetSkillTraining, TrainingView, _SkillLine, _SkillContent, _TrainingResultText, _ResultContent,
              _Compare, _Sheets, _Texts)
};
