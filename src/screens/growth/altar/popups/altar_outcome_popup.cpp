/*
 * Shows a pet after its altar with the soul power it lost and, where there is a label for it, the
 * odds of the next evolution. Whether the figure jumps in or is shaken depends on isLucky, a field
 * of the popup's record and not an argument of Open. That movement waits in Appear, which ShowPet
 * gets as its callback.
 */
#include "screens/growth/altar/popups/altar_outcome_popup.h"

#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/growth/evolution.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "screens/growth/altar/soul_panel.h"
#include "screens/growth/reveal/grade_glory.h"
#include "screens/roster/pets/pet_status.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(AltarOutcomePopup)

void AltarOutcomePopup::Open(const std::shared_ptr<PetData>& pet, int lost) {
    Popup::Open();
    if (_Sound) SoundManager::Instance()->PlaySE(_Sound, false, 1);
    _PetStatus->SetPetStatus(pet);
    _Soul->ShowLoss(pet, lost);
    if (_NextChance) ShowNextChance(*pet);
    if (_Glory) _Glory->Show(pet->grade);
    _PetModel->ShowPet(*pet, {this, &AltarOutcomePopup::Appear});
}

void AltarOutcomePopup::ShowNextChance(const PetData& pet) {
    const auto row =
        FindRow(DataManager::Instance()._AltarTable, &JsonData::Altartable::petevolutiontable, pet.idx());
    // Empties the label, or the odds of the pet shown before would stay.
    if (!row) return _NextChance->SetText("");
    const EvolutionOdds odds = OddsOfEvolution(row->m_evolutionfaillper, pet.Revise());
    _NextChance->SetText(Format(DisplayText("다음 성공률 {0:n2}%(+{1:n2}%)"), odds.chance, odds.bonus));
}

void AltarOutcomePopup::Appear(Object&) {
    if (!isLucky) _PetModel->Play("damage");
    if (_Jump && isLucky) JumpIn(*_Jump);
}

void AltarOutcomePopup::Hidden() {
    // Hidden while still open, the popup keeps its figure for when it comes back.
    if (IsOpen()) return;
    if (_Glory) _Glory->Hide();
    _PetModel->Clear();
}
