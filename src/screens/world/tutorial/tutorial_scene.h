#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "screens/world/tutorial/capture_data.h"
#include "screens/world/walk/walker.h"
#include "signals/world.h"

class BattleSwap;
class Camera;
class CameraFade;
class CellGrid;
class SlidePanel;
class TutorialBattleMap;
class TutorialChoice;
class TutorialDownload;
class TutorialMsg;

// The first evening of a new player, before the lobby: a walk over a meadow, a talk with those who live
// there, young creatures to capture, and the choice of the one that comes along. What was captured is kept by
// the server, so that whoever leaves in between goes on later.
class TutorialScene : public Component, public TutorialSceneSignals {
public:
    enum class TutoEventFlag { None, MapGuid, SpawnElcarics, GetGlasses, SpawnMonster, End };

    // What a line of the talk makes happen.
    void EventProc(TutoEventFlag flag);
    // The gate may open.
    void EndMsg();

    // The summoner walks there, unless she stands with the others.
    void OnMapClick(const Vec3& place);
    // The same, to something that was touched. Whoever else stands on the way lets her pass.
    void GoTo(Object& goal);
    bool IsOnlyPassing(const Object& whoever) const { return goal_ && goal_ != &whoever; }
    // The walk to the others is over.
    void MapGuidEnd();
    // The others have left, and creatures can be met.
    bool IsTalkOver() const { return course_ == Course::Free; }
    // True when nothing lies over the field that the player has to see first.
    bool CanMeet() const;
    // A line is on show, be it only the call.
    bool IsTalking() const;
    bool IsWalking() const;
    // Nobody talks, nothing lies over the field, and the summoner stands there and may walk.
    bool IsIdle() const;
    void StartBattle(const RowRef<JsonData::TutoYoungData>& young, const RowRef<JsonData::TutoPetData>& pet);
    void EndBattle();

    bool IsMaxCaputrePet() const;
    const std::vector<CaptureData>& GetCapturePetList() const { return capturePet_; }
    void RenewCapturePet(const std::vector<TutoPetInfo>& list);
    // The player may choose who comes along.
    void InitChoicePanel();

    const std::shared_ptr<const JsonData::TutorialTable>& Table() const { return tutorialTable_; }

    void Created() override;
    void Started() override;
    void Frame() override;
    void AfterFrame() override;

private:
    // She stands with the others and looks at them.
    bool IsWithOthers() const { return course_ == Course::Talking || course_ == Course::Leaving; }
    std::vector<Ref<Object>> Others() const;
    void StandSummoner();
    void CallAgain();
    void ShowBattle();
    void MakeMonster();
    Object* MakeYoungPet(const Vec3& place);
    Task CloseTalk();
    void FreeField();
    void GoOn();
    void TellWhatToDo();
    struct View {
        Vec3 place;
        Quat turn;
    };
    View ViewOf(bool isWithOthers) const;
    void CameraMove(float share);
    void OnClickInven();

    int _ConfigIdx = 1;
    Ref<Object> _Root, _Center;
    int _MaxMonster = 10;
    float _MonsterRange = 24;
    SoundRef _Bgm;
    Ref<Camera> _3DCamera;
    Vec3 _CameraOffset{0}, _FrontOffset{0, 0, 0.4f}, _ZoomOffset{0, 1.8f, -3.2f};
    Vec3 _CameraRotate{45, 0, 0}, _ZoomRotate{20, 20, 0};  // degrees
    float _SmoothSpeed = 0.125f;  // share of the way that is left, each sixtieth of a second
    Ref<Object> _StartPosition;
    float _Speed = 4, _Acceleration = 14, _AngularSpeed = 360;
    Ref<TutorialMsg> _TutorialMsg;
    Ref<Object> _InvenButton;  // while there is somebody to look at
    Ref<SlidePanel> _Inven;
    Ref<CellGrid> _InvenGrid;
    Ref<TutorialDownload> _Download;
    Ref<Object> _ExitPotal;
    Ref<TutorialChoice> _Choice;
    Ref<Object> _MapGuid, _IeanModel, _ElcaricsModel, _PlayerPos;
    std::vector<Ref<Object>> _Pets;  // that came with the others

    std::shared_ptr<const JsonData::TutorialTable> tutorialTable_;
    RowRef<JsonData::TutoConfigData> configData_;
    Ref<UnitModel> summoner_;
    Ref<CameraFade> fade_;
    Ref<BattleSwap> swap_;
    Ref<TutorialBattleMap> battleMap_;
    std::pair<RowRef<JsonData::TutoYoungData>, RowRef<JsonData::TutoPetData>> met_;
    std::vector<Ref<Object>> monsters_;
    Ref<Object> goal_;  // of the present walk; null: a place on the ground
    std::vector<CaptureData> capturePet_;
    // The player is called, talks with the others, sees them leave, and is free to walk around.
    enum class Course { Called, Talking, Leaving, Free } course_ = Course::Called;
    bool isBattle_ = false;
    bool isMsgEnd_ = false;  // the gate waits for the download only
    float silence_ = 0;      // seconds in which the player was called and did nothing

    FIELDS(TutorialScene, _ConfigIdx, _Root, _Center, _MaxMonster, _MonsterRange, _Bgm, _3DCamera,
           _CameraOffset, _FrontOffset, _ZoomOffset, _CameraRotate, _ZoomRotate, _SmoothSpeed, _StartPosition,
           _Speed, _Acceleration, _AngularSpeed, _TutorialMsg, _InvenButton, _Inven, _InvenGrid, _Download,
           _ExitPotal, _Choice, _MapGuid, _IeanModel, _ElcaricsModel, _PlayerPos, _Pets)
    ACTIONS(TutorialScene, OnClickInven)
};
