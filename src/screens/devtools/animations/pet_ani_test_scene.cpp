/*
 * Sets up a pet and an enemy and plays the pet's animations on request. The enemy flinches on the
 * pet's "Action" animation event and not on the button, so the wince comes at the moment of the
 * blow.
 */
#include "screens/devtools/animations/pet_ani_test_scene.h"

#include "battle/look/unit_model.h"
#include "data/tables/data_manager.h"
#include "engine/draw/quality.h"
#include "engine/tween/animation.h"
#include "screens/devtools/animations/camera_rig_for_mouse.h"
#include "screens/devtools/open_scene.h"
#include "screens/devtools/popups/popup_samples.h"

COMPONENT(PetAniTestScene)

void PetAniTestScene::Open() {
    // Korean is set only while the string table isn't initialised, so a language chosen earlier
    // stays.
    if (!DataManager::Instance().isInitStrTable) PopupSamples::SetLanguage("KO");
    OpenDeveloperScene("scene/testscene/start", "PetAniTest");
}

void PetAniTestScene::Created() {
    Graphics::targetFrameRate = 30;
}

void PetAniTestScene::Started() {
    UnitModel& pet = UnitModel::Of(*_Pet);
    pet.StandOn("own");
    UnitModel::Of(*_Enemy).StandOn("enemy");
    if (Animator* moves = pet.GetAnimator())
        moves->happened.Add({this, [this](const AnimationEvent& event) {
                                 if (event.name == "Action") UnitModel::Of(*_Enemy).Flinch();
                             }});
}

void PetAniTestScene::Play(const char* state) {
    UnitModel::Of(*_Pet).Play(state);
}

void PetAniTestScene::OnLockView() {
    _Rig->DrawFinished();
}
