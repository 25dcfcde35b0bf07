#pragma once

#include <functional>
#include <vector>

#include "engine/record/fields.h"
#include "tools/career/player.h"

// What the story asks for beside its bosses, and how long it took before one of them.
struct Errand {
    int quest = 0;
    float minutes = 0;
    FIELDS(Errand, quest, minutes)
};

// The boss at the end of a stage, from the first visit until it is beaten.
struct BossVisits {
    int stage = 0;
    int power = 0;                 // of the team at the first visit
    float chance = 0, byHand = 0;  // of 1: to win that visit, on automatic and with commands
    float life = 0, fallen = 0;    // after such a win: what the team has left, of 1, and who has fallen
    float ownTurns = 0;            // of the summoner in such a fight by hand
    int visits = 0, fights = 0;    // the latter with the training between them
    float minutes = 0;
    float hours = 0;  // of the whole career, when it was beaten
    bool isBeaten = false;
    std::vector<Errand> errands = {};  // before it
    FIELDS(BossVisits, stage, power, chance, byHand, life, fallen, ownTurns, visits, fights, minutes, hours,
           isBeaten, errands)
};

// What one stage took.
struct Stay {
    int level = 0, pets = 0, battles = 0, losses = 0, fieldLosses = 0;
    double hours = 0;
    int days = 0;
    BossVisits boss = {};
    Choices choices = {};
    Ledger ledger = {};
    int64_t gold = 0, crystals = 0;  // at the end

    bool IsCleared() const { return boss.isBeaten; }
};

// How often each boss is fought for trial at the first visit.
struct Trials {
    int onAutomatic = 0, byHand = 0;
};

// Goes from stage to stage as the player's habits are, and trains on the paths. A path that is too hard is
// left for the one before.
class StoryRoad {
public:
    explicit StoryRoad(CareerPlayer& player, Trials trials = {}) : player_(player), trials_(trials) {}

    // As far as the last stage, or until the player gives up.
    void Go(int last, const std::function<void(const Stay&)>& tell);

private:
    Stay Clear(int stage);
    void FollowQuests(Stay& stay);
    // One step towards it. False: there is no way.
    bool Follow(const QuestInfo& quest, Stay& stay);
    void Train(Stay& stay);
    void LookAhead(BossVisits& boss) const;
    bool IsLikelyToWin(int stage) const;

    CareerPlayer& player_;
    Trials trials_;
    std::vector<int> stages_;  // open ones
    size_t field_ = 0;
    int wins_ = 0;
    int matches_ = 0;  // won in the arena
};
