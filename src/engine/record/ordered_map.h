#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <new>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// The part of OrderedMap that does not depend on its types: entries linked in the order they came, and
// a hash table over them. Each slot of it keeps its entry's hash, so that a search touches no other entry.
class OrderedMapBase {
public:
    size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }

protected:
    struct Link {
        Link* next;
        Link* previous;
    };
    struct Slot {
        uint64_t hash = 0;
        Link* entry = nullptr;
    };

    OrderedMapBase() = default;
    ~OrderedMapBase() = default;  // after Clear()
    OrderedMapBase(const OrderedMapBase&) = delete;
    OrderedMapBase& operator=(const OrderedMapBase&) = delete;

    // Prepares for so many entries in all. Those that are still to come will lie side by side.
    void Reserve(size_t count, size_t entrySize);
    // The memory of an entry.
    void* Take(size_t entrySize);
    void GiveBack(void* entry) noexcept;

    void Insert(Link* entry, uint64_t hash);
    void Replace(Link* entry, Link* by, uint64_t hash);
    void Remove(Link* entry, uint64_t hash);
    void Clear(void (*end)(Link*)) noexcept;
    void Swap(OrderedMapBase& other) noexcept;

    static uint64_t Hash(std::string_view text);
    // The upper bits tell the slot. This factor spreads numbers that follow each other evenly.
    static uint64_t Hash(uint64_t number) { return number * 0x9E3779B97F4A7C15u; }

    size_t Behind(size_t slot) const { return (slot + 1) & (Slots() - 1); }

    Link ends_{&ends_, &ends_};
    Slot* slots_ = nullptr;
    int shift_ = 64;  // there are 2^(64 - shift) slots

private:
    size_t Slots() const { return size_t{1} << (64 - shift_); }
    void MakeSlots(size_t count);
    Slot* FindSlot(uint64_t hash, const Link* entry) const;

    size_t size_ = 0;
    char* room_ = nullptr;  // for the entries that were foreseen
    char* roomEnd_ = nullptr;
    char* free_ = nullptr;
};

// A hash map that is walked in the order of insertion. Entries never move in memory: pointers to them
// stay good until that very entry is removed. Replacing a value keeps its place. Keys are whole numbers,
// enumerations or texts (looked up by string_view). Used like std::map:
//
//     for (const auto& [key, row] : rows) ...
//     rows[7] = row;  rows.find(7);  rows.contains(7);  rows.erase(7);
//     if (const Row* row = rows.Get(7)) ...
template <class K, class V>
class OrderedMap : public OrderedMapBase {
public:
    using key_type = K;
    using mapped_type = V;
    struct value_type {
        const K first;
        V second;
        bool operator==(const value_type&) const = default;
    };
    using Key = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, K>;

private:
    struct Entry : Link {
        template <class... Args>
        explicit Entry(Key key, Args&&... args) : value{K(key), V(std::forward<Args>(args)...)} {}
        value_type value;
    };

    template <bool Const>
    class Iterator {
    public:
        using iterator_category = std::bidirectional_iterator_tag;
        using difference_type = std::ptrdiff_t;
        using value_type = OrderedMap::value_type;
        using reference = std::conditional_t<Const, const value_type&, value_type&>;
        using pointer = std::conditional_t<Const, const value_type*, value_type*>;

        Iterator() = default;
        Iterator(const Iterator&) = default;
        Iterator& operator=(const Iterator&) = default;
        Iterator(const Iterator<false>& other)
            requires Const
            : at_(other.at_) {}
        reference operator*() const { return static_cast<Entry*>(at_)->value; }
        pointer operator->() const { return &**this; }
        Iterator& operator++() {
            at_ = at_->next;
            return *this;
        }
        Iterator& operator--() {
            at_ = at_->previous;
            return *this;
        }
        Iterator operator++(int) { return std::exchange(*this, Iterator(at_->next)); }
        Iterator operator--(int) { return std::exchange(*this, Iterator(at_->previous)); }
        friend bool operator==(const Iterator& a, const Iterator& b) { return a.at_ == b.at_; }

