#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/scene/callback.h"

// What was picked in a list to be sold, given away or taken apart together, in the order in which it was
// picked, and how many of each. Nobody else knows it: cells draw their ticks from here, and panels their
// sums.
class Pick {
public:
    struct Entry {
        int64_t key;
        int count;
    };

    Event<> changed;

    // Picks one, or drops it again. False when as many kinds as `most` are picked already.
    bool Toggle(int64_t key, int most);
    // So many of it; 0 drops it.
    void Set(int64_t key, int count = 1);
    void Clear();
    // Follows what there is now: `left` answers how many there still are of a key.
    template <class Left>
    void Fit(Left left) {
        if (entries_.empty()) return;
        for (Entry& entry : entries_) entry.count = std::min(entry.count, left(entry.key));
        std::erase_if(entries_, [](const Entry& entry) { return entry.count <= 0; });
        changed();
    }

    bool Has(int64_t key) const { return std::ranges::count(entries_, key, &Entry::key) > 0; }
    size_t Count() const { return entries_.size(); }
    const std::vector<Entry>& Entries() const { return entries_; }

private:
    std::vector<Entry> entries_;
};
