/*
 * Shows the player's pets in a list where one can be picked by touch or lifted and carried under
 * the finger. SetPetList fills the cells and has to run before ShowEntries, which writes a tab's
 * entry numbers onto cells that already exist. Touching and dragging share one pick, selectedPet_:
 * a drag picks its pet through TouchPet, so the same refusals hold for both. Select raises picked,
 * and Drop raises dropped instead when the pet is let go away from its own cell.
 */
#include "screens/roster/deck/deck_pet_list.h"

#include "data/model/pets/calling.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/tooltip/item_tooltip.h"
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
    // Cells get their drag handlers as they are made, so this has to be in place before SetPetList
    // fills the list.
    _PetListView->Cells()->made.Add({this, [this, petOf](Object& cell) {
                                         TouchArea& area = TouchArea::On(cell);
                                         OpenInfoWhenHeld(area, petOf);
                                         area.dragStart.Add({this, &DeckPetList::Lift});
                                         area.drag.Add({this, &DeckPetList::Follow});
                                         area.dragEnd.Add({this, &DeckPetList::Drop});
                                     }});
}

void DeckPetList::SetPetList() {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    // Set directly and not through Select, so picked is not raised here; whoever shows the pick
    // has to refresh it after this call.
    selectedPet_ = nullptr;
    _PetListView->InitListView();
    for (const auto& [uid, pet] : pets) _PetListView->AddListViewItem(pet);
    if (Object* first = _PetListView->Cells()->Cell(0)) TutorialObject::Mark(*first, TutorialObject::PET);
    _Count->SetText(Format("{0:n0}", static_cast<int64_t>(pets.size())));
    // The new number may be wider or narrower than the old one, so the row around it is laid out
    // again.
    if (auto* row = _Count->Owner().GetAbove<ChildLayout>()) row->Reposition();
    _Sorting->Serve(*_PetListView->Cells());
    _Sorting->InitCheck();
    _Sorting->SortingSaveValue();
    const Data::UserData& user = Data::UserData::Instance();
    // Comes after the sorting, which can move cells; scrolling earlier could end at a place the
    // pet has left.
    _PetListView->BringIntoSight(
        _PetListView->MarkCalling([&](const PetData& pet) { return Data::CallsForTeam(pet, user); }));
}

void DeckPetList::ShowEntries(const Data::sentry_slots& tab) {
    entries_.clear();
    // Zero marks an empty place. The m_petIdx is looked up by uid below, so a slot with m_petIdx
    // 501 and m_bEntry 2 writes "2" on the cell of the pet with uid 501.
    for (const auto& [key, slot] : tab.slots)
        if (slot.m_petIdx != 0) entries_[slot.m_petIdx] = slot.m_bEntry;
    for (const auto& [uid, portrait] : _PetListView->GetPetList()) {
        const int* entry = entries_.Get(uid);
        portrait->Owner().Get<CardCell>()->SetTeam(entry ? std::to_string(*entry) : "");
        if (entry) portrait->SetNewMark(false);                  // the number stands there
        const bool isWaiting = portrait->PetData->status() > 0;  // for the player to choose its skill
        // Has to follow the line that clears the mark, so that a pet with both a number and an
        // open skill choice still shows it.
        if (isWaiting) portrait->SetNewMark(true);
        // The same condition as IsFree; the two have to change together, or a cell would look free
        // and refuse the touch.
        portrait->SetEnable(!entry && !isWaiting);
    }
    FrameFreePets(tab);
}

// Builds the smallest rectangle around the visible parts of all cells whose pet could join this
// tab. It is measured once per call and does not follow later scrolling by itself.
void DeckPetList::FrameFreePets(const Data::sentry_slots& tab) {
    constexpr float INSIDE = 2;  // or the frame would lie on the neighbour's number
    constexpr float BELOW = 8;   // or it would cut the names
    const Object& panel = *_FreePets->Owner().Parent();
    const ScrollView& view = *_PetListView->Cells()->View();
    const Rect list{PointOn(panel, view.WorldView().min), PointOn(panel, view.WorldView().max)};
    Rect all;
    for (const auto& [uid, portrait] : _PetListView->GetPetList()) {
        if (!Data::UserData::Instance().CouldJoin(tab, *portrait->PetData)) continue;
        // Clipped to the list's window, so a row that is half scrolled out counts only with its
        // visible half.
        const Rect cell = WidgetBounds(portrait->Owner(), &panel).Within(list);
        if (cell.IsEmpty()) continue;
        // The first cell replaces the empty rectangle instead of being joined with it, or the
        // corners of the empty one would count too.
        all = all.IsEmpty() ? cell : Rect{glm::min(all.min, cell.min), glm::max(all.max, cell.max)};
    }
    if (!all.IsEmpty()) all.min.y -= BELOW;
    // Cells spanning (10,10) to (100,50) reach down to y 2 after BELOW, which gives 90 by 48 and,
    // less 4, a frame of 86 by 44 centred on (55,26). With no cell the size is zero.
    _FreePets->SetSize(all.IsEmpty() ? Vec2(0) : all.Size() - 2 * INSIDE);
    _FreePets->Owner().SetPosition({all.Centre(), 0});
}

