/*
 * Lets a player melt several pieces of equipment into one and tells how it went. Putting in a
 * piece refreshes the expected tier, grade, chance and bill; Send posts the filled slots and
 * forgets the former outcome. Once RefreshItemList is raised, Frame starts the melting, and the
 * first slot that is done leads through ComposeAniFinish to ShowResult, which reads
 * SuccessItemUidx and ends in the popup or in Fail. While pieces melt aniFlag_ is up: it empties
 * Slots, keeps pieces from being taken out and lets just one finish through.
 */
#include "screens/craft/alchemy/alchemy_compose_view.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "data/texts/data_string_converter.h"
#include "engine/palette.h"
#include "engine/text/format.h"
#include "net/commands/craft.h"
#include "net/http_manager.h"
#include "screens/craft/alchemy/alchemy_parts.h"

namespace EquipAlchemy {

COMPONENT(AlchemyComposeView)

namespace {

using AlchemyCosts::Around;
using AlchemyCosts::Piece;

constexpr size_t LEAST_PIECES = 2;

// Null if the row is missing; RefreshComposeInfo then hides the material and sets an empty bill.
auto Rules() {
    return FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::AlchemyConfig, 1);
}

// Low 3 and high 4 take the text for a range, 3 and 3 the one for a single tier.
std::string TierText(const Around& tier) {
    return Format(DisplayText(tier.high > tier.low ? "tier_range" : "tier"), tier.low, tier.high);
}
std::string GradeText(const Around& grade) {
    const std::string low = DataStringConverter::GetGradeString(grade.low);
    return grade.high > grade.low ? low + " ~ " + DataStringConverter::GetGradeString(grade.high) : low;
}
// Without a grade it is plain water.
Color BrewColour(int grade) {
    return NamedColor(grade > 0 ? "grade" + std::to_string(grade) : "gain");
}

}  // namespace

AlchemyComposeView::AlchemyComposeView()
    : AlchemyView(ItemTab::COMPOSE_PET_EQUIP, {.question = "합성 시작 메시지 좀 정해주세요!!",
                                               .needMaterial = "합성석이 부족 합니다.",
                                               .needItem = "장비를 2개 이상 등록 하세요.",
                                               .needMainItem = {},
                                               .unknown = {}}) {}

void AlchemyComposeView::Created() {
    AlchemyView::Created();
    _ItemListMgr->SetButton("합성 등록");
    for (const auto& slot : _CompostItemList) slot->molten.Add({this, &AlchemyComposeView::ComposeAniFinish});
    _SuccessPopup->closed.Add({this, &AlchemyComposeView::SuccessPopupOK});
}

void AlchemyComposeView::Clear() {
    EndAnimation();
    for (const auto& slot : _CompostItemList) slot->Clear();
}

void AlchemyComposeView::AddItemList(const ItemRef& item) {
    const auto free =
        std::ranges::find_if(_CompostItemList, [](const auto& slot) { return slot && !slot->Item(); });
    // With no slot free the piece is refused before anything is put in or refreshed.
    if (free == _CompostItemList.end()) return RefusePiece(item, "더 이상 장비를 등록 할 수 없습니다.");
    (*free)->Put(item);
    RefreshComposeInfo();
}

void AlchemyComposeView::RemoveItemList(int place) {
    // A place outside the list throws here; an empty slot, or any slot during the melting, is left
    // as it is.
    const auto& slot = _CompostItemList.at(static_cast<size_t>(place));
    if (!slot || !slot->Item() || aniFlag_) return;
    Release(*slot);
}

// While they melt, the pieces are gone already.
std::vector<AlchemySlot*> AlchemyComposeView::Slots() const {
    std::vector<AlchemySlot*> slots;
    for (const auto& slot : _CompostItemList)
        if (!aniFlag_) slots.push_back(slot.get());
    return slots;
}

