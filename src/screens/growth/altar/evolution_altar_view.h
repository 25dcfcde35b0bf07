#pragma once

#include "screens/growth/altar/changing_altar_view.h"
#include "signals/growth.h"

// The altar where a pet grows into its next form. That may fail, and either way it costs materials and soul
// power.
class EvolutionAltarView : public ChangingAltarView, public EvolutionAltarViewSignals {
public:
    EvolutionAltarView()
        : ChangingAltarView(RefreshEvolutionInfo, {.status = 1,
                                                   .kind = HatchCompletePopup::POPUP_TYPE::EVOLUTION,
                                                   .oldSkills = "진화 전 스킬(유지)",
                                                   .newSkills = "진화 후 스킬(교체)"}) {}

    void ShowEvolutionSelectPopup();
    void ShowEvolutionCondition();

    void Shown() override;

private:
    void ShowState() override;
    std::string Needs() const override;

    void ChooseMaterials();
    void EvolutionSelectNext(int material);
    void EvolutionStartPopupOK();
    void EvolutionComplete(const std::shared_ptr<PetData>& pet, int lost, bool success);

    int evolutionType_ = 0;  // the material that the player gives

    ACTIONS_OF(EvolutionAltarView, AltarView, ShowEvolutionSelectPopup, ShowEvolutionCondition)
};
