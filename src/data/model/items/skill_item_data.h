#pragma once

#include "data/model/items/item_data.h"

struct SkillData;
namespace JsonData {
struct SkillBookData;
struct PetSkillBookData;
struct SkillCoreData;
struct TrainingTable;
}  // namespace JsonData

namespace Data {

// A skill of the summoner.
class SkillBookItemData : public RowItemData<SkillBookItemData, JsonData::SkillBookData> {
public:
    SkillBookItemData();
    explicit SkillBookItemData(const SkillItem& record);

    RowRef<SkillData> skillTableData;
    std::shared_ptr<SkillItem> skillItem;  // rank, potency and place; shared with copies

    bool CanUseWeaponType(ITEM_TYPE weaponType) const;

    std::string GetDescription() const override;
    int GetGrade() const override { return skillItem->rank; }
    bool IsEquip() const override { return skillItem->slot > 0; }
};

// A skill of a pet, shown as a book. The player never owns one.
class PetSkillBookItemData : public RowItemData<PetSkillBookItemData, JsonData::PetSkillBookData> {
public:
    PetSkillBookItemData();
    explicit PetSkillBookItemData(const ItemBase& record);
    PetSkillBookItemData(const PetSkillBookItemData& other);

    RowRef<SkillData> skillTableData;
    int64_t OwnerID = 0;
    float ActiveRate = 0;  // out of GlobalData::MAX_RATE
    int rank = 0;
    int jam1 = 0, jam2 = 0;  // potency in thousandths
    int enchant = 0;         // not copied

    void SetActiveRate(int enchant);

    std::string GetDescription() const override;
};

// Gives a pet that meets its conditions a new skill.
class PetSkillCoreItemData : public RowItemData<PetSkillCoreItemData, JsonData::SkillCoreData> {
public:
    PetSkillCoreItemData();
    explicit PetSkillCoreItemData(const ItemBase& record);
    explicit PetSkillCoreItemData(const PetSkillCoreItem& record);
    PetSkillCoreItemData(const PetSkillCoreItemData& other);

    RowRef<JsonData::PetSkillBookData> skillBookTableData;  // not copied
    RowRef<SkillData> skillTableData;
    // Conditions; what is 0 asks for nothing. Where none could be read, the two end markers suit nobody.
    int petSidx = 0;
    PetRace petRace = PetRace::NONE;
    Elemental elemental = Elemental::Max;
    Grade petGrade = Grade::MAX;
    int petStat = 0;  // Abilitys
    int petPotenGrade = 0;
    int petLv = 0;

    std::string GetDescription() const override;

private:
    void FindSkill();
};

}  // namespace Data

// How often a pet uses a skill of that level, out of GlobalData::MAX_RATE; none for a level that has no row.
std::optional<int> ActivationRate(const JsonData::PetSkillBookData& skill, int level,
                                  const JsonData::TrainingTable& training);
