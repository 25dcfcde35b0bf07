#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/time/date_time.h"

// One running event of the game; the wire form of the server's list.
struct EventList {
    int gi_idx = 0;  // Data::EVENT_TYPE
    int gi_value = 0;
    int gi_status = 0;  // 1 while active
    int64_t gi_start = 0;
    int64_t gi_end = 0;
    FIELDS(EventList, gi_idx, gi_value, gi_status, gi_start, gi_end)
};

// The cook buff in effect; the wire form.
struct BuffInfo {
    int m_nidx = 0;
    int m_nshopgroup = 0;
    std::string m_strname;
    int nItemType = 0;
    int nItemIdx = 0;
    int m_nbuymoney = 0;
    int m_nslot = 0;
    int m_nsellrefresh = 0;
    int nTimeLimit = 0;  // full length in seconds
    std::vector<int> nBuffIdx;
    std::vector<int> nBuffMultiple;
    int nLeftTime = 0;  // seconds; negative: no buff runs
    DateTime endTime;   // not sent
    FIELDS(BuffInfo, m_nidx, m_nshopgroup, m_strname, nItemType, nItemIdx, m_nbuymoney, m_nslot,
           m_nsellrefresh, nTimeLimit, nBuffIdx, nBuffMultiple, nLeftTime)
};

// The events with the cook buff merged in: a buff adds its value to the running event of its kind.
std::vector<EventList> MergeEvents(std::vector<EventList> events, const std::vector<EventList>& buffs);
// The same for all that runs now. What both leave of a battle's energy multiplies, or fights would be dearer
// with the two than with one.
std::vector<EventList> RunningEvents(const std::vector<EventList>& events,
                                     const std::vector<EventList>& buffs);
// The cook buff as event entries that begin now. A missing multiplier is 0.
std::vector<EventList> BuffAsEvents(const BuffInfo& buff, int64_t now);
