#pragma once

#include "data/tables/find_row.h"
#include "screens/growth/altar/changing_altar_view.h"
#include "signals/growth.h"

namespace JsonData {
struct PetVariationIdxData;
}

// The altar where a pet turns into one of another species, as the player chooses. It never fails.
class VariationAltarView : public ChangingAltarView, public VariationAltarViewSignals {
public:
    VariationAltarView()
        : ChangingAltarView(RefreshVariationInfo, {.status = 4,
                                                   .kind = HatchCompletePopup::POPUP_TYPE::VARIATION,
                                                   .oldSkills = "변이 전 스킬(유지)",
                                                   .newSkills = "변이 후 스킬(교체)"}) {}

    void ShowVariationStartPopup();
    // Says why the pet cannot turn into anything.
    void BtnCantVariation();

    void Shown() override;

private:
    using Form = RowRef<JsonData::PetVariationIdxData>;

    void ShowState() override;
    std::string Needs() const override;

    void ChooseForm();
    void ChooseMaterials(Form form);
    void VariationStartPopupOK(int material);
    void VariationComplete(const std::shared_ptr<PetData>& pet);

    Form form_;  // that the player has chosen

    ACTIONS_OF(VariationAltarView, AltarView, ShowVariationStartPopup, BtnCantVariation)
};
