/*
 * The untyped core of a hash map that remembers the order of insertion. Entries form a ring of
 * links closed by ends_, and a table of slots finds them by hash, trying slot after slot from the
 * one given by the top bits. Entries come from one reserved block or singly from the heap.
 */
#include "engine/record/ordered_map.h"

#include <algorithm>
#include <bit>
#include <functional>
#include <new>

uint64_t OrderedMapBase::Hash(std::string_view text) {
    return std::hash<std::string_view>()(text);
}

void OrderedMapBase::Reserve(size_t count, size_t entrySize) {
    MakeSlots(count);
    // There is one block at most; entries beyond it come from the heap.
    if (room_ || count <= size_) return;
    const size_t bytes = (count - size_) * entrySize;
    room_ = free_ = static_cast<char*>(::operator new(bytes));
    roomEnd_ = room_ + bytes;
}

void* OrderedMapBase::Take(size_t entrySize) {
    // Every call must use the entry size given to Reserve, or free_ would step over roomEnd_.
    // Without a block both are null.
    return free_ == roomEnd_ ? ::operator new(entrySize) : std::exchange(free_, free_ + entrySize);
}

void OrderedMapBase::GiveBack(void* entry) noexcept {
    const std::less<> before;
    // An entry in the block is freed only with the block, in Clear. std::less orders even
    // unrelated pointers.
    if (before(entry, room_) || !before(entry, roomEnd_)) ::operator delete(entry);
}

// A third of the slots stay free at least.
void OrderedMapBase::MakeSlots(size_t count) {
    // Ten entries give 15, four bits and 16 slots; eleven give 16, five bits and 32 slots. There
    // are 8 at least.
    const int shift = 64 - std::max(static_cast<int>(std::bit_width(count + count / 2)), 3);
    if (shift >= shift_) return;
    const Slot* old = std::exchange(slots_, new Slot[size_t{1} << (64 - shift)]{});
    // Has to be worked out before shift_ changes, as the old table has the old length.
    const Slot* end = old ? old + Slots() : nullptr;
    shift_ = shift;
    for (const Slot* slot = old; slot != end; ++slot)
        if (slot->entry) *FindSlot(slot->hash, nullptr) = *slot;
    delete[] old;
}

// Where an entry stands; for null the next free slot.
OrderedMapBase::Slot* OrderedMapBase::FindSlot(uint64_t hash, const Link* entry) const {
    // Ends only if the entry is in the table or, for null, a slot is free.
    size_t at = hash >> shift_;
    while (slots_[at].entry != entry) at = Behind(at);
    return &slots_[at];
}

// Does not look for an equal key. The slots grow first, so a failed allocation changes nothing.
void OrderedMapBase::Insert(Link* entry, uint64_t hash) {
    MakeSlots(size_ + 1);
    *FindSlot(hash, nullptr) = {hash, entry};
    *entry = {&ends_, ends_.previous};
    ends_.previous->next = entry;
    ends_.previous = entry;
    ++size_;
}

void OrderedMapBase::Remove(Link* entry, uint64_t hash) {
    size_t gap = static_cast<size_t>(FindSlot(hash, entry) - slots_);
    // Whoever was pushed on by others moves up, so that nobody stands behind a gap.
    for (size_t at = Behind(gap); slots_[at].entry; at = Behind(at)) {
        const size_t last = Slots() - 1, pushed = (at - (slots_[at].hash >> shift_)) & last;
        // With the gap at 3, an entry at 5 that belongs at 2 was pushed by 3 and moves; one that
        // belongs at 5 stays.
        if (pushed >= ((at - gap) & last)) slots_[std::exchange(gap, at)] = slots_[at];
    }
    slots_[gap] = {};
    entry->previous->next = entry->next;
    entry->next->previous = entry->previous;
    --size_;
}

// `by` takes over slot and position, so its key must have the same hash.
void OrderedMapBase::Replace(Link* entry, Link* by, uint64_t hash) {
    FindSlot(hash, entry)->entry = by;
    *by = *entry;
    by->next->previous = by->previous->next = by;
}

void OrderedMapBase::Clear(void (*end)(Link*)) noexcept {
    for (Link* link = std::exchange(ends_.next, &ends_); link != &ends_;) {
        // Steps on before the entry is destroyed.
        Link* entry = std::exchange(link, link->next);
        end(entry);
        GiveBack(entry);
    }
    ends_.previous = &ends_;
    delete[] std::exchange(slots_, nullptr);
    ::operator delete(std::exchange(room_, nullptr));
    roomEnd_ = free_ = nullptr;
    shift_ = 64;
    size_ = 0;
}

void OrderedMapBase::Swap(OrderedMapBase& other) noexcept {
    std::swap(slots_, other.slots_);
    std::swap(shift_, other.shift_);
    std::swap(size_, other.size_);
    std::swap(ends_, other.ends_);
    std::swap(room_, other.room_);
    std::swap(roomEnd_, other.roomEnd_);
    std::swap(free_, other.free_);
    // The outermost links still point to the other map's ends_.
    for (OrderedMapBase* map : {this, &other}) {
        if (map->size_ == 0) {
            map->ends_ = {&map->ends_, &map->ends_};
        } else {
            map->ends_.next->previous = &map->ends_;
            map->ends_.previous->next = &map->ends_;
        }
    }
}
