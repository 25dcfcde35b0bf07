#pragma once

#include <cstdint>
#include <memory>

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

// The same for those who know the class. A replaced item keeps its place.
template <class Item>
class OwnedItems : public OrderedMap<int64_t, std::shared_ptr<Item>>, public ItemShelf {
public:
    void Put(const std::shared_ptr<Data::ItemDataBase>& item) override {
        if (auto own = std::dynamic_pointer_cast<Item>(item))
            this->insert_or_assign(item->UIdx(), std::move(own));
    }
    void Take(int64_t key) override { this->erase(key); }
};
