/*
 * Shows the piece on the anvil and what its next enchantment costs, sends the request, and plays
 * the hammer until the result appears. Whatever changes the piece or the belongings leads to
 * ShowCost, which looks up the price row, resets both stones and then restores the choice.
 * BtnForceOK remembers the piece in sent_; the answer comes back through ShowResultAni, and
 * ShowResult ends the strikes, reads the piece anew and raises finished. An active _BlockScreen
 * marks a blow that is still being shown.
 */
#include "screens/craft/smith/smith_force_info.h"

#include "core/global/global_data.h"
#include "core/sound/sound_manager.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/shops.h"
#include "engine/log.h"
#include "engine/sound/cues.h"
#include "engine/stage/world/particles.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"

COMPONENT(ForceUseItem)
COMPONENT(SmithForceInfo)

namespace {

using Data::ITEM_TYPE;
using Data::UserData;

constexpr int NORMAL_STONE = 20610026, ADVANCED_STONE = 20610027;
// Longer than one rise and fall together (0.26 + 0.09 = 0.35 seconds), so each strike lands before
// the next begins.
constexpr float BETWEEN_STRIKES = 0.48f;

bool IsFull(const Data::EquipItemData& piece) {
    return piece.GetUpgradeValue() >= Data::GlobalData::MAX_EQUIP_ITEM_UPGRADE_LEVEL;
}

}  // namespace

// With a need of 0, IsEnough is true even for someone who owns none, so callers that choose a
// stone have to ask IsNeeded as well. The selection mark is cleared here and must be set again
// afterwards.
void ForceUseItem::SetItemIcon(int stone, int need) {
    stone_ = stone;
    need_ = need;
    owned_ = UserData::Instance().CountUsingIdx(stone);
    _Portrait->SetItemInfo(ITEM_TYPE::ETC_MATERIAL, stone);
    _Portrait->HideItemCount();
    _Portrait->SetEnable(need > 0);
    _Portrait->SetTouchEnable(false);
    _Count->SetText(NeedText(owned_, need));
    SetSelected(false);
}

void ForceUseItem::SetSelected(bool isSelected) {
    _Portrait->SetSelectedItem(isSelected);
}

void SmithForceInfo::Created() {
    // Stones can be gained or spent elsewhere, so the counts follow the belongings and not just
    // the choice of a piece.
    Belongings::changed.Add({this, &SmithForceInfo::ShowCost});
}

void SmithForceInfo::InitSmithForceInfo() {
    // Must be empty before ShowCost runs, which then finds no row, sets both needs to 0 and
    // switches the button off.
    itemData_ = nullptr;
    HideResult();
    _Portrait->Close();
    _Name->Owner().SetActive(false);
    _Details->Owner().SetActive(false);
    _Content->SetActive(true);
    ShowCost();
}

void SmithForceInfo::SetSmithForceInfo(const Piece& piece) {
    itemData_ = piece;
    HideResult();
    RefreshSmithForceInfo();
    if (itemData_) JumpIn(*_Portrait->Owner().Parent());
}

void SmithForceInfo::RefreshSmithForceInfo() {
    if (!itemData_) return;
    // The piece is looked up again by its id, so that its current level is shown and not that of
    // an older object. If it is no longer owned, the anvil is emptied.
    itemData_ = UserData::Instance().GetItem<Data::EquipItemData>(itemData_->UIdx());
    if (!itemData_) return InitSmithForceInfo();
    _Content->SetActive(false);
    _Name->Owner().SetActive(true);
    _Name->SetText(itemData_->GetName());
    _Details->ShowItemDetailInfo({}, itemData_);
    _Portrait->SetItemInfo(itemData_);
    ShowCost();
}

void SmithForceInfo::ShowCost() {
    const auto& table = DataManager::Instance()._BlackSmithTable;
    const bool isFull = itemData_ && IsFull(*itemData_);
    const auto stones = FindRow(table, &JsonData::BlackSmithTable::reinforceconfig, 1);
    reinforceData_ = nullptr;
    // The row belongs to the level the piece has now: a piece at +3 pays by row 3. It stays null
    // for an empty anvil, a full piece or a missing table row, and the rest of the method takes
    // that as nothing to pay.
    if (itemData_ && !isFull && stones)
        reinforceData_ =
            FindRow(table, &JsonData::BlackSmithTable::blacksmithreinforce, itemData_->GetUpgradeValue());
    if (itemData_ && !isFull && !reinforceData_) Log::Info("Can't find _BlackSmithTable Data");

    // The fixed stone numbers only keep the icons filled when the config row is missing; both
    // needs are 0 in that case.
    _UseItem[0]->SetItemIcon(stones ? stones->m_npointoidx : NORMAL_STONE,
                             reinforceData_ ? reinforceData_->m_brstone : 0);
    _UseItem[1]->SetItemIcon(stones ? stones->m_npointtoidx : ADVANCED_STONE,
                             reinforceData_ ? reinforceData_->m_badvancerstone : 0);
    _FullForceText->SetActive(isFull);
    // Nobody's first blow on a piece goes wrong.
    const bool mayFail = reinforceData_ && itemData_->GetUpgradeValue() > 0;
    constexpr float BESIDE = -56;
    _MayFail->SetActive(mayFail);
    _Price->Owner().SetPosition({mayFail ? BESIDE : 0, _Price->Owner().Position().y, 0});
    _Cost->SetActive(!isFull);
    // Off first, because ItemTouch below returns early for a stone that is not needed and would
    // leave the button in its former state.
    SetForceBtn(false);
    // The kind of stone that was chosen before stays chosen, unless this level has no use for it.
    if (reinforceData_) ItemTouch(_UseItem[1]->IsNeeded() && _UseItem[1]->Stone() == useItemIdx_ ? 1 : 0);
}

