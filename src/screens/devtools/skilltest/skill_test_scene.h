#pragma once

#include <vector>

#include "battle/ground/turn.h"
#include "core/assets/asset_map.h"
#include "screens/battlescene/stage/battle_scene_root.h"
#include "screens/devtools/skilltest/test_pet.h"

class PetBase;

namespace TestScene {

// A battle in which nothing happens by itself and nobody stays dead: the developer lets the first pet of a
// side attack or use its skill. A touch on a pet tells all its numbers.
class SkillTestScene : public BattleSceneRoot {
public:
    ~SkillTestScene() override;

    static inline Ref<SkillTestScene> current;
    static inline std::vector<TestPet> playerPets, enemyPets;  // who meets next

    void ShowDebugStatus(const TargetBase& unit);
    void ShowBuffState(TargetBase& unit) override { ShowDebugStatus(unit); }
    void ShowWave(int) override {}
    bool AsksPlayer() const override { return false; }

    void Started() override;

private:
    void LoadUnits();
    void UnitsLoaded(bool isMissing);
    std::vector<Ref<PetBase>> Place(const std::vector<TestPet>& pets, Data::ControlType side);

    void OnClickPetNormal() { Act(playerPetBase_, TurnType::Normal); }
    void OnClickPetActive() { Act(playerPetBase_, TurnType::Active); }
    void OnClickEnemyAttack() { Act(enemyPetBase_, TurnType::Normal); }
    void OnClickEnemyActive() { Act(enemyPetBase_, TurnType::Active); }
    void OnClickTurn();  // conditions count down and have their effect
    static void Act(const std::vector<Ref<PetBase>>& side, TurnType turn);

    int battleConfigId = 0;  // the numbers by which this battle is tuned
    std::vector<Ref<PetBase>> playerPetBase_, enemyPetBase_;
    AssetMapRef loaded_ = std::make_shared<AssetMap>();

    FIELDS_OF(SkillTestScene, BattleSceneRoot, battleConfigId)
    ACTIONS(SkillTestScene, OnClickPetNormal, OnClickPetActive, OnClickEnemyAttack, OnClickEnemyActive,
            OnClickTurn)
};

}  // namespace TestScene
