/*
 * Offers a popup that keeps the pet touched last and passes it to a callback on OK.
 */
#pragma once

#include <memory>

#include "ui/pieces/window/popup.h"

class PetData;
class PetListView;
class PetPortrait;
namespace SummonerInfoUI {
class SortingPet;
}

namespace SetupUI {

// All pets of the player, of whom one goes along.
class LeaderPetSelectPopup : public Popup {
public:
    using Chosen = Callback<void(const std::shared_ptr<PetData>&)>;
    // Each call replaces the callback given before.
    void Open(Chosen chosen);

private:
    void Opened() override;
    void ShowSelectMark(int64_t uid) const;
    void ItemTouch(PetPortrait& portrait);
    void BtnOK();

    Ref<PetListView> _PetListView;
    Ref<SummonerInfoUI::SortingPet> _Sorting;
    Chosen callback_;
    // Starts as the present companion at each opening, so a pick that was not confirmed is
    // forgotten by the next one.
    std::shared_ptr<PetData> petData_;

    FIELDS_OF(LeaderPetSelectPopup, Popup, _PetListView, _Sorting)
    ACTIONS_OF(LeaderPetSelectPopup, Popup, BtnOK)
};

}  // namespace SetupUI