// Below LEAST_PIECES there is nothing to foretell: the hint asks for more, the forecasts are
// emptied and the brew turns back to water.
void AlchemyComposeView::RefreshComposeInfo() {
    const std::vector<Piece> pieces = PiecesIn(_CompostItemList);
    const bool isEnough = pieces.size() >= LEAST_PIECES;
    ShowHint(isEnough ? std::string_view() : words_.needItem);
    _ComposeTier->SetText(isEnough ? TierText(AverageOf(pieces, &Piece::tier)) : std::string());
    _ComposeGrade->SetText(isEnough ? GradeText(AverageOf(pieces, &Piece::grade)) : std::string());
    if (!isEnough) _ComposeSuccessRate->SetText("");
    for (const auto& brew : _Brew)
        brew->SetColor(BrewColour(isEnough ? AverageOf(pieces, &Piece::grade).high : 0));

    const auto rules = Rules();
    _MaterialClass->Owner().SetActive(rules != nullptr);
    if (!rules) return SetBill({});
    const auto chance = AlchemyCosts::ComposeChance(*rules, pieces.size());
    // The chance counts in parts of MAX_RATE, so a quarter of it reads as 25 percent. The cast
    // rules out a division in whole numbers, which would turn anything below MAX_RATE into 0.
    if (isEnough && chance)
        _ComposeSuccessRate->SetText(
            Format("{0:P0}", static_cast<double>(*chance) / Data::GlobalData::MAX_RATE));
    Bill bill = ComposeCost(*rules, pieces);
    // Too few pieces cost nothing yet, but money and stones are still named with an amount of 0,
    // which also gives front() below its entry.
    if (!isEnough) {
        bill = {static_cast<Data::ITEM_TYPE>(rules->nMoneyType),
                0,
                {{static_cast<Data::ITEM_TYPE>(rules->nItemType), rules->nItemIdx, 0}}};
    }
    const AlchemyCosts::Material& stones = bill.materials.front();
    _MaterialClass->Show(stones.kind, stones.item, CountText(stones));
    // Moved last, as stones refers into this bill.
    SetBill(std::move(bill));
}

AlchemyComposeView::CHECK_CONDITION AlchemyComposeView::CheckBtnState() const {
    // Pieces are counted before the bill is looked at, since with too few of them the bill stands
    // at 0 and says nothing.
    return PiecesIn(_CompostItemList).size() < LEAST_PIECES ? CHECK_CONDITION::NEED_ITEM : CheckBill();
}

void AlchemyComposeView::Send() {
    P_ITEM_PET_EQUIP_ALCHEMY packet;
    for (const auto& slot : _CompostItemList)
        if (slot->Item())
            packet.alchemyData.push_back({slot->Item()->idx, slot->Item()->sidx, slot->Item()->GetGrade()});
    // Done before the post, so that an earlier id cannot be taken for this outcome.
    SuccessItemUidx.Reset();
    HttpManager::SendPost(packet, LoadingOption::Full);
}

void AlchemyComposeView::Frame() {
    if (!RefreshItemList.Take()) return;
    _Ash->SetActive(false);
    // There is no early exit: Melt is called on every slot, so the pieces go together. If none of
    // them melts, the result is shown at once.
    for (const auto& slot : _CompostItemList)
        if (slot->Melt()) aniFlag_ = true;
    if (!aniFlag_) return ShowResult();
    _BlockScreen->SetActive(true);
    _ItemListView->Hold();
}

// All pieces are done at the same time; the first one tells.
void AlchemyComposeView::ComposeAniFinish() {
    // Slots that report after the first find the flag down and end here, so the outcome is told
    // once.
    if (!aniFlag_) return;
    EndAnimation();
    ShowResult();
}

// Left too early, it tells the outcome when the player comes back.
void AlchemyComposeView::Hidden() {
    // Asked before EndAnimation, which lowers the flag.
    if (aniFlag_) RefreshItemList.Raise();
    EndAnimation();
    _Ash->SetActive(false);
}

void AlchemyComposeView::EndAnimation() {
    aniFlag_ = false;
    _BlockScreen->SetActive(false);
}

void AlchemyComposeView::ShowResult() {
    const int64_t made = SuccessItemUidx.Take();
    // No id above 0 means that nothing was made. An id that UserData does not know is not treated
    // as a failure: the view is merely set up again.
    if (made <= 0) return Fail();
    const auto piece = Data::UserData::Instance().GetItem<Data::EquipPetItemData>(made);
    if (!piece) return SetView();
    // The button just closes the popup. Its closed event then runs SuccessPopupOK, so the view is
    // renewed after the new piece has been seen.
    _SuccessPopup->ShowItemDetailInfo(
        {_SuccessPopup.get(), [popup = _SuccessPopup](const ItemRef&) { popup->Close(); }}, piece, "확인");
}

void AlchemyComposeView::Fail() {
    SetView();
    // The ash lies there until Frame takes up the next outcome or the view is hidden.
    _Ash->SetActive(true);
    if (_FailSound) SoundManager::Instance()->PlaySE(_FailSound, false, 1);
    Notices::ShowLine(DisplayText("장비 합성에 실패 했습니다."), Notices::YELLOW);
}

// Also when its window is left, which begins anew by itself.
void AlchemyComposeView::SuccessPopupOK() {
    if (Owner().IsShown()) SetView();
}

}  // namespace EquipAlchemy
