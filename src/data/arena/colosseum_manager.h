#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/singletons.h"
#include "data/battle/coming_battle.h"
#include "data/tables/rows/arena.h"
#include "net/commands/battle.h"

namespace Colosseum {

struct ColosseumUserData;

// The league that a number of points belongs to.
struct LpData {
    int key = 0;  // 0: below all leagues
    std::string rankName, rankIcon;
    int lp = 0;  // the points within the league as they are shown, 0 to 100
};

enum class LeagueChange { None, Rise, Fall };

// The opponents on offer, as they are kept on the device.
struct ColosseumTargets {
    std::vector<ColosseumRankList> list;  // up to 6
    FIELDS(ColosseumTargets, list)
};

// What the client knows of the arena, between screens and scenes.
class ColosseumManager : public TSingleton<ColosseumManager> {
public:
    // Whenever the arena opens or its ranks arrive.
    void Init();

    std::vector<JsonData::ArenaLeagueGrade> grade;  // ascending; nIdx is the key of the row
    LpData GetLpData(int lp) const;
    // What a fight has made of the player's league.
    LeagueChange ChangeOf(int before, int after) const;

    // The player's standing, as last answered.
    std::optional<ColosseumWinLoseInfo> playerWinLose;
    int playerRank = -1;
    int playerLp = 0, playerEp = 0;
    LpData playerLpData;

    // The opponents on offer stay the same until a battle uses them up, also over a restart.
    ColosseumTargets colosseumTargets;
    // New ones, a few of them by chance; those who were there already stay in their rows, as they are now.
    // Without an answer, none.
    void SetTargetList(const P_PVP_TARGET_LIST_RESULT* answer);
    std::vector<ColosseumRankList> colosseumRankList;  // the page of the ranking on show
    std::vector<ColosseumHistory> colosseumHistoryList;
    std::vector<ColosseumRankList> colosseumHistoryListData;  // the opponents of the history

    // The opponent of the next battle.
    int64_t target_cidx = 0;
    bool isBot = false;
    std::string rivalName, enemyRankMarkIco;
    std::shared_ptr<ColosseumUserData> enemyData;
    void InitColosseumUserData(const P_PVP_INFO_RESULT& answer);
    void InitColosseumUserDataFromBot(const ColosseumRankList& row);
    // Asks for the battle, if there is a ticket.
    void SendPvpStart();
    GameState gameState = GameState::Lose;  // how the last battle ended

    // The nine places of an opponent's deck; none without a deck.
    static std::vector<Data::sentry_slot> DeckListFromPacket(const P_DECK_LIST_INFO* deck);
};

}  // namespace Colosseum

extern template class TSingleton<Colosseum::ColosseumManager>;
