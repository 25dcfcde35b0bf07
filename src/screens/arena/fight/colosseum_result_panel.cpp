/*
 * Presents the outcome of an arena fight in timed steps. Open only stores the result; Appear later
 * clears the screen and opens the popup, Opened fills it, and a further delay brings the change of
 * league, if there is one. The stored answer serves all these steps, and OK leads out of the
 * battle.
 */
#include "screens/arena/fight/colosseum_result_panel.h"

#include "battle/ground/battle_screen.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/arena/fight/colosseum_battle_data.h"
#include "screens/arena/fight/colosseum_map_main.h"
#include "screens/arena/fight/fighters.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/popup/popup_panel.h"

using Colosseum::ColosseumManager, Colosseum::LeagueChange, Colosseum::LpData;

namespace ColosseumUI {

COMPONENT(ColosseumRankChange)
COMPONENT(ColosseumResultPanel)

void ColosseumRankChange::Open(int preLP, int nextLP, bool isRankUp) {
    const LpData before = ColosseumManager::Instance().GetLpData(preLP),
                 after = ColosseumManager::Instance().GetLpData(nextLP);
    _PreRankText->SetText(before.rankName);
    _NextRankText->SetText(after.rankName);
    _UpDown->SetText(DisplayText(isRankUp ? "등급 상승!" : "등급 하락!"));
    // The mark is of the league reached, whether it is higher or lower.
    _RankMark->SetSpriteName(after.rankIcon);
    _Celebration->SetActive(isRankUp);
    Popup::Open();
}

void ColosseumResultPanel::Open(GameState state, const P_PVP_BATTLE_END_RESULT& answer) {
    constexpr float TO_FALL = 0.9f;
    state_ = state;
    // Copied, because it is read again after the delays, when the caller's reference may be gone.
    answer_ = answer;
    CallAfter<&ColosseumResultPanel::Appear>(TO_FALL);
}

void ColosseumResultPanel::Appear() {
    if (PopupPanel::current) PopupPanel::current->AllPopupHide();
    // Takes the fighters off the scene before Opened puts them on the panel's own stages.
    if (ColosseumMapMain::current) ColosseumMapMain::current->ClearStage();
    Popup::Open();
}

void ColosseumResultPanel::Opened() {
    constexpr float TO_READ = 0.6f;
    constexpr std::array MARKS{GameState::Win, GameState::Lose, GameState::Draw};
    // MARKS must keep the order of _ResultMark, as the index ties them together.
    for (size_t i = 0; i < MARKS.size(); ++i) _ResultMark[i]->SetActive(state_ == MARKS[i]);
    _Celebration->SetActive(state_ == GameState::Win);
    _Gloom[0]->SetActive(state_ == GameState::Lose);
    _Gloom[1]->SetActive(state_ == GameState::Win);
    const LpData league = ColosseumManager::Instance().GetLpData(answer_.nextLp);
    _League->SetSpriteName(league.rankIcon);
    // Only a gain needs its plus written: 15 gives "(+15)", while -12 brings its own sign and 0
    // gives "(0)".
    _ResultLP->SetText(
        Format(answer_.addLp > 0 ? "LP: {0}(+{1})" : "LP: {0}({1})", league.lp, answer_.addLp));
    ShowFighters(*_PlayerStage, *_EnemyStage);
    CallAfter<&ColosseumResultPanel::ShowRankChange>(TO_READ);
}

void ColosseumResultPanel::ShowRankChange() {
    const LeagueChange change = ColosseumManager::Instance().ChangeOf(answer_.preLp, answer_.nextLp);
    // The player may have pressed OK during the delay, and then nothing more should open.
    if (change != LeagueChange::None && IsOpen())
        _RankChagePanel->Open(answer_.preLp, answer_.nextLp, change == LeagueChange::Rise);
}

void ColosseumResultPanel::OnClickOK() {
    // Once closed, a further press doesn't leave the battle a second time.
    if (!IsOpen()) return;
    Close();
    if (BattleScreen::current) BattleScreen::current->LeaveBattle();
}

void ColosseumResultPanel::OnClickBattleData() {
    _BattleData->Open();
}

}  // namespace ColosseumUI
