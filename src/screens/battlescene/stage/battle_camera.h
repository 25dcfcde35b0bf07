#pragma once

#include <vector>

#include "battle/ground/battle_screen.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"
#include "screens/battlescene/stage/cast.h"

class Camera;
class Sheet;

// Where a battle is looked at from. Each stands in the layout below the camera, turned as the camera will be.
class CameraOption : public Component {
public:
    Vec3 offset{0};       // from the middle of the board
    int fieldOfView = 0;  // below 0: the camera stays where it is
    int near = 0, far = 0;
    float narrow = 1;  // the share of that way which is left on a 4:3 screen
    FIELDS(CameraOption, offset, fieldOfView, near, far, narrow)
};

// Moves the camera of a battle between its views, and shakes it when a blow lands. Each view comes as near as
// those who fight have room, and follows when somebody comes or falls; while a panel is open it stands still.
class BattleCamera : public Component {
public:
    static inline Ref<BattleCamera> current;

    // Seconds to a young monster, at an even pace: it goes with the summoner, who walks there.
    static constexpr float APPROACH = 1;

    void Init(Object* centerPos, Sheet* scenery);
    void Approach(Object& young);  // comes close to where a young monster stands
    void CameraChange(CameraPositon type);
    void CameraChange();  // to the next view
    // The next views show the player's free places, too.
    void ShowFreePlaces(bool isShown) { hasFreePlaces_ = isShown; }
    void CameraShake(float duration, float strength);
    // Goes along with an object, but not while a young monster is captured.
    void FollowObject(Object* object);
    void UnFollowObject();
    void UnFocusObject();
    void FocusObject(float dist, const Vec3& point);
    void LookAt(float duration, const Vec3& point);

    const CameraOption* GetCameraPos(CameraPositon position) const;
    // The player reads the damage meter, which reaches so far down; 0: no more.
    void LeaveRoomForMeter(float lowerEdge);

    CameraPositon GetPosition() const { return cameraPos_; }
    // The painted cloth behind the battle, if there is one.
    Sheet* Scenery() const { return scenery_.get(); }
    // How the battle is seen now.
    const Framing& GetFraming() const { return framing_; }

    void Created() override;
    void Shown() override;
    void AfterFrame() override;

private:
    // All that a view depends on.
    struct Asked {
        const CameraOption* option = nullptr;
        float aspect = 0;
        bool hasFreePlaces = false, isByHand = false;
        float meter = 0;
        bool operator==(const Asked&) const = default;
    };
    // What an option shows of those who are there now.
    struct Outlook {
        Vec3 offset;  // from the middle
        Quat turn;
        float view;  // in degrees
        Framing framing;
    };
    Vec3 MovePosition(float dist, const Vec3& target) const;
    Outlook LookFrom(const CameraOption& option) const;
    Framing FindFraming(const Outlook& from) const;
    void Go(const CameraOption& option, float seconds, Ease ease, float least = 0);
    void FollowCast();
    void Show(const Framing& framing);

    std::vector<Ref<CameraOption>> _Option;  // by CameraPositon
    Ref<CameraOption> _BasicFromBehind;      // for who has chosen that view
    // The same two while free places are shown, as long as they show everybody larger.
    Ref<CameraOption> _Summon, _SummonFromBehind;
    float _SmoothSpeed = 0.25f;  // share of the way that is left, each frame
    Ease _EaseType = Ease::OutCirc;
    float _FocusM = 3;  // how much nearer a followed object is
    float _FocusDuration = 0.5f;

    Ref<Camera> camera_;  // on the same object
    Ref<Object> centerPos_, youngPos_, followObj_;
    Vec3 lastLookAt_{0};
    CameraPositon cameraPos_ = CameraPositon::Basic;
    Ref<Sheet> scenery_;
    Cast cast_;
    Framing framing_, goal_;
    Framing grown_;  // how large figures are drawn, which follows more softly
    Asked asked_;
    bool hasFreePlaces_ = false;
    float meter_ = 0;
    Tween move_;  // there is one at a time

    FIELDS(BattleCamera, _Option, OPTIONAL(_BasicFromBehind), OPTIONAL(_Summon), OPTIONAL(_SummonFromBehind),
           _SmoothSpeed, _EaseType, _FocusM, _FocusDuration)
};
