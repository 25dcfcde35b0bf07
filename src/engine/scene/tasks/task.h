#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/time/clock.h"

// A waiting sequence, written as a coroutine and started with Component::Run:
//
//     Task Shop::Open() {
//         co_await NextFrame();
//         co_await Seconds(0.5f);
//         auto answer = co_await Http::Get(url);      // see engine/web/http.h
//         co_await Fade();                             // another Task
//     }
//
// It belongs to the component that runs it and ends when that one is hidden or destroyed; whatever it
// holds (a request, say) is released then. Give it its arguments by value: it outlives the call.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Task() {
        if (handle_) handle_.destroy();
    }

    // Waiting for another task runs it to its end first. A fault in it reaches the one that waits.
    bool await_ready() const noexcept { return !handle_ || handle_.done(); }
    void await_suspend(Handle waiting) noexcept;
    void await_resume();

private:
    friend class TaskRunner;
    explicit Task(Handle handle) : handle_(handle) {}
    Handle handle_;
};

// Something a task can wait for: asked once in each later frame until it answers true. A wait with a
// result holds one of these and passes await_suspend on to it.
struct WaitUntil {
    std::function<bool()> isOver;

    bool await_ready() const { return false; }
    void await_suspend(Task::Handle waiting);
    void await_resume() const {}
};

WaitUntil NextFrame();
WaitUntil Seconds(float seconds, TimeKind time = TimeKind::Scaled);

struct Task::promise_type {
    struct Final {
        bool await_ready() noexcept { return false; }
        void await_suspend(Handle ended) noexcept;
        void await_resume() noexcept {}
    };

    Task get_return_object() { return Task(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { fault = std::current_exception(); }

    promise_type* root = this;                    // the task that a component runs
    promise_type* innermost = this;               // of the root: the one to go on with
    promise_type* waiting = nullptr;              // the task that awaits this one
    const std::function<bool()>* wait = nullptr;  // what this one waits for,
    long waitingSince = 0;                        // and the frame in which that began
    std::exception_ptr fault;
};

// A running task, for those who started it.
class TaskHandle {
public:
    bool IsRunning() const;
    void Stop();
    // Another task can wait for its end: co_await handle;
    WaitUntil operator co_await() const;

private:
    friend class TaskRunner;
    std::weak_ptr<struct RunningTask> task_;
};
