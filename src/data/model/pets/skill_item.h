#pragma once

#include <cstdint>
#include <memory>
#include <string>

class PetData;
struct pet_skill_info;
namespace Data {
class PetSkillBookItemData;
}

// A skill of pets as a book that can be shown, though nobody owns it. With a pet that has the skill it is as
// strong as there: in the first of its three places that holds it. Without one it is as strong as written.
std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(int skill, const PetData* pet = nullptr);
// One that a pet has or could have, as strong as there and used as often. None for an empty place.
std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(const pet_skill_info* skill, int64_t owner);

// How often it goes off: "스킬발동률 19.0%". Empty for none, and for one that always does.
std::string SkillRateLine(const std::shared_ptr<Data::PetSkillBookItemData>& skill);
