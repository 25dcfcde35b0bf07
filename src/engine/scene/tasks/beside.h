#pragma once

#include <chrono>
#include <future>
#include <memory>
#include <utility>

#include "engine/scene/tasks/task.h"

// Runs work on another thread while the task waits, and hands its result back in a later frame:
//     std::string hash = co_await Beside([bytes] { return Sha256(*bytes); });
// The work must not touch the scene. A task that ends meanwhile waits for the work to finish.
template <class Work>
auto Beside(Work work) {
    using Result = std::invoke_result_t<Work>;
    using Future = std::future<Result>;
    struct Waiting : WaitUntil {
        std::shared_ptr<Future> future;
        Result await_resume() const { return future->get(); }
    };
    auto future = std::make_shared<Future>(std::async(std::launch::async, std::move(work)));
    Waiting waiting;
    waiting.isOver = [future] {
        return future->wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    waiting.future = future;
    return waiting;
}
