#include "screens/world/stages/stage_list_item.h"

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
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
void ShowGroup(const Ref<CellGrid>& group, const std::vector<int>& numbers, void (*write)(Cell&, int, int),
               int table = 0) {
    if (!group) return;
    group->Clear();
    for (int number : numbers)
        if (auto* cell = number > 0 ? group->Add<Cell>() : nullptr) write(*cell, table, number);
    group->Tidy();
    group->Owner().SetActive(group->Count() > 0);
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
    if (_Name) _Name->SetColor(textColor);
}

void EntryButton::Show(const EntryRow& row, Way way) {
    const bool isLocked = row.GetLock(way) != Lock::None;
    const std::optional<EntryPrice> price = row.Price(way);
    if (_Caption) _Caption->SetOff(isLocked);
    SetShown(_Lock, isLocked);
    SetShown(_Cost, !isLocked && price && price->points + price->tickets > 0);
    if (_Parts) _Parts->Reposition();
    if (!_Price || !price) return;
    if (price->tickets > 0)
        _Price->ShowItem(price->ticket, price->tickets);
    else
        _Price->ShowAmount(Data::ITEM_TYPE::ACTION_POINT, price->points);
    _Price->ShowText(PriceText(Owns(*price), price->points + price->tickets));
}

void StageListItem::Show(const EntryRow& row, int place) {
    if (_StageDetail) _StageDetail->Fold();
    row_ = row;
    Owner().SetName("StageRow" + std::to_string(place + 1));
    if (place == 0) TutorialObject::Mark(Owner(), TutorialObject::STAGE);
    if (_StageName) _StageName->SetText(row.name);
    if (_Content) _Content->SetText(row.explain);
    if (_Number) _Number->SetText(std::to_string(place + 1));
    if (_APValue) _APValue->SetText(row.power > 0 ? Format("{0:n0}", row.power) : "?");
    if (_Power) _Power->Reposition();
    const bool isStage = row.type <= StageType::SPECIAL;
    ShowMark();
    SetShown(_NormalBtns, isStage);
    SetShown(_LabyrinthBtns, !isStage);
    SetLock();
}

void StageListItem::Empty() {
    if (_StageDetail) _StageDetail->Fold();
    row_.reset();
}

void StageListItem::SetLock() {
    if (!row_) return;
    const Lock lock = row_->GetLock();
    ShowPair(_StageTitle, lock == Lock::None);
    if (_Reason) _Reason->SetText(LockText(lock, row_->opensAfter));
    if (_StageName) _StageName->SetAlpha(lock == Lock::None ? 1 : 0.7f);
    if (_Field) _Field->Show(*row_, Way::Field);
    if (_Adventure) _Adventure->Show(*row_, Way::Challenge);
    if (_Labyrinth) _Labyrinth->Show(*row_, OnlyWay());
}

Way StageListItem::OnlyWay() const {
    return row_->type == StageType::LABYRINTH ? Way::Floor : Way::Daily;
}

void StageListItem::OnTouchClick() {
    if (!row_ || !_StageDetail) return;
    if (!_StageDetail->IsOpen()) ShowDetail();
    _StageDetail->Toggle();
    ShowMark();
    ScreenHooks::ReachMoment(TourMoment::StageTouched);
}

void StageListItem::ShowMark() {
    if (_Mark) _Mark->SetScale({1, _StageDetail && _StageDetail->IsOpen() ? -1 : 1, 1});
}

// It is as high as what is in it. Folded it is as high as the row.
void StageListItem::ShowDetail() {
    constexpr float HEAD = 74, TEXT_AT = 77, FREE_BELOW = 18;
    ShowGroup<PetPortrait>(_GetMonsterListView, row_->pets, &ShowCreature, PetPortrait::PET);
    ShowGroup<PetPortrait>(_MonsterListView, row_->monsters, &ShowCreature, row_->monsterTable);
    ShowGroup<ItemPortrait>(_GetItemListView, row_->items, &ShowThing);
    if (!_Parts || !_Sheet) return;
    _Parts->Reposition();
    const float height = TEXT_AT + _Parts->Bounds().Size().y + FREE_BELOW;
    _Sheet->SetHeight(height);
    if (auto* move = _StageDetail->Owner().Get<TweenScale>()) move->from.y = HEAD / height;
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
