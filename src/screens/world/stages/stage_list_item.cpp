#include "screens/world/stages/stage_list_item.h"

#include "core/global/belongings.h"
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

void StageListItem::Created() {
    Belongings::changed.Add({this, &StageListItem::SetLock});
}

void StageListItem::Show(const EntryRow& row, int place, int others) {
    _StageDetail->Fold();
    others_ = others;
    row_ = row;
    Owner().SetName("StageRow" + std::to_string(place + 1));
    if (place == 0) TutorialObject::Mark(Owner(), TutorialObject::STAGE);
    _StageName->SetText(row.name);
    _Content->SetText(row.explain);
    _Number->SetText(std::to_string(place + 1));
    _APValue->SetText(row.power > 0 ? Format("{0:n0}", row.power) : "?");
    _Power->Reposition();
    const bool isStage = row.type <= StageType::SPECIAL;
    _NormalBtns->SetActive(isStage);
    _LabyrinthBtns->SetActive(!isStage);
    SetLock();
    if (others == 0) {
        ShowDetail();
        _StageDetail->Open();
    }
    ShowMark();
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

void StageListItem::Unfold() {
    if (!_StageDetail->IsOpen()) OnTouchClick();
}

void StageListItem::ShowMark() {
    _Mark->SetScale({1, _StageDetail->IsOpen() ? -1 : 1, 1});
}

// It fills what the others leave of the list if there is room for the wells, else it is as high as what is in
// it. Folded it is as high as the row.
void StageListItem::ShowDetail() {
    constexpr float HEAD = 74, TEXT_AT = 77, FREE_BELOW = 18, FREE_BESIDE = 20, FREE = 14, OTHER = 88 + FREE;
    room_ = Room();
    const float width = room_.x - 2 * FREE_BESIDE;
    const float room = room_.y - FREE - OTHER * static_cast<float>(others_);
    PlaceButtons(width);
    float height = TEXT_AT + LayOut(1, width) + FREE_BELOW;
    if (height <= room || others_ == 0) {
        FitWells(width, room - height);
        _Parts->Reposition();
        height = std::max(height, room);
    } else {
        height = TEXT_AT + LayOut(0, width) + FREE_BELOW;
    }
    _Sheet->SetHeight(height);
    if (auto* move = _StageDetail->Owner().Get<TweenScale>()) move->from.y = HEAD / height;
}

// Answers how high all of it is.
float StageListItem::LayOut(size_t look, float width) {
    for (size_t i = 0; i < _Groups.size(); ++i) _Groups[i]->Owner().SetActive(i == look);
    ShowGroup<PetPortrait>(*_GetMonsterListView[look], row_->pets, &ShowCreature, PetPortrait::PET);
    ShowGroup<PetPortrait>(*_MonsterListView[look], row_->monsters, &ShowCreature, row_->monsterTable);
    ShowGroup<ItemPortrait>(*_GetItemListView[look], row_->items, &ShowThing);
    const bool isLarge = look == 1;
    _Content->SetType(isLarge ? Label::Type::Body : Label::Type::Note);
    _Content->SetWidth(width);
    isLarge ? FitWells(width, 0) : FitGroups(width);
    _Parts->Reposition();
    return _Parts->Bounds().Size().y;
}

// Its own width, and the height of the list.
Vec2 StageListItem::Room() const {
    const auto* list = Owner().GetAbove<ScrollView>();
    return {Owner().Get<Widget>()->Width(), list ? list->ViewSize().y : 0};
}

void StageListItem::AfterFrame() {
    if (!_StageDetail->IsOpen() || Room() == room_) return;
    ShowDetail();
    if (auto* rows = Owner().GetAbove<ChildLayout>()) rows->Reposition();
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

// The groups share the width.
void StageListItem::FitGroups(float width) {
    constexpr float GAP = 7, STEP = 57.7f, BETWEEN_CELLS = 5;
    const auto groups = {_GetMonsterListView[0], _MonsterListView[0], _GetItemListView[0]};
    const auto count = std::ranges::count_if(groups, [](const auto& group) { return group->Count() > 0; });
    const float share = (width + GAP) / static_cast<float>(std::max<std::ptrdiff_t>(count, 1)) - GAP;
    for (const Ref<CellGrid>& group : groups) {
        group->Owner().Get<Widget>()->SetWidth(share);
        if (auto* grid = dynamic_cast<Grid*>(group->Layout()))
            grid->SetPerLine(static_cast<int>((share + BETWEEN_CELLS) / STEP));
    }
    _Groups[0]->Reposition();
}

// The wells share what height is left, and their cells grow with them.
void StageListItem::FitWells(float width, float left) {
    constexpr float LOWEST = 72, HIGHEST = 260, CELLS_AT = 146, CELL = 104, STEP = 119, LARGEST = 1.2f,
                    SMALL = 0.7f;
    const auto wells = {_GetMonsterListView[1], _MonsterListView[1], _GetItemListView[1]};
    const auto count = std::ranges::count_if(wells, [](const auto& well) { return well->Count() > 0; });
    const float height =
        std::clamp(LOWEST + left / static_cast<float>(std::max<std::ptrdiff_t>(count, 1)), LOWEST, HIGHEST);
    for (const Ref<CellGrid>& well : wells) {
        if (well->Count() == 0) continue;
        well->Owner().Get<Widget>()->SetSize({width, height});
        const float room = (width - CELLS_AT) / (STEP * static_cast<float>(well->Count()));
        const float scale = std::min({0.86f * height / CELL, room, LARGEST});
        well->Layout()->Owner().SetScale(Vec3(scale));
        for (CardCell* cell : well->Owner().GetAllBelow<CardCell>()) cell->ShowTwoElements(scale > SMALL);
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
