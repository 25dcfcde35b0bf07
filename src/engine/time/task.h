#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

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
// holds (a request, say) is released then.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Task(Task&& other) noexcept;
    Task& operator=(Task&& other) noexcept;
    ~Task();

    // Waiting for another task runs it to its end first. A fault in it reaches the one that waits.
    bool await_ready() const noexcept;
    Handle await_suspend(Handle waiting) noexcept;
    void await_resume();

private:
    friend class TaskRunner;
    explicit Task(Handle handle) : handle_(handle) {}
    Handle handle_;
};

// Something a task can wait for: asked once per frame until it answers true.
struct WaitUntil {
    std::function<bool()> isOver;

    bool await_ready() const { return false; }
    void await_suspend(Task::Handle waiting);
    void await_resume() const {}
};

WaitUntil NextFrame();
WaitUntil Seconds(float seconds, TimeKind time = TimeKind::Scaled);

struct Task::promise_type {
    Task get_return_object() { return Task(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { fault = std::current_exception(); }

    std::coroutine_handle<promise_type> waiting;  // the task that awaits this one
    std::function<bool()>* wait = nullptr;        // what this one waits for
    promise_type* root = nullptr;
    promise_type* innermost = nullptr;  // of the root: the one to resume
    std::exception_ptr fault;
};

// A running task, for those who started it.
class TaskHandle {
public:
    bool IsRunning() const;
    void Stop();

private:
    friend class TaskRunner;
    std::weak_ptr<struct RunningTask> task_;
};
