#pragma once

#include <memory>

class PetData;
struct pet_skill_info;
namespace Data {
class PetSkillBookItemData;
}

// A skill of pets as a book that can be shown, though nobody owns it. With a pet that has the skill it is as
// strong as there: in the first of its three places that holds it. Without one it is as strong as written.
std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(int skill, const PetData* pet = nullptr);
// One that a pet has or is offered, as strong as it would be there. None for an empty place.
std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(const pet_skill_info* skill);
