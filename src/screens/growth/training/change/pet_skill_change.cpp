/*
 * Lists the skills that could take one of a pet's places and shows the touched one in detail.
 * Choosing a place goes through the tabs to ListSkills, which fills candidates_ from the species'
 * tables or the user's cores and starts at the first entry. The cells and the detail view take
 * their skill from candidates_ by index, so the list and touched_ must change together.
 */
#include "screens/growth/training/change/pet_skill_change.h"

#include "core/global/belongings.h"
#include "data/growth/skill_change.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/skill_item.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "screens/growth/training/change/pet_skill_change_content.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"

COMPONENT(PetSkillChange)

namespace {

std::vector<std::shared_ptr<Data::ItemDataBase>> SkillsOfSpecies(const PetData& pet, int place) {
    const DataManager& tables = DataManager::Instance();
    std::vector<std::shared_ptr<Data::ItemDataBase>> skills;
    const auto species = FindRow(tables._TraningTable, &JsonData::TrainingTable::PetSkillChange, pet.idx());
    // Without a row for the species, or without the book table, the list stays empty.
    if (species && tables._SkillBookTable)
        for (int skill : SkillsToLearn(pet, place, *species, *tables._SkillBookTable))
            skills.push_back(SkillItemOf(skill));
    return skills;
}

std::vector<std::shared_ptr<Data::ItemDataBase>> OwnCores(const PetData& pet, int place) {
    std::vector<std::shared_ptr<Data::ItemDataBase>> cores;
    for (const auto& [key, core] : Data::UserData::Instance()._PetSkillCoreItemList)
        if (IsOffered(*core, pet, place)) cores.push_back(core);
    return cores;
}

}  // namespace

void PetSkillChange::Created() {
    _SkillPick->touched.Add({this, &PetSkillChange::Choose});
    _PetSkillChangeList->chosen.Add({this, &PetSkillChange::Touch});
    Belongings::changed.Add({this, &PetSkillChange::ListAgain});
}

void PetSkillChange::Refresh() {
    ShowPet();
    Choose(0);
}

void PetSkillChange::Choose(int place) {
    place_ = place;
    _SkillPick->Mark(place);
    _Tabs->Open<SkillSource>([this](SkillSource) { ListSkills(); });
}

void PetSkillChange::ListSkills() {
    candidates_ = _Tabs->Chosen<SkillSource>() == SkillSource::CORE ? OwnCores(*pet_, place_)
                                                                    : SkillsOfSpecies(*pet_, place_);
    // The old index may lie past the end of the new list, so it goes back to 0 before the cells
    // are filled.
    touched_ = 0;
    _PetSkillChangeList->Fill<ItemPortrait>(candidates_.size(), {this, &PetSkillChange::ShowCandidate});
    _PetSkillChangeContent->Show(pet_, place_, candidates_.empty() ? nullptr : candidates_.front());
}

void PetSkillChange::ShowCandidate(ItemPortrait& cell, int index) {
    const auto& candidate = candidates_[static_cast<size_t>(index)];
    const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(candidate.get());
    const auto& config = DataManager::Instance()._GlobalConfigureTable;
    cell.SetItemInfo(candidate);
    cell.SetSelectedItem(index == touched_);
    // Skills of the species are enabled in any case. A core also needs the configuration: without
    // it the cell is disabled.
    cell.SetEnable(!core || (config && ConditionCheck(*pet_, *core, config->PetPotenGrade)));
}

void PetSkillChange::Touch(int index) {
    touched_ = index;
    _PetSkillChangeList->Refresh();
    _PetSkillChangeContent->Show(pet_, place_, candidates_[static_cast<size_t>(index)]);
}

// New cores come last.
void PetSkillChange::ListAgain() {
    if (!Owner().IsShown()) return;
    // ListSkills sets touched_ to 0, so the index is saved first. With index 4 touched, a list of
    // five takes it up again; a list of four stays at its first entry, and an empty one does not
    // reach Touch.
    const int touched = touched_;
    ListSkills();
    if (touched < static_cast<int>(candidates_.size())) Touch(touched);
}

void PetSkillChange::Frame() {
    // Take comes first, so Renew runs only when a signal was waiting. Unlike Refresh, what follows
    // keeps the chosen place.
    if (!RefreshPetSkillChange.Take() || !Renew()) return;
    ShowPet();
    ListSkills();
    React(Feeling::Joy);
}
