#pragma once

#include <string>

// How a call to an outside service ended. Calls never end inside the call itself, but at the start of a
// later frame.
struct ServiceResult {
    enum class Outcome { Done, Cancelled, Failed };
    Outcome outcome = Outcome::Done;
    int code = 0;  // the service's own number for the failure
    std::string message;

    bool Ok() const { return outcome == Outcome::Done; }
    bool Cancelled() const { return outcome == Outcome::Cancelled; }
    static ServiceResult Cancel() { return {Outcome::Cancelled, 0, ""}; }
    static ServiceResult Failure(int code, std::string message) {
        return {Outcome::Failed, code, std::move(message)};
    }
};
