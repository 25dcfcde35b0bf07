#pragma once

#include <string>
#include <vector>

#include "battle/around/zone_manager.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/world.h"

class BattleSwap;
class BossPrice;
class BossStagePanel;
class Camera;
class CameraFade;
class MiniMap;
class Panel;
class Zone;

// The root of a scene in which the summoner walks. It leads the camera, keeps the field's own interface, and
// lets a battle take the field's place and the field come back.
class ZoneScene : public Component, public FieldScreen, public ZoneSceneSignals {
public:
    static inline Ref<ZoneScene> current;
    ~ZoneScene() override;

    Zone* GetZone() const { return _Zone.get(); }
    // Of the plates over all who walk there.
    Object& GetStatusPanel() const;

    // The summoner stands on the field: the picture opens.
    void Enter();
    // The picture is open. Fingers that are still busy with a battle's result mean no place on the map.
    bool IsInSight() const;
    void ToggleAuto();
    void OnClickAuto();
    void OnClickCaptureDiscard();

    Vec3 GetSummonerPos() const override;
    Vec3 GetPetPos() const override;
    void StopMove() override;
    void StopAuto() override;
    void WalkToBoss(BossPlace place) override;
    void OpenBossStagePanel(const std::string& title, const std::vector<int>& stages) override;
    void StartBattle() override;
    void ActiveField() override;
    void SendBattleState(bool isBattle) override;

    void Created() override;
    void Frame() override;
    void AfterFrame() override;

private:
    void SetAuto(bool isAuto);
    // Monsters are met, and the automatic walk goes on.
    bool IsWatched();
    // The automatic walk waits until the map can be seen, longer when somebody has grown, the quest is done
    // or a message has come up, and for every finger: whatever the player wants comes before the next fight.
    bool IsAutoWaiting(bool isTold);
    void CameraMove(float share);
    void ShowInterface(bool isShown);
    void FadeIn();
    void ShowBattle();

    Ref<Camera> _3DCamera;
    Vec3 _CameraOffset{0}, _FrontOffset{0, 0, 0.4f};
    float _SmoothSpeed = 0.125f;  // share of the way that is left, each sixtieth of a second
    Ref<Object> _FieldGroup;
    Ref<Zone> _Zone;
    std::vector<Ref<Object>> _ZoneBaseObj;  // whatever lies over the field
    Ref<Panel> statusPanel;
    std::array<Ref<Object>, 2> _Auto;           // off, on
    std::array<Ref<Object>, 3> _CaptureOption;  // by CaptureOption
    Ref<BossStagePanel> _BossStagePanel;
    Ref<BossPrice> _BossPrice;
    Ref<MiniMap> _MiniMap;

    Ref<CameraFade> fade_;
    Ref<BattleSwap> swap_;
    Ref<Object> battleMap_;
    int levels_ = 0;  // of the summoner and all friends, as last seen on the field
    bool isQuestDone_ = false;
    bool isTold_ = false;  // by a message, which stands there
    float waits_ = 0;      // the automatic walk, so many seconds in sight of the map

    FIELDS(ZoneScene, _3DCamera, _CameraOffset, _FrontOffset, _SmoothSpeed, _FieldGroup, _Zone, _ZoneBaseObj,
           statusPanel, _Auto, _CaptureOption, _BossStagePanel, _BossPrice, _MiniMap)
    ACTIONS(ZoneScene, OnClickAuto, OnClickCaptureDiscard)
};
