/*
 * Follows the stones that hatch in the incubator's slots and the points of a hatching event. A
 * slot stores its end and its whole duration; the time left and the progress are worked out
 * against the server's time on each call. In an event with limited rewards, taking the last one
 * holds the points at their maximum.
 */
#include "data/model/pets/hatch_data.h"

#include <algorithm>

#include "data/model/server_now.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/number.h"

TimeSpan HatchSlotData::RemainTime() const {
    return HatchTime - ServerNow();
}

bool HatchSlotData::IsReady() const {
    return SlotState == SLOT_STATE::COMPLETE ||
           (SlotState == SLOT_STATE::HATCHING && RemainTime() <= TimeSpan());
}

float HatchSlotData::ProcessRate() const {
    if (TotalTime == 0) return 1;
    const auto total = static_cast<float>(TotalTime);
    return (total - static_cast<float>(RemainTime().TotalSeconds())) / total;
}

// Multiplied first: as a share, 53 % would be a little less.
int HatchSlotData::ProcessPercent() const {
    // With 200 seconds in all and 94 left, 106 * 100 / 200 gives 53.
    if (TotalTime <= 0) return 100;
    return std::clamp(ToInt((TotalTime - RemainTime().TotalSeconds()) * 100 / TotalTime), 0, 100);
}

void HatchSlotData::SetHatchData(int hatchingStoneIdx, const HatchInfo& info, DateTime hatchTime,
                                 int totalTime) {
    HatchingStoneIdx = hatchingStoneIdx;
    HatchingInfo = info;
    HatchTime = hatchTime;
    TotalTime = totalTime;
    // HatchTime must be set by now, as RemainTime reads it. Without a stone the slot becomes ON,
    // whatever state it had.
    if (hatchingStoneIdx <= 0)
        SlotState = SLOT_STATE::ON;
    else
        SlotState = RemainTime().TotalSeconds() > 0 ? SLOT_STATE::HATCHING : SLOT_STATE::COMPLETE;
}

HatchEventData::HatchEventData(int eventIndex)
    : EndTime(DateTime::DeviceNow()), eventTableData_(EmptyRow<JsonData::HatchPointGroupData>()) {
    auto row =
        FindRow(DataManager::Instance()._HatchTable, &JsonData::HatchTable::HatchPointGroup, eventIndex);
    if (!row) return;
    eventIndex_ = eventIndex;
    eventTableData_ = row;
    // A closing time that cannot be parsed ends the event at once.
    EndTime = DateTime::Parse(row->dtClose).value_or(ServerNow());
}

bool HatchEventData::IsUsedUp() const {
    return eventTableData_->nRepeatCnt > 0 && RecvCount >= eventTableData_->nRepeatCnt;
}

void HatchEventData::SetCurPoint(int point) {
    if (eventTableData_ == EmptyRow<JsonData::HatchPointGroupData>()) return;
    CurPoint = IsUsedUp() ? eventTableData_->nMaxPoint : point;
}

// Also corrects points that were set before the count, so the two setters can be called in either
// order.
void HatchEventData::SetRecvCount(int count) {
    RecvCount = count;
    if (IsUsedUp()) CurPoint = eventTableData_->nMaxPoint;
}

bool HatchEventData::isComplete() const {
    return CurPoint >= eventTableData_->nMaxPoint;
}
bool HatchEventData::canRecvReward() const {
    // A repeat count of -1 sets no limit.
    return eventTableData_->nRepeatCnt == -1 || RecvCount < eventTableData_->nRepeatCnt;
}
bool HatchEventData::isEnableEvent() const {
    return EndTime > ServerNow();
}