void SmithForceInfo::ItemTouch(int stone) {
    const auto chosen = static_cast<size_t>(stone);
    if (!_UseItem[chosen]->IsNeeded()) return;
    for (size_t i = 0; i < _UseItem.size(); ++i) _UseItem[i]->SetSelected(i == chosen);
    // The choice is kept as the stone's number, not its place, so ShowCost can find it again after
    // both icons were reset.
    useItemIdx_ = _UseItem[chosen]->Stone();
    SetForceBtn(_UseItem[chosen]->IsEnough());
}

void SmithForceInfo::SetForceBtn(bool isEnough) {
    _ForceBtn->SetOff(!isEnough);
    if (reinforceData_)
        _Price->ShowPrice(static_cast<ITEM_TYPE>(reinforceData_->m_bitemtype),
                          reinforceData_->m_breinforcemoney);
    else
        _Price->ShowAmount(ITEM_TYPE::GOLD, 0);
}

void SmithForceInfo::BtnForceOK() {
    // The block screen is up while a blow is shown, so a second press cannot send another request
    // during the strikes.
    if (!itemData_ || !reinforceData_ || _BlockScreen->ActiveSelf()) return;
    if (!DataStringConverter::MoneyCheckPopup(static_cast<ITEM_TYPE>(reinforceData_->m_bitemtype),
                                              reinforceData_->m_breinforcemoney))
        return;
    for (const Ref<ForceUseItem>& stone : _UseItem)
        if (stone->Stone() == useItemIdx_ && !stone->IsEnough()) return Refuse("강화석이 부족 합니다.");
    // Kept apart from itemData_, which a change of tab clears before the answer may have come.
    sent_ = itemData_;
    Log::Info("Enchant Item : ", itemData_->UIdx(), " Stone : ", useItemIdx_);
    HttpManager::SendPost(
        P_ITEM_ENCHANT{.item_idx = itemData_->idx, .item_sidx = itemData_->sidx, .mat_sidx = useItemIdx_},
        LoadingOption::Full);
}

void SmithForceInfo::ShowResultAni(int result) {
    if (!itemData_) SetSmithForceInfo(sent_);  // the window was left meanwhile
    // Laying the piece down again looks it up among the belongings, so it can still come out
    // empty.
    if (!itemData_) return;
    // Has to come before the block screen and the hammer are switched on, since it ends in
    // EndStrikes, which switches both off.
    HideResult();
    tempResult_ = result;
    _BlockScreen->SetActive(true);
    _Striking->SetActive(true);
    _ResultAni->ResetToStart();
    _ResultAni->PlayForward();
    CallEvery<&SmithForceInfo::Strike>(0, BETWEEN_STRIKES);
}

void SmithForceInfo::Strike() {
    constexpr float RISE = 0.26f, FALL = 0.09f;
    const Vec3 up(86, 96, 0), down(40, 34, 0);
    // A tween still under way would pull the hammer away from its starting point.
    StopTweens(*_Hammer);
    _Hammer->SetPosition(down);
    Tween(*_Hammer)
        .MoveLocalTo(up, RISE)
        .Ease(Ease::OutQuad)
        .MoveLocalTo(down, FALL)
        .Ease(Ease::InQuad)
        .Then({this, [this] {
                   _Sparks->Play();
                   Tween(*_Anvil).Shake(0.15f, 5);
                   if (_StrikeSound) SoundManager::Instance()->PlaySE(_StrikeSound, false, 1);
               }});
}

void SmithForceInfo::ShowResult() {
    EndStrikes();
    // Results count from 1, so result 1 is text 0. A result of 0 wraps to a huge index and fails
    // the bound, so no text appears, but the piece is still refreshed and finished raised. CUES
    // has four entries, so _ResultText must not hold more.
    const auto shown = static_cast<size_t>(tempResult_ - 1);
    if (shown < _ResultText.size()) {
        _ResultText[shown]->SetActive(true);
        constexpr Cue CUES[] = {Cue::Reward, Cue::LevelUp, Cue::Refusal, Cue::Refusal};
        PlayCue(CUES[shown]);
        JumpIn(*_ResultText[shown]->Parent());
        _Joy->SetActive(shown == 0);
    }
    RefreshSmithForceInfo();
    finished();
}

void SmithForceInfo::EndStrikes() {
    CancelCall<&SmithForceInfo::Strike>();
    StopTweens(*_Hammer);
    _Striking->SetActive(false);
    _BlockScreen->SetActive(false);
}

void SmithForceInfo::HideResult() {
    EndStrikes();
    for (const Ref<Object>& text : _ResultText) SetShown(text, false);
    _Joy->SetActive(false);
}

// Left in the middle, the next visit begins with an empty anvil.
void SmithForceInfo::Hidden() {
    // Also lifts the block screen; left active, it would make BtnForceOK ignore every press on the
    // next visit.
    EndStrikes();
}
