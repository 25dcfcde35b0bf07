#pragma once

#include <memory>

class PetData;
namespace Data {
class PetSkillBookItemData;
}

// A skill of pets as a book that can be shown, though nobody owns it. With a pet that has the skill it is as
// strong as there: in the first of its three places that holds it. Without one it is as strong as written.
std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(int skill, const PetData* pet = nullptr);
