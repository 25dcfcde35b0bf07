/*
 * Closes the views of the pets' window at each refresh; the window is kept once found, else sought
 * again.
 */
#include "screens/growth/training/pet_training_main.h"

#include "engine/scene/world.h"
#include "screens/growth/frame/pet_info_main.h"

COMPONENT(PetTrainingMain)

void PetTrainingMain::Refresh() {
    if (!petInfoMain_) petInfoMain_ = World::Current().Find<PetInfoMain>(true);
    if (petInfoMain_) petInfoMain_->CloseViews();
}
