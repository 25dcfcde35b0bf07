#pragma once

#include <array>

#include "ui/items/details/detail_card.h"

class FactLine;
class Sprite;
namespace Data {
class PetSkillCoreItemData;
}

// The details of a skill core and of the sealed book that holds one: the skill, and what a pet must be like
// to take it.
class CoreDetailInfo : public DetailCard {
public:
    void Open(ItemCallback ok, ItemRef item);
    void ShowBtn(bool isShown, const std::string& label);

    // What a core asks for: a pet, a race, an element, a grade, a rank of its potential, a level, and the
    // stat that has the potential. "-" is nothing.
    using Conditions = std::array<std::string, 7>;
    static Conditions ConditionsOf(const Data::PetSkillCoreItemData& core);

protected:
    void Answer(const DetailRequest& request) override { Open(request.ok, request.item); }

private:
    static void ShowCondition(FactLine& line, const std::string& condition);

    void ShowLearner(const Data::PetSkillCoreItemData& core);

    Ref<Sprite> _Learner;  // somebody who can take it
    Ref<FactLine> _Type;
    std::array<Ref<FactLine>, 6> _Condition;
    Ref<FactLine> _PotenType;

    FIELDS_OF(CoreDetailInfo, DetailCard, _Learner, _Type, _Condition, _PotenType)
};