    private:
        friend class OrderedMap;
        friend class Iterator<true>;
        explicit Iterator(Link* at) : at_(at) {}
        Link* at_ = nullptr;
    };

public:
    using iterator = Iterator<false>;
    using const_iterator = Iterator<true>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const value_type& entry : entries) insert_or_assign(entry.first, entry.second);
    }
    OrderedMap(const OrderedMap& other) {
        reserve(other.size());
        for (const value_type& entry : other) Add(HashOf(entry.first), entry.first, entry.second);
    }
    OrderedMap(OrderedMap&& other) noexcept { Swap(other); }
    ~OrderedMap() { clear(); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        Swap(other);
        return *this;
    }

    iterator begin() { return iterator(ends_.next); }
    iterator end() { return iterator(&ends_); }
    const_iterator begin() const { return const_iterator(ends_.next); }
    const_iterator end() const { return const_iterator(const_cast<Link*>(&ends_)); }

    // The value of a key, or null.
    V* Get(Key key) {
        Entry* entry = Find(key, HashOf(key));
        return entry ? &entry->value.second : nullptr;
    }
    const V* Get(Key key) const { return const_cast<OrderedMap*>(this)->Get(key); }
    bool contains(Key key) const { return Get(key) != nullptr; }
    size_t count(Key key) const { return contains(key); }
    iterator find(Key key) {
        Entry* entry = Find(key, HashOf(key));
        return entry ? iterator(entry) : end();
    }
    const_iterator find(Key key) const { return const_cast<OrderedMap*>(this)->find(key); }

    // The value of a key, made at the end when it is not there yet.
    V& operator[](Key key) {
        uint64_t hash = HashOf(key);
        Entry* entry = Find(key, hash);
        if (!entry) Insert(entry = Make(key), hash);
        return entry->value.second;
    }
    // An empty value; one that is there already leaves, and its place goes to the new one.
    V& Renew(Key key) {
        uint64_t hash = HashOf(key);
        Entry* old = Find(key, hash);
        Entry* entry = Make(key);
        if (old) {
            Replace(old, entry, hash);
            Drop(old);
        } else {
            Insert(entry, hash);
        }
        return entry->value.second;
    }
    // Puts a value in; one that is there already is replaced.
    V& insert_or_assign(Key key, V value) {
        uint64_t hash = HashOf(key);
        if (Entry* entry = Find(key, hash)) return entry->value.second = std::move(value);
        return Add(hash, key, std::move(value))->value.second;
    }
    // Puts a value in unless there is one; true when it did.
    template <class... Args>
    bool try_emplace(Key key, Args&&... args) {
        uint64_t hash = HashOf(key);
        return !Find(key, hash) && Add(hash, key, std::forward<Args>(args)...);
    }

    bool erase(Key key) {
        Entry* entry = Find(key, HashOf(key));
        if (entry) erase(iterator(entry));
        return entry != nullptr;
    }
    iterator erase(const_iterator at) {
        Entry* entry = static_cast<Entry*>(at.at_);
        iterator next(entry->next);
        Remove(entry, HashOf(entry->value.first));
        Drop(entry);
        return next;
    }
    void clear() { Clear(&End); }
    void reserve(size_t count) { Reserve(count, sizeof(Entry)); }

    friend bool operator==(const OrderedMap& a, const OrderedMap& b) {
        if (a.size() != b.size()) return false;
        for (auto left = a.begin(), right = b.begin(); left != a.end(); ++left, ++right)
            if (!(*left == *right)) return false;
        return true;
    }

private:
    static uint64_t HashOf(Key key) {
        if constexpr (std::is_same_v<K, std::string>)
            return Hash(key);
        else
            return Hash(static_cast<uint64_t>(key));
    }
    Entry* Find(Key key, uint64_t hash) const {
        if (!slots_) return nullptr;
        for (size_t at = hash >> shift_; slots_[at].entry; at = Behind(at)) {
            Entry* entry = static_cast<Entry*>(slots_[at].entry);
            if (slots_[at].hash == hash && entry->value.first == key) return entry;
        }
        return nullptr;
    }
    template <class... Args>
    Entry* Add(uint64_t hash, Key key, Args&&... args) {
        Entry* entry = new (Take(sizeof(Entry))) Entry(key, std::forward<Args>(args)...);
        Insert(entry, hash);
        return entry;
    }
    // Rows are large: their making and end stand in the program once per type.
    [[gnu::noinline]] Entry* Make(Key key) { return new (Take(sizeof(Entry))) Entry(key); }
    [[gnu::noinline]] static void End(Link* entry) noexcept { static_cast<Entry*>(entry)->~Entry(); }
    void Drop(Entry* entry) noexcept {
        End(entry);
        GiveBack(entry);
    }
};
