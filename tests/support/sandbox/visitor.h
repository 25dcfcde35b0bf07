#pragma once

#include <chrono>
#include <thread>

#include "engine/web/http.h"

// Waits for a request outside of any frame.
inline HttpAnswer Finish(Http request) {
    while (!request.IsDone()) {
        Http::Poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return request.Answer();
}
inline HttpAnswer Fetch(const std::string& address) {
    return Finish(Http::Get(address, {.timeout = 60}));
}
