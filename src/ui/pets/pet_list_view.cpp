/*
 * Keeps one portrait per key in `petList_` and fills, marks, orders and scrolls the cells through
 * a CellGrid. Both ways of adding go through CellOf, which finds the cell of a key or makes it, so
 * a repeated key refreshes its cell. Pet uids and table indices share the one key space. A touch
 * on a cell comes back through ItemTouch to the callback that the screen has set.
 */
#include "ui/pets/pet_list_view.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/reading_order.h"

COMPONENT(PetListView)

namespace {

// Statuses 1 and 4 are listed but appear darkened, as PetPortrait::SetPetInfo enables only a
// status of 0 or below.
bool IsListed(const PetData& pet) {
    return pet.status() == 0 || pet.status() == 1 || pet.status() == 4;
}

}  // namespace

void PetListView::Created() {
    if (!_Cells) _Cells = Owner().GetBelow<CellGrid>(true);
    if (_Cells)
        _Cells->made.Add(
            {this, [this](Object& cell) { TouchArea::On(cell).click.Add({this, &PetListView::ItemTouch}); }});
}

void PetListView::Shown() {
    if (_Cells) _Cells->ShowFromStart();
}

void PetListView::InitListView() {
    // Map and grid are emptied together: a key left behind would let CellOf hand out a cell that
    // the grid has already cleared.
    petList_.clear();
    if (_Cells) _Cells->Clear();
}

void PetListView::InitMyPetListView() {
    InitListView();
    for (const auto& [uid, pet] : Data::UserData::Instance()._PetList)
        if (pet && IsListed(*pet)) AddListViewItem(pet);
    if (_Cells && _Cells->View()) _Cells->View()->RestrictWithinBounds();
}

// Null when there is no grid or it gives no cell; nothing is then recorded under the key, so a
// later call tries again.
PetPortrait* PetListView::CellOf(int64_t key) {
    if (PetPortrait* known = GetPortrait(key)) return known;
    auto* portrait = _Cells ? _Cells->Add<PetPortrait>() : nullptr;
    if (portrait) petList_[key] = portrait;
    return portrait;
}

void PetListView::AddListViewItem(const std::shared_ptr<PetData>& petData) {
    if (!petData) return;
    PetPortrait* portrait = CellOf(petData->uid());
    if (!portrait) return;
    portrait->SetPetInfo(petData);
    portrait->SetTouchEnable(true);
}

void PetListView::AddListViewItem(int type, int index) {
    if (PetPortrait* portrait = CellOf(index)) portrait->SetPetInfo(type, index);
}

PetPortrait* PetListView::GetPortrait(int64_t key) const {
    const Ref<PetPortrait>* portrait = petList_.Get(key);
    return portrait ? portrait->get() : nullptr;
}

std::vector<PetPortrait*> PetListView::InOrder() const {
    // The order is read from the cells' positions, so a pending layout has to be settled first.
    if (_Cells && _Cells->Layout()) _Cells->Layout()->Settle();
    std::vector<PetPortrait*> portraits;
    for (const auto& [key, portrait] : petList_)
        if (portrait && portrait->Owner().ActiveSelf()) portraits.push_back(portrait.get());
    std::ranges::sort(portraits, {}, [](const PetPortrait* each) { return ReadingOrder(each->Owner()); });
    return portraits;
}

void PetListView::RepositionGrid() {
    if (_Cells && _Cells->Layout()) _Cells->Layout()->Reposition();
}

int64_t PetListView::MarkCalling(const std::function<bool(const PetData&)>& isCalling) {
    int64_t first = 0;
    for (const auto& [uid, portrait] : petList_) {
        // Creatures of a table carry no PetData and so lose their mark. "First" follows the order
        // of the map, not that of the screen.
        const bool calls = portrait->PetData && isCalling(*portrait->PetData);
        portrait->SetNewMark(calls);
        if (calls && first == 0) first = uid;
    }
    return first;
}

void PetListView::BringIntoSight(int64_t key) {
    constexpr float STRENGTH = 10;
    const PetPortrait* target = GetPortrait(key);
    ScrollView* list = _Cells ? _Cells->View() : nullptr;
    if (!target || !list) return;
    const Rect content = list->ContentBounds(), view = list->View();
    const ChildLayout& grid = *_Cells->Layout();
    const Vec2 scale(grid.Owner().Scale());
    // Brings the cell from the grid's own space into that of the grid's parent, with the grid's
    // scale and offset.
    const Vec2 cell = Vec2(target->Owner().Position()) * scale + Vec2(grid.Owner().Position());
    const Vec2 half = grid.LargestCell() / 2.0f * scale;
    // Worked example, sideways: content from 0 to 1000, a view 300 wide that begins at 0. A wanted
    // left edge of 480 gives a way of -480; a wanted 900 is cut to 700, where the content ends.
    // Content shorter than the view stays at its start, since the outer limit wins. Upright lists
    // do the same from the top edge, with the signs turned.
    Vec2 way{0};  // as far as the list has no gap; beside the edge that fades
    if (list->CanMoveHorizontally())
        way.x = view.min.x - std::max(std::min(cell.x - half.x - Panel::SOFT, content.max.x - view.Size().x),
                                      content.min.x);
    else
        way.y =
            view.max.y - std::min(std::max(cell.y + half.y, content.min.y + view.Size().y), content.max.y);
    list->SpringTo(list->ScrollPosition() + Vec3(way, 0), STRENGTH);
}

void PetListView::ItemTouch(Object& sender) {
    if (auto* portrait = sender.GetBelow<PetPortrait>(true)) touchCallback_(*portrait);
}
