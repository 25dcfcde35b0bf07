#pragma once

#include <memory>

#include "data/texts/skill_info.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

namespace Data {
class PetSkillBookItemData;
}

// What a skill does, in the label beside it. New values count up from 0; any other text ends that.
class SkillText : public Component {
public:
    using Skill = std::shared_ptr<Data::PetSkillBookItemData>;

    // Once they stand, each has its mark.
    void Roll(Skill skill, TalentMarks marks);
    bool IsRolling() const { return rolled_ < 1; }
    void Show(Skill skill);
    // How far it can get, up to that talent.
    void ShowMost(Skill skill, int talent);

    void Frame() override;
    void Hidden() override;

private:
    void Write(int value1, int value2, bool areMost = false) const;

    Skill skill_;
    TalentMarks marks_;
    float rolled_ = 1;  // the share of the values that is shown

    FIELDS(SkillText)
};
