/*
 * Lets the player choose between a pet's old and new skills slot by slot, then shows the result
 * once more for consent. Both popups use SkillCard, which turns a skill into an item for its
 * portrait and copes with an empty slot. The first popup reports the slots where the new skill was
 * taken; the second gets the finished set and warns if training would be lost.
 */
#include "screens/growth/altar/popups/skill_popups.h"

#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/pets/skill_item.h"
#include "data/tables/data_manager.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/window/shown.h"

COMPONENT(SkillCard)
COMPONENT(EvolutionSkillSelectPopup)
COMPONENT(EvolutionSkillConfirmPopup)

Toggle* SkillCard::Choice() const {
    return Owner().Get<Toggle>();
}

// The portrait is there for long presses, but a tap on it means the card.
void SkillCard::Created() {
    // A card without a toggle is only looked at, so its portrait has no tap to pass on.
    if (!Choice()) return;
    TouchArea::On(_Portrait->Owner()).click.Add({this, [this](Object&) { Choice()->OnTouchClick(); }});
}

void SkillCard::Show(const pet_skill_info* skill, const PetData& pet) {
    const auto book = SkillItemOf(skill, pet.uid());
    if (Choice()) Choice()->SetEnabled(book != nullptr);
    _Portrait->Owner().SetActive(book != nullptr);
    // Emptied before the early return, so that an empty slot does not keep the name of the skill
    // shown before.
    _Name->SetText("");
    SetTextIfAny(_Rate, SkillRateLine(book));
    if (!book) return;
    _Portrait->SetItemInfo(book);
    _Portrait->SetEquipMark(false);
    _Portrait->SetTooltipInfo(ItemTooltip::TYPE::PET_SKILL_H, {}, {});
    _Portrait->SetEnableTooltip(true, false);
    _Portrait->SetTouchEnable(true);
    _Name->SetText(book->GetName());
}

void SkillCard::ShowChange(bool isNew) {
    SetShown(_Change, isNew);
    SetShown(_Keep, !isNew);
}

void EvolutionSkillSelectPopup::Open(const PetData& pet, const std::string& oldHeading,
                                     const std::string& newHeading,
                                     PopupCallbackObj<const std::vector<int>&> callback) {
    Popup::Open();
    callback_ = std::move(callback);
    _BeforeText->SetText(oldHeading);
    _AgterText->SetText(newHeading);
    for (size_t i = 0; i < _Old.size(); ++i) {
        _New[i]->Show(pet.t_skillList()[i].get(), pet);
        _Old[i]->Show(pet.skillList()[i].get(), pet);
        // Each slot starts with the old skill chosen, so a new one is taken only if the player
        // says so.
        _Old[i]->Choice()->Set(true);
    }
}

void EvolutionSkillSelectPopup::BtnOK() {
    if (!IsOpen()) return;
    std::vector<int> chosen;
    // Slots count from 1 in the answer: new skills taken in the first and third give {1, 3}, and
    // none taken gives an empty list.
    for (size_t i = 0; i < _New.size(); ++i)
        if (_New[i]->Choice()->IsOn()) chosen.push_back(static_cast<int>(i) + 1);
    // Unlike the confirming popup, this one does not close itself here.
    callback_(chosen);
}

void EvolutionSkillConfirmPopup::Open(const PetData& pet, const std::array<KeptSkill, 3>& skills,
                                      PopupCallback callback) {
    Popup::Open();
    callback_ = std::move(callback);
    bool isLost = false;
    for (size_t i = 0; i < skills.size(); ++i) {
        const auto& [skill, isNew] = skills[i];
        _Skills[i]->Show(skill.get(), pet);
        _Skills[i]->ShowChange(isNew);
        const auto& old = pet.skillList()[i];
        // A kept skill loses no training and an empty old slot has none to lose. Otherwise the
        // values of both are compared, so a slot marked as new must hold a skill. One loss among
        // the three is enough for the warning.
        isLost |= isNew && old &&
                  IsTrainingLost(old->skill_idx, {old->value1, old->value2}, {skill->value1, skill->value2},
                                 DataManager::Instance());
    }
    _TrainingLost->SetActive(isLost);
}

void EvolutionSkillConfirmPopup::BtnOK() {
    if (!IsOpen()) return;
    callback_();
    Close();
}
