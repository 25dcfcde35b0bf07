#include "engine/record/ordered_map.h"

#include <bit>
#include <functional>

uint64_t OrderedMapBase::Hash(std::string_view text) {
    return std::hash<std::string_view>()(text);
}

void OrderedMapBase::Reserve(size_t count) {
    size_t wanted = std::bit_ceil(count < 8 ? size_t{8} : count);
    if (buckets_ && wanted <= mask_ + 1) return;
    Node** buckets = new Node* [wanted] {};
    for (Link* link = ends_.next; link != &ends_; link = link->next) {
        Node* node = static_cast<Node*>(link);
        node->chain = std::exchange(buckets[node->hash & (wanted - 1)], node);
    }
    delete[] buckets_;
    buckets_ = buckets;
    mask_ = wanted - 1;
}

void OrderedMapBase::Insert(Node* node, uint64_t hash) {
    if (!buckets_ || size_ > mask_) Reserve(size_ * 2);
    node->hash = hash;
    node->chain = std::exchange(buckets_[hash & mask_], node);
    node->next = &ends_;
    node->previous = ends_.previous;
    ends_.previous->next = node;
    ends_.previous = node;
    ++size_;
}

void OrderedMapBase::Remove(Node* node) {
    Node** place = &buckets_[node->hash & mask_];
    while (*place != node) place = &(*place)->chain;
    *place = node->chain;
    node->previous->next = node->next;
    node->next->previous = node->previous;
    --size_;
}

void OrderedMapBase::Forget() {
    ends_ = {&ends_, &ends_};
    delete[] std::exchange(buckets_, nullptr);
    mask_ = size_ = 0;
}

void OrderedMapBase::Swap(OrderedMapBase& other) {
    std::swap(buckets_, other.buckets_);
    std::swap(mask_, other.mask_);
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
