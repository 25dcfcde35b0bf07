#include "screens/growth/training/pet_training_main.h"

#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "screens/growth/frame/pet_info_main.h"
#include "ui/notices/refuse.h"

COMPONENT(PetTrainingMain)

namespace {
const std::string TRAINING = "스킬 재훈련", REINFORCING = "스킬 발동률 훈련", CHANGE = "스킬 교체";
}

void PetTrainingMain::Refresh() {
    if (!_PetInfoMain) _PetInfoMain = World::Current().Find<PetInfoMain>(true);
    CloseTrainingUI();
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
    if (Data::UserData::Instance()._PetList.empty()) return ::Refuse("보유중인 소환수가 없습니다.");
    CloseTrainingUI();
    if (_PetInfoMain) _PetInfoMain->Open(true, title);
}

void PetTrainingMain::CloseTrainingUI() {
    if (!_PetInfoMain) return;
    _PetInfoMain->ClosePetInfo();
    for (const std::string& title : {TRAINING, REINFORCING, CHANGE})
        if (PetView* view = _PetInfoMain->ViewOf(title)) view->Close();
}
