#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ItemPortrait;
class Label;
namespace Data {
class PetSkillBookItemData;
}

// A skill of a pet with its name and kind: <Use layout="PetSkill" field="_Skills"/>. Its details open with a
// touch.
class PetSkillLine : public Component {
public:
    // No skill hides the line.
    void Show(const std::shared_ptr<Data::PetSkillBookItemData>& skill);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Kind;

    FIELDS(PetSkillLine, _Portrait, OPTIONAL(_Name), OPTIONAL(_Kind))
};
