#pragma once

#include "engine/record/fields.h"
#include "ui/menu/doors.h"
#include "ui/topbar/stack_window.h"

class PetInfoMain;

// The training hall of the town, with the three things that can be done to the skills of pets. They are views
// of the pets' window, and its entries are doors to them (Doorway).
class PetTrainingMain : public StackWindow {
public:
    void OpenPetSkillTraining() { Doors::Enter("PetSkillTraining"); }
    void OpenPetSkillRenforce() { Doors::Enter("PetSkillReinforce"); }
    void OpenPetSkillChange() { Doors::Enter("PetSkillChange"); }

private:
    std::string Title() const override { return "소환수 훈련소"; }
    void Refresh() override;

    Ref<PetInfoMain> petInfoMain_;

    FIELDS(PetTrainingMain)
    ACTIONS(PetTrainingMain, OpenPetSkillTraining, OpenPetSkillRenforce, OpenPetSkillChange)
};
