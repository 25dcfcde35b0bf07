/*
 * Runs tasks as chains of coroutines, in steps. The root's promise names the innermost coroutine,
 * the one to resume; awaiting a Task moves that mark inwards and its end moves it back. A
 * WaitUntil leaves its condition in the promise, Resume asks it in later frames, and Step then
 * runs the chain to its next wait.
 */
#include "engine/scene/tasks/task.h"

#include "engine/scene/component.h"
#include "engine/scene/fault.h"
#include "engine/scene/tasks/task_runner.h"

void Task::await_suspend(Handle waiting) noexcept {
    promise_type& inner = handle_.promise();
    inner.waiting = &waiting.promise();
    inner.root = inner.waiting->root;
    // Nothing is resumed here. Control returns to Step, whose loop finds an innermost coroutine
    // without a wait and runs it.
    inner.root->innermost = &inner;
}

void Task::await_resume() {
    // A fault of the inner task comes out at the co_await of the waiting one, which may catch it.
    if (handle_ && handle_.promise().fault) std::rethrow_exception(handle_.promise().fault);
}

void Task::promise_type::Final::await_suspend(Handle ended) noexcept {
    promise_type& promise = ended.promise();
    if (promise.waiting) promise.root->innermost = promise.waiting;
}

void WaitUntil::await_suspend(Task::Handle waiting) {
    // Points into the awaiter, which lives only while the coroutine is suspended. Step therefore
    // clears it before it resumes.
    waiting.promise().wait = &isOver;
    waiting.promise().waitingSince = Time::FrameCount();
}

WaitUntil NextFrame() {
    // True at once; the frame check in Resume is what holds the task back until a later frame.
    return {[] { return true; }};
}

WaitUntil Seconds(float seconds, TimeKind time) {
    // Short enough for std::function to hold it without an allocation.
    double due = Time::SinceStart(time) + static_cast<double>(seconds);
    if (time == TimeKind::Scaled) return {[due] { return Time::HasCome(due); }};
    return {[due] { return Time::HasCome(due, TimeKind::Unscaled); }};
}

bool TaskHandle::IsRunning() const {
    auto running = task_.lock();
    return running && !running->ended;
}

WaitUntil TaskHandle::operator co_await() const {
    return {[handle = *this] { return !handle.IsRunning(); }};
}

void TaskHandle::Stop() {
    if (auto running = task_.lock()) TaskRunner::Stop(*running);
}

TaskHandle TaskRunner::Start(Component& owner, Task task) {
    auto running = std::make_shared<RunningTask>(std::move(task), &owner);
    TaskHandle handle;
    handle.task_ = running;
    tasks_.push_back(running);
    // The code up to the first wait runs right here, so the task may be over before the caller has
    // its handle.
    Step(*running);
    return handle;
}

void TaskRunner::Resume() {
    // While busy_ is above zero Tidy erases nothing, so the indexes hold even if a task calls
    // StopAll. With count fixed beforehand, tasks started during the loop are first asked in the
    // next Resume.
    ++busy_;
    for (size_t i = 0, count = tasks_.size(); i < count; ++i) {
        RunningTask& running = *tasks_[i];
        if (running.ended) continue;
        Task::promise_type& waiting = *running.task.handle_.promise().innermost;
        if (waiting.waitingSince == Time::FrameCount()) continue;
        bool over = true;
        try {
            // An empty condition counts as over.
            over = !*waiting.wait || (*waiting.wait)();
        } catch (...) {
            ReportFault(*running.owner, "task");
            Stop(running);
        }
        if (over && !running.ended) Step(running);
    }
    Tidy();
}

// Runs the task's code up to its next wait, through as many inner tasks as begin or end on the way.
void TaskRunner::Step(RunningTask& running) {
    Task::Handle root = running.task.handle_;
    if (!root) {
        running.ended = true;
        return;
    }
    running.stepping = true;
    // If A awaits B and B awaits Seconds, the first round runs A up to B, the second runs B up to
    // its wait, and the loop ends.
    do {
        Task::promise_type& inner = *root.promise().innermost;
        inner.wait = nullptr;
        Task::Handle::from_promise(inner).resume();
    } while (!running.ended && !root.done() && !root.promise().innermost->wait);
    running.stepping = false;
    if (root.done() && root.promise().fault) try {
            std::rethrow_exception(root.promise().fault);
        } catch (...) {
            ReportFault(*running.owner, "task");
        }
    if (running.ended || root.done()) Stop(running);
}

void TaskRunner::Stop(RunningTask& running) {
    running.ended = true;
    // A task that stops itself is still executing, and its frame must not be destroyed under it.
    if (running.stepping) return;  // Step releases it
    // Emptied first, so that a destructor in the frame that calls Stop again finds nothing to
    // destroy.
    Task::Handle released = std::exchange(running.task.handle_, nullptr);
    if (released) released.destroy();
}

void TaskRunner::StopAll(const Component& owner) {
    ++busy_;
    for (size_t i = 0, count = tasks_.size(); i < count; ++i)
        if (tasks_[i]->owner == &owner) Stop(*tasks_[i]);
    Tidy();
}

void TaskRunner::Tidy() {
    if (--busy_ == 0) std::erase_if(tasks_, [](const auto& running) { return running->ended; });
}
