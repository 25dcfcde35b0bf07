/*
 * Set and Clear raise changed only when the entries really differ afterwards, so setting a count
 * that already stands redraws nothing.
 */
#include "ui/pieces/list/pick.h"

bool Pick::Toggle(int64_t key, int most) {
    const bool isNew = !Has(key);
    // Only a new key is held back: with 3 of 3 picked, one of them can still be dropped.
    if (isNew && static_cast<int>(Count()) >= most) return false;
    Set(key, isNew ? 1 : 0);
    return true;
}

void Pick::Set(int64_t key, int count) {
    const auto entry = std::ranges::find(entries_, key, &Entry::key);
    if (count <= 0 ? entry == entries_.end() : entry != entries_.end() && entry->count == count) return;
    if (count <= 0)
        entries_.erase(entry);
    else if (entry != entries_.end())
        entry->count = count;
    else
        entries_.push_back({key, count});
    changed();
}

void Pick::Clear() {
    if (entries_.empty()) return;
    entries_.clear();
    changed();
}
