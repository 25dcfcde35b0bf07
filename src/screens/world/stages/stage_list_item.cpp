#include "screens/world/stages/stage_list_item.h"

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/label.h"
#include "screens/world/stages/enter.h"
#include "ui/items/item_portrait.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"
#include "ui/screen_hooks.h"
#include "ui/tutorial_object.h"

namespace StageUI {

COMPONENT(EntryButton)
COMPONENT(StageListItem)

namespace {

// Small cells; a group without any is not there.
template <class Cell>
void ShowGroup(CellGrid& group, const std::vector<int>& numbers, void (*write)(Cell&, int, int),
               int table = 0) {
    group.Clear();
    for (int number : numbers)
        if (auto* cell = number > 0 ? group.Add<Cell>() : nullptr) write(*cell, table, number);
    group.Tidy();
    group.Owner().SetActive(group.Count() > 0);
}

void ShowCreature(PetPortrait& cell, int table, int number) {
    cell.SetPetInfo(table, number);
}

void ShowThing(ItemPortrait& cell, int, int number) {
    cell.SetItemInfo(ItemTypeOf(number), number);
    cell.HideItemCount();
    cell.HideTier();
    cell.SetEnableTooltip(true, true);
}

}  // namespace

void EntryButton::Created() {
    _Name->SetColor(textColor);
}

void EntryButton::Show(const EntryRow& row, Way way) {
    const bool isLocked = row.GetLock(way) != Lock::None;
    const std::optional<EntryPrice> price = row.Price(way);
    _Caption->SetOff(isLocked);
    _Lock->SetActive(isLocked);
    _Cost->SetActive(!isLocked && price && price->points + price->tickets > 0);
    _Parts->Reposition();
    if (!price) return;
    if (price->tickets > 0)
        _Price->ShowItem(price->ticket, price->tickets);
    else
        _Price->ShowAmount(Data::ITEM_TYPE::ACTION_POINT, price->points);
    _Price->ShowText(PriceText(Owns(*price), price->points + price->tickets));
}

void StageListItem::ShowAlone(const EntryRow& row) {
    Show(row, 0);
    isAlone_ = true;
    ShowDetail();
    _StageDetail->Open();
    ShowMark();
}

void StageListItem::Show(const EntryRow& row, int place) {
    _StageDetail->Fold();
    isAlone_ = false;
    row_ = row;
    Owner().SetName("StageRow" + std::to_string(place + 1));
    if (place == 0) TutorialObject::Mark(Owner(), TutorialObject::STAGE);
    _StageName->SetText(row.name);
    _Content->SetText(row.explain);
    _Number->SetText(std::to_string(place + 1));
    _APValue->SetText(row.power > 0 ? Format("{0:n0}", row.power) : "?");
    _Power->Reposition();
    const bool isStage = row.type <= StageType::SPECIAL;
    ShowMark();
    _NormalBtns->SetActive(isStage);
    _LabyrinthBtns->SetActive(!isStage);
    SetLock();
}

void StageListItem::Empty() {
    _StageDetail->Fold();
    row_.reset();
}

void StageListItem::SetLock() {
    if (!row_) return;
    const Lock lock = row_->GetLock();
    ShowPair(_StageTitle, lock == Lock::None);
    _Reason->SetText(LockText(lock, row_->opensAfter));
    _StageName->SetAlpha(lock == Lock::None ? 1 : 0.7f);
    _Field->Show(*row_, Way::Field);
    _Adventure->Show(*row_, Way::Challenge);
    _Labyrinth->Show(*row_, OnlyWay());
}

Way StageListItem::OnlyWay() const {
    return row_->type == StageType::LABYRINTH ? Way::Floor : Way::Daily;
}

void StageListItem::OnTouchClick() {
    if (!row_) return;
    if (!_StageDetail->IsOpen()) ShowDetail();
    _StageDetail->Toggle();
    ShowMark();
    ScreenHooks::ReachMoment(TourMoment::StageTouched);
}

void StageListItem::ShowMark() {
    _Mark->SetScale({1, _StageDetail->IsOpen() ? -1 : 1, 1});
}

// It is as high as what is in it; that of the only stage as the list. Folded it is as high as the row.
void StageListItem::ShowDetail() {
    constexpr float HEAD = 74, TEXT_AT = 77, FREE_BELOW = 18, FREE_BESIDE = 20;
    const size_t look = isAlone_ ? 1 : 0;
    for (size_t i = 0; i < _Groups.size(); ++i) _Groups[i]->Owner().SetActive(i == look);
    ShowGroup<PetPortrait>(*_GetMonsterListView[look], row_->pets, &ShowCreature, PetPortrait::PET);
    ShowGroup<PetPortrait>(*_MonsterListView[look], row_->monsters, &ShowCreature, row_->monsterTable);
    ShowGroup<ItemPortrait>(*_GetItemListView[look], row_->items, &ShowThing);
    room_ = Room();
    const float width = room_.x - 2 * FREE_BESIDE;
    _Content->SetType(isAlone_ ? Label::Type::Body : Label::Type::Note);
    _Content->SetWidth(width);
    PlaceButtons(width);
    float height = 0;
    if (isAlone_) {
        constexpr float FREE = 14;  // above and below
        height = room_.y - FREE;
        FitWells(width, 0);
        _Parts->Reposition();
        FitWells(width, height - TEXT_AT - _Parts->Bounds().Size().y - FREE_BELOW);
    }
    _Parts->Reposition();
    height = std::max(height, TEXT_AT + _Parts->Bounds().Size().y + FREE_BELOW);
    _Sheet->SetHeight(height);
    if (auto* move = _StageDetail->Owner().Get<TweenScale>()) move->from.y = HEAD / height;
}

// Its own width, and the height of the list.
Vec2 StageListItem::Room() const {
    const auto* list = Owner().GetAbove<ScrollView>();
    return {Owner().Get<Widget>()->Width(), list ? list->ViewSize().y : 0};
}

void StageListItem::AfterFrame() {
    if (_StageDetail->IsOpen() && Room() != room_) ShowDetail();
}

// The way on is a little wider than the other one.
void StageListItem::PlaceButtons(float width) {
    constexpr float GAP = 14, FIRST = 0.525f, HALF_HEIGHT = 40;
    auto put = [](EntryButton& button, float from, float to) {
        button.Owner().Get<Widget>()->SetWidth(to - from);
        button.Owner().SetPosition({(from + to) / 2, -HALF_HEIGHT, 0});
    };
    const float first = (width - GAP) * FIRST;
    put(*_Field, 0, first);
    put(*_Adventure, first + GAP, width);
    put(*_Labyrinth, 0, width);
}

// The wells share what height is left, and their cells grow with them.
void StageListItem::FitWells(float width, float left) {
    constexpr float LOWEST = 86, HIGHEST = 190, CELLS_AT = 146, CELL = 104, STEP = 119, LARGEST = 1.2f;
    const auto wells = {_GetMonsterListView[1], _MonsterListView[1], _GetItemListView[1]};
    const auto count = std::ranges::count_if(wells, [](const auto& well) { return well->Count() > 0; });
    const float height =
        std::clamp(LOWEST + left / static_cast<float>(std::max<std::ptrdiff_t>(count, 1)), LOWEST, HIGHEST);
    for (const Ref<CellGrid>& well : wells) {
        if (well->Count() == 0) continue;
        well->Owner().Get<Widget>()->SetSize({width, height});
        const float room = (width - CELLS_AT) / (STEP * static_cast<float>(well->Count()));
        well->Layout()->Owner().SetScale(Vec3(std::min({0.8f * height / CELL, room, LARGEST})));
    }
    _Groups[1]->Reposition();
}

void StageListItem::OnClickField() {
    if (row_) Enter(*row_, Way::Field);
}

void StageListItem::OnClickAdventure() {
    if (row_) Enter(*row_, Way::Challenge);
}

void StageListItem::OnClickLabyrinth() {
    if (row_) Enter(*row_, OnlyWay());
}

}  // namespace StageUI
