#include "app/tour/arena_fight.h"

#include "app/tour/player.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/notices.h"
#include "data/arena/colosseum_manager.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "signals/battle.h"
#include "ui/menu/doors.h"

using Colosseum::ColosseumManager;

ColosseumRankList Tour::ComputerRival(int key) {
    const auto row = OrEmpty(FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaNPC, key));
    constexpr int POINTS_EACH_LEVEL = 12;
    ColosseumRankList rival{.cidx = key, .score = POINTS_EACH_LEVEL * row->nNpcLevel};
    rival.info = {.cidx = key, .name = row->strNpcName, .lv = row->nNpcLevel, .bot_sidx = key};
    return rival;
}

void Tour::MeetRival(Player& player, const ColosseumRankList& rival) {
    if (!player.Sees("ColosseumMain")) Doors::Enter("ColosseumMain");
    player.See("Rivals/0/Fight");
    player.Until("the last answer", [] { return Notices::overlay == 0; });
    ColosseumManager::Instance().colosseumTargets.list = {rival};
    ColosseumMainSignals::isRefreshTab.Raise();
    player.Frame();
    player.Touch("Rivals/0/Fight");
    player.Touch("BattleStart");
}

void Tour::LookAtArenaFight(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    constexpr double STANDING = 2;
    constexpr int BEATABLE = 6;  // and that is enough for the next league
    MeetRival(player, ComputerRival(BEATABLE));
    look("Versus", "arena-names", SOON);
    player.Until("the fight", [] { return BattleMgrBase::Instance->GetBattleTime() > 4; });
    look("ColosseumUIPanel", "arena-fight", 0);
    BattleScreen::current->ShowBuffState(*BattleMgrBase::Instance->Side(Data::ControlType::Enemy)._Summoner);
    look("BattleBuffList", "arena-conditions", SOON);
    player.Touch("BattleBuffList/Close");
    player.Touch("ExitButton");
    look("PopupOkCancel", "arena-giving-up", SOON);
    player.Touch("Cancel");
    constexpr double LONGEST = 1200;
    player.Until("the result", [&] { return player.Sees("ColosseumResult"); }, LONGEST);
    look("ColosseumRankChange", "arena-other-league", SOON);
    player.Touch("RankOk");
    look("ColosseumResult", "arena-result", STANDING);
    player.Touch("Statistics");
    lookInAllShapes("ColosseumBattleData", "arena-statistics");
    player.Touch("StatisticsOk");
    player.Touch("ResultOk");
    look("LeagueReward", "arena-first-time-here", SOON);
    player.Touch("RewardOk");
    player.See("Standing");
    player.Touch("TopBack");
}
