/*
 * Holds what a pet gives from the request until the outcome is told, and leads a changed pet to
 * the choice of its skills. Offer fills offering_, Work hands it to the suspense, and Withdraw
 * empties it before the outcome is told, on refusal and when the view is hidden. While it is
 * filled, Show does not introduce the pet, so the outcome is not given away early.
 */
#include "screens/growth/altar/changing_altar_view.h"

#include "data/model/pets/pet_data.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/skill_keep_flow.h"
#include "ui/notices/refuse.h"

void ChangingAltarView::Show(const std::shared_ptr<PetData>& pet) {
    AltarView::Show(pet);
    if (pet && HasChanged(*pet) && !offering_.pet) ShowSuccess();
}

void ChangingAltarView::Hidden() {
    Withdraw();
    AltarView::Hidden();
}

bool ChangingAltarView::AsksForSkills() {
    if (pet_->status() == 0) return false;
    if (HasChanged(*pet_))
        ShowSuccess();
    else
        Refuse("진화가 완료되지 않았습니다. 소환수의 스킬 선택을 하지 않았습니다.");
    return true;
}

void ChangingAltarView::Offer(const AltarRecipe& recipe, int material) {
    // Takes the second list only if material is the second good; any other number falls back to
    // the first.
    offering_ = {pet_, recipe.Goods(recipe.either[1].item == material ? 1 : 0)};
}

void ChangingAltarView::Refused() {
    Withdraw();
    PetData::ReturnToDecks();
}

void ChangingAltarView::Work(bool isLucky, PopupCallback tell) {
    if (!offering_.pet) return tell();  // the window was left meanwhile
    Popups()._Suspense->Work(offering_, isLucky, {this, [this, tell = std::move(tell)] {
                                                      Withdraw();
                                                      tell();
                                                  }});
}

void ChangingAltarView::Introduce(const std::shared_ptr<PetData>& pet) {
    pet_ = pet;
    RefreshData();
    ShowSuccess();
}

void ChangingAltarView::ShowSuccess() {
    // The pet is captured by value, so the choice concerns this one even if pet_ changes first.
    const PopupCallback chooseSkills{
        this,
        [this, pet = pet_] { Popups()._SkillKeepFlow->Begin(pet, change_.oldSkills, change_.newSkills); }};
    Popups()._SuccessPopup->Open(pet_, chooseSkills, change_.kind);
}
