/*
 * Plays a career against a game server held in the same object. A request goes out through Post,
 * which then takes the account into me_ anew and books the money that moved; decisions are made
 * from that copy. Fights run here: FillModel builds the player's model from me_, the trial is
 * fought with it, and a win is sent back with the key from the battle's start. Pass counts the
 * time and moves the server's clock.
 */
#include "tools/career/player.h"

#include <algorithm>
#include <set>

#include "core/global/global_data.h"
#include "data/battle/battle_site.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/stages.h"
#include "data/tables/shop_row.h"
#include "engine/number.h"
#include "net/commands/battle.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "net/packet_global.h"
#include "tools/career/time_taken.h"

using namespace JsonData;
using Data::ITEM_TYPE;

namespace {

constexpr int FIRST_FRIEND = 100122;
constexpr int64_t FIRST_EVENING = 1'767'607'200;  // a Monday in Korea, seven o'clock

}  // namespace

// Careers start a thousand seeds apart: seed 2 begins at 2000 and throws 2001 in its first fight.
// The identity is kept in PacketGlobal, outside the player, so making another player in the same
// process replaces it.
CareerPlayer::CareerPlayer(const std::string& content, const std::string& accounts, int seed,
                           const Habits& habits)
    : server_(content, accounts, ""), habits_(habits), seed_(static_cast<uint64_t>(1000 * seed)) {
    server_.Seed(static_cast<uint64_t>(seed));
    server_.StopClock(FIRST_EVENING);  // the same career at every hour
    me_.uuid = "career-" + std::to_string(seed);
    PacketGlobal::uuid = me_.uuid;
    PacketGlobal::cidx = 0;
    Ask<P_USER_REGISTER_RESULT>(P_USER_REGISTER{.uuid = me_.uuid});
    const auto login = Ask<P_USER_LOGIN_RESULT>(P_USER_LOGIN{.uuid = me_.uuid});
    PacketGlobal::rnd = std::stoi(login.rnd);
    PacketGlobal::cidx = login.info.cidx;
    Try(P_USER_CREATE_CHAR{.name = me_.uuid});
    Try(P_SET_TEMP_TUTO_PET{FIRST_FRIEND});
    Try(P_SET_ADD_TUTO_PET());
    Try(P_SET_SEL_TUTOPET{0});
    Try(P_SET_NEW_TUTO{1});
    Pass(TimeTaken::FIRST_STEPS);
    Visit();
}

// The balances are read before me_ is replaced, since the ledger gets the difference: 500 gold
// before and 380 after are booked as 120 spent under this request. Pointers and iterators into me_
// must not be used after a call. Time passes here only for what was granted.
std::string CareerPlayer::Post(const SendInfo& info) {
    SendInfo sent = info;
    sent.packet_idx = ++requests_;
    WebRequest request;
    request.form = {{"enc", sent.ToJson()}};
    const std::string answer = server_.Answer(request).body;
    const int64_t gold = me_.user.gold, crystals = Crystals();
    me_ = server_.Account(me_.uuid);
    ledger_[info.cmd].gold.Change(me_.user.gold - gold);
    ledger_[info.cmd].crystals.Change(Crystals() - crystals);
    if (answer.find(GRANTED) != std::string::npos) Pass(TimeTaken::Asking(info.cmd));
    return answer;
}

void CareerPlayer::Pass(double seconds) {
    seconds_ += seconds;
    evening_ += seconds;
    server_.MoveClock(static_cast<int64_t>(seconds));
}

// ---- Battles
// ------------------------------------------------------------------------------------------------

CareerPlayer::Place CareerPlayer::PathOf(int stage) const {
    const auto row = OrEmpty(FindRow(Tables()._StageTable, &StageTable::stage, stage));
    // Rotates through the stage's battles as seed_ grows: with three of them and a seed_ of 1004
    // the remainder is 2, the third, and after one more fight it is 0, the first. The list must
    // not be empty.
    return {stage, row->m_ncapturebattleidx.at(seed_ % row->m_ncapturebattleidx.size()), BattleType::Capture,
            row->m_btuseapcapture};
}
CareerPlayer::Place CareerPlayer::GateOf(int stage) {
    const auto row = OrEmpty(FindRow(Tables()._StageTable, &StageTable::stage, stage));
    return {stage, row->m_nchellengbattleidx, BattleType::Gate, row->m_btuseapchelleng};
}
CareerPlayer::Place CareerPlayer::FloorOf(int battle) {
    return {battle, battle, BattleType::Labyrinth,
            Tables()._AbyssLabyrinth->LabyStageData.Get(battle)->nUseAp};
}

