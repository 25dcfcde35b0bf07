#include "sandbox/game/rules/rivals.h"

#include <algorithm>
#include <utility>

#include "data/tables/find_row.h"
#include "data/tables/rows/arena.h"
#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/decks.h"
#include "sandbox/game/visit.h"
#include "sandbox/people.h"

namespace {

using namespace JsonData;

// How strong somebody is expected to be, on the scale of league points.
constexpr int EP_PER_LEVEL = 10;

constexpr int WIN = 20, DRAW = 5, LOSS = -10;  // league points

// Player-like rivals have the decks of some computer opponents.
struct Guest {
    int64_t cidx;
    PersonName name;
    int npc;
};
constexpr Guest GUESTS[] = {{501, CHORONG, 2}, {502, BRAMBLE, 4}, {503, MARU, 14}, {504, HAZEL, 5}};

struct Source {
    const ArenaNPC& npc;
    const ArenaNpcDeck& deck;
};
Source SourceOf(const GameVisit& visit, int npc) {
    const Arena& arena = *visit.tables._Arena;
    const ArenaNPC* row = arena.ArenaNPC.Get(npc);
    const ArenaNpcDeck* deck = row ? arena.ArenaNpcDeck.Get(row->nDeckIdx) : nullptr;
    if (!deck) Refuse("there is no such opponent");
    return {*row, *deck};
}

std::vector<P_PET_LIST_INFO> PetsOf(const GameVisit& visit, const Source& source, int64_t cidx) {
    std::vector<P_PET_LIST_INFO> pets;
    for (int key : source.deck.nArenaPetIdx) {
        const auto arenaPet = FindRow(visit.tables._Arena, &Arena::ArenaPet, key);
        const auto species =
            FindRow(visit.tables._PetTable, &PetTable::pettable, arenaPet ? arenaPet->nPetIdx : 0);
        if (!species) continue;
        const int growth = arenaPet->nPotential;
        P_PET_LIST_INFO& pet = pets.emplace_back();
        pet.idx = cidx * 100 + key;
        pet.cidx = cidx;
        pet.sidx = arenaPet->nPetIdx;
        pet.grade = species->m_bpetgrade;
        pet.lv = source.npc.nNpcLevel;
        pet.STRJ = pet.AGIJ = pet.ITLJ = pet.DEFJ = pet.CONJ = growth;
        pet.SKILL1 = species->m_npetskill1;
        pet.SKILL2 = species->m_npetskill2;
        pet.SKILL3 = species->m_npetskill3;
        pet.NSV1 = pet.NSV2 = pet.ASV1 = pet.ASV2 = pet.PSV1 = pet.PSV2 = 1000;
    }
    return pets;
}

P_DECK_LIST_INFO DeckOf(const Source& source, const std::vector<P_PET_LIST_INFO>& pets, int64_t cidx) {
    P_DECK_LIST_INFO deck{.idx = cidx, .cidx = cidx, .type = 3, .deck = 1};
    const auto& places = source.deck.nSummonOrder;
    for (size_t i = 0; i < std::min(places.size(), pets.size()); ++i) {
        if (places[i] < 1 || places[i] > 9) continue;
        const DeckPlace& place = DECK_PLACES[places[i] - 1];
        deck.*place.entry = static_cast<int>(i + 1);
        deck.*place.pet = pets[i].idx;
    }
    return deck;
}

ColosseumRankList Describe(const GameVisit& visit, int64_t cidx, const std::string& name, int npc,
                           int botKey) {
    const Source source = SourceOf(visit, npc);
    const std::vector<P_PET_LIST_INFO> pets = PetsOf(visit, source, cidx);
    ColosseumRankList rival{
        .cidx = cidx, .score = 12 * source.npc.nNpcLevel, .ep_score = EP_PER_LEVEL * source.npc.nNpcLevel};
    rival.info = {cidx,  name, source.npc.nSummonerSex, source.npc.nSummonerHairColor, source.npc.nNpcLevel,
                  botKey};
    rival.userDeck = DeckOf(source, pets, cidx);
    for (const P_PET_LIST_INFO& pet : pets) rival.petInfo[pet.idx] = pet;
    return rival;
}

std::vector<P_PET_LIST_INFO> PetsIn(const P_DECK_LIST_INFO& deck, const GameAccount& player) {
    std::vector<P_PET_LIST_INFO> pets;
    std::ranges::copy_if(player.pets, std::back_inserter(pets), [&](const P_PET_LIST_INFO& pet) {
        return std::ranges::any_of(DECK_PLACES,
                                   [&](const DeckPlace& place) { return deck.*place.pet == pet.idx; });
    });
    return pets;
}

// The deck that defends; until there is one, that for attacks, and at first that of the paths.
const P_DECK_LIST_INFO* ArenaDeckOf(const GameAccount& player) {
    const std::pair<int, int> FIELDS_AND_TABS[] = {{ARENA_DECKS, 2}, {ARENA_DECKS, 1}, {PATH_DECKS, 1}};
    for (const auto& [field, tab] : FIELDS_AND_TABS)
        for (const P_DECK_LIST_INFO& deck : player.decks)
            if (deck.type == field && deck.deck == tab && !PetsIn(deck, player).empty()) return &deck;
    return nullptr;
}

// Everybody with an account and somebody to fight with.
std::vector<const GameAccount*> OtherPlayers(const GameVisit& visit) {
    std::vector<const GameAccount*> players = visit.world.Players();
    std::erase_if(players, [&](const GameAccount* player) {
        return player->user.cidx == visit.me.user.cidx || !ArenaDeckOf(*player);
    });
    return players;
}

// All that a fight needs, and nothing by which the account could be opened.
P_PVP_INFO_RESULT Reveal(const GameAccount& player, const std::string& server) {
    P_PVP_INFO_RESULT rival;
    rival.deck = *ArenaDeckOf(player);
    rival.user_pets = PetsIn(rival.deck, player);
    for (const PetEquipItem& piece : player.bag.pet_item)
        if (std::ranges::count(rival.user_pets, piece.pidx, &P_PET_LIST_INFO::idx) > 0)
            rival.item_pet_list.push_back(piece);
    for (const SummonerEquipItem& piece : player.bag.equip)
        if (piece.isEquip == 1) rival.item_equip_list.push_back(piece);
    for (const SkillItem& book : player.bag.skill_book)
        if (book.slot > 0) rival.item_skillbook_list.push_back(book);
    rival.guild_skill = player.guildSkills;
    rival.target_user_info = player.user;
    rival.target_user_info.name = player.NameOn(server);
    rival.target_user_info.uuid.clear();
    return rival;
}

// The oldest one goes, those against players last: these find there how they have defended themselves.
void ForgetOne(std::vector<ArenaFight>& history, const GameVisit& visit) {
    const std::vector<const GameAccount*> players = visit.world.Players();
    const auto newest = history.rend() - 1;
    const auto gone = std::find_if(history.rbegin(), newest, [&](const ArenaFight& fight) {
        return std::ranges::none_of(players,
                                    [&](const auto* each) { return each->user.cidx == fight.rival; });
    });
    history.erase(gone == newest ? history.end() - 1 : gone.base() - 1);
}

}  // namespace

