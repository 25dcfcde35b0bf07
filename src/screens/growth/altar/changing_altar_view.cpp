#include "screens/growth/altar/changing_altar_view.h"

#include "data/model/pets/pet_data.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/skill_keep_flow.h"

void ChangingAltarView::Show(const std::shared_ptr<PetData>& pet) {
    AltarView::Show(pet);
    if (pet && pet->status() == change_.status) ShowSuccess();
}

void ChangingAltarView::Introduce(const std::shared_ptr<PetData>& pet) {
    pet_ = pet;
    RefreshData();
    ShowSuccess();
}

void ChangingAltarView::ShowSuccess() {
    if (!Popups()._SuccessPopup) return;
    const PopupCallback chooseSkills{this, [this, pet = pet_] {
                                         if (Popups()._SkillKeepFlow)
                                             Popups()._SkillKeepFlow->Begin(pet, change_.oldSkills,
                                                                            change_.newSkills);
                                     }};
    Popups()._SuccessPopup->Open(pet_, chooseSkills, change_.kind);
}
