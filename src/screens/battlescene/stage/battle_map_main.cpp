/*
 * Ties the course of a battle against monsters to the screen: most calls go on to _UIPanel, and
 * those about a young monster to _Catch. A raised startBattle waits until AfterFrame takes it and
 * starts the battle. At the end ShowBattleEndPopup lets the feast of a catch finish before
 * ShowResult closes the fight. MeetYoungPet has to come before feeding, throwing and catching,
 * since it clears the view and begins the catch stage.
 */
#include "screens/battlescene/stage/battle_map_main.h"

#include "battle/around/battle_reward.h"
#include "battle/around/entry.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/look/unit_model.h"
#include "battle/units/young_pet.h"
#include "core/global/global_data.h"
#include "data/looks/look.h"
#include "data/tables/rows/shops.h"
#include "engine/time/clock.h"
#include "screens/battlescene/capture/catch_stage.h"

COMPONENT(BattleMapMain)

void BattleMapMain::Created() {
    BattleSceneRoot::Created();
    current = this;
    // Drops a raise left from before this scene, with which AfterFrame would otherwise start a
    // battle.
    startBattle.Take();
    Data::GlobalData::Instance()->mapMode = Data::MapMode::Battle;
    BattleMapMainSignals::ShowBattleEndPopup.Add({this, &BattleMapMain::ShowWinPopup});
}

void BattleMapMain::AfterFrame() {
    // Take comes first, so the signal is used up even when there is no battle to start.
    if (startBattle.Take() && BattleMgrBase::Instance) BattleMgrBase::Instance->StartBattle();
}

void BattleMapMain::RestartBattle() {
    Data::GlobalData::Instance()->Change(&Data::AppData::isFighting, true);
    BattleSceneRoot::RestartBattle();
    _Catch->End();
    _UIPanel->RestartBattle();
}

void BattleMapMain::ShowWave(int wave) {
    _UIPanel->ShowWave(wave);
}

void BattleMapMain::ChangeUIBattleEnd() {
    BattleSceneRoot::ChangeUIBattleEnd();
    _UIPanel->ChangeUIBattleEnd();
}

// A catch is celebrated first.
void BattleMapMain::ShowBattleEndPopup(const BattleReward* reward) {
    // A defeat has no feast to wait for.
    if (!reward) return ShowResult(nullptr, 0);
    // The reward is copied, because the caller's may be gone by the time the feast is over. If
    // that takes 2.5 seconds, the popup learns that the result is 2.5 seconds old.
    _Catch->Feast()->Then({this, [this, kept = *reward, since = Time::UnscaledSinceStart()] {
                               ShowResult(&kept, static_cast<float>(Time::UnscaledSinceStart() - since));
                           }});
}

void BattleMapMain::ShowResult(const BattleReward* reward, float waited) {
    Data::GlobalData::Instance()->Change(&Data::AppData::isFighting, false);
    PlayJingle(reward != nullptr);
    _UIPanel->ShowBattleEndPopup(reward, waited);
    _Catch->Feast()->Leave();
    // Only a victory empties the stage; RestartBattle fills it again.
    if (reward) ShowFighters(false);
}

void BattleMapMain::LeaveBattle() {
    Data::GlobalData::Instance()->Change(&Data::AppData::isFighting, false);
    LeaveStageBattle();
}

void BattleMapMain::ResetUI() {
    _UIPanel->ResetUI();
}
void BattleMapMain::OffBattleSpeed() {
    _UIPanel->OffBattleSpeed();
}
void BattleMapMain::EnableAttackBtn(bool isEnabled) {
    _UIPanel->EnableAttackBtn(isEnabled);
}
void BattleMapMain::EnableSkillPanel(bool isEnabled) {
    _UIPanel->EnableSkillPanel(isEnabled);
}
void BattleMapMain::EnableSummon() {
    _UIPanel->OnSummon();
}
void BattleMapMain::RefreshPetItems() {
    _UIPanel->RefreshPetItems();
}
void BattleMapMain::DisablePetPortrait(int64_t uid) {
    _UIPanel->DisablePetPortrait(uid);
}
void BattleMapMain::RefreshDealMeta() {
    _UIPanel->InitDealMeta();
}
void BattleMapMain::MeetYoungPet(TargetBase& summoner, YoungPet& young) {
    // Called by its class, so that the override here, which would tell _UIPanel of the battle's
    // end, does not run. The panel gets EndFight instead.
    BattleSceneRoot::ChangeUIBattleEnd();
    SilenceTexts();
    UnitModel::ClearFallen();  // the camera comes past them
    _UIPanel->EndFight();
    _Catch->Begin(*_Glade, summoner.Model(), young.Model());
}
void BattleMapMain::ChangeCapture() {
    _UIPanel->ChangeCapture();
}
void BattleMapMain::EnableCapture(bool isEnabled) {
    _UIPanel->EnableCapture(isEnabled);
}
void BattleMapMain::RefreshCaptureInfo() {
    _UIPanel->RefreshCaptureInfo();
}

void BattleMapMain::ShowFeeding(const JsonData::CookItemData& food) {
    constexpr int LIKED = 30, LOVED = 50;
    // Each threshold reached adds one to a rating from 1 to 3: a liking of 29 gives 1, 30 gives 2
    // and 50 gives 3. Food without a look is not shown at all.
    if (const auto dish = LookOf(food.m_btitemtype, food.m_nidx))
        _Catch->Feed(dish->atlas, dish->icon, 1 + (food.m_nlike >= LIKED) + (food.m_nlike >= LOVED));
}

void BattleMapMain::ShowThrow() {
    _Catch->Throw();
}

// Gives isCaught back unchanged. The feast is short while the panel captures by itself.
bool BattleMapMain::ShowCatch(bool isCaught, const std::string& line) {
    if (!isCaught) _Catch->BreakOut();
    if (isCaught)
        _Catch->Celebrate(line,
                          _UIPanel->IsCaptureAuto() ? CatchFeast::Length::Short : CatchFeast::Length::Full);
    return isCaught;
}
