#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CameraRigForMouse;

// Shows how a pet moves when it attacks and uses its skill. The scene says who, and who winces.
class PetAniTestScene : public Component {
public:
    // Its bundles must be loaded.
    static void Open();
    void Created() override;
    void Started() override;

private:
    void OnAttack() { Play("attack"); }
    void OnSkill_01() { Play("skill01"); }
    void OnSkill_02() { Play("skill01"); }  // a pet has one
    void OnLockView();
    void Play(const char* state);

    Ref<Object> _Pet, _Enemy;
    Ref<CameraRigForMouse> _Rig;

    FIELDS(PetAniTestScene, _Pet, _Enemy, _Rig)
    ACTIONS(PetAniTestScene, OnAttack, OnSkill_01, OnSkill_02, OnLockView)
};
