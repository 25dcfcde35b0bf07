#pragma once

#include <array>

#include "screens/growth/training/training_view.h"
#include "signals/growth.h"

class PetSkillLine;
class TweenFill;

// Activation-rate training: a pet uses its active skill more often with each level, up to the last one. A
// ring fills before the outcome is told, and takes all touches meanwhile.
class PetSkillReinforce : public TrainingView, public PetSkillReinforceResultSignals {
public:
    void ShowResult();

    void Hidden() override;

private:
    void Refresh() override;
    RowRef<JsonData::TrainingCost> CostOf(int species) const override;
    bool CanTrain() const override { return !IsComplete(); }
    bool IsComplete() const override;
    void Send(int place, int material) override;
    void ShowBefore() override;
    void ShowPossible() override;
    void ShowOutcome() override;
    bool IsTelling() const override;
    void WriteRate(const Ref<Label>& label) const;
    // What was not told yet never will be.
    void Forget();

    Ref<PetSkillLine> _SkillLine;
    Ref<Label> _SkillActiveRate, _ResultActiveRate;
    std::array<Ref<Object>, 5> _ResultText;  // by EnchantResult; the first shows when there was no attempt
    Ref<TweenFill> _ResultAni;
    Ref<Object> _BlockScreen;

    FIELDS_OF(PetSkillReinforce, TrainingView, _SkillLine, _SkillActiveRate, _ResultActiveRate, _ResultText,
              _ResultAni, _BlockScreen)
    ACTIONS_OF(PetSkillReinforce, TrainingView, ShowResult)
};
