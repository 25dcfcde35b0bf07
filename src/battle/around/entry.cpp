/*
 * Guards the way into a stage battle and leads out of it. The caller checks room and price, then
 * StartStageBattle writes comingBattle and asks the server; LeaveStageBattle reads the same
 * comingBattle to find the way back.
 */
#include "battle/around/entry.h"

#include "battle/around/zone_manager.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "net/http_manager.h"
#include "signals/battle.h"

using Data::UserData;

namespace {

void Refuse(std::string_view title, std::string_view text) {
    Notices::Show(DisplayText(title), DisplayText(text));
}

}  // namespace

std::optional<EntryPrice> PriceOf(const BattleModeRule& mode, int stage) {
    const auto energy = Data::GlobalData::Instance()->isActiveEvent(Data::EVENT_TYPE::ACTION);
    return PriceOf(DataManager::Instance(), mode.type, stage, energy.value_or(0));
}

bool HasRoomForRewards() {
    const UserData& user = UserData::Instance();
    // Stops at the first store without room, so the others are not checked in that call.
    return user.CheckSummonerEquipItem(true) && user.CheckPetEquipItem(true) && user.CheckPetCount(true) &&
           user.CheckSkillCoreCount(true);
}

bool Owns(const EntryPrice& price) {
    // A price with tickets is paid in tickets alone; the points count only when it asks for none.
    if (price.tickets <= 0) return Data::GlobalData::Instance()->actionCoin >= price.points;
    return UserData::Instance().CountUsingIdx(price.ticket) >= price.tickets;
}

bool CanPay(const EntryPrice& price) {
    if (Owns(price)) return true;
    if (price.tickets > 0)
        Refuse("입장권 부족", "보유한 입장권이 부족합니다.");
    else
        Refuse("행동력 부족", "보유한 행동력이 부족합니다.\n요리를 섭취하세요.");
    return false;
}

void StartStageBattle(ComingBattle battle, Callback<void()> refused) {
    const BattleModeRule* mode = BattleModeRule::Of(battle.battleMode);
    if (!mode) return;
    battle.isRestartBattle = false;
    BattleResultPanelSignals::processRestartBattle.Reset();
    // The global is set before the request, and `battle` is moved from here on. The place below
    // must therefore be read from comingBattle.
    comingBattle = std::move(battle);
    // Labyrinth battles are known to the server by their battle id, all others by the stage.
    const int place = mode->IsLabyrinth() ? comingBattle.battleID : comingBattle.stageIdx;
    HttpManager::SendPost(P_GAME_BATTLE_START{place, mode->type}, LoadingOption::Full, {},
                          std::move(refused));
}

void LeaveStageBattle() {
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    if (mode && mode->retrySetting) Data::GlobalData::Instance()->isAutoRetry = false;
    // The lobby is also the way out when no field is left to return to.
    if (!mode || mode->isFromLobby || !FieldScreen::current) return ResMgr::LoadLobby();
    FieldScreen::current->ActiveField();
}
