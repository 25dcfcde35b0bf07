#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/battles/battle_trial.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/record/json.h"
#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/request.h"
#include "sandbox/game/game_server.h"
#include "tools/career/money.h"

constexpr double DAY = 24 * 3600;  // seconds

inline const DataManager& Tables() {
    return DataManager::Instance();
}

struct Habits {
    std::string_view name;
    bool isTidy = false;  // dresses creatures, enhances, learns in the guild and buys what helps
    // Does what the story asks for and what the day offers before each boss, and cooks. Others take each boss
    // as it comes.
    bool followsQuests = false;
    bool isByHand = false;  // gives the summoner's commands
    // Does what pays most: leaves a boss who would win after half a minute, for what a defeat teaches.
    bool isCunning = false;
    // Trains where a fight teaches most, with whoever learns most there.
    bool isStudious = false;
};
constexpr Habits HABITS[] = {{"quests", true, true},
                             {"straight", true},
                             {"careless"},
                             {"cunning", true, false, false, true},
                             {"studious", true, false, false, false, true},
                             {"hand", true, true, true}};

// In how many fights the summoner had an active turn, which is where a player by hand decides.
struct Choices {
    double fights = 0, lasted = 0;  // seconds, all together
    double asked = 0, seconds = 0;  // until the first such turn
    double turns = 0, choices = 0;  // by hand: all of them, and those with more to press than to gather mana
};

// Somebody who plays the game on automatic and spends what comes in without much thought: the strongest
// creatures fight, the best pieces are worn, points are spread, everything else is sold.
class CareerPlayer {
public:
    // The folders hold the servers' content and their accounts. The same seed gives the same career.
    CareerPlayer(const std::string& content, const std::string& accounts, int seed, const Habits& habits);

    const GameAccount& Account() const { return me_; }
    double Hours() const { return seconds_ / 3600; }  // with the game in hand
    int Days() const { return days_; }
    int64_t Crystals() const { return int64_t{me_.user.cristal1} + me_.user.cristal2; }

    int Power() const;  // of the best deck, as its screen shows it
    const Habits& Ways() const { return habits_; }
    // Since the last time.
    Ledger TakeLedger() { return std::exchange(ledger_, {}); }
    Choices TakeChoices() { return std::exchange(choices_, {}); }

    // One battle of a stage on its field, or the one that clears it. Answers whether it was won.
    bool Meet(int stage);
    bool Challenge(int stage);
    // Begins the latter, and leaves.
    void GiveUp(int stage);
    // One on these fields or in the labyrinth, wherever it teaches most, with whoever learns most there.
    bool Study(const std::vector<int>& stages);
    // One beside the paths: a daily stage, or the boss of a labyrinth's floor, after those of the floors
    // before.
    bool Win(int battle);
    void Pass(double seconds);
    // Back in town: levels, gifts, equipment, eggs, guild.
    void Visit();

    // Only these fight from now on; with none, the best do.
    void TakeAlong(std::vector<int64_t> pets) { companions_ = std::move(pets); }
    // Those who are soonest old enough for another form.
    std::vector<int64_t> LittleOnes() const;
    // Somebody takes another form. False: nobody can yet.
    bool Evolve();
    // What a quest asks for in town.
    void Finish(const QuestInfo& quest) { Advance(quest, quest.process_finish_cnt); }
    // One training; of a skill that is good enough only when somebody asks for it. False: none can be had.
    bool TrainSkill(bool isAskedFor);

    // Fights for trial, with nothing to gain or lose. The trial's seed only numbers it: each career throws
    // its own dice, and others at each visit.
    BattleTrial::Outcome Rehearse(BattleTrial trial) const;
    std::vector<ColosseumRankList> ArenaRanking();

private:
    template <class Result, RequestPacket Packet>
    Result Ask(const Packet& packet);
    template <RequestPacket Packet>
    bool Try(const Packet& packet);
    std::string Post(const SendInfo& info);
    static constexpr std::string_view GRANTED = "\"errno\":0";

    struct Place {
        int stage, battle;
        BattleType type;
        int points;
    };
    Place PathOf(int stage) const;
    static Place GateOf(int stage);
    static Place FloorOf(int battle);
    bool IsOpen(const JsonData::LabyStage& floor) const;
    bool Fight(const Place& place);
    std::vector<Place> OpenPlaces(const std::vector<int>& stages) const;
    double TaughtAt(const Place& place);
    void Heed(const BattleTrial::Outcome& outcome);
    int Owned(int item) const;
    void FillModel() const;
    std::vector<const P_PET_LIST_INFO*> BestPets() const;

    void EatFor(int points);
    void RaiseLevels();
    void Report(const P_GAME_BATTLE_END* battle, bool isCapture);
    void Report(GuildUI::QuestTrigger deed);
    void Advance(const QuestInfo& quest, int count);
    void TakeGifts();
    void OpenBooks();
    void Dress();
    void DressPets();
    void Hatch();
    void SellRest();
    void PartWithTwins();
    void Enchant();
    bool Hammer(int64_t idx);
    void LearnInGuild();
    void BuyNests();
    void Cook();
    bool Buy(Data::SHOP_GROUP shop, int offer);
    // Crystals are there to be spent; of the gold one thing may take one of so many parts.
    bool Affords(HttpProtocol purpose, Data::ITEM_TYPE money, int64_t price, int parts = 4);

    GameServer server_;
    const Habits& habits_;
    Ledger ledger_;
    Choices choices_;
    GameAccount me_;
    std::vector<int64_t> companions_;
    struct Lesson {
        Place place;
        std::vector<int64_t> team;
        int fights = 0;
    };
    std::optional<Lesson> lesson_;
    // What the last defeat by a boss has taught: where to stand, and who helps.
    std::vector<int> apart_;
    Data::Elemental helpful_ = Data::Elemental::None;
    uint64_t seed_;
    int requests_ = 0;
    double seconds_ = 0, evening_ = 0;
    bool hasFought_ = false;  // since the last errands
    int days_ = 1;
};

template <class Result, RequestPacket Packet>
Result CareerPlayer::Ask(const Packet& packet) {
    Result result;
    std::string error;
    const std::string answer = Post(GetData(packet));
    if (!ReadJson(answer, result, &error)) throw std::runtime_error(answer + ": " + error);
    return result;
}
template <RequestPacket Packet>
bool CareerPlayer::Try(const Packet& packet) {
    return Post(GetData(packet)).find(GRANTED) != std::string::npos;
}
