/*
 * Directs what lies over a battle against monsters: which commands can be touched, which panel is
 * open and which plate stands at the top. A wave runs from ShowWave through WaveGone, with the
 * call of a boss in between if one is on the board, to BattleStart of the battle's manager. An
 * open skill or summon panel takes the place of the commands, which ShowCommands works out from
 * the panels themselves. The manager and the screen may be null and are tested before use.
 */
#include "screens/battlescene/hud/battle_ui_panel.h"

#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/battle/coming_battle.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/battlescene/capture/battle_ui_capture.h"
#include "screens/battlescene/end/battle_result_panel.h"
#include "screens/battlescene/hud/commands/skill_button.h"
#include "screens/battlescene/hud/commands/skill_panel.h"
#include "screens/battlescene/hud/commands/summon_panel.h"
#include "screens/battlescene/hud/course/battle_switches.h"
#include "screens/battlescene/hud/course/boss_call.h"
#include "screens/battlescene/hud/course/deal_meter.h"
#include "screens/battlescene/hud/course/speed_control.h"
#include "screens/battlescene/hud/course/stage_info.h"
#include "screens/battlescene/hud/course/wave_banner.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/boss_status.h"
#include "ui/notices/refuse.h"
#include "ui/species/pet_book_main.h"

COMPONENT(BattleUIPanel)

using Data::GlobalData;

namespace {

bool IsShown(const Component& component) {
    return component.Owner().ActiveSelf();
}

const PetData* BossOnBoard() {
    if (!BattleMgrBase::Instance) return nullptr;
    for (const BoardCell& cell : BattleMgrBase::Instance->Side(Data::ControlType::Enemy).cells) {
        // A unit whose state is no PetData gives null here and is passed over.
        const auto* pet = cell.unit ? dynamic_cast<const PetData*>(&cell.unit->GetState()) : nullptr;
        if (pet && pet->IsBoss()) return pet;
    }
    return nullptr;
}

void ShowFreeCells(bool isShown) {
    if (BattleScreen::current) BattleScreen::current->ShowSummon(isShown);
}

}  // namespace

void BattleUIPanel::Created() {
    _DealMetaPanel->Owner().SetActive(false);
    _WaveBanner->Owner().SetActive(false);
    _BossStatus->gone.Add({this, &BattleUIPanel::BossGone});
}

// ---- Beginning and end -----------------------------------------------------------------------------

void BattleUIPanel::InitUI() {
    fightsAlone_ = false;
    _SkillPanel->Init(_BtnSkill.get());
    EnableAttackBtn(false);
    _UICapture->Owner().SetActive(false);
    _UICapture->Init();
    // Called directly, because the last battle may have left the boss's plate up or, after a
    // capture, the stage's plate switched off.
    BossGone();
    _StopAutoCaptureBtn->SetActive(ZoneManager::Instance().captureOption != CaptureOption::None);
    _Switches->Refresh();
    _SpeedButton->Apply();
    _BattleResult->Close();
    _PetBookButton->SetActive(PetBookMain::IsThere());
}

void BattleUIPanel::OnOpenPetBook() {
    PetBookMain::Open();
}

void BattleUIPanel::RestartBattle() {
    // The first lines undo what an earlier battle left behind: ShowBattleEndPopup makes the room
    // transparent after a victory, and ChangeUIBattleEnd and EndFight switch the buttons off.
    _HudRoom->SetAlpha(1);
    _ButtonGroup->SetActive(true);
    _WaveBanner->Hide();
    ShowPlates(true);
    _BossCall->Hide();
    // Has to come before InitUI switches the capture off: Asking brings the capture's plate back
    // only while the capture is active.
    CloseExitQuestion();
    InitUI();
    ResetUI();
}

void BattleUIPanel::ResetUI() {
    ShowFreeCells(false);
    if (BattleScreen::current) BattleScreen::current->MoveCameraBack();
    _SummonPanel->Owner().SetActive(false);
    _SkillPanel->Owner().SetActive(false);
    // Comes after both panels are off, since ShowCommands looks at them to decide whether the
    // commands are seen.
    EnableAttackBtn(false);
}

void BattleUIPanel::ChangeUIBattleEnd() {
    // Withdraws the question while the capture is still active, so that its plate is shown again.
    TellEnd();
    _ButtonGroup->SetActive(false);
    _UICapture->Owner().SetActive(false);
}

void BattleUIPanel::ShowBattleEndPopup(const BattleReward* reward, float waited) {
    // Only a victory hides the rest; after a defeat it stays visible.
    if (reward) _HudRoom->SetAlpha(0);
    _BattleResult->Open(reward, waited);
}

// ---- The summoner's commands -----------------------------------------------------------------------

