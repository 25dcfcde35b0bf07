/*
 * Lets the player pick one pet out of the whole list and hands it to the caller's callback on OK.
 * A touch on a portrait only changes the held pet and moves the mark; nothing is reported before
 * OK.
 */
#include "ui/options/leader_pet_select_popup.h"

#include "data/model/user_data.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/sorting_pet.h"

using SetupUI::LeaderPetSelectPopup;

COMPONENT(LeaderPetSelectPopup)

void LeaderPetSelectPopup::Open(Chosen chosen) {
    callback_ = std::move(chosen);
    Popup::Open();
}

void LeaderPetSelectPopup::Opened() {
    petData_ = Data::UserData::Instance().GetRepresentPet();
    _PetListView->InitMyPetListView();
    _PetListView->SetItemTouchCallback({this, &LeaderPetSelectPopup::ItemTouch});
    // 0 stands for no pet and clears the marks.
    ShowSelectMark(petData_ ? petData_->uid() : 0);
    if (!_PetListView->Cells()) return;
    _Sorting->Serve(*_PetListView->Cells());
    _Sorting->InitCheck();
    _Sorting->SortingSaveValue();
}

void LeaderPetSelectPopup::ShowSelectMark(int64_t uid) const {
    // Every portrait is set, not just the touched one, so that the former mark goes out.
    for (const auto& [key, portrait] : _PetListView->GetPetList())
        if (portrait) portrait->SetSellCheck(key == uid);
}

void LeaderPetSelectPopup::ItemTouch(PetPortrait& portrait) {
    petData_ = portrait.PetData;
    ShowSelectMark(portrait.PetUID());
}

void LeaderPetSelectPopup::BtnOK() {
    // This is null when there was no companion and nothing was touched, so the receiver has to
    // accept null.
    callback_(petData_);
    Close();
}
