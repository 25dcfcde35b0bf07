/*
 * Passes messages to spdlog and then to the registered listeners. Write and Fault each build a
 * LogLine and give it to Pass, which drops it if it is below the lowest level. All functions share
 * one state that is made at first use; its level is atomic, and its listeners are guarded by the
 * mutex.
 */
#include "engine/log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <atomic>
#include <charconv>
#include <mutex>
#include <vector>

namespace Log {

namespace {

struct State {
    // Standard output is for what a program answers, such as where the servers are.
    State() { spdlog::default_logger()->sinks() = {std::make_shared<spdlog::sinks::stderr_color_sink_mt>()}; }

    std::atomic<LogLevel> lowest = LogLevel::Info;
    // Recursive, because a listener may log or leave.
    std::recursive_mutex mutex;
    std::vector<std::pair<int, Listener>> listeners;
    // Counts up and is not turned back when a listener goes, so an old number cannot remove a
    // newer listener.
    int last = 0;
};

// Never destroyed: other threads may log while the process ends.
State& Shared() {
    static State& state = *new State;
    return state;
}

void Pass(LogLine line) {
    // Indexed by LogLevel, so the order must match that of the enumerators.
    static constexpr spdlog::level::level_enum LEVELS[] = {spdlog::level::info, spdlog::level::warn,
                                                           spdlog::level::err};
    State& state = Shared();
    if (line.level < state.lowest) return;
    spdlog::level::level_enum level = LEVELS[static_cast<int>(line.level)];
    // Handed over as a plain string view, so braces in a message are not taken for a format.
    spdlog::log(level, spdlog::string_view_t(line.text));
    if (!line.trace.empty()) spdlog::log(level, spdlog::string_view_t(line.trace));
    // Held while the listeners run, which is what makes StopListening on another thread wait for
    // them.
    std::lock_guard lock(state.mutex);
    // A listener may add or remove listeners during the loop; on the list itself that would
    // invalidate the iterators. Changes count from the next line on.
    auto listeners = state.listeners;
    for (const auto& [number, listener] : listeners) listener(line);
}

}  // namespace

Part::Part(double value) {
    char digits[32];
    // Gives the shortest digits that read back as the same value, so 0.1 becomes "0.1". 32
    // characters are enough for any double.
    text_.assign(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

void Write(LogLevel level, std::initializer_list<Part> parts, bool isMended) {
    std::string text;
    for (const Part& part : parts) text += part.Text();
    Pass({level, std::move(text), "", isMended});
}

void Fault(std::string text, std::string trace) {
    Pass({LogLevel::Error, std::move(text), std::move(trace)});
}

void SetLowest(LogLevel level) {
    Shared().lowest = level;
}

int Listen(Listener listener) {
    State& state = Shared();
    std::lock_guard lock(state.mutex);
    state.listeners.emplace_back(++state.last, std::move(listener));
    return state.last;
}

void StopListening(int number) {
    State& state = Shared();
    std::lock_guard lock(state.mutex);
    // A number that is not in the list changes nothing.
    std::erase_if(state.listeners, [number](const auto& entry) { return entry.first == number; });
}

}  // namespace Log
