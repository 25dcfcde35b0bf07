/*
 * Builds the models of summoner skills, pet skills and pet skill cores, which reach their skill
 * through a chain of rows. A book row points to a skill row by m_npointtoidx; a core row points to
 * a pet skill book first, and that book to the skill. Each constructor starts with empty rows and
 * replaces them only as lookups succeed, so the row references can be read without a null test. A
 * broken link is logged and ends the chain there.
 */
#include "data/model/items/skill_item_data.h"

#include "data/model/items/row_item.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"
#include "data/texts/data_string_converter.h"
#include "data/texts/skill_info.h"
#include "engine/number.h"
#include "engine/record/json.h"

namespace Data {

namespace json = JsonData;

template <>
struct RowSource<json::SkillBookData>
    : RowOf<&StaticTables::_SkillBookTable, &json::SkillBookTable::skill_book> {
    static constexpr std::string_view name = "_SkillBookTable";
};
template <>
struct RowSource<json::PetSkillBookData>
    : RowOf<&StaticTables::_SkillBookTable, &json::SkillBookTable::petskillbook> {
    static constexpr std::string_view name = "_SkillBookTable";
};
template <>
struct RowSource<json::SkillCoreData>
    : RowOf<&StaticTables::_SkillBookTable, &json::SkillBookTable::SkillCore> {
    static constexpr std::string_view name = "_SkillBookTable";
};
// Not the row of an item model; it is here so that FindOrLog can look up skills and log a failure
// in the same way.
template <>
struct RowSource<SkillData> : RowOf<&StaticTables::_Skills, &Skills::skill> {
    static constexpr std::string_view name = "_Skills";
};

SkillBookItemData::SkillBookItemData()
    : skillTableData(EmptyRow<SkillData>()), skillItem(std::make_shared<SkillItem>()) {}
SkillBookItemData::SkillBookItemData(const SkillItem& record)
    : RowItemData(record, LIST_TYPE::SKILL_BOOK),
      skillTableData(EmptyRow<SkillData>()),
      skillItem(std::make_shared<SkillItem>()) {
    // The missing book is already logged by the base constructor; going on would look up the link
    // of an empty row and log a second, misleading error.
    if (!HasRow()) return;
    const auto skill = FindOrLog<SkillData>(tableData->m_npointtoidx, tableData->m_npointtoidx);
    if (!skill) return;
    skillTableData = skill;
    // Reached only when both rows exist. Otherwise skillItem keeps the defaults of SkillItem, and
    // GetGrade and IsEquip answer from those and not from the record.
    skillItem->rank = record.rank;
    skillItem->jam1 = record.jam1;
    skillItem->jam2 = record.jam2;
    skillItem->isLearn = record.isLearn;
    skillItem->slot = record.slot;
}

// COMMON suits every weapon. Otherwise the two numbers belong to different enums, so they are
// compared by the text that each converts to, and those texts must match exactly.
bool SkillBookItemData::CanUseWeaponType(ITEM_TYPE weaponType) const {
    const int needed = tableData->m_nuseweapone;
    return needed == static_cast<int>(USE_WEAPON::COMMON) ||
           DataStringConverter::GetUseWeaponType(needed) ==
               DataStringConverter::GetItemTypeString(static_cast<int>(weaponType));
}

std::string SkillBookItemData::GetDescription() const {
    return GetSkillInfo(*skillTableData, skillItem->jam1, skillItem->jam2, false);
}

PetSkillBookItemData::PetSkillBookItemData() : skillTableData(EmptyRow<SkillData>()) {}
PetSkillBookItemData::PetSkillBookItemData(const ItemBase& record)
    : RowItemData(record, LIST_TYPE::SKILL_BOOK), skillTableData(EmptyRow<SkillData>()) {
    if (!HasRow()) return;
    const auto skill = FindOrLog<SkillData>(tableData->m_npointtoidx, tableData->m_npointtoidx);
    if (!skill) return;
    skillTableData = skill;
    // Level 0 needs no training row, so a new book starts with the plain rate of its skill.
    SetActiveRate(0);
}
// ActiveRate is copied as a finished number, so the copy keeps an enchanted rate although its own
// enchant is 0 again. A new field must be added to this list or copies will lose it.
PetSkillBookItemData::PetSkillBookItemData(const PetSkillBookItemData& other)
    : RowItemData(other),
      skillTableData(other.skillTableData),
      OwnerID(other.OwnerID),
      ActiveRate(other.ActiveRate),
      rank(other.rank),
      jam1(other.jam1),
      jam2(other.jam2) {}

// The parameter hides the member of the same name, which stays as it was. A level without a
// training row leaves the previous ActiveRate in place.
void PetSkillBookItemData::SetActiveRate(int enchant) {
    const auto training = OrEmpty(DataManager::Instance()._TraningTable);
    const auto rate = ActivationRate(*tableData, enchant, *training);
    if (rate) ActiveRate = static_cast<float>(*rate);
}

std::string PetSkillBookItemData::GetDescription() const {
    return GetSkillInfo(*skillTableData, jam1, jam2, false);
}

PetSkillCoreItemData::PetSkillCoreItemData()
    : skillBookTableData(EmptyRow<json::PetSkillBookData>()), skillTableData(EmptyRow<SkillData>()) {}
PetSkillCoreItemData::PetSkillCoreItemData(const ItemBase& record)
    : RowItemData(record, LIST_TYPE::PET_SKILL_CORE),
      skillBookTableData(EmptyRow<json::PetSkillBookData>()),
      skillTableData(EmptyRow<SkillData>()) {
    FindSkill();
}
// The cast selects the ItemBase constructor; without it this one would delegate to itself. The
// rows are therefore already searched when the body runs.
PetSkillCoreItemData::PetSkillCoreItemData(const PetSkillCoreItem& record)
    : PetSkillCoreItemData(static_cast<const ItemBase&>(record)) {
    if (skillTableData == EmptyRow<SkillData>() || record.ps_condition.empty()) return;
    PsConditionJson condition;
    std::string reason;
    // Read into a local first, so an unreadable text leaves all the condition fields at their
    // defaults and none half set.
    if (!ReadJson(record.ps_condition, condition, &reason)) {
        Log::Error("Skill core ", record.idx, " has no readable condition: ", reason);
        return;
    }
    petSidx = condition.pet_sidx;
    petRace = static_cast<PetRace>(condition.m_brace);
    elemental = static_cast<Elemental>(condition.m_bpetelemental1);
    petGrade = static_cast<Grade>(condition.m_bpetgrade);
    // The number sent is one above the one kept: 5 becomes 4.
    petStat = ToInt(condition.nPetStat - 1.0);
    petPotenGrade = condition.nPetPotenGrade;
    petLv = condition.nPetLv;
}
// The book row restarts as the empty row, not as null. The description needs only the skill row,
// so a copy still describes the same skill.
PetSkillCoreItemData::PetSkillCoreItemData(const PetSkillCoreItemData& other)
    : RowItemData(other),
      skillBookTableData(EmptyRow<json::PetSkillBookData>()),
      skillTableData(other.skillTableData),
      petSidx(other.petSidx),
      petRace(other.petRace),
      elemental(other.elemental),
      petGrade(other.petGrade),
      petStat(other.petStat),
      petPotenGrade(other.petPotenGrade),
      petLv(other.petLv) {}

// When the book is found but its skill is not, the book row stays set and only the skill row is
// empty. Each log line shows the id that holds the broken link: the core's own for a missing book,
// the book's for a missing skill.
void PetSkillCoreItemData::FindSkill() {
    if (!HasRow()) return;
    const auto book = FindOrLog<json::PetSkillBookData>(tableData->m_npointtoidx, sidx);
    if (!book) return;
    skillBookTableData = book;
    if (const auto skill = FindOrLog<SkillData>(book->m_npointtoidx, tableData->m_npointtoidx))
        skillTableData = skill;
}

std::string PetSkillCoreItemData::GetDescription() const {
    // A core has no rolled potency of its own. As potency counts in thousandths, 1000 describes
    // the skill at its full values.
    return GetSkillInfo(*skillTableData, 1000, 1000, false);
}

// These models are ordinary classes whose base members are defined only in row_item.h, so the
// bases are instantiated here for the sources that include just the header.
template class RowItemData<SkillBookItemData, json::SkillBookData>;
template class RowItemData<PetSkillBookItemData, json::PetSkillBookData>;
template class RowItemData<PetSkillCoreItemData, json::SkillCoreData>;

}  // namespace Data

// Adds the increase of a single training row, not the sum over the levels below. Level 3 asks for
// entry 2; with a rate of 300 and an increase of 50 there it gives 350. Level 0 or less gives the
// plain 300 without touching the table.
std::optional<int> ActivationRate(const JsonData::PetSkillBookData& skill, int level,
                                  const JsonData::TrainingTable& training) {
    if (level <= 0) return skill.m_nskillrate;
    const auto* chance = training.petPerEinchentChance.Get(level - 1);
    if (!chance) return std::nullopt;
    return skill.m_nskillrate + chance->m_nincrease;
}
