#pragma once

#include "data/tables/find_row.h"
#include "screens/growth/altar/altar_view.h"
#include "signals/growth.h"

namespace JsonData {
struct PetVariationIdxData;
}

// The altar where a pet turns into one of another species, as the player chooses. It never fails; afterwards
// the pet waits for the choice of its skills as after an evolution.
class VariationAltarView : public AltarView, public VariationAltarViewSignals {
public:
    VariationAltarView() : AltarView(RefreshVariationInfo) {}

    void Show(const std::shared_ptr<PetData>& pet) override;

    void ShowVariationStartPopup();
    // Says why the pet cannot turn into anything.
    void BtnCantVariation();

    void Shown() override;

private:
    using Form = RowRef<JsonData::PetVariationIdxData>;

    void ShowState() override;
    std::string Needs() const override;

    void ChooseMaterials(Form form);
    void VariationStartPopupOK(int material);
    void VariationComplete(const std::shared_ptr<PetData>& pet);
    void ShowVariationSuccessPopup();
    void VariationSkillChange();

    Form form_;  // that the player has chosen

    ACTIONS_OF(VariationAltarView, AltarView, ShowVariationStartPopup, BtnCantVariation)
};