// One cleared floor among those before is enough, and a floor with none before it is open from the
// start. Without a list for the group nothing counts as cleared.
bool CareerPlayer::IsOpen(const LabyStage& floor) const {
    const std::vector<int>* cleared = me_.labyrinth.Get(floor.nGroupNum);
    auto isCleared = [&](int before) { return cleared && std::ranges::count(*cleared, before) > 0; };
    return floor.nPrevStageIdx.empty() || std::ranges::any_of(floor.nPrevStageIdx, isCleared);
}

bool CareerPlayer::Meet(int stage) {
    return Fight(PathOf(stage));
}
bool CareerPlayer::Challenge(int stage) {
    return Fight(GateOf(stage));
}
// Only the start is sent and no battle is fought, so seed_, the choices and what defeats have
// taught stay as they were.
void CareerPlayer::GiveUp(int stage) {
    constexpr double LONG_ENOUGH = 30;  // seconds
    EatFor(GateOf(stage).points);
    Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{stage, BattleType::Gate});
    Pass(TimeTaken::TO_BOSS + TimeTaken::INTO_BATTLE + LONG_ENOUGH);
}
// A daily stage takes items instead of action points, hence the 0. A closed floor first needs a
// win on the first of those before it, which may need the same in turn: with three floors in a row
// and none cleared, the lowest is fought first, and a defeat ends the attempt.
bool CareerPlayer::Win(int battle) {
    const BattleSite site = SiteOf(Tables(), battle);
    if (const auto* chore = site.challenge)
        return Owned(chore->nUseItemIdx) >= chore->nUseAp &&
               Fight({chore->nIdx, battle, BattleType::DailyStage, 0});
    if (!site.floor) return false;
    if (!IsOpen(*site.floor)) {
        const int before = site.floor->nPrevStageIdx.front();
        return Win(Tables()._AbyssLabyrinth->LabyStage.Get(before)->nBStageIdx) && Win(battle);
    }
    return Fight(FloorOf(battle));
}

int CareerPlayer::Owned(int item) const {
    const auto stack = std::ranges::find(me_.bag.stack, item, &StackItem::sidx);
    return stack == me_.bag.stack.end() ? 0 : stack->cnt;
}

bool CareerPlayer::Fight(const Place& place) {
    const auto [stage, battle, type, points] = place;
    EatFor(points);
    const auto begun = Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{stage, type});
    const BattleTrial trial{
        .battle = battle, .seed = ++seed_, .isByHand = habits_.isByHand, .makePlayer = [this] {
            FillModel();
        }};
    const BattleTrial::Outcome outcome = trial.Fight();
    Pass(TimeTaken::Fighting(type, outcome.seconds));
    hasFought_ = true;
    ++choices_.fights;
    // A firstChoice of 0 adds neither to asked nor to seconds, so seconds / asked is the mean wait
    // where there was one.
    choices_.asked += outcome.firstChoice > 0;
    choices_.seconds += static_cast<double>(outcome.firstChoice);
    choices_.lasted += static_cast<double>(outcome.seconds);
    choices_.turns += outcome.ownTurns;
    choices_.choices += outcome.choices;
    Try(P_ACC_CONNECT_INFO());  // the servers see that somebody is there
    if (habits_.followsQuests && type == BattleType::Gate) Heed(outcome);
    if (outcome.state != GameState::Win) return false;

    P_GAME_BATTLE_END end = *outcome.report;
    end.stageIdx = stage;
    end.battleMode = type;
    end.battleKey = begun.battle_key;
    if (!Try(end)) {
        end.capturePetSidx = 0;  // no room
        Try(end);
    }
    RaiseLevels();
    Report(&end, type == BattleType::Capture);
    return true;
}

// As the window after a defeat advises.
void CareerPlayer::Heed(const BattleTrial::Outcome& outcome) {
    // The two kinds of advice are kept separately: a defeat that brings only one leaves the other
    // from earlier in place, until a boss is beaten.
    if (outcome.defeat.isCrowded) apart_ = PlacesApart(outcome.felledTogether);
    if (outcome.defeat.element != Data::Elemental::None) helpful_ = outcome.defeat.WhatHelps();
    if (outcome.state != GameState::Win) return;
    apart_.clear();
    helpful_ = Data::Elemental::None;
}

