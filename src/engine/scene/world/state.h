#pragma once

#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/tasks/task_runner.h"
#include "engine/scene/tasks/timed_calls.h"
#include "engine/scene/world.h"

// Objects that come into sight together: all their Created hooks run before the first Shown.
struct Opening {
    std::vector<Component*> components;
    std::vector<Object*> copied;  // those that know this opening, until their Created hooks have run
    bool outOfSight = false;      // they are made ready all the same
};

// A scene whose objects are complete, but in no world yet.
struct World::PendingScene {
    std::string name;
    std::vector<Object*> tops;
    std::vector<Object*> objects;
    std::vector<std::shared_ptr<const void>> ahead;  // copies that its components will want
    ~PendingScene();
};

// The inside of the world: which objects there are, and who is called when.
struct World::State {
    // The running components that have a hook in one step of the frame, in the order of that step.
    class StepOrder {
    public:
        void Add(Component& component) { components_.push_back(&component); }
        void Sort();
        void DropHidden();
        static void DropHidden(std::vector<Component*>& components);
        template <void (Component::*Hook)()>
        void Run(const char* name);

    private:
        std::vector<Component*> components_;
        size_t sorted_ = 0;
    };

    std::unique_ptr<Clock> clock;
    std::vector<Object*> roots;
    std::string activeScene;
    std::shared_ptr<PendingScene> nextScene;

    TaskRunner tasks;
    TimedCalls calls;
    std::array<std::deque<std::function<void()>>, 5> steps;  // may grow while they run
    std::mutex postedMutex;
    std::vector<std::function<void()>> posted;
    std::vector<std::function<void()>> runningPosts;

    uint32_t componentsMade = 0;
    std::vector<Component*> arriving;  // shown, but not in the steps yet
    StepOrder frameSteps;
    StepOrder afterFrameSteps;
    bool someHidden = false;

    std::vector<Object*> dying;
    std::vector<std::unique_ptr<Component>> removed;

    bool quitting = false;
    bool quitNoticeGiven = false;
    FaultHandler faultHandler;

    // The place of an object among its siblings. A null parent is the top of the scene.
    std::vector<Object*>& Siblings(Object* parent);
    void Detach(Object& object);

    // An object and what is active below it comes into sight, or goes out of it.
    void Show(Object& top);
    void Hide(Object& top);
    // Complete copies come to life: all Created hooks, then Shown for what is in sight.
    void Open(std::span<Object* const> tops, std::vector<Object*> copied, Visibility visibility);
    void AddComponent(Component& component);  // one that was added at run time
    void ShowComponent(Component& component);
    void HideComponent(Component& component);

    // Brings shown components into the steps. Those that were not started yet are started now or, in the
    // middle of a frame, have to wait for its end.
    void Admit(bool start);
    void DropHidden();
    void RunWork(Step step);
    void RunPosted();
    void GiveQuitNotice();

    // Everything destroyed leaves now.
    void Bury();
    void Clear(bool persistentToo);
    void OpenNextScene();

private:
    void RunCreated(Opening& opening, size_t first);
    void RunShown(Opening& opening);
    // Tells the object and what is active below it, and collects their components.
    void SetShown(Object& top, bool shown, std::vector<Component*>& components);
    // Their last hooks.
    void End(Object& top);
    void End(Component& component);
    void Release(Object& top);
    void Release(Component& component);
};
