/*
 * Sets a pet's present skill beside its successor and sends the change once it is confirmed. Open
 * keeps the pet and the new skill, builds a record of what the place would hold afterwards, and
 * fills the two sides. BtnOK later reads the kept pair and picks the request by the kind of the
 * new skill.
 */
#include "screens/growth/training/change/pet_skill_change_confirm_popup.h"

#include "core/global/global_data.h"
#include "data/growth/skill_change.h"
#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/pets/skill_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/window/shown.h"

COMPONENT(ChangedSkill)
COMPONENT(PetSkillChangeConfirmPopup)

namespace {
constexpr int UNTRAINED = Data::GlobalData::STATUS_RATE;
}

void ChangedSkill::Show(const std::shared_ptr<Data::ItemDataBase>& skill, const std::string& rate) {
    // Without a skill the portrait is hidden, the name becomes a dash and the description is
    // emptied.
    _Portrait->Owner().SetActive(skill != nullptr);
    if (skill) _Portrait->SetItemInfo(skill);
    _Name->SetText(skill ? SkillNameOf(*skill) : "-");
    SetTextIfAny(_Rate, rate);
    _Content->SetText(skill ? skill->GetDescription() : "");
}

void PetSkillChangeConfirmPopup::Open(const std::shared_ptr<PetData>& pet, int place,
                                      const std::shared_ptr<Data::ItemDataBase>& after) {
    petData_ = pet;
    afterSkillBookData_ = after;
    Popup::Open();
    const pet_skill_info& now = *SkillsOf(*pet)[static_cast<size_t>(place)];
    const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(after.get());
    // The place keeps its enchant while both values start again at UNTRAINED: an enchant of 5
    // stays 5. A core is not a skill itself, so the index comes from the book row that it carries.
    const pet_skill_info next{.skill_idx = core ? core->skillBookTableData->GetIndex() : after->sidx,
                              .enchant = now.enchant,
                              .value1 = UNTRAINED,
                              .value2 = UNTRAINED};
    const auto before = SkillItemOf(&now, pet->uid());
    _BeforeSkill->Show(before, SkillRateLine(before));
    _AfterSkill->Show(after, SkillRateLine(SkillItemOf(&next, pet->uid())));
    // Old and new values are compared under the old skill's index, since it is that skill's
    // training which would go.
    _TrainingLost->SetActive(IsTrainingLost(now.skill_idx, {now.value1, now.value2}, {UNTRAINED, UNTRAINED},
                                            DataManager::Instance()));
}

void PetSkillChangeConfirmPopup::BtnOK() {
    Close();
    // petData_ and the new skill stay set after Close. The request for a core names the core by
    // both idx and sidx; the one for a book has only its sidx, with the skill type from its row.
    if (const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(afterSkillBookData_.get()))
        HttpManager::SendPost(P_SET_EQUIP_SKILL_CORE{.pet_idx = petData_->uid(),
                                                     .pet_sidx = petData_->idx(),
                                                     .skill_core_idx = core->idx,
                                                     .skill_core_sidx = core->sidx},
                              LoadingOption::Full);
    if (const auto* book = dynamic_cast<const Data::PetSkillBookItemData*>(afterSkillBookData_.get()))
        HttpManager::SendPost(P_SET_SKILL_TRAIN_CHANGE{.pet_idx = petData_->uid(),
                                                       .pet_sidx = petData_->idx(),
                                                       .skill_type = book->tableData->m_nskilltype,
                                                       .skill_sidx = book->sidx},
                              LoadingOption::Full);
}
