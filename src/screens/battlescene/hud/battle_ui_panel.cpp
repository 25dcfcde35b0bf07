#include "screens/battlescene/hud/battle_ui_panel.h"

#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/battle/coming_battle.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/battlescene/capture/battle_ui_capture.h"
#include "screens/battlescene/end/battle_result_panel.h"
#include "screens/battlescene/hud/commands/skill_button.h"
#include "screens/battlescene/hud/commands/skill_panel.h"
#include "screens/battlescene/hud/commands/summon_panel.h"
#include "screens/battlescene/hud/course/battle_switches.h"
#include "screens/battlescene/hud/course/deal_meter.h"
#include "screens/battlescene/hud/course/speed_control.h"
#include "screens/battlescene/hud/course/stage_info.h"
#include "screens/battlescene/hud/course/wave_banner.h"
#include "screens/battlescene/hud/status/boss_status.h"
#include "ui/pieces/window/shown.h"
#include "ui/species/pet_book_main.h"

COMPONENT(BattleUIPanel)

using Data::GlobalData;

namespace {

bool IsShown(const Component* component) {
    return component && component->Owner().ActiveSelf();
}

void ShowFreeCells(bool isShown) {
    if (BattleScreen::current) BattleScreen::current->ShowSummon(isShown);
}

}  // namespace

void BattleUIPanel::Created() {
    SetShown(_DealMetaPanel, false);
    SetShown(_WaveBanner, false);
    if (_BossStatus) _BossStatus->gone.Add({this, &BattleUIPanel::BossGone});
}

// ---- Beginning and end -----------------------------------------------------------------------------

void BattleUIPanel::InitUI() {
    if (_SkillPanel) _SkillPanel->Init(_BtnSkill.get());
    EnableAttackBtn(false);
    SetShown(_UICapture, false);
    if (_UICapture) _UICapture->Init();
    SetShown(_StageInfo, true);
    SetShown(_BossStatus, false);
    SetShown(_StopAutoCaptureBtn, ZoneManager::Instance().captureOption != CaptureOption::None);
    if (_Switches) _Switches->Refresh();
    if (_SpeedButton) _SpeedButton->Apply();
    if (_BattleResult) _BattleResult->Close();
    SetShown(_PetBookButton, PetBookMain::IsThere());
}

void BattleUIPanel::OnOpenPetBook() {
    PetBookMain::Open();
}

void BattleUIPanel::RestartBattle() {
    if (_HudRoom) _HudRoom->SetAlpha(1);
    SetShown(_ButtonGroup, true);
    if (_WaveBanner) _WaveBanner->Hide();
    CloseExitQuestion();
    InitUI();
    ResetUI();
}

void BattleUIPanel::ResetUI() {
    if (BattleScreen::current) BattleScreen::current->MoveCameraBack();
    ShowFreeCells(false);
    SetShown(_SummonPanel, false);
    SetShown(_SkillPanel, false);
    EnableAttackBtn(false);
}

void BattleUIPanel::ChangeUIBattleEnd() {
    TellEnd();
    SetShown(_ButtonGroup, false);
    SetShown(_UICapture, false);
}

void BattleUIPanel::ShowBattleEndPopup(const BattleReward* reward, float waited) {
    if (reward && _HudRoom) _HudRoom->SetAlpha(0);
    if (_BattleResult) _BattleResult->Open(reward, waited);
}

// ---- The summoner's commands -----------------------------------------------------------------------

void BattleUIPanel::EnableAttackBtn(bool isEnabled) {
    const bool isSilent = BattleMgrBase::Instance && BattleMgrBase::Instance->IsSummonerSilence();
    if (_BtnSummon) _BtnSummon->Enabled(isEnabled);
    if (_BtnConcentration) _BtnConcentration->Enabled(isEnabled);
    if (_BtnSkill) _BtnSkill->Enabled(isEnabled && !isSilent);
    ShowCommands();
}

// An open panel stands in their place.
void BattleUIPanel::ShowCommands() {
    SetShown(_Commands, !IsShown(_SummonPanel.get()) && !IsShown(_SkillPanel.get()));
}

void BattleUIPanel::OnSkill() {
    EnableSkillPanel(true);
    EnableAttackBtn(false);
}

void BattleUIPanel::EnableSkillPanel(bool isEnabled) {
    SetShown(_SkillPanel, isEnabled);
    if (_SkillPanel && isEnabled) _SkillPanel->Fill();
    ShowCommands();
}

