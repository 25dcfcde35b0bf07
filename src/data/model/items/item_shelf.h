#pragma once

#include <cstdint>
#include <memory>

#include "core/global/belongings.h"
#include "engine/record/ordered_map.h"

namespace Data {
class ItemDataBase;
}

// A collection of owned items by key, whatever their class.
class ItemShelf {
public:
    virtual void Put(const std::shared_ptr<Data::ItemDataBase>& item) = 0;
    virtual void Take(int64_t key) = 0;

protected:
    ~ItemShelf() = default;
};

// The same for those who know the class. A replaced item keeps its place. Only Put and Take change it, and
// both tell the viewers.
template <class Item>
class OwnedItems : public ItemShelf {
public:
    void Put(const std::shared_ptr<Data::ItemDataBase>& item) override {
        const auto own = std::dynamic_pointer_cast<Item>(item);
        if (!own) return;
        items_.insert_or_assign(own->UIdx(), own);
        Belongings::Mark();
    }
    void Take(int64_t key) override {
        items_.erase(key);
        Belongings::Mark();
    }

    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }
    size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }
    // Null when there is none.
    const std::shared_ptr<Item>* Get(int64_t key) const { return items_.Get(key); }

private:
    OrderedMap<int64_t, std::shared_ptr<Item>> items_;
};
