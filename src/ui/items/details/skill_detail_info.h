#pragma once

#include "ui/items/details/detail_card.h"

class FactLine;
namespace Data {
class PetSkillBookItemData;
class SkillBookItemData;
}  // namespace Data

// The details of a skill: as the book that teaches it to the summoner, sealed or open, or as a pet knows it.
class SkillDetailInfo : public DetailCard {
public:
    void Open(ItemCallback ok, std::shared_ptr<Data::SkillBookItemData> book);
    void Open(ItemCallback ok, std::shared_ptr<Data::PetSkillBookItemData> book);
    // The book that it shows would replace that one: behind each number stands what becomes of it.
    void CompareWith(const Data::SkillBookItemData& before);
    // A sealed one.
    void Open(ItemCallback ok, ItemRef item);
    // As the tables have it, by kind and number. Hidden when they have no such skill.
    void Open(int kind, int index);
    void SetSkillActiveRate(int percent);

protected:
    void Answer(const DetailRequest& request) override;

private:
    void Start(ItemRef item, ItemCallback ok, const char* act);

    Ref<Label> _Rarity;
    Ref<FactLine> _SkillType, _UseType, _NeedWeapon, _ManaCost, _SkillRate;

    FIELDS_OF(SkillDetailInfo, DetailCard, _Rarity, _SkillType, _UseType, _NeedWeapon, _ManaCost, _SkillRate)
};

// How often a pet uses a skill, in percent: what it has from birth and by its equipment, and what the skill
// adds.
std::string SkillRateText(int basic, int bonus);
