/*
 * Shows one species with its figure and status, and offers buttons to what it can become. Both
 * Open overloads end in the one that takes a book row, which stores the row before ShowWays reads
 * it. The evolution and variation buttons call whatever callbacks were put into ways, then close
 * this popup. HidesFigures decides, on opening and on closing alike, whether this popup is the one
 * to touch the models behind.
 */
#include "ui/species/pet_book_info_popup.h"

#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/widget/edges.h"
#include "missions/guild_quest_manager.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/species/pet_book_status.h"

COMPONENT(PetBookInfoPopup)

namespace {

using JsonData::Altartable;

constexpr float BELOW_THEATRE = 32, ROOM_FOR_BUTTONS = 118;

bool Evolves(int species) {
    const auto forms = FindRow(DataManager::Instance()._AltarTable, &Altartable::petevolutiontable, species);
    // A row alone is not enough: a first result of 0 counts as no evolution, and the button stays
    // away.
    return forms && forms->m_nevolutionsuccessidx1 != 0;
}

bool Varies(int species) {
    const auto forms = FindRow(DataManager::Instance()._AltarTable, &Altartable::PetVariation, species);
    return forms && !forms->nPetVariationIdx.empty();
}

}  // namespace

void PetBookInfoPopup::Open(const RowRef<JsonData::PetBookData>& species, bool isPetBook) {
    if (!species) return;
    isPetBook_ = isPetBook;
    if (HidesFigures()) Data::GlobalData::Instance()->HideUiModels();
    petData_ = species;
    Popup::Open();
    PetStatus->SetPetStatus(*species);
    ShowWays();
    _PetModel->SetFoot(std::to_string(species->m_bpetgrade));
    _PetModel->ShowPet(species->m_nmodelprefab);
}

bool PetBookInfoPopup::HidesFigures() const {
    // Opened from a pet with no evolution popup open, this is true and the models are hidden. It
    // is asked afresh on closing, so if ways.end has opened meanwhile, the models are left to that
    // popup.
    return !isPetBook_ && !(ways.end && ways.end->IsOpen());
}

void PetBookInfoPopup::ShowWays() {
    const bool evolves = ways.evolution && Evolves(petData_->m_nidx);
    const bool varies = ways.variation && Varies(petData_->m_nidx);
    _EvolutionInfoBtn->SetActive(evolves);
    _VariationInfoBtn->SetActive(varies);
    _Theatre->SetBottom(evolves || varies ? ROOM_FOR_BUTTONS : BELOW_THEATRE);
}

void PetBookInfoPopup::Open(int species) {
    Open(FindRow(DataManager::Instance()._PetBookTable, &JsonData::PetBookTable::petbook, species), false);
}

void PetBookInfoPopup::OpenEvolutionInfoPopup() {
    if (!petData_) return;
    ways.evolution(petData_->m_nidx, isPetBook_);
    GuildUI::GuildQuestManager::EvolutionInfoCheck(petData_->m_nidx);
    // Closing comes last: the other popup is open by then, so Closed does not bring the models
    // back behind it.
    Close();
}

void PetBookInfoPopup::OpenVariationInfoPopup() {
    if (!petData_) return;
    ways.variation(petData_->m_nidx, isPetBook_);
    Close();
}

void PetBookInfoPopup::Closed() {
    if (HidesFigures()) Data::GlobalData::Instance()->ShowUiModels();
}

void PetBookInfoPopup::Hidden() {
    Close();  // when it is left with its window
    _PetModel->Clear();
}
