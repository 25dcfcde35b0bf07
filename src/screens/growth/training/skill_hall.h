#pragma once

#include <array>

#include "engine/record/fields.h"
#include "screens/roster/pets/pet_status.h"
#include "screens/roster/pets/pet_view.h"
#include "ui/pieces/stage/model_stage.h"

class ItemPortrait;

// The three skills of the pet on show, beside its stage. One of them is chosen.
class SkillPick : public Component {
public:
    Event<int> touched;  // its place: 0 normal, 1 active, 2 passive; there may be no skill

    void Show(const PetData& pet);
    void Mark(int place);

    void Created() override;

private:
    bool isForTraining = false;  // skills that cannot be trained are darkened
    std::array<Ref<Object>, 3> _Places, _Marks;
    std::array<Ref<ItemPortrait>, 3> _Skills;

    FIELDS(SkillPick, isForTraining, _Places, _Marks, _Skills)
};

// Where something is done to a skill of a pet. The pet stands on its stage and takes part in what comes of
// it.
class SkillHall : public PetView {
public:
    // The outcome is shown when the strip is up to date.
    void TakeRecord(const std::shared_ptr<PetData>&) override {}
    void Hidden() override;

protected:
    enum class Feeling { Dismay, Joy, Triumph };
    void React(Feeling feeling);
    void ShowPet();
    // Takes up the pet as it is now; false when the player no longer has it.
    bool Renew();

    Ref<ModelStage> _PetModel;
    Ref<PetStatus> _PetStatus;
    Ref<SkillPick> _SkillPick;
    Ref<Object> _Glory;  // light and paper in the air

    FIELDS_OF(SkillHall, PetView, _PetModel, _PetStatus, OPTIONAL(_SkillPick), _Glory)
};
