/*
 * Makes itself the screen that a battle talks to and hands its calls on to the board, the camera,
 * the panels and the sounds. Created registers it, so a scene that overrides Created has to call
 * this one, too. Started then tells the camera where the middle of the board is, without which it
 * takes no view of it. Calls for the camera do nothing while there is none.
 */
#include "screens/battlescene/stage/battle_scene_root.h"

#include "battle/units/target_base.h"
#include "core/log/dbg.h"
#include "core/sound/sound_manager.h"
#include "data/battle/coming_battle.h"
#include "data/model/pets/pet_data.h"
#include "engine/assets/loaded_bundles.h"
#include "screens/battlescene/hud/status/boss_status.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "screens/battlescene/units/battle_hud.h"
#include "screens/battlescene/units/unit_displays.h"

BattleSceneRoot::~BattleSceneRoot() {
    // Another scene may have registered itself by now, and its entry must not be wiped out.
    if (BattleScreen::current == this) BattleScreen::current = nullptr;
}

void BattleSceneRoot::Created() {
    BattleScreen::current = this;
}

void BattleSceneRoot::Started() {
    // The camera sets current in its own Created, so it is looked for only now, when the order of
    // those calls no longer matters.
    if (BattleCamera::current) BattleCamera::current->Init(_BattleMap->GetCenterPos(), _Scenery.get());
    battleWin_ = LoadedBundles::FindSound("sd_BattleWin");
    battleLose_ = LoadedBundles::FindSound("sd_BattleLose");
}

BattlePlaces BattleSceneRoot::Places() {
    return _BattleMap->Places();
}

std::unique_ptr<UnitDisplay> BattleSceneRoot::MakeDisplay(TargetBase& unit) {
    // The cast gives null for a state that is not a pet's, and such a unit gets no boss panel. A
    // boss goes without one, too, in a scene whose GetBossStatus gives null.
    const auto* pet = dynamic_cast<const PetData*>(&unit.GetState());
    return MakeUnitDisplay(unit, {.scene = Owner(),
                                  .status = _StatusPanel,
                                  .texts = _HudTextPanel,
                                  .boss = pet && pet->IsBoss() ? GetBossStatus() : nullptr});
}

void BattleSceneRoot::SilenceFallen(float seconds) {
    // Whoever still fights keeps their texts; SilenceTexts quiets all.
    for (BattleHud* texts : _HudTextPanel->GetAllBelow<BattleHud>())
        if (texts->IsLeaving()) texts->FallSilent(seconds);
}

void BattleSceneRoot::ShowFighters(bool isShown) {
    _BattleMap->Owner().SetActive(isShown);
    for (const Ref<Object>& panel : {_StatusPanel, _HudTextPanel}) panel->SetActive(isShown);
}

void BattleSceneRoot::SilenceTexts() {
    for (BattleHud* texts : _HudTextPanel->GetAllBelow<BattleHud>()) texts->FallSilent();
}

void BattleSceneRoot::RestartBattle() {
    // A victory has hidden the board and both panels, and they have to be back for the next fight.
    ShowFighters(true);
    // The last words of whoever fought before.
    for (const BattleHud* texts : _HudTextPanel->GetAllBelow<BattleHud>(true)) texts->Owner().Destroy();
    StartBGM();
    if (_BuffListInfo) _BuffListInfo->Hide();
}

// The result comes; it shall lie over nothing.
void BattleSceneRoot::ChangeUIBattleEnd() {
    if (_BuffListInfo) _BuffListInfo->Hide();
}

void BattleSceneRoot::StartBGM() {
    const char* name = comingBattle.battleMode == BattleMode::Capture ? "Battle_capture" : "Battle_chellenge";
    bgm_ = LoadedBundles::FindSound(name);
    // If the music is not found, what plays now goes on.
    if (bgm_ && SoundManager::Instance()) SoundManager::Instance()->ChangeBGM(bgm_, true);
}

void BattleSceneRoot::PlayJingle(bool isWin) {
    const SoundRef& jingle = isWin ? battleWin_ : battleLose_;
    SoundManager* sounds = SoundManager::Instance();
    // Checked before the music stops, so a missing jingle does not leave silence behind.
    if (!jingle || !sounds) return;
    sounds->StopBGM();
    sounds->PlaySYS(jingle);
}

void BattleSceneRoot::ShowSummon(bool isShown) {
    _BattleMap->ShowSummon(isShown);
    // The camera only remembers this. It does not move until the next CameraChange, which
    // therefore has to come afterwards to show the free places.
    if (BattleCamera::current) BattleCamera::current->ShowFreePlaces(isShown);
}

void BattleSceneRoot::ShowSelect(Data::ControlType side) {
    _BattleMap->ShowSelect(side);
}

void BattleSceneRoot::HideAllBoard() {
    _BattleMap->HideAllBoard();
}

void BattleSceneRoot::ShowBuffState(TargetBase& unit) {
    if (Dbg::IS_LOG) _DebugStatus->Show(unit);
    // The list is optional in the layout, hence the check here and wherever it is hidden.
    if (_BuffListInfo) _BuffListInfo->Show(&unit);
}

void BattleSceneRoot::CameraChange(CameraPositon position) {
    if (BattleCamera::current) BattleCamera::current->CameraChange(position);
}

void BattleSceneRoot::FollowObject(Object& object) {
    if (BattleCamera::current) BattleCamera::current->FollowObject(&object);
}

void BattleSceneRoot::UnFollowObject() {
    if (BattleCamera::current) BattleCamera::current->UnFollowObject();
}

void BattleSceneRoot::CameraShake(float duration, float strength) {
    if (BattleCamera::current) BattleCamera::current->CameraShake(duration, strength);
}
