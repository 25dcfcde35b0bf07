#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level;
    std::string text;
    std::string trace;      // where it came from, for faults; else empty
    bool isMended = false;  // the client gets over it by itself
};

// The client's log. A message is given in parts, which are put one behind the other:
//     Log::Warning("Not Find State - ", key);
// May be called from any thread. No secret belongs in it.
namespace Log {

// One part of a message.
class Part {
public:
    Part(std::string_view text) : text_(text) {}
    Part(const std::string& text) : text_(text) {}
    Part(const char* text) : text_(text ? text : "") {}
    Part(bool value) : text_(value ? "true" : "false") {}
    Part(double value);
    template <std::integral T>
    Part(T value) : text_(std::to_string(value)) {}
    const std::string& Text() const { return text_; }

private:
    std::string text_;
};

void Write(LogLevel level, std::initializer_list<Part> parts, bool isMended = false);

template <class... Parts>
void Info(const Parts&... parts) {
    Write(LogLevel::Info, {Part(parts)...});
}
template <class... Parts>
void Warning(const Parts&... parts) {
    Write(LogLevel::Warning, {Part(parts)...});
}
template <class... Parts>
void Error(const Parts&... parts) {
    Write(LogLevel::Error, {Part(parts)...});
}
// An error that the client may get over by itself.
template <class... Parts>
void Failure(bool isMended, const Parts&... parts) {
    Write(LogLevel::Error, {Part(parts)...}, isMended);
}
// An error with the place it came from.
void Fault(std::string text, std::string trace);

// Messages below this level go nowhere. Info at first.
void SetLowest(LogLevel level);

// Every message that passes is also handed to `listener`, on the thread that wrote it. Answers a number
// for StopListening, which returns only when no call is under way (unless called by the listener itself).
using Listener = std::function<void(const LogLine& line)>;
int Listen(Listener listener);
void StopListening(int number);

}  // namespace Log
