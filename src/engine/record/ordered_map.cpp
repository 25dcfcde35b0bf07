#include "engine/record/ordered_map.h"

#include <algorithm>
#include <bit>
#include <functional>

uint64_t OrderedMapBase::Hash(std::string_view text) {
    return std::hash<std::string_view>()(text);
}

void OrderedMapBase::Reserve(size_t count) {
    int shift = 64 - std::max(static_cast<int>(std::bit_width(count)), 3);
    if (shift >= shift_) return;
    Node** buckets = new Node* [size_t{1} << (64 - shift)] {};
    for (Link* link = ends_.next; link != &ends_; link = link->next) {
        Node* node = static_cast<Node*>(link);
        node->chain = std::exchange(buckets[node->hash >> shift], node);
    }
    delete[] buckets_;
    buckets_ = buckets;
    shift_ = shift;
}

void OrderedMapBase::Insert(Node* node, uint64_t hash) {
    Reserve(size_ + size_ / 2 + 1);
    node->hash = hash;
    node->chain = std::exchange(buckets_[hash >> shift_], node);
    node->next = &ends_;
    node->previous = ends_.previous;
    ends_.previous->next = node;
    ends_.previous = node;
    ++size_;
}

// The pointer that leads to a node from its bucket.
OrderedMapBase::Node** OrderedMapBase::PlaceOf(Node* node) {
    Node** place = &buckets_[node->hash >> shift_];
    while (*place != node) place = &(*place)->chain;
    return place;
}

void OrderedMapBase::Remove(Node* node) {
    *PlaceOf(node) = node->chain;
    node->previous->next = node->next;
    node->next->previous = node->previous;
    --size_;
}

void OrderedMapBase::Replace(Node* node, Node* by) {
    by->hash = node->hash;
    by->next = node->next;
    by->previous = node->previous;
    by->next->previous = by->previous->next = by;
    Node** place = PlaceOf(node);
    by->chain = node->chain;
    *place = by;
}

void OrderedMapBase::Clear(void (*drop)(Node*)) noexcept {
    for (Link* link = std::exchange(ends_.next, &ends_); link != &ends_;)
        drop(static_cast<Node*>(std::exchange(link, link->next)));
    ends_.previous = &ends_;
    delete[] std::exchange(buckets_, nullptr);
    shift_ = 64;
    size_ = 0;
}

void OrderedMapBase::Swap(OrderedMapBase& other) noexcept {
    std::swap(buckets_, other.buckets_);
    std::swap(shift_, other.shift_);
    std::swap(size_, other.size_);
    std::swap(ends_, other.ends_);
    for (OrderedMapBase* map : {this, &other}) {
        if (map->size_ == 0) {
            map->ends_ = {&map->ends_, &map->ends_};
        } else {
            map->ends_.next->previous = &map->ends_;
            map->ends_.previous->next = &map->ends_;
        }
    }
}
