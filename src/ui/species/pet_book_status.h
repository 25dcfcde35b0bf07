#pragma once

#include <array>
#include <vector>

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class PetSkillLine;
class SlidePanel;
class Sprite;
class PetStatLine;
namespace JsonData {
struct PetBookData;
}

// What a species is like: its stats at the first level, how they grow, and the skills that it is born with.
class PetBookStatus : public Component {
public:
    void SetPetStatus(const JsonData::PetBookData& species);
    // All stats beyond the primary ones slide in, and out again.
    void OnClickDetail();

private:
    Ref<Label> _Name, _Tribe, _Grade;
    Ref<Sprite> _Element, _SubElement;
    std::vector<Ref<PetStatLine>> _Stats;
    Ref<Label> _AverageString, _AverageRate;
    std::array<Ref<PetSkillLine>, 3> _Skills;  // normal, active, passive
    Ref<SlidePanel> _Detail;

    FIELDS(PetBookStatus, _Name, _Tribe, _Grade, _Element, _SubElement, _Stats, _AverageString, _AverageRate,
           _Skills, _Detail)
    ACTIONS(PetBookStatus, OnClickDetail)
};