ColosseumRankList DescribePlayer(const GameAccount& player) {
    const P_USER_GET_USER_INFO_RESULT_INFO& user = player.user;
    ColosseumRankList row{
        .cidx = user.cidx, .score = player.arena.points, .ep_score = EP_PER_LEVEL * user.lv};
    row.info = {user.cidx, user.name, user.sex, user.haircolor, user.lv, 0};
    if (const P_DECK_LIST_INFO* deck = ArenaDeckOf(player)) {
        row.userDeck = *deck;
        for (const P_PET_LIST_INFO& pet : PetsIn(*deck, player)) row.petInfo[pet.idx] = pet;
    }
    return row;
}

std::vector<ColosseumRankList> Rivals(const GameVisit& visit) {
    std::vector<ColosseumRankList> rivals;
    for (const auto& [key, row] : visit.tables._Arena->ArenaNPC)
        rivals.push_back(Describe(visit, key, row.strNpcName, key, key));
    for (const Guest& guest : GUESTS)
        rivals.push_back(Describe(visit, guest.cidx, guest.name.On(visit.me.server), guest.npc, 0));
    for (const GameAccount* player : OtherPlayers(visit)) {
        rivals.push_back(DescribePlayer(*player));
        rivals.back().info.name = player->NameOn(visit.me.server);
        rivals.back().score = SeasonPoints(visit, *player);
    }
    return rivals;
}

P_PVP_INFO_RESULT RivalOf(const GameVisit& visit, int64_t cidx) {
    for (const GameAccount* player : OtherPlayers(visit))
        if (player->user.cidx == cidx) return Reveal(*player, visit.me.server);
    const auto guest = std::ranges::find(GUESTS, cidx, &Guest::cidx);
    if (guest == std::end(GUESTS)) Refuse("there is no such player");
    const Source source = SourceOf(visit, guest->npc);
    const int level = source.npc.nNpcLevel;
    P_PVP_INFO_RESULT rival;
    rival.user_pets = PetsOf(visit, source, cidx);
    rival.deck = DeckOf(source, rival.user_pets, cidx);
    SummonerEquipItem weapon;
    weapon.idx = weapon.cidx = cidx;
    weapon.sidx = source.npc.Weapon();
    weapon.cnt = weapon.status = weapon.isEquip = weapon.grade = 1;
    rival.item_equip_list = {weapon};
    rival.guild_skill.emplace();
    P_USER_GET_USER_INFO_RESULT_INFO& user = rival.target_user_info;
    user.cidx = cidx;
    user.name = guest->name.On(visit.me.server);
    user.sex = source.npc.nSummonerSex;
    user.hairstyle = source.npc.nSummonerHair;
    user.haircolor = source.npc.nSummonerHairColor;
    user.lv = level;
    user.STR = user.ITL = user.CON = user.AGI = user.DEF = FIRST_STAT + level;
    user.reg_status = 1;
    return rival;
}

void EndOpenFight(GameVisit& visit, int winLose) {
    ArenaState& arena = visit.me.arena;
    arena.best = std::max(arena.best, LeagueGrade(visit, arena.points));
    arena.points = std::max(arena.points + (winLose > 0 ? WIN : winLose < 0 ? LOSS : DRAW), 0);
    ++(winLose > 0 ? arena.wins : winLose < 0 ? arena.losses : arena.draws);
    const int64_t rival = std::exchange(arena.openFight, 0);
    arena.history.insert(arena.history.begin(), {rival, visit.now, winLose});
    if (arena.history.size() > MOST_HISTORY) ForgetOne(arena.history, visit);
    std::erase(arena.targets, rival);
}

void LoseOpenFight(GameVisit& visit) {
    if (visit.me.arena.openFight != 0) EndOpenFight(visit, -1);
}

int LeagueGrade(const GameVisit& visit, int points) {
    int grade = 0;
    for (const auto& [key, row] : visit.tables._Arena->ArenaLeagueGrade)
        if (row.nPreLp <= points) grade = key;
    return grade;
}
