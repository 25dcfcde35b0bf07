#include "screens/growth/training/pet_training_main.h"

#include "engine/scene/world.h"
#include "screens/growth/frame/pet_info_main.h"

COMPONENT(PetTrainingMain)

void PetTrainingMain::Refresh() {
    if (!_PetInfoMain) _PetInfoMain = World::Current().Find<PetInfoMain>(true);
    if (_PetInfoMain) _PetInfoMain->CloseViews();
}
