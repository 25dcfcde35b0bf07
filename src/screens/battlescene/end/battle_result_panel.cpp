/*
 * Opens the win or the lose popup when a battle is over and then leads on to a retry, the place
 * where the battle was chosen, or the lobby. Open picks the popup, and GoOnByItself sets timers
 * for closing or retrying, which the buttons can forestall. RestartBattle only sends the request;
 * the panel goes away once Frame takes the processRestartBattle signal. Hidden cancels the timers
 * and clears the marks of a retry.
 */
#include "screens/battlescene/end/battle_result_panel.h"

#include <algorithm>

#include "battle/around/after_result.h"
#include "battle/around/battle_reward.h"
#include "battle/around/entry.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "engine/scene/object.h"
#include "engine/service/services.h"
#include "net/http_manager.h"
#include "screens/battlescene/end/battle_lose_popup.h"
#include "screens/battlescene/end/battle_win_popup.h"
#include "ui/notices/toast_message.h"

using Data::GlobalData;

namespace BattleUI {

COMPONENT(BattleResultPanel)

namespace {

constexpr float PAUSE = 5;       // seconds, before anything happens by itself
constexpr float TO_FALL = 0.9f;  // one sees the summoner tip over

const BattleModeRule& Mode() {
    // Stands in for a mode without a rule, so callers need no null check; static, because a
    // reference to it is returned.
    static constexpr BattleModeRule UNKNOWN{.type = BattleType::Chellenge, .isFromLobby = true};
    const BattleModeRule* rule = BattleModeRule::Of(comingBattle.battleMode);
    return rule ? *rule : UNKNOWN;
}

void ReportLoss() {
    if (const auto& analytics = Services::Get().analytics)
        analytics->Send("battle_lose", {{"stage_idx", std::to_string(comingBattle.stageIdx)},
                                        {"battle_mode", std::string(EnumName(comingBattle.battleMode))}});
}

// At once: the scene goes on to something else.
void HideNow(Popup* popup) {
    if (!popup) return;
    popup->Close();
    popup->Owner().SetActive(false);
}

}  // namespace

void BattleResultPanel::Open(const BattleReward* reward, float waited) {
    isReBattle_ = false;
    HidePopups();
    Owner().SetActive(true);
    ToastMessage::secret = &Owner();
    if (reward) {
        _BattleWinPopup->Open(*reward);
    } else {
        // Only with a battle in the scene is there a fall to watch; otherwise the popup opens at
        // once.
        if (BattleMgrBase::Instance)
            CallAfter<&BattleResultPanel::ShowLoss>(TO_FALL);
        else
            ShowLoss();
        ReportLoss();
    }
    GoOnByItself(reward != nullptr, waited);
}

void BattleResultPanel::ShowLoss() {
    _BattleLosePopup->Open();
}

void BattleResultPanel::GoOnByItself(bool isWin, float waited) {
    // With 3 seconds already waited 2 remain, and after 7 the pause is 0 rather than negative.
    const float pause = std::max(PAUSE - waited, 0.0f);
    GlobalData& global = *GlobalData::Instance();
    ZoneManager& zone = ZoneManager::Instance();
    const AfterResult after = AfterResult::Of(Mode(), isWin, global.appData, zone.isAuto, global.isAutoRetry);
    if (after.endsWalking) zone.isAuto = false;
    if (after.endsRetries) global.isAutoRetry = false;
    if (after.isClosed) CallAfter<&BattleResultPanel::Close>(pause, TimeKind::Unscaled);
    if (after.isRetried) CallAfter<&BattleResultPanel::RestartBattle>(pause, TimeKind::Unscaled);
    // Halfway through the pause the level-ups give way to the winnings: after 2.5 seconds of a
    // full 5.
    if (after.isClosed || after.isRetried)
        CallAfter<&BattleResultPanel::ShowFinds>(pause / 2, TimeKind::Unscaled);
}

// Who looks on sees both: who has grown, and what was won.
void BattleResultPanel::ShowFinds() {
    _BattleWinPopup->CloseLevelUps();
}

void BattleResultPanel::RestartBattle() {
    // By hand this may run before its timer, which would then fire a second time.
    CancelCall<&BattleResultPanel::RestartBattle>();
    // isReBattle_ keeps a second press from sending another request while the first is unanswered.
    if (isReBattle_ || !HasRoomForRewards()) return;
    const BattleModeRule& mode = Mode();
    const auto price = PriceOf(mode, comingBattle.stageIdx);
    if (!price || !CanPay(*price)) return;
    isReBattle_ = true;
    HttpManager::SendPost(P_GAME_BATTLE_START{comingBattle.stageIdx, mode.type}, LoadingOption::Full, {},
                          {this, &BattleResultPanel::RetryRefused});
    // Marks the awaited answer as a retry in this scene; a refusal or hiding the panel takes the
    // mark back.
    comingBattle.isRestartBattle = true;
}

// Lets the retry be pressed again. The timer was cancelled in RestartBattle and is not set anew,
// so after a refusal the panel waits for the player.
void BattleResultPanel::RetryRefused() {
    comingBattle.isRestartBattle = false;
    isReBattle_ = false;
}

void BattleResultPanel::Frame() {
    if (processRestartBattle.Take()) ReBattle();
}

void BattleResultPanel::ReBattle() {
    Hide();
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->RestartBattle();
}

void BattleResultPanel::Close() {
    // Both the timer and the exit button lead here, and the scene must be left only once.
    if (!Owner().IsShown()) return;
    Hide();
    LeaveStageBattle();
}

void BattleResultPanel::GoToLobby() {
    // Leaving for the lobby also ends automatic retries, but only in modes that have that setting.
    if (Mode().retrySetting) GlobalData::Instance()->isAutoRetry = false;
    Hide();
    ResMgr::LoadLobby();
}

void BattleResultPanel::Hide() {
    HidePopups();
    Owner().SetActive(false);
}

void BattleResultPanel::HidePopups() {
    HideNow(_BattleWinPopup.get());
    HideNow(_BattleLosePopup.get());
}

// The answer to a retry that still comes then opens the paid battle like any other.
void BattleResultPanel::Hidden() {
    CancelAllCalls();
    comingBattle.isRestartBattle = false;
    // Throws away a signal nobody has taken, or Frame would restart the battle as soon as the
    // panel is shown again.
    processRestartBattle.Take();
}

}  // namespace BattleUI
