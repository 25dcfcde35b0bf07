#pragma once

#include "screens/growth/altar/altar_view.h"
#include "signals/growth.h"

// The altar where a pet is born again: at level 1, with another growth.
class RebirthAltarView : public AltarView, public RebirthAltarViewSignals {
public:
    RebirthAltarView() : AltarView(RefreshRebirthInfo) {}

    void ShowRebirthSelectPopup();
    // Says why the pet cannot be born again yet.
    void BtnCantRebirth();

    void Shown() override;

private:
    void ShowState() override;
    std::string Needs() const override;
    // What it would lose.
    std::string Growth() const override;

    void ChooseMaterials();
    void RebirthSelectNext(int material);
    void RebirthStartPopupOK();
    void ShowRebirthSuccessPopup(const std::shared_ptr<PetData>& pet, int lost);

    int rebirthType_ = 0;  // the soul piece that the player gives

    ACTIONS_OF(RebirthAltarView, AltarView, ShowRebirthSelectPopup, BtnCantRebirth)
};
