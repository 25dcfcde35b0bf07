#pragma once

#include <memory>
#include <vector>

#include "engine/scene/tasks/task.h"

class Component;

struct RunningTask {
    Task task;
    Component* owner;
    bool stepping = false;  // its code is on the stack: it may not be released yet
    bool ended = false;
};

// All tasks of the world.
class TaskRunner {
public:
    TaskHandle Start(Component& owner, Task task);
    // Every task that waited before this frame and whose wait is over goes on.
    void Resume();
    void StopAll(const Component& owner);
    static void Stop(RunningTask& running);

private:
    static void Step(RunningTask& running);
    void Tidy();

    std::vector<std::shared_ptr<RunningTask>> tasks_;
    int busy_ = 0;  // walks through the list that are under way
};
