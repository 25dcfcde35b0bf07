#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/sound/sound_clip.h"
#include "engine/toolkit/touch/touch.h"
#include "screens/world/walk/habitat.h"
#include "screens/world/walk/walker.h"

class FollowPet;
class Joystick;

// The ground on which the summoner walks: by joystick, to where a finger points, or from monster to monster
// by itself. It fills up with monsters, and shows the boss or, once that is beaten, the way on.
class Zone : public Component, public TouchListener {
public:
    UnitModel* GetSummoner() const { return summoner_.get(); }
    Vec3 GetSummonerPos() const;
    Vec3 GetPetPos() const;
    Object* GetStartPos() const { return _StartPosition.get(); }
    Object* GetBoss() const { return bossObject_.get(); }  // null once it is beaten
    // What the small map shows, null for what is not there: the boss's place, which marks the way on when he
    // is beaten, and two more.
    Object* GetBossPos() const;
    Object* GetBossStagePos() const;
    Object* GetPrevPortalPos() const;
    WalkPace Pace() const { return {_Speed, _Acceleration, _AngularSpeed}; }

    // As ZoneManager::isAuto says.
    void SetAuto();
    void StopMove();
    // The player leads; automatic play goes on from there. Who is passing means a certain place, and is not
    // stopped by the monsters on the way.
    void WalkTo(const Vec3& place, bool isPassing = false);
    // To a boss, an entrance or a portal, which is met also by whoever stands there already.
    void SeekOut(const Object& thing);
    // To what was touched.
    void FollowFinger(const Vec3& place, bool isPassing = false);
    bool IsPassing() const { return isPassing_; }
    bool IsLed() const { return isLed_; }
    // The summoner is on the way to somewhere else.
    bool PassesBy(const Vec3& place) const;
    // Whoever the summoner stands beside, also one that was met before.
    void MeetAnew();
    // While the player looks at something else, nobody walks and nobody is met.
    void SetWatched(bool isWatched);
    // The player looks different now, or is followed by another pet.
    void RefreshSummoner();
    void ChangeRepresentPet();

    void Started() override;
    void Shown() override;
    void Frame() override;
    void AfterFrame() override;
    void OnTouchPress(bool down) override;

private:
    void StandSummoner();
    void StandBoss();
    void ShowWays() const;
    // The map as it is now, also after a battle.
    void Settle();
    void MakeMonster();
    std::vector<Habitat::Way> FreeWays() const;
    void AutoMove(bool isTimeOut);
    void MoveByJoystick(float seconds);
    void Register() const;

    Ref<Object> _StartPosition, _BossPositon, _BossStage, _Center, _MonsterObjs;
    std::vector<Ref<Object>> _NP, _PP;  // portals by number
    float _Speed = 4, _Acceleration = 14, _AngularSpeed = 360;
    int _MaxMonster = 20;
    float _MonsterRange = 28;
    float _MoveTimeOut = 15;  // seconds; a monster that takes longer to reach is given up
    SoundRef _BGM;

    Ref<UnitModel> summoner_;
    Ref<FollowPet> pet_;
    Ref<Joystick> joystick_;
    Ref<Object> bossObject_, moveToObj_;
    float moveTimeCheck_ = 0;
    bool isJoystickMove_ = false;
    bool isPassing_ = false;
    bool isLed_ = false;  // to where the player has touched, also on Auto
    bool isReady_ = false;
    bool isWatched_ = true;

    FIELDS(Zone, _StartPosition, _BossPositon, _BossStage, _Center, _MonsterObjs, _NP, _PP, _Speed,
           _Acceleration, _AngularSpeed, _MaxMonster, _MonsterRange, _MoveTimeOut, _BGM)
};
