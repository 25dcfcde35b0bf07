#include "data/model/progress/time_gifts.h"

#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"

RowRef<JsonData::AccumulateRewardData> TimeGifts::Gift(int number) {
    return FindRow(DataManager::Instance()._AttendRewardTable, &JsonData::AttendRewardTable::AccumulateReward,
                   number);
}

RowRef<JsonData::AccumulateRewardData> TimeGifts::Next() {
    return Gift(Data::GlobalData::Instance()->AccConnectRewardCount + 1);
}

void TimeGifts::Forget() {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    global.AccStartTime = global.GetServerTime();
}

void TimeGifts::BeginDay() {
    Data::GlobalData::Instance()->AccConnectRewardCount = 0;
    Forget();
}

bool TimeGifts::IsNextReady() {
    const auto next = Next();
    return next && Data::GlobalData::Instance()->GetAccConnectTime().TotalSeconds() > next->nTime;
}
