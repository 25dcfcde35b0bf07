/*
 * Shows a pet, a table creature or the summoner on the CardCell of the same object. The SetPetInfo
 * overloads and SetSummonerInfo find out what to show and pass through ShowCreature, which draws
 * face, grade and elements; level and marks are set separately afterwards. Without a CardCell the
 * drawing calls do nothing, while the fields are still kept.
 */
#include "ui/pets/pet_portrait.h"

#include <algorithm>

#include "data/arena/arena_rules.h"
#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"

COMPONENT(PetPortrait)

namespace {

using namespace JsonData;
using Row = RowRef<PetTableBase>;

// A number missing from the stage or labyrinth table is looked up again in the pet table; type PET
// goes there directly. The result is empty if that fails too.
Row FindCreature(int type, int number) {
    const DataManager& tables = DataManager::Instance();
    Row row;
    if (type == PetPortrait::STAGE_MONSTER) row = FindRow(tables._StageTable, &StageTable::monster, number);
    if (type == PetPortrait::LABYRINTH_MONSTER)
        row = FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyMonster, number);
    return row ? row : FindRow(tables._PetTable, &PetTable::pettable, number);
}

// Faces are named by numbers, whose first three digits name the atlas.
bool IsFace(const std::string& icon) {
    // The length test also turns away the empty string, for which all_of alone would be true, and
    // makes the three-digit prefix possible: "1203401" would lie in atlas "120".
    return icon.size() >= 3 && std::ranges::all_of(icon, [](char c) { return '0' <= c && c <= '9'; });
}

}  // namespace

int64_t PetPortrait::PetUID() const {
    return PetData ? PetData->uid() : 0;
}

std::string PetPortrait::Name() const {
    return TableData ? TableData->GetName() : "";
}

void PetPortrait::SetPetInfo(std::shared_ptr<::PetData> petData) {
    PetData = std::move(petData);
    TableData = PetData && PetData->HasSpecies() ? PetData->petTableData : nullptr;
    // A pet without a species row but with a uid above 0 gets the face of ArenaRules::UNSEEN. A
    // null pet counts as uid 0, so the card's picture is not touched.
    if (!TableData) {
        // No table knows this one any more, or yet.
        if (PetUID() > 0) ShowCreature(std::to_string(ArenaRules::UNSEEN.species), 1, 0, 0);
        return;
    }
    // A uid of 0 or below yields an empty icon name, so the card shows grade and elements without
    // a face.
    ShowCreature(PetData->uid() > 0 ? std::to_string(TableData->GetIndex()) : "", PetData->grade,
                 static_cast<int>(PetData->GetElementalMain()), static_cast<int>(PetData->GetElementalSub()));
    // ShowCreature leaves level and marks alone, so a cell used again would keep those of its
    // former pet without these calls.
    SetPortraitLevel(PetData->level());
    SetEntryMark(PetData->isEntry());
    SetEnable(PetData->status() <= 0);
}

// PetData is not touched here: a cell that held a pet has to go through Empty first if PetUID is
// to answer 0.
void PetPortrait::SetPetInfo(int type, int petIdx) {
    TableData = FindCreature(type, petIdx);
    if (!TableData) return Log::Error("몬스터 or 펫 데이터를 찾을수 없습니다 - ", petIdx);
    const std::string icon = petIdx > 0 ? TableData->GetIconName() : "";
    // A wrong name is only logged; ShowCreature then passes it on with an empty atlas name.
    if (!icon.empty() && !IsFace(icon)) Log::Error("This is not the name of a face: ", icon);
    ShowCreature(icon, TableData->GetGrade(), TableData->GetMainElemental(), TableData->GetSubElemntal());
    SetPortraitLevel(0);
    SetEntryMark(false);
}

void PetPortrait::ShowCreature(const std::string& icon, int grade, int main, int sub) {
    // Each creature hides the summoner's face, which is why SetSummonerInfo switches it on only
    // after this call.
    ShowSummoner(false);
    auto* card = Owner().Get<CardCell>();
    if (!card) return;
    card->SetPicture(IsFace(icon) ? icon.substr(0, 3) : "", icon);
    card->SetGrade(grade);
    card->SetElements(DataStringConverter::GetElementalIconName(main),
                      DataStringConverter::GetElementalIconName(sub));
}

void PetPortrait::SetSummonerInfo(const SummonerData& summoner) {
    ShowCreature("", 1, 0, 0);
    ShowSummoner(true);
    SetPortraitLevel(summoner.level);
}

void PetPortrait::ShowSummoner(bool on) {
    if (_SummonerFace) _SummonerFace->SetActive(on);
}

void PetPortrait::SetPortraitLevel(int level) {
    if (auto* card = Owner().Get<CardCell>()) card->SetLevel(level);
}

void PetPortrait::SetEntryMark(bool entry) {
    if (auto* card = Owner().Get<CardCell>()) card->SetTeam(entry ? "★" : "");
}

void PetPortrait::Mark(CardCell::Mark mark, bool on) {
    if (auto* card = Owner().Get<CardCell>()) card->Set(mark, on);
}

void PetPortrait::SetSelected(bool select) {
    // The flag is for code that asks the cell, the mark for the eye; going through this setter
    // keeps both in step.
    isSelected = select;
    Mark(CardCell::Mark::Selected, select);
}

void PetPortrait::SetSellCheck(bool isSell) {
    isSellChecked = isSell;
    Mark(CardCell::Mark::Ticked, isSell);
}

void PetPortrait::SetLockMark(bool isLock) {
    Mark(CardCell::Mark::Locked, isLock);
}

void PetPortrait::SetEnable(bool flag) {
    Mark(CardCell::Mark::Disabled, !flag);
}

void PetPortrait::SetNewMark(bool isNew) {
    Mark(CardCell::Mark::New, isNew);
}

void PetPortrait::SetTouchEnable(bool flag) {
    TouchArea::On(Owner()).SetEnabled(flag);
}

// The card empties itself.
void PetPortrait::Empty() {
    PetData = nullptr;
    TableData = nullptr;
    isSellChecked = isSelected = false;
}
