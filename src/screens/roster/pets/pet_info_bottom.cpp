/*
 * Runs the list of owned pets, which lies in a row or, when opened, in a sheet, and lets a touch
 * show or pick a pet. The showing is done by the first active view of those given to Serve. Frame
 * takes the signals and renews the list, and AfterFrame scrolls if OpenPetInfo was raised. isOpen_
 * says what the player wants and isInSheet_ where the list lies; they differ while the sheet is
 * closing.
 */
#include "screens/roster/pets/pet_info_bottom.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/pets/calling.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "screens/roster/pets/pet_betch_select.h"
#include "screens/roster/pets/pet_view.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/sorting_pet.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/slide_panel.h"
#include "ui/topbar/top_panel.h"

COMPONENT(PetInfoBottom)

namespace {

constexpr float SEAL = 5;  // more room above the row than below, for the mark of the one on show

const Data::PetMap& OwnedPets() {
    return Data::UserData::Instance()._PetList;
}

}  // namespace

void PetInfoBottom::Serve(std::vector<Ref<PetView>> views) {
    views_ = std::move(views);
}

// Null while none of the views is active, so callers have to check.
PetView* PetInfoBottom::View() const {
    for (const Ref<PetView>& view : views_)
        if (view && view->Owner().ActiveSelf()) return view.get();
    return nullptr;
}

void PetInfoBottom::Created() {
    _PetList->SetItemTouchCallback({this, [this](PetPortrait& touched) { PetTouch(touched.PetData); }});
    _SortingPet->Serve(*_PetList->Cells());
    pick_.changed.Add({this, &PetInfoBottom::ShowPicked});
}

void PetInfoBottom::Shown() {
    // Each time the strip is shown, the first scroll may go to a pet that calls for attention.
    isCallAnswered_ = false;
    PutListInto(_Row, ScrollView::Movement::Horizontal);
    SwitchGroup(SelectMode::None);
    _SortingPet->InitCheck();
    _SortingPet->SortingSaveValue();
    RefreshPetData();
    // The callbacks are kept as members so that Hidden can remove the same ones.
    updated_ = {this, &PetInfoBottom::UpdateInfo};
    deleted_ = {this, &PetInfoBottom::CheckDeletePet};
    UpdatePetInfo.Add(updated_);
    DeletePetInfo.Add(deleted_);
}

void PetInfoBottom::Hidden() {
    isOpen_ = false;
    UpdatePetInfo.Remove(updated_);
    DeletePetInfo.Remove(deleted_);
}

void PetInfoBottom::Frame() {
    if (RefreshPetInfo.Take()) {
        RefreshPetData();
        // These signals wait until RefreshPetInfo arrives, so the message comes together with the
        // renewed list.
        if (RecvDecomPacket.Take()) Notices::ShowLine(DisplayText("소환수 분해 완료"), Notices::YELLOW);
        if (RecvSellPacket.Take()) Notices::ShowLine(DisplayText("소환수 판매 완료"), Notices::YELLOW);
        if (PetView* view = View()) view->PetsChanged();
    }
    // With the last pet there is nothing left to show.
    if (OwnedPets().empty())
        if (auto* top = World::Current().Find<TopUI::TopPanel>()) return top->OnClickBack();
    // 0 means that there is nothing to select.
    if (const int64_t shown = SelectShowPetIdx.Take()) SelectPetShow(shown);
    // The sheet has finished closing but still holds the list. Moving it back puts it at its
    // start, so OpenPetInfo is raised to bring the pet into sight again.
    if (isInSheet_ && !_Sheet->Owner().ActiveSelf()) {
        PutListInto(_Row, ScrollView::Movement::Horizontal);
        SwitchGroup(SelectMode::None);
        TopUI::TopPanel::enableBackBtnNow(true);
        OpenPetInfo.Raise();
    }
}

// The list has been sorted by now.
void PetInfoBottom::AfterFrame() {
    if (!OpenPetInfo.Take()) return;
    // The first scroll seeks calling_ and falls back to selected_ if that is 0; later ones go to
    // selected_ directly.
    const int64_t sought = std::exchange(isCallAnswered_, true) ? 0 : calling_;
    MoveScollView(sought != 0 ? sought : selected_);
}

void PetInfoBottom::RefreshPetData() {
    const Data::PetMap& owned = OwnedPets();
    _PetList->InitMyPetListView();
    // Pets no longer owned count as 0, so that they do not stay picked.
    pick_.Fit([&](int64_t pet) { return owned.Get(pet) ? 1 : 0; });
    for (const auto& [uid, portrait] : _PetList->GetPetList())
        portrait->SetLockMark(portrait->PetData->IsLock() != 0);
    MarkShown(selected_);
    calling_ = _PetList->MarkCalling(&Data::CallsForSkills);
    _SortingPet->FilterInPlace();
    const auto count = _PetList->GetPetList().size();
    const int most = Data::GlobalData::Instance()->MAX_PET;
    // Exactly at the limit is not yet over it: 50 of 50 passes false, 51 of 50 passes true.
    for (const Ref<Label>& label : _HavePet)
        label->SetText(LimitText(Format("{0}", count), static_cast<int>(count) > most) +
                       Format("/{0}", most));
    // An unchanged number leaves the row where the player has scrolled it.
    if (std::exchange(count_, count) != count) OpenPetInfo.Raise();  // all others have moved
    ShowPicked();
    PetView* view = View();
    // If the pet on show is gone the first owned one follows. With none left the view is not
    // touched here, and Frame goes back instead.
    if (view && view->Pet() && !owned.Get(view->Pet()->uid()) && !owned.empty())
        view->Show(owned.begin()->second);
}

