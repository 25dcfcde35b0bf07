#pragma once

#include <cstdint>
#include <cstdlib>
#include <map>

#include "net/protocol.h"

// What happened to one kind of money.
struct Turnover {
    int64_t earned = 0, spent = 0;
    int tooDear = 0;  // things that were wanted and left in the shop

    void Change(int64_t amount) { (amount > 0 ? earned : spent) += std::abs(amount); }
    Turnover& operator+=(const Turnover& more) {
        earned += more.earned;
        spent += more.spent;
        tooDear += more.tooDear;
        return *this;
    }
};
struct Money {
    Turnover gold, crystals;

    Money& operator+=(const Money& more) {
        gold += more.gold;
        crystals += more.crystals;
        return *this;
    }
};
// By the request that brought or took it.
using Ledger = std::map<HttpProtocol, Money>;
