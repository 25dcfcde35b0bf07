/*
 * Shows one row of a chapter: a head with name, power and lock, and a sheet that unfolds below it
 * with text, contents and buttons. Show keeps the row in row_ and Empty drops it; the handlers for
 * signals and touches do nothing while there is none. The lock is renewed whenever belongings
 * change or the row is shown again. ShowDetail fills and measures the sheet and has to run before
 * it unfolds, and the buttons pass the row on to Enter.
 */
#include "screens/world/stages/stage_list_item.h"

#include "core/global/belongings.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/edges.h"
#include "screens/world/stages/enter.h"
#include "screens/world/stages/entry_contents.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"
#include "ui/screen_hooks.h"
#include "ui/tutorial_object.h"

namespace StageUI {

COMPONENT(EntryButton)
COMPONENT(StageListItem)

namespace {

// What the opponents amount to; in red if the team that is offered for the way amounts to less. Whoever has a
// single friend can have no other one.
std::string PowerText(int64_t power) {
    // Zero is what rows without a known strength carry.
    if (power <= 0) return "?";
    const Data::UserData& user = Data::UserData::Instance();
    const auto team = Decks::Find(user._DeckFields, "capture", "deck1");
    // A team of exactly the needed power does not count as weaker, and neither does a missing
    // team.
    const bool isWeaker =
        user._PetList.size() > 1 && team && Decks::PowerOf(team->slots, user._PetList) < power;
    return NeedText(Format("{0:n0}", power), isWeaker);
}

}  // namespace

void EntryButton::Created() {
    _Face->SetTextColor(textColor);
}

void EntryButton::Show(const EntryRow& row, Way way) {
    const bool isLocked = row.GetLock(way) != Lock::None;
    const std::optional<EntryPrice> price = row.Price(way);
    _Face->SetOff(isLocked);
    _Lock->SetActive(isLocked);
    // The price gives way to the lock, and a way that costs neither points nor tickets shows none.
    _Cost->SetActive(!isLocked && price && price->points + price->tickets > 0);
    _Parts->Reposition();
    if (price) _Price->ShowEntry(*price);
}

void StageListItem::Created() {
    Belongings::changed.Add({this, &StageListItem::SetLock});
}

void StageListItem::Show(const EntryRow& row, int place, int others) {
    // The item may have shown another row before, so its sheet is folded before the new one is
    // taken over.
    _StageDetail->Fold();
    // Both members are set ahead of everything else, because ShowPower, SetLock and ShowDetail
    // read them.
    others_ = others;
    row_ = row;
    Owner().SetName("StageRow" + std::to_string(place + 1));
    if (place == 0) TutorialObject::Mark(Owner(), TutorialObject::STAGE);
    _StageName->SetText(row.name);
    _Content->SetText(row.explain);
    _Number->SetText(std::to_string(place + 1));
    ShowPower();
    // Relies on the order of StageType: the kinds up to SPECIAL have a field and a challenge,
    // those after it a single way.
    const bool isStage = row.type <= StageType::SPECIAL;
    _NormalBtns->SetActive(isStage);
    _LabyrinthBtns->SetActive(!isStage);
    SetLock();
    // A row without others is unfolded at once, as nothing competes with it for the list.
    if (others == 0) {
        ShowDetail();
        _StageDetail->Open();
    }
    ShowMark();
}

void StageListItem::Empty() {
    _StageDetail->Fold();
    // The item stays connected to Belongings::changed, which is why SetLock has to bear an empty
    // row.
    row_.reset();
}

void StageListItem::Shown() {
    SetLock();
    ShowPower();
}

void StageListItem::ShowPower() {
    if (!row_) return;
    _APValue->SetText(PowerText(row_->power));
    _Power->Reposition();
}

void StageListItem::SetLock() {
    if (!row_) return;
    const Lock lock = row_->GetLock();
    ShowPair(_StageTitle, lock == Lock::None);
    _Reason->SetText(LockText(lock, *row_));
    _StageName->SetAlpha(lock == Lock::None ? 1 : 0.7f);
    // All three buttons are filled, also those that do not fit the row; Show has already hidden
    // their group.
    _Field->Show(*row_, Way::Field);
    _Adventure->Show(*row_, Way::Challenge);
    _Labyrinth->Show(*row_, OnlyWay());
}

// Means something just for labyrinths and daily stages. Other kinds get Daily too, on a button
// that is hidden.
Way StageListItem::OnlyWay() const {
    return row_->type == StageType::LABYRINTH ? Way::Floor : Way::Daily;
}

void StageListItem::OnTouchClick() {
    if (!row_) return;
    // The contents are built only when the sheet is about to open, so folding costs no new layout.
    if (!_StageDetail->IsOpen()) ShowDetail();
    _StageDetail->Toggle();
    ShowMark();
    ScreenHooks::ReachMoment(TourMoment::StageTouched);
}

void StageListItem::Unfold() {
    // A touch toggles, so an open sheet has to be left alone or it would fold.
    if (!_StageDetail->IsOpen()) OnTouchClick();
}

void StageListItem::ShowMark() {
    _Mark->SetScale({1, _StageDetail->IsOpen() ? -1 : 1, 1});
}

// The sheet fills what the others leave of the list if there is room for the wells, else what one of them and
// the edge of the next one leave. Folded it is as high as the row. To be done before it unfolds, when the
// list measures it.
void StageListItem::ShowDetail() {
    constexpr float FREE_BELOW = 18, EDGE_OF_NEXT = 28, FRAME = 7;
    const Widget& head = *Owner().Get<Widget>();
    // Heights run upwards here, so the difference is how far the parts begin below the top of the
    // sheet.
    const float top = _Sheet->Owner().Position().y, above = top - _Parts->Owner().Position().y;
    const float width = head.Width() - 2 * *_Parts->Owner().Get<Edges>()->Left();
    float room = RoomInList(others_) - (others_ == 0 ? FRAME : 0);
    PlaceButtons(width);
    _Groups->Owner().SetActive(false);
    _Wells->Owner().SetActive(true);
    _Wells->Show(*row_);
    // Fitted with nothing to spare first, to learn the least height. If that is 380 and the room
    // is 500, the wells are fitted again with the remaining 120.
    _Wells->Fit(width, 0);
    float height = above + ShowText(Label::Type::Body, width) + FREE_BELOW;
    // A single row keeps the wells even when they do not fit; the rest is then negative and they
    // stay at their least.
    if (height <= room || others_ == 0) {
        _Wells->Fit(width, room - height);
    } else {
        _Wells->Owner().SetActive(false);
        _Groups->Owner().SetActive(true);
        _Groups->Show(*row_);
        _Groups->Fit(width, 0);
        // Now just one other row has to stay in view, plus the edge of a further one if there is
        // any.
        room = RoomInList(1) - (others_ > 1 ? EDGE_OF_NEXT : 0);
        height = above + ShowText(Label::Type::Note, width) + FREE_BELOW;
        _Groups->Fit(width, room - height);
    }
    _Parts->Reposition();
    height = std::max(height, room);
    _Sheet->SetHeight(height);
    // The unfolding starts at the height of the head less its margins. A head of 100, a top of -5
    // and a sheet of 450 give 90 / 450 = 0.2.
    if (auto* move = _StageDetail->Owner().Get<TweenScale>())
        move->from.y = (head.Height() + 2 * top) / height;
}

// Answers how high all parts are.
float StageListItem::ShowText(Label::Type type, float width) {
    _Content->SetType(type);
    _Content->SetWidth(width);
    // The parts have to be placed anew before they are measured, since type and width change the
    // height of the text.
    _Parts->Reposition();
    return _Parts->Bounds().Size().y;
}

// What so many other rows leave of the list.
float StageListItem::RoomInList(int others) const {
    const auto* list = Owner().GetAbove<ScrollView>();
    const auto* rows = Owner().Parent() ? Owner().Parent()->GetAbove<Table>() : nullptr;
    const float gap = rows ? rows->Gap().y : 0, row = Owner().Get<Widget>()->Height() + gap;
    // With a view 700 high, rows of 100, a gap of 10 and three others, 700 - 10 - 330 = 360 are
    // left. Without a list the result is negative, which both kinds of Fit accept.
    return (list ? list->ViewSize().y : 0) - gap - row * static_cast<float>(others);
}

void StageListItem::Resized() {
    // A folded sheet needs nothing now, because it is measured anew before it opens.
    if (!_StageDetail->IsOpen()) return;
    ShowDetail();
    // The sheet may have another height now, so the rows around it have to move.
    if (auto* rows = Owner().GetAbove<ChildLayout>()) rows->Reposition();
}

// The way on is a little wider than the other one.
void StageListItem::PlaceButtons(float width) {
    constexpr float GAP = 14, FIRST = 0.525f, HALF_HEIGHT = 40;
    auto put = [](EntryButton& button, float from, float to) {
        button.Owner().Get<Widget>()->SetWidth(to - from);
        button.Owner().SetPosition({(from + to) / 2, -HALF_HEIGHT, 0});
    };
    // A width of 614 gives the first button (614 - 14) * 0.525 = 315 and leaves 285 for the
    // second.
    const float first = (width - GAP) * FIRST;
    put(*_Field, 0, first);
    put(*_Adventure, first + GAP, width);
    put(*_Labyrinth, 0, width);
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