BattleTrial::Outcome CareerPlayer::Rehearse(BattleTrial trial) const {
    constexpr uint64_t APART = 1 << 30;  // from the dice of real fights, which nobody knows
    // seed_ is read and not advanced, so rehearsals leave the dice of the career alone. With a
    // seed_ of 1004 the trial's 1 and 2 become APART + 1005 and APART + 1006.
    trial.seed += APART + seed_;
    trial.makePlayer = [this] { FillModel(); };
    return trial.Fight();
}

std::vector<ColosseumRankList> CareerPlayer::ArenaRanking() {
    return Ask<P_PVP_RANK_LIST_RESULT>(P_PVP_RANK_LIST{}).rankList.value_or(std::vector<ColosseumRankList>());
}

// As the client holds it after signing in.
void CareerPlayer::FillModel() const {
    // Starts from a new model, so that nothing of an earlier fight remains. The creatures must be
    // in before the deck, which reads their stats, and the bag before the loops over equipment and
    // skill books.
    Data::UserData::Delete();
    Data::UserData& user = Data::UserData::Instance();
    user.Init();
    const auto& record = me_.user;
    constexpr int SR = Data::GlobalData::STATUS_RATE;
    user.summonerData = std::make_shared<SummonerData>();
    user.summonerData->name = record.name;
    user.summonerData->level = record.lv;
    user.summonerData->SetStates(SR * record.STR, SR * record.ITL, SR * record.CON, SR * record.AGI,
                                 SR * record.DEF);
    for (const P_PET_LIST_INFO& each : me_.pets) {
        auto pet = std::make_shared<PetData>();
        pet->SetInfoFromPacket(each);
        user._PetList.insert_or_assign(each.idx, pet);
    }
    user.UpdateUserItemData(me_.bag, false);
    for (const auto& [key, piece] : user._SummonerEquipItemList)
        if (piece->isEquip > 0) user.SetEquipItem({}, piece, true);
    for (const auto& [key, book] : user._SkillBookItemList)
        if (book->skillItem->slot > 0) user.SetEquipSkill(book, book->skillItem->slot);
    OrderedMap<int, int> levels;
    for (const GuildSkillList& skill : me_.guildSkills) levels[skill.skill_sidx] = skill.lv;
    user.UpdataGuildSkillList(levels);
    // The story's first quest promises a wolf.
    constexpr int HOWLING_QUEST = 100000;
    const auto quest = std::ranges::find(me_.quests, HOWLING_QUEST, &QuestInfo::qidx);
    if (quest != me_.quests.end() && quest->isReward == 0)
        user.UpdateQuestList(Data::QUEST_GROUP::MAIN, *quest);

    // The sturdy ones stand in front, where the places 1 to 3 are.
    std::vector<const P_PET_LIST_INFO*> pets = BestPets();
    std::ranges::stable_sort(pets, std::greater(), [&](const P_PET_LIST_INFO* pet) {
        const PetBasicState stats = (*user._PetList.Get(pet->idx))->GetBasicState(pet->lv);
        return stats.CON + stats.DEF;
    });
    // The sturdiest takes place 2, the next two 1 and 3, and the fourth begins behind them. There
    // are nine places, so a team must not be larger. Advice replaces this order only if it has a
    // place for everyone.
    std::vector<int> places{2, 1, 3, 4, 6, 5, 7, 9, 8};
    if (apart_.size() >= pets.size()) places = apart_;
    user._BattleDeck = std::make_shared<Data::DeckSlots>();
    for (size_t i = 0; i < pets.size(); ++i)
        (*user._BattleDeck)["S" + std::to_string(places[i])] = {places[i], static_cast<int>(i) + 1,
                                                                pets[i]->idx};
}

