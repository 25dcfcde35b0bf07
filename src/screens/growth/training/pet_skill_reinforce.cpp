/*
 * Shows the active skill of a pet with its activation rate and tells the outcome of raising it.
 * ShowOutcome starts the ring and raises the touch shield if a result waits; ShowResult then
 * lowers the shield, writes the new rate and renews the price. EnchantResult and the shield are
 * the state between them: IsTelling reads the shield, and TrainingView sends nothing while it is
 * up.
 */
#include "screens/growth/training/pet_skill_reinforce.h"

#include "core/global/global_data.h"
#include "data/model/items/skill_item_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pieces/window/shown.h"

COMPONENT(PetSkillReinforce)

using Data::GlobalData;

void PetSkillReinforce::Refresh() {
    // Comes first, as a shield left from the last pet would still count as telling and hold back
    // the next training.
    Forget();
    ShowPet();
    ShowSkill(pet_->skill_active->skill_idx);
}

void PetSkillReinforce::Forget() {
    EnchantResult.Take();
    _ResultAni->Stop();
    _BlockScreen->SetActive(false);
}

void PetSkillReinforce::Hidden() {
    Forget();
    TrainingView::Hidden();
}

RowRef<JsonData::TrainingCost> PetSkillReinforce::CostOf(int species) const {
    return FindRow(DataManager::Instance()._TraningTable, &JsonData::TrainingTable::petperenchant, species);
}

bool PetSkillReinforce::IsComplete() const {
    return skill_->enchant >= GlobalData::MAX_SKILL_ENCHANT_LEVEL;
}

void PetSkillReinforce::Send(int place, int material) {
    HttpManager::SendPost(
        P_SET_PET_SKILL_ENCHANT{
            .pet_idx = pet_->uid(), .pet_sidx = pet_->idx(), .target_seq = place, .mat_sidx = material},
        LoadingOption::Full);
    Report("skill_enchant");
}

void PetSkillReinforce::WriteRate(const Ref<Label>& label) const {
    const auto& training = DataManager::Instance()._TraningTable;
    const auto rate =
        training ? ActivationRate(*skill_->tableData, skill_->enchant, *training) : std::nullopt;
    // Without a rate the label keeps its text, so "?%" can stay. The cast makes this a division of
    // floats: a quarter of MAX_RATE reads 25.0%.
    if (rate) label->SetText(Format("{0:n1}%", static_cast<float>(*rate) / GlobalData::MAX_RATE * 100));
}

void PetSkillReinforce::ShowBefore() {
    _SkillLine->Show(skill_);
    WriteRate(_SkillActiveRate);
}

void PetSkillReinforce::ShowPossible() {
    for (const Ref<Object>& text : _ResultText) SetShown(text, false);
    _ResultAni->ResetToStart();
    _ResultActiveRate->SetText("?%");
    if (IsComplete()) WriteRate(_ResultActiveRate);
}

bool PetSkillReinforce::IsTelling() const {
    return _BlockScreen->ActiveSelf();
}

void PetSkillReinforce::ShowOutcome() {
    // The price and the note of full training wait for ShowResult, so they do not give the outcome
    // away while the ring fills.
    for (const Ref<Object>& text : _ResultText) SetShown(text, false);
    _BlockScreen->SetActive(EnchantResult.Get() > 0);  // it may be something else that has changed
    _ResultAni->ResetToStart();
    _ResultAni->PlayForward();
}

void PetSkillReinforce::ShowResult() {
    _BlockScreen->SetActive(false);
    const auto result = static_cast<size_t>(EnchantResult.Take());
    if (result < _ResultText.size()) _ResultText[result]->SetActive(true);
    constexpr Feeling FEELINGS[] = {Feeling::Joy, Feeling::Triumph, Feeling::Joy, Feeling::Dismay,
                                    Feeling::Dismay};
    // Result 0 shows its text but moves nobody, as there was no attempt.
    if (result > 0) React(FEELINGS[result]);
    WriteRate(_ResultActiveRate);
    ShowPrice(TrainingPrice::Material::AsBefore);
}
