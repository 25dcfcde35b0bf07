/*
 * Shows the pet that is to be born again and runs the callback only when the player agrees while
 * the popup is open; cancelling just closes it.
 */
#include "screens/growth/altar/popups/rebirth_start_popup.h"

#include "data/growth/altars.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(RebirthStartPopup)

void RebirthStartPopup::Open(const std::shared_ptr<PetData>& pet, PopupCallback callback) {
    constexpr int LITTLE_SOUL = 30;  // percent
    Popup::Open();
    callback_ = std::move(callback);
    _Figure->ShowPet(*pet);
    _BeforePortrait->SetPetInfo(pet);
    _BeforePortrait->SetEntryMark(false);
    _BeforePetName->SetText(pet->HasSpecies() ? pet->petTableData->GetName() : "");
    // The limit itself does not warn: 29 percent shows the text, 30 hides it.
    _WarningText->SetActive(SoulPercent(pet->ghostPoint()) < LITTLE_SOUL);
}

void RebirthStartPopup::BtnOK() {
    if (!IsOpen()) return;
    callback_();
    Close();
}
