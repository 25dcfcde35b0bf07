#pragma once

#include "screens/growth/altar/altar_view.h"
#include "signals/growth.h"

// The altar where a pet grows into its next form. That may fail, and either way it costs materials and soul
// power. Who comes out chooses between old and new skills; until then the pet waits for that choice, and
// meets the player with it whenever it is shown here.
class EvolutionAltarView : public AltarView, public EvolutionAltarViewSignals {
public:
    EvolutionAltarView() : AltarView(RefreshEvolutionInfo) {}

    void Show(const std::shared_ptr<PetData>& pet) override;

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
    void ShowEvolutionSuccessPopup();
    void EvolutionSkillChange();

    int _EvolutionType = 0;  // the material that the player gives

    ACTIONS_OF(EvolutionAltarView, AltarView, ShowEvolutionSelectPopup, ShowEvolutionCondition)
};
