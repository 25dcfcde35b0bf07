#include "app/tour/arena_fight.h"

#include "app/tour/player.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/arena/colosseum_manager.h"
#include "screens/world/lobby/lobby_scene.h"

using Colosseum::ColosseumManager;

void Tour::MeetRival(Player& player, int64_t cidx, int bot) {
    ColosseumManager& arena = ColosseumManager::Instance();
    ColosseumRankList rival{.cidx = cidx};
    rival.info.bot_sidx = bot;
    arena.target_cidx = cidx;
    arena.isBot = bot > 0;
    if (arena.isBot) arena.InitColosseumUserDataFromBot(rival);
    arena.enemyRankMarkIco = "3";
    LobbyScene::current->OpenDeck("pvpAtt", "deck1");
    player.Touch("BattleStart");
}

void Tour::LookAtArenaFight(Player& player, const std::function<void(const char*, const char*, double)>& look,
                            const std::function<void(const char*, const char*)>& lookInAllShapes) {
    constexpr double SOON = 0.6, STANDING = 2;
    constexpr int STRONGEST = 7;
    MeetRival(player, STRONGEST, STRONGEST);
    look("Versus", "arena-names", SOON);
    player.Until("the fight", [] { return BattleMgrBase::Instance->GetBattleTime() > 12; });
    lookInAllShapes("ColosseumUIPanel", "arena-fight");
    BattleScreen::current->ShowBuffState(*BattleMgrBase::Instance->Side(Data::ControlType::Enemy)._Summoner);
    look("BattleBuffList", "arena-conditions", SOON);
    player.Touch("BattleBuffList/Close");
    player.Touch("ExitButton");
    look("PopupOkCancel", "arena-giving-up", SOON);
    player.Touch("Cancel");
    constexpr double LONGEST = 1200;
    player.Until(
        "the result", [&] { return player.Sees("ColosseumResult"); }, LONGEST);
    look("ColosseumResult", "arena-result", STANDING);
    player.Touch("Statistics");
    lookInAllShapes("ColosseumBattleData", "arena-statistics");
    player.Touch("StatisticsOk");
    player.Touch("ResultOk");
    player.See("Standing");
    player.Touch("TopBack");
}
