/*
 * Runs the scene of an arena fight, from its start through the result to the way back to the
 * lobby. Created marks the fight as running and subscribes to the server's answer; ShowAnswer then
 * passes it to the panel with the state held by ColosseumManager.
 */
#include "screens/arena/fight/colosseum_map_main.h"

#include "battle/flow/battle_mgr_base.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "data/arena/colosseum_manager.h"
#include "signals/battle.h"
#include "signals/world.h"

COMPONENT(ColosseumMapMain)

void ColosseumMapMain::Created() {
    BattleSceneRoot::Created();
    current = this;
    Data::GlobalData::Instance()->mapMode = Data::MapMode::Battle;
    const auto& fights = Colosseum::ColosseumManager::Instance().playerWinLose;
    // Taken before the fight is decided; without a record it counts as 0.
    Data::GlobalData::Instance()->Change(&Data::AppData::arenaDefeats, fights ? fights->up_att_lose_cnt : 0);
    Data::GlobalData::Instance()->Change(&Data::AppData::isInArenaFight, true);
    ColosseumMapMainSignals::ShowBattleEndPopup.Add({this, &ColosseumMapMain::ShowAnswer});
}

void ColosseumMapMain::Started() {
    BattleSceneRoot::Started();
    StartBGM();
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->StartBattle();
    // The battle proper begins only when this banner has finished.
    _UIPanel->TweenBattleStart();
}

void ColosseumMapMain::ChangeUIBattleEnd() {
    BattleSceneRoot::ChangeUIBattleEnd();
    _UIPanel->ChangeUIBattleEnd();
}

void ColosseumMapMain::ShowAnswer(const P_PVP_BATTLE_END_RESULT& answer) {
    ShowBattleEndPopup(Colosseum::ColosseumManager::Instance().gameState, answer);
}

void ColosseumMapMain::ShowBattleEndPopup(GameState state, const P_PVP_BATTLE_END_RESULT& answer) {
    Data::GlobalData::Instance()->Change(&Data::AppData::isInArenaFight, false);
    // A draw has no jingle, as PlayJingle knows only won or not won.
    if (state != GameState::Draw) PlayJingle(state == GameState::Win);
    _UIPanel->ShowBattleEndPopup(state, answer);
}

void ColosseumMapMain::ClearStage() {
    ShowFighters(false);
    _UIPanel->HideHud();
}

void ColosseumMapMain::LeaveBattle() {
    // Cleared here too, for a fight left without a result.
    Data::GlobalData::Instance()->Change(&Data::AppData::isInArenaFight, false);
    LobbySceneSignals::isOpenColosseum.Raise();
    ResMgr::LoadLobby();
}