void BattleUIPanel::OnCloseSkillPanel() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (side && side->_Summoner) side->_Summoner->CancelSelect();
    if (BattleScreen::current) BattleScreen::current->HideAllBoard();
    EnableSkillPanel(false);
    EnableAttackBtn(true);
}

void BattleUIPanel::OnConcentration() {
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->SummonerConcentration();
    EnableAttackBtn(false);
}

void BattleUIPanel::OnSummon() {
    SetShown(_SummonPanel, true);
    if (_SummonPanel) _SummonPanel->Fill();
    EnableAttackBtn(false);
    if (BattleScreen::current) BattleScreen::current->CameraChange(CameraPositon::Basic);
    ShowFreeCells(true);
}

void BattleUIPanel::OnCloseSummonPanel() {
    SetShown(_SummonPanel, false);
    if (BattleScreen::current) BattleScreen::current->MoveCameraBack();
    ShowFreeCells(false);
    BattleMgrBase* battle = BattleMgrBase::Instance;
    EnableAttackBtn(battle && !battle->isSummon);
    if (battle && battle->isSummon) battle->SummonerSummon();
}

void BattleUIPanel::RefreshPetItems() {
    if (_SummonPanel) _SummonPanel->Refresh();
}

void BattleUIPanel::DisablePetPortrait(int64_t) {
    // The portraits read from the pets who fights.
    RefreshPetItems();
}

// ---- The course of the battle ----------------------------------------------------------------------

void BattleUIPanel::ShowWave(int wave) {
    if (_StageInfo && BattleMgrBase::Instance)
        _StageInfo->Show(comingBattle.stageName, wave, BattleMgrBase::Instance->GetMaxWaves());
    if (!_WaveBanner) return WaveGone();
    _WaveBanner->Show("WAVE " + std::to_string(wave), {this, &BattleUIPanel::WaveGone});
}

void BattleUIPanel::WaveGone() {
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->BattleStart();
}

BossStatus* BattleUIPanel::GetBossStatus() {
    if (!_BossStatus) return nullptr;
    SetShown(_StageInfo, false);
    SetShown(_BossStatus, true);
    return _BossStatus.get();
}

void BattleUIPanel::BossGone() {
    SetShown(_BossStatus, false);
    SetShown(_StageInfo, true);
}

void BattleUIPanel::OffBattleSpeed() {
    if (_SpeedButton) _SpeedButton->Lock();
}

void BattleUIPanel::InitDealMeta() {
    if (_DealMetaPanel) _DealMetaPanel->Fill();
}

void BattleUIPanel::OnClickDealMeta() {
    if (_DealMetaPanel) _DealMetaPanel->SetOpen(!IsShown(_DealMetaPanel.get()));
}

// ---- The capture of a young monster ----------------------------------------------------------------

void BattleUIPanel::ChangeCapture() {
    SetShown(_ButtonGroup, false);
    SetShown(_StageInfo, false);
    SetShown(_UICapture, true);
    EnableCapture(true);
}

void BattleUIPanel::EnableCapture(bool isEnabled) {
    if (_UICapture) _UICapture->EnableButton(isEnabled);
}

bool BattleUIPanel::IsCaptureAuto() const {
    return _UICapture && _UICapture->IsAuto();
}

void BattleUIPanel::RefreshCaptureInfo() {
    if (_UICapture) _UICapture->RefreshCaptureInfo();
}

void BattleUIPanel::OnClickStopAutoCapter() {
    if (_UICapture) _UICapture->StopAutoCapter();
    SetShown(_StopAutoCaptureBtn, false);
}

// ---- Leaving ---------------------------------------------------------------------------------------

std::string BattleUIPanel::ExitQuestion() const {
    return DisplayText("입장 시 소모된 행동력은 반환 되지 않습니다.\n나가시겠습니까?");
}

// The meter tells what there is to lose.
void BattleUIPanel::Asking(bool isAsking) {
    if (isAsking) wasMeterOpen_ = IsShown(_DealMetaPanel.get());
    if (_DealMetaPanel) _DealMetaPanel->SetOpen(isAsking || wasMeterOpen_);
}

void BattleUIPanel::ExitBattle() {
    // Whoever gives up wants out: the next monster is a moment away.
    GlobalData::Instance()->isAutoRetry = false;
    ZoneManager::Instance().isAuto = false;
    if (BattleScreen::current) BattleScreen::current->LeaveBattle();
}
