#pragma once

#include <string>

#include "data/tables/find_row.h"
#include "screens/growth/training/skill_hall.h"
#include "screens/growth/training/training_price.h"
#include "ui/pieces/list/list_state.h"

namespace Data {
class PetSkillBookItemData;
}

// A hall where a skill gets better for a material and money. First it shows the skill as it is, and what may
// become of it; once the answer is there, what has. A hall derives from this and says what it costs, what it
// asks of the server and how it shows skill and outcome.
class TrainingView : public SkillHall {
public:
    void PetsChanged() override;
    void BtnTrain();

protected:
    // No skill leaves the hall empty.
    void ShowSkill(int skill);

    virtual RowRef<JsonData::TrainingCost> CostOf(int species) const = 0;
    virtual bool CanTrain() const = 0;
    // It has all that training brings.
    virtual bool IsComplete() const = 0;
    virtual void Send(int place, int material) = 0;
    // The skill before the training, and what may become of it.
    virtual void ShowBefore() = 0;
    virtual void ShowPossible() = 0;
    virtual void ShowOutcome() = 0;
    // The last outcome does not stand yet. Until it does nobody trains over it.
    virtual bool IsTelling() const = 0;

    void ShowPrice(TrainingPrice::Material material);
    // With the pet and the skill that were trained.
    void Report(const std::string& event) const;

    std::shared_ptr<Data::PetSkillBookItemData> skill_;
    Ref<Object> _Skill;       // all that tells of it,
    Ref<ListState> _NoSkill;  // or that there is none
    Ref<TrainingPrice> _Price;
    Ref<Object> _FullEnchantText;
    Ref<Object> _Risk;  // that it may bring nothing

    FIELDS_OF(TrainingView, SkillHall, _Skill, _NoSkill, _Price, _FullEnchantText, OPTIONAL(_Risk))
    ACTIONS(TrainingView, BtnTrain)
};
