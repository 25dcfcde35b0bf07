#include "core/global/events.h"

#include <algorithm>

#include "core/global/app_data.h"

std::vector<EventList> MergeEvents(std::vector<EventList> events, const std::vector<EventList>& buffs) {
    for (const EventList& buff : buffs) {
        auto same = std::find_if(events.begin(), events.end(), [&](const EventList& event) {
            return event.gi_idx == buff.gi_idx && event.gi_status == buff.gi_status;
        });
        if (same == events.end())
            events.push_back(buff);
        else
            same->gi_value += buff.gi_value;
    }
    return events;
}

std::vector<EventList> RunningEvents(const std::vector<EventList>& events,
                                     const std::vector<EventList>& buffs) {
    const auto isEnergy = [](const EventList& each) {
        return each.gi_idx == static_cast<int>(Data::EVENT_TYPE::ACTION) && each.gi_status == 1;
    };
    std::vector<EventList> running = MergeEvents(events, buffs);
    const auto event = std::ranges::find_if(events, isEnergy), buff = std::ranges::find_if(buffs, isEnergy);
    if (event != events.end() && buff != buffs.end())
        std::ranges::find_if(running, isEnergy)->gi_value = event->gi_value * buff->gi_value / 100;
    return running;
}

std::vector<EventList> BuffAsEvents(const BuffInfo& buff, int64_t now) {
    std::vector<EventList> events;
    for (size_t i = 0; i < buff.nBuffIdx.size(); ++i) {
        int value = i < buff.nBuffMultiple.size() ? buff.nBuffMultiple[i] : 0;
        events.push_back({buff.nBuffIdx[i], value, 1, now, now + buff.nLeftTime});
    }
    return events;
}