// Renews a single portrait without filling the list again; the view gets the record even if the
// pet has no portrait.
void PetInfoBottom::UpdateInfo(const std::shared_ptr<PetData>& pet) {
    if (PetPortrait* portrait = _PetList->GetPortrait(pet->uid())) {
        portrait->SetPetInfo(pet);
        portrait->SetNewMark(Data::CallsForSkills(*pet));
        portrait->SetLockMark(pet->IsLock() != 0);
    }
    if (PetView* view = View()) view->TakeRecord(pet);
}

void PetInfoBottom::CheckDeletePet(int64_t uid) {
    PetView* view = View();
    if (!view || !view->Pet()) return;
    // When another pet leaves, the one on show is just marked again.
    if (view->Pet()->uid() != uid) return SelectShowPetIdx.Raise(view->Pet()->uid());
    const std::vector<PetPortrait*> portraits = _PetList->InOrder();
    const auto leaving = std::ranges::find(portraits, uid, &PetPortrait::PetUID);
    if (leaving == portraits.end() || portraits.size() < 2) return;
    // The next pet follows, or the previous one at the end: of A, B and C, losing B shows C and
    // losing C shows B. The size check above ensures that there is such a neighbour.
    const bool isLast = leaving + 1 == portraits.end();
    view->Show((*(isLast ? leaving - 1 : leaving + 1))->PetData);
}

void PetInfoBottom::PetTouch(const std::shared_ptr<PetData>& pet) {
    if (!pet) return;
    // While picking, a touch leaves the view and the sheet alone.
    if (mode_ == SelectMode::Sell || mode_ == SelectMode::Decom) return PickPet(*pet);
    if (PetView* view = View()) view->Show(pet);
    if (isOpen_) Collapse();
}

void PetInfoBottom::SelectPetShow(int64_t uid) {
    MarkShown(uid);
    // A number without a portrait clears the marks, but selected_ keeps the last pet that could be
    // found.
    if (_PetList->GetPortrait(uid)) selected_ = uid;
}

void PetInfoBottom::MarkShown(int64_t uid) {
    const bool isPicking = mode_ == SelectMode::Sell || mode_ == SelectMode::Decom;
    // While pets are picked for sale or decomposing no portrait gets this mark, whatever number is
    // passed.
    for (const auto& [each, portrait] : _PetList->GetPetList())
        portrait->SetSelected(each == uid && !isPicking);
}

void PetInfoBottom::MoveScollView(int64_t uid) {
    if (!isInSheet_) _PetList->BringIntoSight(uid);
}

void PetInfoBottom::PutListInto(const Ref<Object>& place, ScrollView::Movement movement) {
    isInSheet_ = movement == ScrollView::Movement::Vertical;
    CellGrid& cells = *_PetList->Cells();
    if (_PetList->Owner().Parent() != place.get()) _PetList->Owner().SetParent(place.get());
    // The edges settle after the move, when the new parent is in place.
    for (Edges* edges : _PetList->Owner().GetAllBelow<Edges>(true)) edges->Settle();
    cells.View()->SetMovement(movement);
    cells.View()->SetContentPivot(isInSheet_ ? Pivot::Top : Pivot::Left);
    if (auto* grid = dynamic_cast<Grid*>(cells.Layout())) {
        grid->SetPerLine(0);  // as many as there is room for
        // It hangs from its place, which a row has in its middle.
        grid->Owner().SetPosition({0, isInSheet_ ? 0 : grid->CellSize().y / 2 - SEAL, 0});
    }
    cells.ShowFromStart();
}

void PetInfoBottom::OnClickOpenClose() {
    isOpen_ ? Collapse() : Expand();
}

void PetInfoBottom::Expand() {
    isOpen_ = true;
    TopUI::TopPanel::enableBackBtnNow(false);
    _Sheet->Open();
    // If the sheet is opened again while still closing, the list is in it already and keeps its
    // scroll position.
    if (!isInSheet_) PutListInto(_Rows, ScrollView::Movement::Vertical);
    SwitchGroup(SelectMode::Basic);
}

// The list moves back once the sheet is down.
void PetInfoBottom::Collapse() {
    // isInSheet_ stays set until Frame finds the sheet inactive, which also turns the back button
    // on again.
    isOpen_ = false;
    _Sheet->Close();
}
