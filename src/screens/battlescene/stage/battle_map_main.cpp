#include "screens/battlescene/stage/battle_map_main.h"

#include "battle/around/battle_reward.h"
#include "battle/around/entry.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/units/young_pet.h"
#include "core/global/global_data.h"
#include "data/looks/look.h"
#include "data/tables/rows/shops.h"
#include "engine/stage/world/sheet.h"
#include "engine/time/clock.h"
#include "screens/battlescene/capture/catch_stage.h"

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
    _Catch->End();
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

// A catch is celebrated first.
void BattleMapMain::ShowBattleEndPopup(const BattleReward* reward) {
    if (!reward) return ShowResult(nullptr, 0);
    _Catch->Feast()->Then({this, [this, kept = *reward, since = Time::SinceStart()] {
                               ShowResult(&kept, static_cast<float>(Time::SinceStart() - since));
                           }});
}

void BattleMapMain::ShowResult(const BattleReward* reward, float waited) {
    PlayJingle(reward != nullptr);
    if (_UIPanel) _UIPanel->ShowBattleEndPopup(reward, waited);
    _Catch->Feast()->Leave();
    if (reward) ShowFighters(false);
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
void BattleMapMain::MeetYoungPet(TargetBase& summoner, YoungPet& young) {
    if (_Glade) _Catch->Begin(*_Glade, summoner.Model(), young.Model());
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

void BattleMapMain::ShowFeeding(const JsonData::CookItemData& food) {
    constexpr int LIKED = 30, LOVED = 50;
    if (const auto dish = LookOf(food.m_btitemtype, food.m_nidx))
        _Catch->Feed(dish->atlas, dish->icon, 1 + (food.m_nlike >= LIKED) + (food.m_nlike >= LOVED));
}

void BattleMapMain::ShowThrow() {
    _Catch->Throw();
}

bool BattleMapMain::ShowCatch(bool isCaught, const std::string& line) {
    if (!isCaught) _Catch->BreakOut();
    if (isCaught)
        _Catch->Celebrate(line, _UIPanel && _UIPanel->IsCaptureAuto() ? CatchFeast::Length::Short
                                                                      : CatchFeast::Length::Full);
    return isCaught;
}
