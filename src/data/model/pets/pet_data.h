#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/model/pets/pet_info.h"
#include "data/stats/state_base.h"
#include "data/tables/find_row.h"
#include "engine/scene/callback.h"

namespace JsonData {
struct PetTableData;
}
namespace Data {
class EquipPetItemData;
}

enum class SummonState { None, TempSummon, Summon };

// What a battle did to the experience of a unit.
struct cexp_info {
    int64_t nGetExp = 0;
    int curLevel = 0, nowLevel = 0, nLevelUpCount = 0;
    int64_t nExpNow = 0, nExpMax = 0;
};

// A place in a deck: field, tab ("deck1") and slot ("S1").
struct EntryDeck {
    std::string field, tab, slot;
    bool operator==(const EntryDeck&) const = default;
};

// A pet of the player or of an arena opponent, or a monster in a battle. A copy shares everything that this
// one points to: record, stats, equipment and places in decks.
class PetData : public StateBase {
public:
    PetData();

    RowRef<JsonData::PetTableData> petTableData;  // empty for an unknown species, never null
    bool HasSpecies() const;
    std::shared_ptr<pet_info> petInfo;  // its `states` are the `statesData`
    int model_idx = 0;
    int summonMP = 0;  // cost of summoning, for one battle
    int grade = 0;     // Data::Grade
    bool isMonster = false;
    SummonState summonState = SummonState::None;
    std::shared_ptr<pet_skill_info> skill_normal, skill_active, skill_passive;  // never null
    int skill_active_rate = 0;  // what the skill brings with it; nothing for monsters
    // How likely the active skill is without any magic ball, in percent.
    int GetSkillChance() const;
    int monsterType = 0;
    bool IsBoss() const;
    std::shared_ptr<std::vector<EntryDeck>> _EntryDeckList;

    int64_t uid() const { return petInfo->wPetNum; }
    int idx() const { return petInfo->didx; }
    int level() const { return petInfo->wLV; }
    int64_t& exp() { return petInfo->nNowExp; }
    int64_t exp() const { return petInfo->nNowExp; }
    int64_t& expMax() { return petInfo->nNowMaxExp; }
    int64_t expMax() const { return petInfo->nNowMaxExp; }
    int& IsLock() { return petInfo->isLock; }
    int IsLock() const { return petInfo->isLock; }
    int& ghostPoint() { return petInfo->nGhostPoint; }
    int ghostPoint() const { return petInfo->nGhostPoint; }
    int Revise() const { return petInfo->revise; }
    int status() const { return petInfo->status; }
    const PetSkills& skillList() const { return petInfo->skills; }
    const PetSkills& t_skillList() const { return petInfo->t_skills; }
    int sarCost() const;  // of leadership, in a deck
    int levelMax() const;

    Data::Elemental GetElementalMain() const override { return static_cast<Data::Elemental>(petInfo->pe1); }
    Data::Elemental GetElementalSub() const override { return static_cast<Data::Elemental>(petInfo->pe2); }
    int GetLevel() const override { return level(); }
    int64_t GetUidx() const override { return uid(); }
    int GetIdx() const override { return idx(); }
    Data::PetRace GetRace() const override;

    void SetInfoFromPacket(const P_PET_LIST_INFO& info);
    // A monster keeps the row, name and looks that its maker gives it.
    void Init(std::shared_ptr<pet_info> pet, bool isMonster);
    void TestInit(std::shared_ptr<pet_info> pet);
    std::shared_ptr<PetData> Clone() const { return std::make_shared<PetData>(*this); }
    void SetLevel(int level);
    // What the same pet wears, and where it stands, from its former record.
    void TakeOver(const PetData& former);

    void CalculateStatus();
    void InitBattle(int rValue);
    void SetSummonMP();

    // 0: the skill in the slot of the same book is replaced; 1: takes over the reinforce level; 2: the
    // values.
    void ChangeSkill(const std::shared_ptr<pet_skill_info>& skillInfo, int changeType);

    PetBasicState GetBasicState(int level) const { return petInfo->GetBasicState(level); }
    int64_t GetExp() const;  // within the level
    int GetSellPrice() const;
    float GetAttackPower() const;
    // The same if it wore that piece, too.
    float GetAttackPowerWith(std::shared_ptr<Data::EquipPetItemData> piece) const;

    // Growth per level in whole points, and its letters.
    float GetRate(Data::Abilitys stat) const;
    float GetTotalRate() const;
    float GetAverageRate() const { return GetTotalRate() / 5; }
    std::string GetRateString(Data::Abilitys stat) const { return petInfo->groth_info.GetRankByStr(stat); }
    std::string GetAverageRateString() const { return petInfo->groth_info.GetAVGRankByStr(); }
    int GetGrothValue(Data::Abilitys stat) const { return petInfo->groth_info.GetRankByInt(stat); }
    int GetAverageGrothValue() const { return petInfo->groth_info.GetAVGRankByInt(); }
    std::string GetLevelOneRate(Data::Abilitys stat) const { return petInfo->GetLOvelOneRate(stat); }
    std::string GetStateString(Data::Abilitys stat, std::string_view unit) const;

    // Never null for one of the four places; null for others.
    std::shared_ptr<Data::EquipPetItemData> GetEquipItem(SummonerInfoUI::ITEM_SLOT slot) const;
    void SetEquipItem(SummonerInfoUI::ITEM_SLOT slot, std::shared_ptr<Data::EquipPetItemData> item);

    bool isEntry() const;
    // Takes the pet out of all decks, for an altar, and saves those that change. The device remembers where
    // it stood until one of the next two is called, be it after a restart.
    void removeEntry();
    // Unless it has changed, or somebody stands there.
    static void ReturnToDecks();
    static void StayOutOfDecks();
    void AddEntryDeck(std::string field, std::string tab, std::string slot);
    void RemoveEntryDeck(const std::string& field, const std::string& tab, const std::string& slot);

    // Stats that equipment raises by points, although they are percentages.
    static bool isPercentAbility(Data::Abilitys stat);

private:
    void CalculateEquipStatus();

    using Equipment = std::array<std::shared_ptr<Data::EquipPetItemData>, 4>;
    std::shared_ptr<Equipment> equipItem_;
};
