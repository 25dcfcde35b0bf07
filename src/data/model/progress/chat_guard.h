#pragma once

#include <optional>
#include <string>

// Keeps a player from flooding the chat: after each line there is a pause, and the same line goes out only so
// many times in a row. Limits that the tables do not have are off.
class ChatGuard {
public:
    enum class Verdict { Send, TooSoon, Repeated };

    // For a line that is about to be sent. One that comes too soon does not count as repeated.
    Verdict Check(const std::string& line, std::optional<int> mostInARow) {
        if (isPausing_) return Verdict::TooSoon;
        inARow_ = line == last_ ? inARow_ + 1 : 1;
        last_ = line;
        if (mostInARow && inARow_ > 1 && inARow_ >= *mostInARow) return Verdict::Repeated;
        isSent_ = true;
        return Verdict::Send;
    }
    // Once per frame.
    void Pass(float seconds, std::optional<int> pause) {
        if (!isSent_) return;
        isPausing_ = pause && passed_ < static_cast<float>(*pause);
        if (isPausing_) {
            passed_ += seconds;
            return;
        }
        passed_ = 0;
        isSent_ = false;
    }

private:
    std::string last_;
    int inARow_ = 0;
    float passed_ = 0;  // since the last line that was sent
    bool isSent_ = false;
    bool isPausing_ = false;
};
