#pragma once

#include "data/tables/find_row.h"

namespace JsonData {
struct AccumulateRewardData;
}

// The gifts for staying in the game are taken in their order.
namespace TimeGifts {

RowRef<JsonData::AccumulateRewardData> Gift(int number);  // from 1
// None when all have been taken.
RowRef<JsonData::AccumulateRewardData> Next();
// The player has stayed long enough for the next one.
bool IsNextReady();
// None can be taken before the server counts the time anew: one was refused,
void Forget();
// or a new day has begun.
void BeginDay();

}  // namespace TimeGifts
