/*
 * Runs the course the halls share. ShowSkill fills the hall for a chosen skill, BtnTrain checks
 * and sends, and PetsChanged takes up the renewed pet and has the derived hall show the outcome.
 * skill_ belongs to the pet record it was made from, so it is made anew after Renew.
 */
#include "screens/growth/training/training_view.h"

#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/skill_item.h"
#include "engine/log.h"
#include "engine/service/services.h"
#include "signals/roster.h"
#include "ui/pieces/window/shown.h"

void TrainingView::ShowSkill(int skill) {
    skill_ = skill > 0 ? SkillItemOf(skill, pet_.get()) : nullptr;
    _Skill->SetActive(skill_ != nullptr);
    if (!skill_) {
        _NoSkill->ShowEmpty("훈련할 스킬이 없어요.");
        // No cost hides the whole price, button included, so nothing is left to train with.
        return _Price->Show(nullptr, false, TrainingPrice::Material::First);
    }
    _NoSkill->Hide();
    ShowBefore();
    ShowPossible();
    ShowPrice(TrainingPrice::Material::First);
}

void TrainingView::ShowPrice(TrainingPrice::Material material) {
    const auto cost = CostOf(pet_->idx());
    if (!cost) Log::Info("Can't find Skill Training Data Index :", pet_->idx());
    _Price->Show(cost, CanTrain(), material);
    _FullEnchantText->SetActive(IsComplete());
    SetShown(_Risk, CanTrain());
}

void TrainingView::PetsChanged() {
    if (!Renew()) return;
    ShowPet();
    // Place 0 means the pet does not have the skill, so there is no outcome to show for it.
    if (!skill_ || PlaceOfSkill(*pet_, skill_->sidx) == 0) return;
    skill_ = SkillItemOf(skill_->sidx, pet_.get());
    ShowOutcome();
}

void TrainingView::BtnTrain() {
    // An outcome still being told, or a pet refresh still pending, would mix with the new request.
    if (IsTelling() || PetInfoBottomSignals::RefreshPetInfo.Get()) return;
    const int place = skill_ ? PlaceOfSkill(*pet_, skill_->sidx) : 0;
    if (place == 0 || !_Price->Check()) return;
    // Fixes the present skill as the one the outcome is compared with, so it has to run before
    // Send.
    ShowBefore();
    Log::Info("Send Skill Training pet idx :", pet_->uid(), " Skill idx :", skill_->sidx,
              " UseItemIdx :", _Price->UseItemIdx());
    Send(place, _Price->UseItemIdx());
}

void TrainingView::Report(const std::string& event) const {
    if (const auto& analytics = Services::Get().analytics)
        analytics->Send(
            event, {{"pet_sidx", std::to_string(pet_->idx())}, {"skill_sidx", std::to_string(skill_->sidx)}});
}
