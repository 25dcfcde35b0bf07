/*
 * Turns the server's answers about stage battles into local state and screens. A start answer
 * opens the battle that comingBattle describes and keeps the key that came with it, and an end
 * answer applies the rewards and shows them in a popup. The remaining handlers bring pets up to
 * date and replace the labyrinth and daily stage records. The table at the end ties the handlers
 * to their protocols.
 */
#include "battle/around/battle_reward.h"
#include "battle/around/zone_manager.h"
#include "core/global/belongings.h"
#include "core/res_mgr.h"
#include "data/battle/coming_battle.h"
#include "handlers/steps.h"
#include "net/commands/battle.h"
#include "net/commands/progress.h"
#include "signals/battle.h"

// Stage battles, and the stages that were cleared.
namespace MessageProc::Battles {

namespace {

void OpenBattle() {
    // The flag is cleared before the signal goes out, so one restart request serves one start and
    // the next start reaches the switch again.
    if (comingBattle.isRestartBattle) {
        comingBattle.isRestartBattle = false;
        return BattleResultPanelSignals::processRestartBattle.Raise();
    }
    switch (comingBattle.battleMode) {
        case BattleMode::Chellenge:
        case BattleMode::DailyStage:
            return ResMgr::LoadBattle();
        case BattleMode::Capture:
        case BattleMode::CaptureBoss:
        case BattleMode::BossStage:
        case BattleMode::LabyNormal:
        case BattleMode::LabyBoss:
            return ZoneManager::Instance().StartBattle();
    }
}

void P_GAME_BATTLE_START(const P_GAME_BATTLE_START_RESULT& answer) {
    SetUserInfo(answer.user_info, SILENTLY);
    OpenBattle();
    Global().battlekey = answer.battle_key;
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
}

void P_GAME_BATTLE_END(P_GAME_BATTLE_END_RESULT answer) {
    // What finds no room comes by mail, and a visit begun before midnight was yesterday's.
    if (!User().CheckSummonerEquipItem(false) || !User().CheckPetEquipItem(false)) AskForMail();
    if (comingBattle.battleMode == BattleMode::DailyStage)
        Follow(::P_DAILY_STAGE_INFO(), LoadingOption::None);
    // The sale comes before the rewards are applied, and its outcome is put on the reward
    // afterwards for the popup. Without an item list there is no disposal.
    const auto disposal = answer.itemList ? SellDrops(*answer.itemList) : std::nullopt;
    BattleReward reward = ApplyBattleReward(answer);
    reward.disposal = disposal;
    BattleMapMainSignals::ShowBattleEndPopup(reward);
    AddPetData(answer.pet_info, TELL_MISSIONS);
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
}

void P_GAME_PET_LEVEL_UP(const P_GAME_PET_LEVEL_UP_RESULT& answer) {
    for (const P_PET_LIST_INFO& info : answer.pets_info) {
        const auto pet = User().GetPetData(info.idx);
        if (!pet) continue;
        // Read before the packet overwrites it, since the level check compares the old level with
        // the new one.
        const int before = pet->level();
        pet->SetInfoFromPacket(info);
        GuildQuestManager::BattleResultCheck(pet.get());
        GuildQuestManager::PetLevelCheck(pet.get(), before);
    }
}

void P_LABYRINTH_INFO(P_LABYRINTH_INFO_RESULT answer) {
    if (answer.labyrinthList) User().labyrinthLevel = std::move(*answer.labyrinthList);
}

void P_DAILY_STAGE_INFO(const P_DAILY_STAGE_INFO_RESULT& answer) {
    if (!answer.daily_stage_list) return;
    std::vector<int> cleared;
    for (const DailyStageList& stage : *answer.daily_stage_list) cleared.push_back(stage.ud_stage);
    // Whoever shows which of them are open listens there, as for their tickets.
    if (std::exchange(User().dailyStageClearList, cleared) != cleared) Belongings::Mark();
}

const AnswerHandlers handlers{
    {HttpProtocol::P_GAME_BATTLE_START, &P_GAME_BATTLE_START},
    {HttpProtocol::P_GAME_BATTLE_END, &P_GAME_BATTLE_END},
    {HttpProtocol::P_GAME_PET_LEVEL_UP, &P_GAME_PET_LEVEL_UP},
    {HttpProtocol::P_LABYRINTH_INFO, &P_LABYRINTH_INFO},
    {HttpProtocol::P_DAILY_STAGE_INFO, &P_DAILY_STAGE_INFO},
};

}  // namespace

}  // namespace MessageProc::Battles
