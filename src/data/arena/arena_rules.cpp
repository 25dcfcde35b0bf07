/*
 * Works out what the arena shows from table rows and a rival's record, and keeps no state. TeamOf
 * takes a rival without a bot number as a player and reads the deck in the record; a bot is looked
 * up in the tables. Both ways end in Add, which limits and hides the pets.
 */
#include "data/arena/arena_rules.h"

#include <algorithm>

#include "data/model/pets/decks.h"
#include "net/commands/battle.h"

namespace {

using ArenaRules::TeamPet, ArenaRules::UNSEEN;

constexpr size_t MOST = 4, REVEALED = 3;

void Add(std::vector<TeamPet>& team, TeamPet pet) {
    // The first three pets go in as they are, the fourth as UNSEEN, and further ones are dropped.
    if (team.size() < MOST) team.push_back(team.size() < REVEALED ? pet : UNSEEN);
}

std::vector<TeamPet> TeamOfPlayer(const ColosseumRankList& rival) {
    std::vector<Data::sentry_slot> slots = Decks::SlotsOf(rival.userDeck);
    // Add hides by position, so the slots must be in entry order first.
    std::ranges::stable_sort(slots, {}, &Data::sentry_slot::m_bEntry);
    std::vector<TeamPet> team;
    for (const Data::sentry_slot& slot : slots)
        if (const auto* pet = slot.m_petIdx > 0 ? rival.petInfo.Get(slot.m_petIdx) : nullptr)
            Add(team, {pet->sidx, pet->lv});
    return team;
}

}  // namespace

float ArenaRules::WinRate(int wins, int losses, int draws) {
    const int fights = wins + losses + draws;
    // Without fights the rate is 0 instead of a division by zero.
    return fights < 1 ? 0 : static_cast<float>(wins) / static_cast<float>(fights);
}

std::optional<std::vector<TeamPet>> ArenaRules::TeamOf(const ColosseumRankList& rival,
                                                       const JsonData::Arena& tables) {
    if (rival.info.bot_sidx <= 0) return TeamOfPlayer(rival);
    const auto* computer = tables.ArenaNPC.Get(rival.info.bot_sidx);
    const auto* deck = computer ? tables.ArenaNpcDeck.Get(computer->nDeckIdx) : nullptr;
    if (!deck) return std::nullopt;
    std::vector<TeamPet> team;
    for (int key : deck->nArenaPetIdx)
        if (const auto* pet = tables.ArenaPet.Get(key)) Add(team, {pet->nPetIdx, computer->nNpcLevel});
    return team;
}

int ArenaRules::FindReward(const JsonData::Arena& tables, int league, int type) {
    // With several matching rows the first in the table's order counts.
    for (const auto& [key, row] : tables.ArenaRewardMain)
        if (row.nArenaLeagueClass == league && row.nRewardType == type) return key;
    return 0;
}

std::vector<JsonData::ArenaRewardListData> ArenaRules::GoodsOf(const JsonData::Arena& tables, int reward) {
    std::vector<JsonData::ArenaRewardListData> goods;
    for (const auto& [key, row] : tables.ArenaRewardList)
        if (row.nArenaRewardMain == reward) goods.push_back(row);
    return goods;
}
