#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class EvolutionSkillConfirmPopup;
class EvolutionSkillSelectPopup;
class PetData;

// After an evolution or a variation: which skills the pet keeps. The player chooses, confirms, and the server
// is told; until then the pet waits.
class SkillKeepFlow : public Component {
public:
    // The headings above the old and the new skills, as source texts.
    void Begin(const std::shared_ptr<PetData>& pet, const std::string& oldHeading,
               const std::string& newHeading);

private:
    void Confirm(const std::vector<int>& chosen);
    void Send();

    std::shared_ptr<PetData> pet_;
    std::vector<int> skillSlotIndex_;  // that take the new skill, from 1
    Ref<EvolutionSkillSelectPopup> _EvolutionSkillSelectPopup;
    Ref<EvolutionSkillConfirmPopup> _EvolutionSkillSelectConfirmPopup;

    FIELDS(SkillKeepFlow, _EvolutionSkillSelectPopup, _EvolutionSkillSelectConfirmPopup)
};
