#pragma once

#include <cstddef>
#include <vector>

#include "engine/time/clock.h"

class Component;

// All calls that components have put off. They go on while their objects are hidden.
class TimedCalls {
public:
    using Operation = void (*)(Component&);

    // A negative interval means once. A repeating call replaces the owner's earlier one of that name.
    void Add(Component& owner, Operation operation, float first, float interval, TimeKind time);
    // No operation: all of the owner's.
    void Remove(const Component& owner, Operation operation);
    // Runs what is due: the earliest first, then by creation. A repeating call runs at most once in a
    // frame and keeps its beat.
    void Run();

private:
    struct Call {
        Component* owner;  // null: cancelled
        Operation operation;
        double due;
        float interval;
        TimeKind time;
    };
    struct Due {
        double late;
        size_t index;
    };

    std::vector<Call> calls_;
    std::vector<Due> due_;
};
