#include "screens/travel/model_groups.h"

#include "data/battle/coming_battle.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "screens/travel/asset_groups.h"

using Data::UserData;
using JsonData::AbyssLabyrinth;
using JsonData::PetTable;
using JsonData::StageTable;

namespace {

void AddYoungMonsters(std::vector<AssetData>& list, const std::vector<int>& ids) {
    for (int id : ids) {
        if (id == 0) continue;
        if (const auto young = FindRow(DataManager::Instance()._PetTable, &PetTable::youngmonster, id))
            list.push_back(AssetGroups::PetModel(young->m_nmodelprefab));
        else
            Log::Error("Not find YounMonster. - ", id);
    }
}

}  // namespace

namespace AssetGroups {

void AddDeckPet(const Data::DeckSlots& deck, const Data::PetMap& pets, std::vector<AssetData>& list) {
    for (const auto& [name, slot] : deck)
        if (const auto* pet = slot.m_petIdx == 0 ? nullptr : pets.Get(slot.m_petIdx);
            pet && (*pet)->model_idx > 0)
            list.push_back(PetModel((*pet)->model_idx));
}

void AddOwnDeck(std::vector<AssetData>& list) {
    const UserData& user = UserData::Instance();
    if (user._BattleDeck) AddDeckPet(*user._BattleDeck, user._PetList, list);
}

void AddMonster(std::vector<AssetData>& list, int battleID) {
    const auto& stages = DataManager::Instance()._StageTable;
    for (int id : GetEntryMonster(battleID)) {
        if (const auto* monster = stages->monster.Get(id))
            list.push_back(PetModel(monster->m_nmodelprefep));
        else
            Log::Warning("Monster not found. - ", id);
    }
    if (const auto battle = FindRow(stages, &StageTable::battledata, battleID))
        AddYoungMonsters(list, battle->m_nyoungmonsterid);
}

void AddLabyMonster(std::vector<AssetData>& list, int labyStageIdx) {
    const auto& labyrinth = DataManager::Instance()._AbyssLabyrinth;
    const auto stage = FindRow(labyrinth, &AbyssLabyrinth::LabyStageData, labyStageIdx);
    const auto battle =
        stage ? FindRow(labyrinth, &AbyssLabyrinth::LabyBattleData, stage->nBattleDataIdx) : nullptr;
    if (!battle) return;
    for (const auto* ids : {&battle->nBossIdx, &battle->nMonsterIdx})
        for (int id : *ids)
            if (const auto* monster = labyrinth->LabyMonster.Get(id))
                list.push_back(PetModel(monster->m_nmodelprefep));
    AddYoungMonsters(list, stage->nYoungMonsterIdx);
}

void AddBattleScreen(std::vector<AssetData>& list) {
    Add(list, BATTLE_INTERFACE);
    Add(list, PET_FACES);
    Add(list, BATTLE_ATLASES);
    Add(list, BATTLE_SOUNDS);
    Add(list, SUMMONERS);
    Add(list, TUTORIAL_IMAGES);
}

}  // namespace AssetGroups
