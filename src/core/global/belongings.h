#pragma once

#include <utility>

#include "engine/scene/callback.h"

// Tells when the player has more, less or other things than before, or the summoner uses others: money,
// items, skills. Whoever shows some of them listens, and hears of all that one frame has brought at once:
//
//     Belongings::changed.Add({this, &SoulPanel::ShowWater});
//
// No answer and no window needs to say so: the values do it themselves (Balance, Data::OwnedItems).
class Belongings {
public:
    static inline Event<> changed;

    static void Mark() { areNew_ = true; }
    // Once a frame, before the windows have theirs.
    static void Tell() {
        if (std::exchange(areNew_, false)) changed();
    }

private:
    static inline bool areNew_ = false;
};

// An amount that the player has of a currency. Used like the number it is.
template <class T>
class Balance {
public:
    Balance(T amount = 0) : amount_(amount) {}
    Balance(const Balance& other) = default;
    operator T() const { return amount_; }
    Balance& operator=(const Balance& other) { return *this = other.amount_; }
    Balance& operator=(T amount) {
        if (std::exchange(amount_, amount) != amount) Belongings::Mark();
        return *this;
    }
    Balance& operator+=(T more) { return *this = amount_ + more; }

private:
    T amount_;
};
