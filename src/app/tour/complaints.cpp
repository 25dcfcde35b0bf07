#include "app/tour/complaints.h"

Complaints::Complaints() : number_(Log::Listen([this](const LogLine& line) { Hear(line); })) {}

Complaints::~Complaints() {
    Log::StopListening(number_);
}

std::string Complaints::First() const {
    const std::lock_guard lock(mutex_);
    return first_;
}

void Complaints::Hear(const LogLine& line) {
    if (line.level == LogLevel::Info || line.isMended) return;
    const std::lock_guard lock(mutex_);
    if (first_.empty()) first_ = line.text;
}
