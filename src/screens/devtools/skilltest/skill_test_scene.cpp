/*
 * Sets up a battle between the pets of two static lists and lets buttons drive it. Started makes a
 * summoner, starts the battle and begins loading; UnitsLoaded stands the pets on the boards when
 * loading is done. Act then queues a turn for the first pet of a side, while OnClickTurn runs the
 * turn processing of every unit still there.
 */
#include "screens/devtools/skilltest/skill_test_scene.h"

#include "battle/flow/battle_mgr_base.h"
#include "battle/units/pet_base.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "screens/travel/asset_groups.h"
#include "ui/pieces/color_set.h"

namespace TestScene {

COMPONENT(SkillTestScene)

namespace {

RowRef<JsonData::PetBookData> SpeciesOf(const TestPet& pet) {
    return FindRow(DataManager::Instance()._PetBookTable, &JsonData::PetBookTable::petbook, pet.petIdx);
}

// Nobody has signed in: a plain summoner stands behind the pets.
void MakeSummoner() {
    constexpr int STAT = 10 * Data::GlobalData::STATUS_RATE, FEMALE = 1;
    Data::UserData& user = Data::UserData::Instance();
    user.Gender = FEMALE;
    user.summonerData = std::make_shared<SummonerData>();
    user.summonerData->level = 1;
    user.summonerData->SetStates(STAT, STAT, STAT, STAT, STAT);
}

}  // namespace

// The flag is static and outlives the scene, so it is cleared here, or the next battle would also
// count as simulated.
SkillTestScene::~SkillTestScene() {
    BattleField::isSimulate = false;
}

void SkillTestScene::Started() {
    current = this;
    if (!DataManager::Instance().isInit) DataManager::Instance().Init();
    ColorSet::Dispose();
    if (const TemplateRef colours = AssetBundleManager::Instance()->GetAsset<Template>("ColorSet"))
        Object::Instantiate(*colours);
    // There must be a summoner before the base class and the battle manager start.
    MakeSummoner();
    BattleSceneRoot::Started();
    BattleField::isSimulate = true;
    // Clears what an earlier battle left behind; only the config number is then filled in, before
    // StartBattle.
    comingBattle = {};
    comingBattle.battleConfigId = battleConfigId;
    BattleMgrBase::Instance->StartBattle();
    LoadUnits();
}

void SkillTestScene::LoadUnits() {
    std::vector<AssetData> list = GetLoadEffectList();
    // A pet without an entry in the book adds no model here, and Place skips it too.
    for (const auto* side : {&playerPets, &enemyPets})
        for (const TestPet& pet : *side)
            if (const auto species = SpeciesOf(pet))
                list.push_back(AssetGroups::PetModel(species->m_nmodelprefab));
    AssetBundleManager::Instance()->LoadNeededAsset(list, loaded_, {this, &SkillTestScene::UnitsLoaded},
                                                    true);
}

void SkillTestScene::UnitsLoaded(bool) {
    CameraChange(CameraPositon::Back);
    playerPetBase_ = Place(playerPets, Data::ControlType::Player);
    enemyPetBase_ = Place(enemyPets, Data::ControlType::Enemy);
}

std::vector<Ref<PetBase>> SkillTestScene::Place(const std::vector<TestPet>& pets, Data::ControlType side) {
    std::vector<Ref<PetBase>> placed;
    BattleSide& board = BattleMgrBase::Instance->Side(side);
    for (const TestPet& each : pets) {
        const CellPos place = CellPos::Of(each.boardNumber);
        const auto species = SpeciesOf(each);
        // Skips an unknown species, a place off the board and a place already taken: of two pets
        // with the same boardNumber the first one stays. The result can therefore be shorter than
        // the list.
        if (!species || !place.IsOnBoard() || board.At(place)) continue;
        const std::shared_ptr<PetData> pet = MakeTestPet(*species);
        pet->controlType = side;
        PetBase* unit = BattleSide::StandUp(pet, board.cells[static_cast<size_t>(place.Number())]);
        if (!unit) continue;
        board.Put(place, unit);
        unit->Summon();
        placed.push_back(unit);
    }
    return placed;
}

// The first pet is the first that was really placed, and a side with none does nothing.
void SkillTestScene::Act(const std::vector<Ref<PetBase>>& side, TurnType turn) {
    if (!side.empty()) BattleMgrBase::Instance->PushTurn(turn, side.front().get(), TurnTier::T3, false);
}

void SkillTestScene::OnClickTurn() {
    for (const auto* side : {&playerPetBase_, &enemyPetBase_})
        for (const Ref<PetBase>& unit : *side)
            if (unit) unit->TurnProcess();
}

void SkillTestScene::ShowDebugStatus(const TargetBase& unit) {
    _DebugStatus->Show(unit, DebugStatus::Numbers::Exact);
}

}  // namespace TestScene
