// Who is called in the steps of the frame, and in which order.
#include <algorithm>
#include <tuple>

#include "engine/scene/fault.h"
#include "engine/scene/world/state.h"

// The first sorted_ entries are in order already, so only the tail is sorted, and merged if it
// does not simply follow on. With ranks 1, 4 and new ones 3, 2 the tail becomes 2, 3; as 2 goes
// before 4, a merge gives 1, 2, 3, 4.
void World::State::StepOrder::Sort() {
    auto rank = [](const Component* component) {
        return std::tuple(component->type_->order, component->serial_);
    };
    auto before = [rank](const Component* a, const Component* b) { return rank(a) < rank(b); };
    auto added = components_.begin() + static_cast<std::ptrdiff_t>(sorted_);
    if (added == components_.end()) return;
    std::sort(added, components_.end(), before);
    if (sorted_ > 0 && before(*added, added[-1]))
        std::inplace_merge(components_.begin(), added, components_.end(), before);
    sorted_ = components_.size();
}

void World::State::StepOrder::DropHidden(std::vector<Component*>& components) {
    std::erase_if(components, [](Component* component) {
        // Cleared so that ShowComponent can list it again.
        if (!component->shown_) component->listed_ = false;
        return !component->shown_;
    });
}

void World::State::StepOrder::DropHidden() {
    DropHidden(components_);
    // Erasing keeps the order, and Admit sorts what it added before it ends, so all that is left
    // counts as sorted.
    sorted_ = components_.size();
}

// Hooks that hide a component do not shorten the list; the check of shown_ passes over it. After a
// fault at index 3 the outer loop goes on with 4.
template <void (Component::*Hook)()>
void World::State::StepOrder::Run(const char* name) {
    // One try around the loop, entered again after a fault, costs the others nothing.
    for (size_t i = 0, count = components_.size(); i < count; ++i) try {
            for (; i < count; ++i)
                if (components_[i]->shown_) (components_[i]->*Hook)();
        } catch (...) {
            ReportFault(*components_[i], name);
        }
}

void World::State::Admit(bool start) {
    if (someHidden) DropHidden();
    if (arriving.empty()) return;
    size_t kept = 0;
    for (size_t i = 0; i < arriving.size(); ++i) {  // a Started hook may bring in more
        Component& component = *arriving[i];
        if (component.shown_ && !component.started_) {
            // Who only fits things at the frame's end does so before they are seen.
            constexpr unsigned BEFORE = ComponentType::STARTED | ComponentType::FRAME;
            if (!start && component.type_->hooks & BEFORE) {
                // Moves it to the front of the list, where the resize below keeps it for the next
                // Admit(true). One with only an AfterFrame hook is let in at once.
                arriving[kept++] = &component;
                continue;
            }
            component.started_ = true;
            if (component.type_->hooks & ComponentType::STARTED)
                CallHook<&Component::Started>(component, "Started");
        }
        // Read after Started, which may have hidden the component again. It then enters no step
        // and is unlisted, free to arrive anew.
        unsigned hooks = component.shown_ ? component.type_->hooks : 0;
        if (hooks & ComponentType::FRAME) frameSteps.Add(component);
        if (hooks & ComponentType::AFTER_FRAME) afterFrameSteps.Add(component);
        component.listed_ = hooks & (ComponentType::FRAME | ComponentType::AFTER_FRAME);
    }
    arriving.resize(kept);
    frameSteps.Sort();
    afterFrameSteps.Sort();
}

void World::State::DropHidden() {
    someHidden = false;
    StepOrder::DropHidden(arriving);
    frameSteps.DropHidden();
    afterFrameSteps.DropHidden();
}

void World::State::RunWork(Step step) {
    auto& works = steps[static_cast<size_t>(step)];
    // By index, and in a deque: work that registers more work does not move the function that is
    // running.
    for (size_t i = 0; i < works.size(); ++i) try {
            works[i]();
        } catch (...) {
            ReportFault("a step of the engine");
        }
}

void World::State::RunPosted() {
    {
        std::lock_guard lock(postedMutex);
        // Taken out under the lock but run without it, so work may post again without a deadlock.
        // What it posts waits for the next frame.
        std::swap(posted, runningPosts);
    }
    for (auto& work : runningPosts) try {
            work();
        } catch (...) {
            ReportFault("work handed to the main thread");
        }
    runningPosts.clear();
}

void World::RunFrame() {
    State& world = *state_;
    Time::BeginFrame();
    if (world.nextScene) world.OpenNextScene();
    world.RunWork(Step::Input);
    world.RunPosted();
    world.RunWork(Step::Inbox);
    world.tasks.Resume();
    world.calls.Run();
    world.RunWork(Step::Waiting);
    world.Admit(true);
    world.frameSteps.Run<&Component::Frame>("Frame");
    world.Admit(false);
    world.afterFrameSteps.Run<&Component::AfterFrame>("AfterFrame");
    world.RunWork(Step::BeforeEnd);
    world.Admit(true);  // what answers have just opened is not drawn as its layout left it
    // Objects are deleted only here and when a scene is cleared, not within the hook walks above,
    // whose lists hold plain pointers. Bury takes released components out of those lists before it
    // deletes them.
    world.Bury();
    world.RunWork(Step::End);
    if (world.quitting) world.GiveQuitNotice();
}
