// What the scene changer loads for the title, the lobby, a battle and the arena. The summoner's weapon and
// the companion come by themselves: the game can do without.
#include "core/res_mgr.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "screens/travel/asset_groups.h"
#include "screens/travel/model_groups.h"

namespace {

using namespace AssetGroups;

ResMgr::Plan TitlePlan() {
    return {{"scene/title", "Title"}, {}, {}};
}

ResMgr::Plan LobbyPlan() {
    ResMgr::Plan plan{{"scene/lobby", "Lobby"}, {}, {}};
    Add(plan.assets, LOBBY_INTERFACE);
    Add(plan.assets, PET_FACES);
    Add(plan.assets, TUTORIAL_IMAGES);
    Add(plan.assets, LOBBY_ATLASES);
    Add(plan.assets, LOBBY_MODELS);
    // Gender 0 takes the male model, any other value the female one. The user's data must have
    // arrived before this plan is built.
    plan.assets.push_back(Data::UserData::Instance().Gender == 0 ? MALE : FEMALE);
    Add(plan.assets, LOBBY_END);
    return plan;
}

// Reads battleID and mapName from comingBattle, so both have to be set before the plan is asked
// for.
ResMgr::Plan BattlePlan() {
    ResMgr::Plan plan{{"scene/battlebridge", "BattleBridge"}, {}, GetLoadEffectList()};
    AddOwnDeck(plan.assets);
    AddMonster(plan.assets, comingBattle.battleID);
    AddBattleScreen(plan.assets);
    plan.assets.push_back(BattleMap(comingBattle.mapName));
    return plan;
}

ResMgr::Plan ColosseumPlan() {
    // The arena has one fixed map. It is written to the shared comingBattle, not just to the plan,
    // and stays there afterwards.
    comingBattle.mapName = "Colosseum";
    ResMgr::Plan plan{{"scene/battlebridge", "BattleBridge"}, {}, GetLoadEffectList()};
    AddOwnDeck(plan.assets);
    // Without an opponent the plan is still built, only without the other side's pets.
    if (const auto& opponent = Colosseum::ColosseumManager::Instance().enemyData)
        AddDeckPet(opponent->battleDeck.slots, opponent->petList, plan.assets);
    AddBattleScreen(plan.assets);
    plan.assets.push_back(BattleMap(comingBattle.mapName));
    return plan;
}

// These objects are constructed at program start, when neither player nor battle is known. They
// therefore take the function and not a finished plan.
const ResMgr::Planner title(ResMgr::Title, &TitlePlan);
const ResMgr::Planner lobby(ResMgr::Lobby, &LobbyPlan);
const ResMgr::Planner battle(ResMgr::Battle, &BattlePlan);
const ResMgr::Planner colosseum(ResMgr::Colosseum, &ColosseumPlan);

}  // namespace
