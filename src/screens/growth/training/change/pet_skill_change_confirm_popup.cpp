#include "screens/growth/training/change/pet_skill_change_confirm_popup.h"

#include "data/growth/skill_change.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/items.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/items/item_portrait.h"

COMPONENT(ChangedSkill)
COMPONENT(PetSkillChangeConfirmPopup)

void ChangedSkill::Show(const std::shared_ptr<Data::ItemDataBase>& skill) {
    _Portrait->Owner().SetActive(skill != nullptr);
    if (skill) _Portrait->SetItemInfo(skill);
    _Name->SetText(skill ? SkillNameOf(*skill) : "-");
    _Content->SetText(skill ? skill->GetDescription() : "");
}

void PetSkillChangeConfirmPopup::Open(const std::shared_ptr<PetData>& pet,
                                      const std::shared_ptr<Data::PetSkillBookItemData>& before,
                                      const std::shared_ptr<Data::ItemDataBase>& after) {
    _PetData = pet;
    _AfterSkillBookData = after;
    Popup::Open();
    _BeforeSkill->Show(before);
    _AfterSkill->Show(after);
}

void PetSkillChangeConfirmPopup::BtnOK() {
    Close();
    if (const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(_AfterSkillBookData.get()))
        HttpManager::SendPost(P_SET_EQUIP_SKILL_CORE{.pet_idx = _PetData->uid(),
                                                     .pet_sidx = _PetData->idx(),
                                                     .skill_core_idx = core->idx,
                                                     .skill_core_sidx = core->sidx},
                              LoadingOption::Full);
    if (const auto* book = dynamic_cast<const Data::PetSkillBookItemData*>(_AfterSkillBookData.get()))
        HttpManager::SendPost(P_SET_SKILL_TRAIN_CHANGE{.pet_idx = _PetData->uid(),
                                                       .pet_sidx = _PetData->idx(),
                                                       .skill_type = book->tableData->m_nskilltype,
                                                       .skill_sidx = book->sidx},
                              LoadingOption::Full);
}
