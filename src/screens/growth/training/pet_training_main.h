#pragma once

#include "engine/record/fields.h"
#include "ui/topbar/stack_window.h"

class PetInfoMain;

// The training hall of the town, with the three things that can be done to the skills of pets. They are views
// of the pets' window.
class PetTrainingMain : public StackWindow {
public:
    void OpenPetSkillTraining();
    void OpenPetSkillRenforce();
    void OpenPetSkillChange();

private:
    std::string Title() const override { return "소환수 훈련소"; }
    void Refresh() override;
    // By the title that the pets' window knows it by, on the player's first pet.
    void OpenHall(const std::string& title);

    Ref<PetInfoMain> _PetInfoMain;

    FIELDS(PetTrainingMain)
    ACTIONS(PetTrainingMain, OpenPetSkillTraining, OpenPetSkillRenforce, OpenPetSkillChange)
};
