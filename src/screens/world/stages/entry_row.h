#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/around/entry.h"
#include "data/battle/battle_level.h"
#include "data/battle/stage_kinds.h"

namespace JsonData {
struct DailyStage;
struct LabyStage;
struct Stage;
}  // namespace JsonData

namespace StageUI {

// What a row leads to: a walk through the stage's field, the challenge of the stage, a floor of a labyrinth
// or a battle of the day.
enum class Way { Field, Challenge, Floor, Daily };

// Why a way is closed; None: it is open.
enum class Lock {
    None,
    Earlier,  // another stage has to be cleared before
    Itself,   // it has to be cleared on its field before
    Missing,  // the stage has no such way
    Boss,     // the floor's boss has to be beaten on foot
    Ticket,   // not one is there
    Done,     // today already
};

// One row of the list of adventures, whatever table it comes from.
struct EntryRow {
    explicit EntryRow(const JsonData::Stage& stage);
    explicit EntryRow(const JsonData::LabyStage& floor);
    explicit EntryRow(const JsonData::DailyStage& stage);

    StageType type;
    int number;                 // in its table
    std::string name, explain;  // source texts
    int power = 0;              // recommended; 0: nobody knows
    int opensAfter = 0;         // the stage that has to be cleared; 0: always open
    bool hasField = false, hasChallenge = false;
    int labyrinth = 0, floor = 0;
    int battle = 0;  // of those who walk on that floor
    int ticket = 0;
    std::vector<int> pets, monsters, items;  // to be met, to be fought, to be gained
    int monsterTable;                        // see PetPortrait
    Opponents opponents = {};                // where nothing else says how strong they are

    // Of the row as a whole, and of one of its ways.
    Lock GetLock() const;
    Lock GetLock(Way way) const;
    // Of each fight there; none when the tables do not know it.
    std::optional<EntryPrice> Price(Way way) const;

private:
    bool IsKeeperBeaten() const;  // of this floor
};

// Says it in the player's language.
std::string LockText(Lock lock, const EntryRow& row);

// A card of the list with all its rows.
struct Chapter {
    StageType type;
    int number;
    std::string title;   // a source text
    int opensAfter = 0;  // see EntryRow
    std::vector<EntryRow> rows = {};

    bool IsLocked() const;
    std::string Heading() const;  // in the player's language
    std::string Picture() const;
};

// A page of the list, by the numbers of its chapters.
struct Page {
    std::vector<Chapter> chapters;
    int ticket = 0;  // that its stages ask for
};
Page MakePage(StageType type, StageDifficulty difficulty);

}  // namespace StageUI
