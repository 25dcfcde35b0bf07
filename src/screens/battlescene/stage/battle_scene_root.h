#pragma once

#include "battle/ground/battle_screen.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "engine/stage/world/sheet.h"
#include "screens/battlescene/hud/battle_buff_list.h"
#include "screens/battlescene/stage/battle_map.h"
#include "screens/battlescene/stage/debug_status.h"

class BossStatus;

// The root of a scene in which a battle is seen, be it against monsters or in the arena: the board, the
// displays of all units, the camera, music and jingles. What else lies over the battle is up to each scene.
class BattleSceneRoot : public Component, public BattleScreen {
public:
    ~BattleSceneRoot() override;

    BattlePlaces Places() override;
    std::unique_ptr<UnitDisplay> MakeDisplay(TargetBase& unit) override;
    void SilenceFallen(float seconds) override;
    void RestartBattle() override;
    void ChangeUIBattleEnd() override;
    void ShowSummon(bool isShown) override;
    void ShowSelect(Data::ControlType side) override;
    void HideAllBoard() override;
    void ShowBuffState(TargetBase& unit) override;
    void CameraChange(CameraPositon position) override;
    void FollowObject(Object& object) override;
    void UnFollowObject() override;
    void CameraShake(float duration, float strength) override;

    void Created() override;
    void Started() override;

protected:
    // The stage is empty while a victory is shown.
    void ShowFighters(bool isShown);
    // The panel that a boss takes, if there is one.
    virtual BossStatus* GetBossStatus() { return nullptr; }
    // The view is about to leave the places that the texts belong to.
    void SilenceTexts();
    void StartBGM();
    void PlayJingle(bool isWin);

    Ref<DebugStatus> _DebugStatus;

private:
    Ref<BattleMap> _BattleMap;
    Ref<Sheet> _Scenery;        // what stands behind it
    Ref<Object> _StatusPanel;   // of the gauges that follow units
    Ref<Object> _HudTextPanel;  // of their floating texts
    Ref<BattleBuffList> _BuffListInfo;
    SoundRef bgm_, battleWin_, battleLose_;

    FIELDS(BattleSceneRoot, _BattleMap, _Scenery, _StatusPanel, _HudTextPanel, OPTIONAL(_BuffListInfo),
           _DebugStatus)
};
