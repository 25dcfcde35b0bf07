/*
 * Makes skill book items for skills, so that a skill can be handled like an item, and writes the
 * line with its activation rate.
 */
#include "data/model/pets/skill_item.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "engine/text/format.h"

std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(int skill, const PetData* pet) {
    ItemBase record;
    record.idx = 10'000'000;  // that nobody owns
    record.sidx = skill;
    record.cnt = 1;
    const auto book = std::make_shared<Data::PetSkillBookItemData>(record);
    if (!pet) {
        // Without a pet both values are 1000 thousandths, the full potency.
        book->jam1 = book->jam2 = 1000;
        return book;
    }
    book->OwnerID = pet->uid();
    for (const auto& known : {pet->skill_normal, pet->skill_active, pet->skill_passive}) {
        // A skill that the pet doesn't know leaves the values of the new item as they are.
        if (known->skill_idx != skill) continue;
        book->jam1 = known->value1;
        book->jam2 = known->value2;
        book->enchant = known->enchant;
        break;
    }
    // Follows the loop because it needs the enchant found there.
    book->SetActiveRate(book->enchant);
    return book;
}

std::shared_ptr<Data::PetSkillBookItemData> SkillItemOf(const pet_skill_info* skill, int64_t owner) {
    // An empty place gives null, so callers have to test the result.
    if (!skill || skill->skill_idx <= 0) return nullptr;
    auto book = SkillItemOf(skill->skill_idx);
    book->OwnerID = owner;
    book->jam1 = skill->value1;
    book->jam2 = skill->value2;
    book->enchant = skill->enchant;
    book->SetActiveRate(book->enchant);
    return book;
}

std::string SkillRateLine(const std::shared_ptr<Data::PetSkillBookItemData>& skill) {
    constexpr float ALWAYS = Data::GlobalData::MAX_RATE;
    // A skill that always activates gets no line. A quarter of MAX_RATE shows as 25.0%.
    if (!skill || skill->ActiveRate >= ALWAYS) return {};
    return Format("{0} {1:n1}%", DisplayText("스킬발동률"), skill->ActiveRate / ALWAYS * 100);
}