void BattleUIPanel::EnableAttackBtn(bool isEnabled) {
    const std::string notNow = isEnabled ? "" : DisplayText("아직 차례가 아니에요.");
    // An empty reason wakes a button. Out of turn all three get this text; in turn summoning and
    // skills can still be refused for reasons of their own, concentration cannot.
    _BtnConcentration->SetReason(notNow);
    const std::string nobody = _SummonPanel->WhyNobodyComes();
    _BtnSummon->SetReason(isEnabled ? nobody : notNow);
    // The ring needs all three: it is the summoner's turn, somebody can come, and nobody has yet.
    _SummonCall->SetActive(isEnabled && nobody.empty() && _SummonPanel->IsAlone());
    _BtnSkill->SetReason(isEnabled ? _SkillPanel->WhyNot() : notNow);
    Touch::PauseAfterClick();  // something else lies under the finger now
    ShowCommands();
}

// An open panel stands in their place.
void BattleUIPanel::ShowCommands() {
    _Commands->SetActive(!IsShown(*_SummonPanel) && !IsShown(*_SkillPanel));
}

void BattleUIPanel::OnSkill() {
    EnableSkillPanel(true);
    EnableAttackBtn(false);
}

// It covers nobody who can be chosen: the board moves up, as it does for the deck.
void BattleUIPanel::EnableSkillPanel(bool isEnabled) {
    BattleScreen* screen = BattleScreen::current;
    if (screen && isEnabled) screen->CameraChange(CameraPositon::Basic);
    // Moves the board back only if the panel was really open, so this must be read before
    // SetActive below changes the answer.
    if (screen && !isEnabled && IsShown(*_SkillPanel)) screen->MoveCameraBack();
    _SkillPanel->Owner().SetActive(isEnabled);
    if (isEnabled) _SkillPanel->Fill();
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
    _SummonPanel->Owner().SetActive(true);
    _SummonPanel->Fill();
    EnableAttackBtn(false);
    ShowFreeCells(true);
    if (BattleScreen::current) BattleScreen::current->CameraChange(CameraPositon::Basic);
}

void BattleUIPanel::OnCloseSummonPanel() {
    // Asking makes sense only if somebody could still be called. If nobody can come, or the player
    // has already agreed in this battle, the panel closes at once.
    const bool isChoice = _SummonPanel->LeavesHerAlone() && _SummonPanel->WhyNobodyComes().empty();
    if (!isChoice || fightsAlone_) return CloseSummonPanel();
    Ask("혼자 싸우기", "아직 아무도 부르지 않았어요.\n친구 없이 혼자 싸울까요?",
        {this, &BattleUIPanel::FightAlone});
}

void BattleUIPanel::FightAlone() {
    fightsAlone_ = true;
    CloseSummonPanel();
}

void BattleUIPanel::CloseSummonPanel() {
    // A panel that is already closed ends it here. A late answer from FightAlone after ResetUI
    // thus cannot set off SummonerSummon.
    if (!IsShown(*_SummonPanel)) return;
    _SummonPanel->Owner().SetActive(false);
    ShowFreeCells(false);
    if (BattleScreen::current) BattleScreen::current->MoveCameraBack();
    BattleMgrBase* battle = BattleMgrBase::Instance;
    // With isSummon set the commands stay asleep and the battle is told to go on with the
    // summoning; otherwise the summoner's turn continues and they wake.
    EnableAttackBtn(battle && !battle->isSummon);
    if (battle && battle->isSummon) battle->SummonerSummon();
}

void BattleUIPanel::RefreshPetItems() {
    // While the panel is closed the free cells must stay unmarked, so nothing is refreshed.
    if (!IsShown(*_SummonPanel)) return;
    _SummonPanel->Refresh();
    ShowFreeCells(true);
}

void BattleUIPanel::DisablePetPortrait(int64_t) {
    // The portraits read from the pets who fights.
    RefreshPetItems();
}

// ---- The course of the battle ----------------------------------------------------------------------

void BattleUIPanel::ShowWave(int wave) {
    if (BattleMgrBase::Instance)
        _StageInfo->Show(comingBattle.stageName, wave, BattleMgrBase::Instance->GetMaxWaves());
    InitDealMeta();
    ShowPlates(false);
    _WaveBanner->Show("WAVE " + std::to_string(wave), {this, &BattleUIPanel::WaveGone});
}

void BattleUIPanel::ShowPlates(bool isShown) {
    for (Object* plate : {&_StageInfo->Owner(), &_BossStatus->Owner()})
        plate->Get<Widget>()->SetAlpha(isShown ? 1 : 0);
}

