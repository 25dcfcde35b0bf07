#include "screens/growth/altar/skill_keep_flow.h"

#include "data/growth/skill_keeping.h"
#include "data/model/pets/pet_data.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/altar/popups/skill_popups.h"

COMPONENT(SkillKeepFlow)

void SkillKeepFlow::Begin(const std::shared_ptr<PetData>& pet, const std::string& oldHeading,
                          const std::string& newHeading) {
    pet_ = pet;
    _EvolutionSkillSelectPopup->Open(*pet, oldHeading, newHeading, {this, &SkillKeepFlow::Confirm});
}

void SkillKeepFlow::Confirm(const std::vector<int>& chosen) {
    skillSlotIndex_ = chosen;
    _EvolutionSkillSelectConfirmPopup->Open(
        *pet_, SkillsAfter(pet_->skillList(), pet_->t_skillList(), chosen), {this, &SkillKeepFlow::Send});
}

// Where the server refuses, the player is back at the choice.
void SkillKeepFlow::Send() {
    _EvolutionSkillSelectPopup->Close();
    HttpManager::SendPost(P_SET_PET_SKILL{.pet_idx = pet_->uid(),
                                          .pet_sidx = pet_->idx(),
                                          .targetSkills = std::exchange(skillSlotIndex_, {})},
                          LoadingOption::Full, {},
                          {this, [this] { _EvolutionSkillSelectPopup->Popup::Open(); }});
}
