/*
 * Keeps the list of put-off calls and runs those that have come due. Cancelling only nulls an
 * entry's owner, so the indices that Run has gathered stay valid while calls cancel one another;
 * the next Run erases such entries before it gathers again. Calls added meanwhile wait for the
 * next Run.
 */
#include "engine/scene/tasks/timed_calls.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/fault.h"

void TimedCalls::Add(Component& owner, Operation operation, float first, float interval, TimeKind time) {
    if (interval >= 0)
        for (Call& call : calls_)
            if (call.owner == &owner && call.operation == operation && call.interval >= 0)
                call.owner = nullptr;
    double due = Time::SinceStart(time) + std::max(static_cast<double>(first), 0.0);
    calls_.push_back({&owner, operation, due, interval, time});
}

void TimedCalls::Remove(const Component& owner, Operation operation) {
    for (Call& call : calls_)
        if (call.owner == &owner && (!operation || call.operation == operation)) call.owner = nullptr;
}

void TimedCalls::Run() {
    std::erase_if(calls_, [](const Call& call) { return !call.owner; });
    due_.clear();
    for (size_t i = 0; i < calls_.size(); ++i) {
        const Call& call = calls_[i];
        if (call.time == TimeKind::Scaled && Time::Scale() == 0) continue;
        if (Time::HasCome(call.due, call.time)) due_.push_back({Time::SinceStart(call.time) - call.due, i});
    }
    std::ranges::sort(due_, [](const Due& a, const Due& b) {
        return a.late != b.late ? a.late > b.late : a.index < b.index;
    });
    for (const Due& due : due_) {
        Call& call = calls_[due.index];
        if (!call.owner) continue;  // cancelled by a call before it
        // Owner and operation are copied out because the operation may add calls and so move the
        // list's storage.
        Component& owner = *call.owner;
        Operation operation = call.operation;
        // The entry is settled before its operation runs. With an interval of 0.5 and 1.2 late,
        // due moves by (2 + 1) * 0.5 = 1.5, to 0.3 from now. An interval of 0 leaves it due.
        if (call.interval < 0)
            call.owner = nullptr;
        else if (call.interval > 0)
            call.due += (std::floor(std::max(due.late, 0.0) / call.interval) + 1) *
                        static_cast<double>(call.interval);
        try {
            operation(owner);
        } catch (...) {
            ReportFault(owner, "timed call");
        }
    }
}