void DeckPetList::TouchPet(PetPortrait& portrait) {
    const std::shared_ptr<PetData>& pet = portrait.PetData;
    // A repeated touch would reach the next line and undo the pick that the first one made.
    if (::Touch::Current().isRepeated) return;
    if (pet == selectedPet_) return Select(nullptr);
    if (pet->status() > 0) return Refuse("진화가 완료되지 않았습니다. 소환수의 스킬 선택을 하지 않았습니다.");
    // Touching a pet of the team drops the present pick, while the refusal above leaves it as it
    // was.
    Select(entries_.Get(pet->uid()) ? nullptr : pet);
}

bool DeckPetList::IsFree(const PetData& pet) const {
    return pet.status() <= 0 && !entries_.Get(pet.uid());
}

// Up and down the list scrolls, towards the board the pet comes along.
void DeckPetList::Lift(Object& cell) {
    ItemTooltip::ShowPress(false);
    const ::Touch& touch = ::Touch::Current();
    const Vec2 way = glm::abs(touch.place - touch.start);
    // A start of 12 across and 5 up carries the pet, 5 across and 12 up scrolls; equal distances
    // carry.
    if (way.y <= way.x) Carry(*cell.Get<PetPortrait>());
}

void DeckPetList::Carry(PetPortrait& portrait) {
    ::Touch::Current().scrolls = false;
    // Only called when the pet is not picked yet, because TouchPet on the picked one would put it
    // down.
    if (portrait.PetData != selectedPet_) TouchPet(portrait);
    // TouchPet may have refused, for a pet in the team or one still waiting for its skill; then
    // nothing is shown under the finger.
    if (portrait.PetData != selectedPet_) return;
    _Carried->SetPetInfo(selectedPet_);
    _Carried->SetEntryMark(false);
    _Carried->Owner().SetActive(true);
}

bool DeckPetList::IsFingerBesideList() const {
    // Only the left side counts: with the list starting at x 400, a finger at 399 is beside it and
    // one at 400 is not.
    return ::Touch::Current().place.x < _PetListView->Cells()->View()->WorldView().min.x;
}

// The near places lie below the list's first rows: the way there begins like scrolling.
void DeckPetList::Follow(Object& cell, Vec2) {
    auto& portrait = *cell.Get<PetPortrait>();
    // A drag that began as scrolling turns into carrying here. IsFree is asked first, or a waiting
    // pet would bring up the refusal on the way; Carry clears scrolls, so this happens once per
    // drag.
    if (::Touch::Current().scrolls && IsFingerBesideList() && IsFree(*portrait.PetData)) Carry(portrait);
    Object& carried = _Carried->Owner();
    carried.SetPosition({PointOn(*carried.Parent(), ::Touch::Current().place), 0});
}

void DeckPetList::Drop(Object& cell) {
    // The visible portrait is the only sign that something was carried; a drag that merely
    // scrolled ends here.
    if (!_Carried->Owner().ActiveSelf()) return;
    _Carried->Owner().SetActive(false);
    const ::Touch& touch = ::Touch::Current();
    // The drag ended without the finger being lifted, so nothing is placed and the pick is given
    // up.
    if (!touch.isLifted) return ClearSelectMark();
    // A thumb that has only rolled has picked it.
    const bool isBack = TouchArea::On(cell).TouchRect().Contains(PointOn(cell, touch.place));
    isBack ? picked() : dropped();
}

void DeckPetList::Select(std::shared_ptr<PetData> pet) {
    selectedPet_ = std::move(pet);
    for (const auto& [uid, portrait] : _PetListView->GetPetList())
        portrait->SetSelected(portrait->PetData == selectedPet_ && selectedPet_);
    // Raised last, so that listeners already find the new SelectedPet and the new marks.
    picked();
}

}  // namespace DeckUI
