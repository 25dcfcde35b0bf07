/*
 * Listens to the log and keeps the first error line that begins with one of a few known phrases.
 * The mutex lets one thread ask while another logs.
 */
#include "app/tour/losses.h"

#include <algorithm>
#include <string_view>

namespace {

// How the log begins to speak of what is not there.
constexpr std::string_view SIGNS[] = {"Bundle Load Error", "LoadObject asset is null", "GetAsset T as null",
                                      "Not find", "There is no map"};

}  // namespace

// number_ is declared last, so the mutex and the text exist before a line can be heard.
Losses::Losses() : number_(Log::Listen([this](const LogLine& line) { Hear(line); })) {}

Losses::~Losses() {
    Log::StopListening(number_);
}

std::string Losses::First() const {
    const std::lock_guard lock(mutex_);
    return first_;
}

void Losses::Hear(const LogLine& line) {
    if (line.level != LogLevel::Error) return;
    const bool isLoss =
        std::ranges::any_of(SIGNS, [&](std::string_view sign) { return line.text.starts_with(sign); });
    const std::lock_guard lock(mutex_);
    // Later losses are dropped, as they often follow from the first.
    if (isLoss && first_.empty()) first_ = line.text;
}
