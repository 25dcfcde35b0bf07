#include "screens/battlescene/stage/battle_map_main.h"

#include "battle/around/entry.h"
#include "battle/flow/battle_mgr_base.h"
#include "core/global/global_data.h"

COMPONENT(BattleMapMain)

void BattleMapMain::Created() {
    BattleSceneRoot::Created();
    current = this;
    startBattle.Take();
    Data::GlobalData::Instance()->mapMode = Data::MapMode::Battle;
    BattleMapMainSignals::ShowBattleEndPopup.Add({this, &BattleMapMain::ShowWinPopup});
}

void BattleMapMain::AfterFrame() {
    if (startBattle.Take() && BattleMgrBase::Instance) BattleMgrBase::Instance->StartBattle();
}

void BattleMapMain::RestartBattle() {
    BattleSceneRoot::RestartBattle();
    if (_UIPanel) _UIPanel->RestartBattle();
}

void BattleMapMain::ShowWave(int wave) {
    constexpr float PAUSE = 0.5f;
    if (_UIPanel)
        _UIPanel->ShowWave(wave);
    else
        CallAfter<&BattleMapMain::BeginWave>(PAUSE);
}

void BattleMapMain::BeginWave() {
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->BattleStart();
}

void BattleMapMain::ChangeUIBattleEnd() {
    BattleSceneRoot::ChangeUIBattleEnd();
    if (_UIPanel) _UIPanel->ChangeUIBattleEnd();
}

void BattleMapMain::ShowBattleEndPopup(const BattleReward* reward) {
    PlayJingle(reward != nullptr);
    if (_UIPanel) _UIPanel->ShowBattleEndPopup(reward);
}

void BattleMapMain::LeaveBattle() {
    LeaveStageBattle();
}

void BattleMapMain::ResetUI() {
    if (_UIPanel) _UIPanel->ResetUI();
}
void BattleMapMain::OffBattleSpeed() {
    if (_UIPanel) _UIPanel->OffBattleSpeed();
}
void BattleMapMain::EnableAttackBtn(bool isEnabled) {
    if (_UIPanel) _UIPanel->EnableAttackBtn(isEnabled);
}
void BattleMapMain::EnableSkillPanel(bool isEnabled) {
    if (_UIPanel) _UIPanel->EnableSkillPanel(isEnabled);
}
void BattleMapMain::EnableSummon() {
    if (_UIPanel) _UIPanel->OnSummon();
}
void BattleMapMain::RefreshPetItems() {
    if (_UIPanel) _UIPanel->RefreshPetItems();
}
void BattleMapMain::DisablePetPortrait(int64_t uid) {
    if (_UIPanel) _UIPanel->DisablePetPortrait(uid);
}
void BattleMapMain::RefreshDealMeta() {
    if (_UIPanel) _UIPanel->InitDealMeta();
}
void BattleMapMain::ChangeCapture() {
    if (_UIPanel) _UIPanel->ChangeCapture();
}
void BattleMapMain::EnableCapture(bool isEnabled) {
    if (_UIPanel) _UIPanel->EnableCapture(isEnabled);
}
void BattleMapMain::RefreshCaptureInfo() {
    if (_UIPanel) _UIPanel->RefreshCaptureInfo();
}
