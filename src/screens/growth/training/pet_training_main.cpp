#include "screens/growth/training/pet_training_main.h"

#include "engine/scene/world.h"
#include "screens/growth/frame/pet_info_main.h"

COMPONENT(PetTrainingMain)

namespace {
const std::string TRAINING = "스킬 재훈련", REINFORCING = "스킬 발동률 훈련", CHANGE = "스킬 교체";
}

void PetTrainingMain::Refresh() {
    if (!_PetInfoMain) _PetInfoMain = World::Current().Find<PetInfoMain>(true);
    if (_PetInfoMain) _PetInfoMain->CloseViews();
}

void PetTrainingMain::OpenPetSkillTraining() {
    OpenHall(TRAINING);
}
void PetTrainingMain::OpenPetSkillRenforce() {
    OpenHall(REINFORCING);
}
void PetTrainingMain::OpenPetSkillChange() {
    OpenHall(CHANGE);
}

void PetTrainingMain::OpenHall(const std::string& title) {
    if (_PetInfoMain) _PetInfoMain->OpenAfresh(title);
}