void BattleUIPanel::WaveGone() {
    ShowPlates(true);
    // The boss is looked for on the board, so the units of the wave must stand there before the
    // banner has gone.
    const PetData* boss = BossOnBoard();
    if (!boss) return BeginWave();
    _BossCall->Show(*boss, {this, &BattleUIPanel::BeginWave});
}

void BattleUIPanel::BeginWave() {
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->BattleStart();
}

// More than a getter: each call puts the boss's plate in place of the stage's and moves the meter
// below it. BossGone turns this round.
BossStatus& BattleUIPanel::GetBossStatus() {
    _StageInfo->Owner().SetActive(false);
    _BossStatus->Owner().SetActive(true);
    _DealMetaPanel->StandBelow(*_BossStatus->Owner().Get<Widget>());
    return *_BossStatus;
}

void BattleUIPanel::BossGone() {
    _BossStatus->Owner().SetActive(false);
    _StageInfo->Owner().SetActive(true);
    _DealMetaPanel->StandBelow(*_StageInfo->Owner().Get<Widget>());
}

void BattleUIPanel::OffBattleSpeed() {
    _SpeedButton->Lock();
}

void BattleUIPanel::InitDealMeta() {
    _DealMetaPanel->Fill();
}

void BattleUIPanel::OnClickDealMeta() {
    _DealMetaPanel->SetOpen(!IsShown(*_DealMetaPanel));
}

UpperPanels BattleUIPanel::MeasureUpper() const {
    // The base measures the summoner's panel; the boss's plate and the book's button are added to
    // it.
    UpperPanels panels = BattlePanel::MeasureUpper();
    panels.boss = UpperPanels::Panel::Measure(_BossStatus->Owner());
    panels.book = UpperPanels::Panel::Measure(*_PetBookButton);
    return panels;
}

// ---- The capture of a young monster ----------------------------------------------------------------

void BattleUIPanel::EndFight() {
    // Must come before the meter is closed below, because withdrawing the question can open the
    // meter again.
    CloseExitQuestion();
    for (const auto* marks : Owner().GetAllBelow<BattleBuffIcon>()) marks->Owner().SetActive(false);
    _ButtonGroup->SetActive(false);
    _DealMetaPanel->SetOpen(false);
}

void BattleUIPanel::ChangeCapture() {
    _StageInfo->Owner().SetActive(false);
    _UICapture->Owner().SetActive(true);
    // The capture's plate now stands at the top, so the meter hangs from it instead of the
    // stage's.
    _DealMetaPanel->StandBelow(_UICapture->Plate());
    _Switches->Refresh();
    EnableCapture(true);
}

void BattleUIPanel::EnableCapture(bool isEnabled) {
    _UICapture->EnableButton(isEnabled);
}

bool BattleUIPanel::IsCaptureAuto() const {
    return _UICapture->IsAuto();
}

void BattleUIPanel::RefreshCaptureInfo() {
    _UICapture->RefreshCaptureInfo();
}

void BattleUIPanel::OnClickStopAutoCapter() {
    _UICapture->StopAutoCapter();
    // Stays off until InitUI looks at captureOption again.
    _StopAutoCaptureBtn->SetActive(false);
}

// ---- Leaving ---------------------------------------------------------------------------------------

std::string BattleUIPanel::ExitQuestion() const {
    const std::string question = DisplayText("입장 시 소모된 행동력은 반환 되지 않습니다.\n나가시겠습니까?");
    const BattleMgrBase* battle = BattleMgrBase::Instance;
    if (!battle || battle->IsFought()) return question;
    return DisplayText("이긴 전투의 보상도 받을 수 없어요.") + "\n" + question;
}

// The meter tells what there is to lose.
void BattleUIPanel::Asking(bool isAsking) {
    // Read before SetOpen below changes it. While the question stands the meter is open;
    // afterwards it returns to this state.
    if (isAsking) wasMeterOpen_ = IsShown(*_DealMetaPanel);
    if (_UICapture->Owner().ActiveSelf()) {  // the question would cover its last line
        _UICapture->ShowPlate(!isAsking);
        // With the capture's plate hidden the meter moves up to the place of the stage's plate,
        // which serves as a measure though ChangeCapture switched it off.
        _DealMetaPanel->StandBelow(isAsking ? *_StageInfo->Owner().Get<Widget>() : _UICapture->Plate());
    }
    _DealMetaPanel->SetOpen(isAsking || wasMeterOpen_);
}

void BattleUIPanel::ExitBattle() {
    // Whoever gives up wants out: the next monster is a moment away.
    GlobalData::Instance()->isAutoRetry = false;
    // Both flags are cleared before LeaveBattle, so whatever runs on leaving finds them off.
    ZoneManager::Instance().isAuto = false;
    if (BattleScreen::current) BattleScreen::current->LeaveBattle();
}
