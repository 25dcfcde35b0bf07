#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/global/events.h"
#include "engine/record/ordered_map.h"
#include "net/commands/tutorial.h"
#include "net/packets/items.h"
#include "net/packets/pets.h"
#include "net/packets/player.h"
#include "net/packets/quests.h"
#include "net/packets/shops.h"

// The battle that the player has paid for and not yet won.
struct OpenBattle {
    int key = 0;  // 0: none
    int stage = 0;
    int type = 0;  // BattleType
    int64_t begun = 0;
    FIELDS(OpenBattle, key, stage, type, begun)
};

// What a shop offers to the player now.
struct ShopShelf {
    std::vector<int> rows;  // of the shop's table
    int64_t changes = 0;    // when new ones come by themselves; 0: never
    OrderedMap<int, int> bought = {};
    FIELDS(ShopShelf, rows, changes, bought)
};

struct AttendanceSeries {
    int type = 0;  // 1 daily, 2 newcomers
    int taken = 0;
    int64_t lastDay = 0;
    FIELDS(AttendanceSeries, type, taken, lastDay)
};

struct ArenaFight {
    int64_t rival = 0;
    int64_t time = 0;
    int winLose = 0;
    FIELDS(ArenaFight, rival, time, winLose)
};
struct ArenaState {
    int points = 0;
    int best = 0;  // highest grade ever
    int wins = 0, losses = 0, draws = 0;
    std::vector<int64_t> targets;
    int64_t nextTargets = 0;  // the next free refresh
    int64_t openFight = 0;    // the rival in the fight that runs; 0: none
    std::vector<ArenaFight> history;
    int64_t dayRewarded = 0, weekRewarded = 0;
    FIELDS(ArenaState, points, best, wins, losses, draws, targets, nextTargets, openFight, history,
           dayRewarded, weekRewarded)
};

// What starts anew each day.
struct DayState {
    int64_t day = 0;
    int connected = 0;    // seconds
    int timeRewards = 0;  // taken for being connected
    int ticketsBought = 0;
    int donationsInGold = 0, donationsInCrystals = 0;
    std::vector<int> stages = {};  // daily stages won
    std::vector<int> gifts = {};   // series of the calendar that have brought theirs
    FIELDS(DayState, day, connected, timeRewards, ticketsBought, donationsInGold, donationsInCrystals, stages,
           gifts)
};

// A day, a week or a month that was left, with what had begun anew in it. When the clock was only wrong for a
// moment, it goes on.
struct LeftPeriod {
    int group = 0;       // of its quests
    int64_t number = 0;  // counted on over the years
    std::vector<QuestInfo> quests = {};
    OrderedMap<int, int> done = {};  // for each of them, reported or not
    DayState day = {};               // of a day
    int64_t rewarded = 0;            // of a day or a week: ArenaState's
    int points = 0;                  // of a month: the season's
    FIELDS(LeftPeriod, group, number, quests, done, day, rewarded, points)
};

// When something ends, before the clock went back and after.
struct MovedEnd {
    int64_t from = 0, to = 0;
    FIELDS(MovedEnd, from, to)
};

// The pets of the first tutorial.
struct TutorialState {
    bool isDone = false;
    std::vector<TutoPetInfo> kept;
    std::optional<TutoPetInfo> captured;  // waits to be kept
    int chosen = 0;
    FIELDS(TutorialState, isDone, kept, captured, chosen)
};

// Everything that the servers know of one player.
struct GameAccount {
    std::string uuid;
    std::string server;                          // the game server chosen; empty: none yet
    OrderedMap<std::string, std::string> names;  // what a ready-made player is called, by game server
    bool isRegistered = false;
    int rnd = 0;           // of the last login
    int64_t lastIdx = 0;   // the last server number given to something of this player
    int64_t seen = 0;      // the last request
    int64_t fedAt = 0;     // until when hunger is reckoned
    int64_t restedAt = 0;  // until when action points are reckoned

    P_USER_GET_USER_INFO_RESULT_INFO user;
    P_USER_ASSET_INFO_RESULT bag;
    std::vector<P_PET_LIST_INFO> pets;
    std::vector<P_DECK_LIST_INFO> decks;
    std::vector<HatchInfo> hatches;
    std::vector<HatcherPointsInfo> hatchPoints;
    std::vector<int> hatched;  // species, until all of their grade have been
    std::vector<QuestInfo> quests;
    OrderedMap<int, int> deeds;       // how often, by QuestTrigger
    OrderedMap<int, int> captured;    // how often, by species
    OrderedMap<int, int> combined;    // how often, by soul piece
    OrderedMap<int, int> doneBefore;  // how often, by mission, before it began
    std::vector<int> knowDish;        // quests that have counted the newest dishes
    int newDishes = 1;                // how many those are
    int64_t nextSubQuests = 0;        // the next free refresh
    std::vector<GuildSkillList> guildSkills;
    std::vector<MailInfo> mails;
    std::vector<std::string> coupons;  // used up
    std::string chatKey;               // opens the chat
    OrderedMap<int, ShopShelf> shops;
    OrderedMap<int, int> growthPacks;       // bought ones, with the level up to which they are paid
    OrderedMap<int, int64_t> passesPaid;    // the last day of each monthly pass whose goods have come
    std::vector<std::string> changedKinds;  // of stacks that changed while the player was away
    std::optional<BuffInfo> buff;
    int64_t buffEnds = 0;
    OrderedMap<int, std::vector<int>> labyrinth;  // cleared floors by group
    std::vector<int> chores;                      // daily stages ever won
    std::vector<AttendanceSeries> attendance;
    OpenBattle battle;
    int defeats = 0;  // in a row, before the boss that the story has come to, with training between them
    bool hasTrained = false;  // on that boss's path since the last defeat
    ArenaState arena;
    DayState today;
    std::vector<LeftPeriod> leftPeriods;   // the last few of each kind
    int64_t wentBack = 0, wentBackAt = 0;  // by so many seconds the clock last did, and what it showed then
    std::vector<MovedEnd> movedEnds;
    TutorialState tutorial;
    bool canCook = true;  // has been through the kitchen's lesson, or came before it was moved

    const std::string& NameOn(const std::string& gameServer) const {
        const std::string* own = names.Get(gameServer);
        return own ? *own : user.name;
    }

    FIELDS(GameAccount, uuid, server, names, isRegistered, rnd, lastIdx, seen, fedAt, restedAt, user, bag,
           pets, decks, hatches, hatchPoints, hatched, quests, deeds, captured, combined, doneBefore,
           knowDish, newDishes, nextSubQuests, guildSkills, mails, coupons, chatKey, shops, growthPacks,
           changedKinds, buff, buffEnds, labyrinth, chores, attendance, battle, defeats, hasTrained, arena,
           today, leftPeriods, wentBack, wentBackAt, movedEnds, passesPaid, tutorial, canCook)
};
