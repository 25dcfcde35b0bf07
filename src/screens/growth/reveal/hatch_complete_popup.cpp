/*
 * Fills a popup with one creature and hands on to what follows. Open shows or hides its parts by
 * the kind of event and by whether a callback was given, and passes Appear to the model stage as
 * its callback. next_ links Open to BtnSkillChange, and petData_ serves the species book, which is
 * built at the first press. Hidden empties the stage again.
 */
#include "screens/growth/reveal/hatch_complete_popup.h"

#include "data/model/pets/pet_data.h"
#include "data/model/pets/skill_item.h"
#include "engine/scene/object.h"
#include "screens/growth/reveal/grade_glory.h"
#include "screens/roster/pets/pet_status.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/species/evolution_info_popup.h"
#include "ui/species/pet_book_info_popup.h"

COMPONENT(HatchCompletePopup)

void HatchCompletePopup::Open(const std::shared_ptr<PetData>& pet, PopupCallback next, POPUP_TYPE type) {
    constexpr std::string_view TITLES[] = {"부화 완료!", "진화 성공!", "변이 성공!"};
    if (IsOpen() && petData_ == pet) return;  // one answer may announce it twice
    Popup::Open();
    popupType_ = type;
    petData_ = pet;
    next_ = std::move(next);
    // MAX leaves the title as it was, since it would index past the three texts.
    if (type != POPUP_TYPE::MAX) Title->SetText(std::string(TITLES[static_cast<size_t>(type)]));
    PetStatus->SetPetStatus(pet);
    _Shell->SetActive(type == POPUP_TYPE::HATCH);
    _SkillBtn->SetActive(static_cast<bool>(next_));
    _LaterBtn->SetActive(static_cast<bool>(next_));
    _OkBtn->SetActive(!next_);
    _BookBtn->SetActive(_PetBookInfo != nullptr);
    _Offer->SetActive(static_cast<bool>(next_));
    for (size_t i = 0; i < _NewSkills.size(); ++i)
        _NewSkills[i]->Show(SkillItemOf(pet->t_skillList()[i].get(), pet->uid()));
    // With grade 3, gems 0, 1 and 2 are lit.
    for (size_t i = 0; i < _Gems.size(); ++i) _Gems[i]->SetActive(static_cast<int>(i) < pet->grade);
    _Glory->Show(pet->grade);
    _PetModel->ShowPet(*pet, {this, &HatchCompletePopup::Appear});
}

void HatchCompletePopup::Appear(Object&) {
    JumpIn(*_Jump);
}

void HatchCompletePopup::BtnSkillChange() {
    if (!IsOpen()) return;
    // A copy is called, so the function stays alive even if next_ is replaced meanwhile.
    const PopupCallback next = next_;
    next();
    Close();
}

void HatchCompletePopup::BtnPetBook() {
    if (!petBookInfoPopup_ && _PetBookInfo) {
        auto make = [this](const Template& popup) -> Object& {
            return Object::Instantiate(popup, &Owner(), Visibility::Hidden);
        };
        petBookInfoPopup_ = make(*_PetBookInfo).Get<PetBookInfoPopup>();
        if (_EvolutionInfo) make(*_EvolutionInfo).Get<EvolutionInfoPopup>()->Join(*petBookInfoPopup_);
    }
    if (petBookInfoPopup_) petBookInfoPopup_->Open(petData_->idx());
}

void HatchCompletePopup::Hidden() {
    // If the popup is open again by now, the stage holds the new creature and must not be cleared.
    if (IsOpen()) return;
    _Glory->Hide();
    _PetModel->Clear();
}
