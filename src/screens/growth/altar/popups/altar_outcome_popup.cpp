#include "screens/growth/altar/popups/altar_outcome_popup.h"

#include "core/sound/sound_manager.h"
#include "data/model/pets/pet_data.h"
#include "screens/growth/altar/soul_panel.h"
#include "screens/growth/hatch/grade_glory.h"
#include "screens/roster/pets/pet_status.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(AltarOutcomePopup)

void AltarOutcomePopup::Open(const std::shared_ptr<PetData>& pet, int lost) {
    Popup::Open();
    if (_Sound) SoundManager::Instance()->PlaySE(_Sound, false, 1);
    if (_PetStatus) _PetStatus->SetPetStatus(pet);
    if (_Soul) _Soul->ShowLoss(pet, lost);
    if (_Glory) _Glory->Show(pet->grade);
    if (_PetModel) _PetModel->ShowPet(*pet, {this, &AltarOutcomePopup::Appear});
}

void AltarOutcomePopup::Appear(Object&) {
    if (!isLucky) _PetModel->Play("damage");
    if (_Jump && isLucky) JumpIn(*_Jump);
}

void AltarOutcomePopup::Closed() {
    if (_Glory) _Glory->Hide();
    if (_PetModel) _PetModel->Clear();
}
