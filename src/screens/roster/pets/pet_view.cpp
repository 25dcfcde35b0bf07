/*
 * Keeps one pet on show: Show stores it before Refresh reads it, and TakeRecord passes a new
 * record to Show only if its uid matches.
 */
#include "screens/roster/pets/pet_view.h"

#include "engine/scene/object.h"
#include "ui/topbar/top_panel.h"

void PetView::ComeIn(const PopupCallback& enter) {
    TopUI::TopPanel::Leave(enter);
}

void PetView::Show(const std::shared_ptr<PetData>& pet) {
    if (!pet) return;
    pet_ = pet;
    PetInfoBottomSignals::SelectShowPetIdx.Raise(pet->uid());
    Owner().SetActive(true);
    Refresh();
}

void PetView::Close() {
    Owner().SetActive(false);
}

void PetView::TakeRecord(const std::shared_ptr<PetData>& pet) {
    if (pet_ && pet_->uid() == pet->uid()) Show(pet);
}
