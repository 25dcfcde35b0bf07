#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <utility>

#include "core/kinds.h"
#include "engine/scene/callback.h"

// Tells when the player has more, less or other things than before, or the summoner uses others: money,
// items, skills. Whoever shows some of them listens, and hears of all that one frame has brought at once:
//
//     Belongings::changed.Add({this, &SoulPanel::ShowWater});
//
// No answer and no window needs to say so: the values do it themselves (Purse, Data::OwnedItems).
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

// What the player has of each currency, by its kind.
class Purse {
public:
    int64_t operator[](Data::ITEM_TYPE kind) const { return amounts_.at(static_cast<size_t>(kind)); }
    void Set(Data::ITEM_TYPE kind, int64_t amount) {
        if (std::exchange(amounts_.at(static_cast<size_t>(kind)), amount) != amount) Belongings::Mark();
    }

private:
    std::array<int64_t, static_cast<size_t>(Data::ITEM_TYPE::MONEY_TYPE_MAX)> amounts_{};
};

// One of them under a name of its own. Used like the number it is.
template <class T>
class Balance {
public:
    Balance(Purse& purse, Data::ITEM_TYPE kind) : purse_(purse), kind_(kind) {}
    Balance(const Balance&) = delete;
    operator T() const {
        return static_cast<T>(std::min<int64_t>(purse_[kind_], std::numeric_limits<T>::max()));
    }
    Balance& operator=(T amount) {
        purse_.Set(kind_, amount);
        return *this;
    }
    Balance& operator+=(T more) { return *this = *this + more; }

private:
    Purse& purse_;
    Data::ITEM_TYPE kind_;
};
