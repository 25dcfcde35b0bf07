#pragma once

#include "data/tables/find_row.h"
#include "engine/time/date_time.h"
#include "net/packets/pets.h"

namespace JsonData {
struct HatchPointGroupData;
}

enum class SLOT_STATE { LOCK, ON, HATCHING, COMPLETE };

// A slot of the incubator.
struct HatchSlotData {
    HatchSlotData(int slotNum, bool isLock)
        : SlotNum(slotNum), SlotState(isLock ? SLOT_STATE::LOCK : SLOT_STATE::ON) {}

    int SlotNum;  // from 1
    SLOT_STATE SlotState;
    int HatchingStoneIdx = 0;
    DateTime HatchTime;  // the end
    int TotalTime = 0;   // seconds
    HatchInfo HatchingInfo;

    TimeSpan RemainTime() const;
    // Also before anybody has looked whether its time is over.
    bool IsReady() const;
    float ProcessRate() const;   // from 0 to 1, and beyond after the end
    int ProcessPercent() const;  // whole ones, up to 100
    void SetHatchData(int hatchingStoneIdx, const HatchInfo& info, DateTime hatchTime, int totalTime);
};

// An event that counts hatched stones.
class HatchEventData {
public:
    explicit HatchEventData(int eventIndex);

    int RecvCount = 0;
    int CurPoint = 0;
    DateTime EndTime;

    const JsonData::HatchPointGroupData& eventTableData() const { return *eventTableData_; }
    int eventIndex() const { return eventIndex_; }

    // Once all rewards were taken the points stay full.
    void SetCurPoint(int point);
    void SetRecvCount(int count);
    bool isComplete() const;
    bool canRecvReward() const;
    bool isEnableEvent() const;

private:
    bool IsUsedUp() const;

    RowRef<JsonData::HatchPointGroupData> eventTableData_;
    int eventIndex_ = 0;
};
