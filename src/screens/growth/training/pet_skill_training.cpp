#include "screens/growth/training/pet_skill_training.h"

#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/texts/skill_info.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/training/skill_text.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pieces/window/shown.h"

COMPONENT(PetSkillTraining)

namespace {

// Values from which on the player is warned.
int GetMaxSkillValue(int grade) {
    const auto row = FindRow(DataManager::Instance()._GlobalConfigureTable,
                             &JsonData::GlobalConfigureTable::petskillvaluemax, grade);
    return row ? row->mMaxPopup : 0;
}

// Of its two values those that the player can read in its text.
int StrengthOf(const Data::PetSkillBookItemData& skill) {
    auto says = [&](int value1, int value2) {
        return GetSkillInfo(*skill.skillTableData, value1, value2, false);
    };
    const std::string plain = says(1000, 1000);
    return (says(2000, 1000) != plain ? skill.jam1 : 0) + (says(1000, 2000) != plain ? skill.jam2 : 0);
}

}  // namespace

void PetSkillTraining::Created() {
    _SkillPick->touched.Add({this, &PetSkillTraining::Choose});
}

void PetSkillTraining::Refresh() {
    ShowPet();
    const auto& books = DataManager::Instance()._SkillBookTable;
    const int place = books ? FirstPlace(*pet_, *books) : 0;
    _SkillPick->Mark(place);
    ShowSkill(SkillsOf(*pet_)[static_cast<size_t>(place)]->skill_idx);
}

void PetSkillTraining::Choose(int place) {
    const int skill = SkillsOf(*pet_)[static_cast<size_t>(place)]->skill_idx;
    if (skill <= 0) return;
    _SkillPick->Mark(place);
    ShowSkill(skill);
}

RowRef<JsonData::TrainingCost> PetSkillTraining::CostOf(int species) const {
    return FindRow(DataManager::Instance()._TraningTable, &JsonData::TrainingTable::petskillvalueenchant,
                   species);
}

bool PetSkillTraining::CanTrain() const {
    return skill_->tableData->m_breinforce == 1;
}

void PetSkillTraining::Send(int place, int material) const {
    HttpManager::SendPost(P_SET_PET_SKILL_TRAINING{.pet_idx = pet_->uid(),
                                                   .pet_sidx = pet_->idx(),
                                                   .skill_sidx = skill_->sidx,
                                                   .target_seq = place,
                                                   .mat_sidx = material},
                          LoadingOption::Full);
    Report("skill_training");
}

void PetSkillTraining::ShowBefore() {
    _SkillLine->Show(skill_);
    _SkillContent->SetText(skill_->GetDescription());
    before_ = now_ = StrengthOf(*skill_);
}

void PetSkillTraining::ShowPossible() {
    ShowPair(_TrainingResultText, CanTrain());
    _ResultContent->Conceal(skill_);
    _Change->Owner().SetActive(false);
}

bool PetSkillTraining::IsTelling() const {
    return _ResultContent->IsRolling();
}

void PetSkillTraining::ShowOutcome() {
    _ResultContent->Roll(skill_);
    ShowPrice(TrainingPrice::Material::AsBefore);
    const int now = StrengthOf(*skill_);
    _Change->Owner().SetActive(true);
    _Change->SetSpriteName(now > before_ ? "more" : now < before_ ? "less" : "same");
    if (const int last = std::exchange(now_, now); last != now)
        React(now > before_ ? Feeling::Joy : Feeling::Dismay);
    if (IsNearMost(skill_->jam1, skill_->jam2, GetMaxSkillValue(pet_->petTableData->GetGrade())))
        Tell("주의",
             "스킬의 계수가 최대치에 가깝습니다.\n\n계속 강화 진행시 스킬 수치가 하락 할 수 있습니다.");
}
