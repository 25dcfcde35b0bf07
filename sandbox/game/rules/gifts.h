#pragma once

#include "core/global/global_data.h"

// What the servers hand out of their own accord, beside what the tables name. The content checker reads it
// too, when it works out what a player can have.

// Goods are named by their table row, money by its kind.
struct Gift {
    int row, count;
};

// What everybody begins with: enough to feed, cook and shop a little.
inline constexpr Gift FIRST_BAG[] = {
    {10110001, 5},  // food
    {40110001, 6},  // and something to cook
    {40710001, 6},
    {30101001, 1},
};
constexpr int FIRST_BOOK = 10310001;
constexpr int FIRST_SKILL = 10310004;  // learnt and equipped: there is a choice from the first battle on
constexpr int FIRST_NEST = 20490011;   // a moonstone in which somebody knocks already
inline constexpr Gift FIRST_MAIL[] = {{20490002, 1}, {2, 1000}, {20610042, 2}};

// In random boxes: a moonstone of the box's grade (the row follows this one), these, or equipment.
constexpr int BOX_STONES = 20490000, REINFORCE_STONE = 20610026;

// Packages that run for a month bring a pass of their own: its group of daily goods, its offer, its row.
struct MonthlyPass {
    int goods, offer, row;
};
inline constexpr MonthlyPass MONTHLY_PASSES[] = {
    {1, Data::GlobalData::MONTHLY_HIGH_SHOP_INDEX, Data::GlobalData::MONTHLY_HIGH_ITEM_INDEX},
    {2, Data::GlobalData::MONTHLY_NORMAL_SHOP_INDEX, Data::GlobalData::MONTHLY_NORMAL_ITEM_INDEX}};

constexpr int CORE_SHARDS = 20610090;        // of a broken skill core
constexpr int HATCH_EVENT_GOODS = 20490003;  // for points of hatching
