/*
 * Sets up and takes down the one current world, and answers the look-ups and requests made to it
 * between and during frames. The constructor starts the clock before it publishes the world; the
 * destructor ends all objects while the world can still be reached, then withdraws it under
 * currentMutex before its state goes. PostToFrame takes that mutex first and the world's
 * postedMutex second.
 */
#include "engine/scene/world.h"

#include <chrono>
#include <mutex>
#include <stdexcept>

#include "engine/scene/fault.h"
#include "engine/scene/post.h"
#include "engine/scene/world/state.h"

namespace {

// Changed by the game's thread only; other threads read it under the lock.
World* current = nullptr;
std::mutex currentMutex;

class MachineClock : public Clock {
public:
    double Now() override { return std::chrono::duration<double>(Steady::now() - start_).count(); }

private:
    using Steady = std::chrono::steady_clock;
    Steady::time_point start_ = Steady::now();
};

template <class Fits>
Object* FindBelow(Object& top, bool hiddenToo, const Fits& fits) {
    // An inactive object rules out its whole branch, even active children. Otherwise the search
    // goes depth first, a parent before its children.
    if (!hiddenToo && !top.ActiveSelf()) return nullptr;
    if (fits(top)) return &top;
    for (size_t i = 0; i < top.ChildCount(); ++i)
        if (Object* found = FindBelow(top.Child(i), hiddenToo, fits)) return found;
    return nullptr;
}

}  // namespace

World::World(std::unique_ptr<Clock> clock) {
    if (current) throw std::logic_error("There is a world already");
    state_ = std::make_unique<State>();
    state_->clock = clock ? std::move(clock) : std::make_unique<MachineClock>();
    Time::Start(state_->clock.get());
    std::lock_guard lock(currentMutex);
    current = this;
}

World::~World() {
    if (state_->quitting) state_->GiveQuitNotice();
    // A scene that was let in but never opened is given up here, so it cannot open any more.
    state_->nextScene = nullptr;
    state_->Clear(true);
    {
        std::lock_guard lock(currentMutex);  // from now on nobody posts
        current = nullptr;
    }
    state_ = nullptr;
    Time::Start(nullptr);
}

World& World::Current() {
    if (!current) throw std::logic_error("There is no world");
    return *current;
}

bool World::Exists() {
    return current;
}

void World::AddStep(Step step, std::function<void()> work) {
    state_->steps[static_cast<size_t>(step)].push_back(std::move(work));
}

void World::Post(std::function<void()> work) {
    std::lock_guard lock(state_->postedMutex);
    state_->posted.push_back(std::move(work));
}

void PostToFrame(std::function<void()> work) {
    // Held through the call to Post, so the destructor cannot withdraw the world between the check
    // and the use. Without a world the work is dropped.
    std::lock_guard lock(currentMutex);
    if (current) current->Post(std::move(work));
}

const std::string& World::ActiveScene() const {
    return state_->activeScene;
}

const std::vector<Object*>& World::Roots() const {
    return state_->roots;
}

Object* World::FindObject(std::string_view name, bool hiddenToo) const {
    auto isWanted = [name](const Object& object) { return object.Name() == name; };
    for (Object* root : state_->roots)
        if (Object* found = FindBelow(*root, hiddenToo, isWanted)) return found;
    return nullptr;
}

void World::Quit() {
    // Only a mark: RunFrame gives the notice at its end, or the destructor does if no frame
    // follows.
    state_->quitting = true;
}

bool World::IsQuitting() const {
    return state_->quitting;
}

void World::State::GiveQuitNotice() {
    // Both RunFrame and the destructor may come here; the exchange lets only the first one
    // through.
    if (std::exchange(quitNoticeGiven, true)) return;
    // Gathered in full before the first hook, so hooks that change the tree do not disturb the
    // walk.
    std::vector<Component*> told;
    for (Object* root : roots) root->Collect(told, true);
    for (Component* component : told)
        if (component->created_ && component->type_->hooks & ComponentType::QUITTING)
            CallHook<&Component::Quitting>(*component, "Quitting");
}

void World::SetFaultHandler(FaultHandler handler) {
    state_->faultHandler = std::move(handler);
}

void World::HandFault(const std::string& place, const std::string& reason) {
    if (state_->faultHandler) state_->faultHandler(place, reason);
}

void World::Guard(const char* place, const std::function<void()>& work) {
    try {
        work();
    } catch (...) {
        ReportFault(place);
    }
}

std::vector<Object*>& World::State::Siblings(Object* parent) {
    // The list itself, not a copy: Detach erases from it.
    return parent ? parent->children_ : roots;
}