// The strongest that may fight together.
std::vector<const P_PET_LIST_INFO*> CareerPlayer::BestPets() const {
    const auto limits =
        OrEmpty(FindRow(Tables()._GlobalConfigureTable, &GlobalConfigureTable::costconfig, me_.user.lv));
    struct Candidate {
        const P_PET_LIST_INFO* pet;
        float power;
        int cost;
    };
    constexpr float HELP = 1.3f;  // of the element that a boss fears
    std::vector<Candidate> candidates;
    for (const P_PET_LIST_INFO& pet : me_.pets) {
        if (!companions_.empty() && std::ranges::count(companions_, pet.idx) == 0) continue;
        PetData data;
        data.SetInfoFromPacket(pet);
        // Weighs in the choice alone: a helper of 100 counts as 130 and goes before one of 120,
        // while Power still adds up the plain values.
        const float help = data.GetElementalMain() == helpful_ ? HELP : 1;
        candidates.push_back({&pet, help * data.GetAttackPower(), data.sarCost()});
    }
    // The strongest first, or those who are worth their mana: whichever makes the stronger team.
    struct Team {
        std::vector<const P_PET_LIST_INFO*> pets;
        float power = 0;
    };
    // Goes down the sorted list and takes whoever still fits; one too dear is passed over, and
    // cheaper ones after it may still come. The species is entered last, so a creature that did
    // not fit does not bar another of its kind.
    auto choose = [&](auto worth) {
        std::ranges::stable_sort(candidates, std::greater(), worth);
        Team team;
        std::set<int> species;
        int leadership = limits->m_btcharisma;
        for (const Candidate& each : candidates)
            if (std::ssize(team.pets) < limits->m_btbatchlimit && each.cost <= leadership &&
                species.insert(each.pet->sidx).second) {
                leadership -= each.cost;
                team.pets.push_back(each.pet);
                team.power += each.power;
            }
        return team;
    };
    const Team strongest = choose(&Candidate::power);
    // With 10 to spend, power 100 at cost 10 fills the first team alone, while 60 and 55 at cost 5
    // each make 115 here and win. A tie goes to the first.
    const Team cheapest =
        choose([](const Candidate& each) { return each.power / static_cast<float>(each.cost); });
    return strongest.power < cheapest.power ? cheapest.pets : strongest.pets;
}

int CareerPlayer::Power() const {
    FillModel();
    int power = 0;
    const Data::UserData& user = Data::UserData::Instance();
    for (const auto& [place, slot] : *user._BattleDeck)
        power += ToInt((*user._PetList.Get(slot.m_petIdx))->GetAttackPower());
    return power;
}

// Eats what is there, then what the inn sells, and else goes to bed.
void CareerPlayer::EatFor(int points) {
    // Each request renews me_, so the points and the bag are looked at afresh in every round; what
    // is bought is eaten in a later one.
    while (me_.user.action_point < points) {
        const auto food = std::ranges::find_if(me_.bag.stack, [](const StackItem& stack) {
            return stack.GetItemTypeToSidx() == static_cast<int>(ITEM_TYPE::COOK) && stack.cnt > 0;
        });
        if (food != me_.bag.stack.end() &&
            Try(P_ITEM_ADD_FOOD{food->idx, food->sidx, std::min(food->cnt, 5)}))
            continue;
        constexpr int INN = static_cast<int>(Data::SHOP_GROUP::FINISHED);
        bool isBought = false;
        Try(P_SHOP_ITEM_LIST{.shop_id = INN});
        for (int offer : ListShopRows(Tables(), Data::SHOP_GROUP::FINISHED))
            isBought = isBought || Try(P_SHOP_ITEM_BUY{.shop_id = INN, .item_sidx = offer, .buy_cnt = 5});
        if (isBought) continue;
        // Not through Pass: a night moves the server's clock but is no time with the game in hand.
        server_.MoveClock(static_cast<int64_t>(DAY / 2));
        Try(P_USER_CHECK_DAILY());
        evening_ = 0;
        ++days_;
    }
}

void CareerPlayer::RaiseLevels() {
    Try(P_USER_LEVEL_UP{me_.user.lv, me_.user.lv + 1});
    P_GAME_PET_LEVEL_UP pets;
    for (const P_PET_LIST_INFO& pet : me_.pets) pets.pets.push_back({pet.idx, pet.sidx, pet.lv, pet.lv + 1});
    Try(pets);
    if (const int points = me_.user.save_states_up; points > 0) {
        // Half into strength, for the sword; the rest into life and defence.
        const int con = points / 4, def = points / 4;
        // Quarters are rounded down and strength gets the rest: 10 points give 6, 2 and 2, and 3
        // points all go to strength.
        Try(P_USER_SET_STAT{{.STR = points - con - def, .CON = con, .DEF = def}});
    }
}

// Of 10,000 gold in four parts, a price up to 2,500 is affordable. For crystals parts has no
// effect, and any money but gold is held against them. A refusal is counted as too dear under the
// purpose.
bool CareerPlayer::Affords(HttpProtocol purpose, ITEM_TYPE money, int64_t price, int parts) {
    const bool isGold = money == ITEM_TYPE::GOLD;
    if ((isGold ? me_.user.gold / parts : Crystals()) >= price) return true;
    ++(isGold ? ledger_[purpose].gold : ledger_[purpose].crystals).tooDear;
    return false;
}
