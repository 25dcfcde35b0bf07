/*
 * Runs an arena battle from set-up to the reports to the server. StartBattle seats both sides but
 * leaves the state at None; BattleStart sets it to Ing, which lets the base class run its clock
 * and gauges. Win, loss and draw all go through End, which acts only once per battle.
 */
#include "battle/flow/arena/cm_battle_mgr.h"

#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/notices.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "net/commands/battle.h"
#include "net/http_manager.h"

using Data::ControlType;

namespace Colosseum {

COMPONENT(CmBattleMgr)

CmBattleMgr::CmBattleMgr()
    : BattleMgrBase(std::make_unique<PlayerMgrBase>(ControlType::Player),
                    std::make_unique<PlayerMgrBase>(ControlType::Enemy)) {}

PlayerMgrBase* CmBattleMgr::GetPlayerMgr(ControlType side) {
    // The cast holds because the constructor makes both sides as PlayerMgrBase.
    return static_cast<PlayerMgrBase*>(&Side(side));
}

void CmBattleMgr::StartBattle() {
    constexpr int CONFIG = 100001;
    Reset();
    // Without an opponent BattleStart does nothing, so a set-up that fails below never starts to
    // run.
    opponent_ = nullptr;
    if (!SetConfig(CONFIG))
        return ReportDataError("ArenaBattleConfig data not found. - " + std::to_string(CONFIG));
    opponent_ = ColosseumManager::Instance().enemyData;
    if (!opponent_) return ReportDataError("There is no opponent in the arena");
    // Read after SetConfig, which loads the row; from here on ChangeDamageDec raises it step by
    // step.
    _DamageDecValue = Basic().nDamageDec.empty() ? 0 : Basic().nDamageDec.front();
    GetPlayerMgr(ControlType::Player)->Enter(Loadout::OfPlayer());
    GetPlayerMgr(ControlType::Enemy)->Enter(Loadout::Of(*opponent_));
    for (ControlType side : {ControlType::Player, ControlType::Enemy})
        if (const auto& summoner = Side(side)._Summoner) summoner->SetAuto(true);
    if (BattleScreen::current) BattleScreen::current->CameraChange(CameraPositon::Back);
}

void CmBattleMgr::BattleStart() {
    if (_GameState == GameState::None && opponent_) _GameState = GameState::Ing;
}

void CmBattleMgr::CheckTimeOut() {
    constexpr int LONGEST = 1200;
    // Whole seconds count: 1199.9 is still 1199.
    if (GetBattleTime() >= LONGEST) BattleEndDraw();
}

void CmBattleMgr::BattleEnd(bool isWin) {
    End(isWin ? GameState::Win : GameState::Lose);
}
void CmBattleMgr::BattleEndDraw() {
    End(GameState::Draw);
}

void CmBattleMgr::End(GameState result) {
    // IsOver is true once the next line has run, so a second end, such as a draw after a win,
    // sends nothing.
    if (IsOver()) return;
    _GameState = battleResultState = result;
    ColosseumManager& arena = ColosseumManager::Instance();
    arena.gameState = result;
    if (BattleScreen::current) BattleScreen::current->ChangeUIBattleEnd();
    isSendBattleEndMyRank = true;
    HttpManager::SendPost(P_PVP_MYRANK(), LoadingOption::Full, {}, {this, &CmBattleMgr::RankRefused});
    const int winLose = result == GameState::Win ? 1 : result == GameState::Draw ? 0 : -1;
    HttpManager::SendPost(P_PVP_BATTLE_END{arena.target_cidx, winLose}, LoadingOption::Full, {},
                          {this, &CmBattleMgr::EndRefused});
}

void CmBattleMgr::EndRefused() {
    if (BattleScreen::current) BattleScreen::current->LeaveBattle();
}

}  // namespace Colosseum
