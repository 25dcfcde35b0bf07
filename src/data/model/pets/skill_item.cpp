#include "data/model/pets/skill_item.h"

#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"

std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(int skill, const PetData* pet) {
    ItemBase record;
    record.idx = 10'000'000;  // that nobody owns
    record.sidx = skill;
    record.cnt = 1;
    const auto book = std::make_shared<Data::PetSkillBookItemData>(record);
    if (!pet) {
        book->jam1 = book->jam2 = 1000;
        return book;
    }
    book->OwnerID = pet->uid();
    for (const auto& known : {pet->skill_normal, pet->skill_active, pet->skill_passive}) {
        if (known->skill_idx != skill) continue;
        book->jam1 = known->value1;
        book->jam2 = known->value2;
        book->enchant = known->enchant;
        break;
    }
    book->SetActiveRate(book->enchant);
    return book;
}

std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(const pet_skill_info* skill) {
    if (!skill || skill->skill_idx <= 0) return nullptr;
    auto book = SkillItemOf(skill->skill_idx);
    book->jam1 = skill->value1;
    book->jam2 = skill->value2;
    return book;
}
