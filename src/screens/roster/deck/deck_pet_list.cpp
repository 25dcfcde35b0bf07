#include "screens/roster/deck/deck_pet_list.h"

#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_hold.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/sorting_pet.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/tutorial_object.h"

namespace DeckUI {

COMPONENT(DeckPetList)

void DeckPetList::Created() {
    _PetListView->SetItemTouchCallback({this, &DeckPetList::TouchPet});
    auto petOf = [](Object& cell) { return cell.Get<PetPortrait>()->PetData; };
    _PetListView->Cells()->made.Add(
        {this, [petOf](Object& cell) { OpenInfoWhenHeld(TouchArea::On(cell), petOf); }});
}

void DeckPetList::SetPetList() {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    _SelectedPet = nullptr;
    _PetListView->InitListView();
    for (const auto& [uid, pet] : pets) _PetListView->AddListViewItem(pet);
    if (Object* first = _PetListView->Cells()->Cell(0)) TutorialObject::Mark(*first, TutorialObject::PET);
    _Count->SetText(Format("{0:n0}", static_cast<int64_t>(pets.size())));
    if (auto* row = _Count->Owner().GetAbove<ChildLayout>()) row->Reposition();
    _Sorting->Serve(*_PetListView->Cells());
    _Sorting->InitCheck();
    _Sorting->SortingSaveValue();
}

void DeckPetList::ShowEntries(const Data::sentry_slots& tab) {
    entries_.clear();
    for (const auto& [key, slot] : tab.slots)
        if (slot.m_petIdx != 0) entries_[slot.m_petIdx] = slot.m_bEntry;
    for (const auto& [uid, portrait] : _PetListView->GetPetList()) {
        const int* entry = entries_.Get(uid);
        portrait->Owner().Get<CardCell>()->SetTeam(entry ? std::to_string(*entry) : "");
        portrait->SetEnable(!entry && portrait->PetData->status() <= 0);
    }
}

void DeckPetList::TouchPet(PetPortrait& portrait) {
    const std::shared_ptr<PetData>& pet = portrait.PetData;
    if (pet == _SelectedPet) return Select(nullptr);
    if (pet->status() > 0) return Refuse("진화가 완료되지 않았습니다. 소환수의 스킬 선택을 하지 않았습니다.");
    Select(entries_.Get(pet->uid()) ? nullptr : pet);
}

void DeckPetList::Select(std::shared_ptr<PetData> pet) {
    _SelectedPet = std::move(pet);
    for (const auto& [uid, portrait] : _PetListView->GetPetList())
        portrait->SetSelected(portrait->PetData == _SelectedPet && _SelectedPet);
    picked();
}

}  // namespace DeckUI
