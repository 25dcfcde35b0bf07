#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/kinds.h"

struct ItemBase;
class ItemShelf;

namespace Data {

class ItemDataBase;
class UserData;

// All that depends on the kind of an item. What one column knows of a kind says nothing about the others:
// some kinds can be owned but not shown by record alone, others the other way round.
struct ItemKind {
    ITEM_TYPE first, last;

    // Its count is shown, and it can be split.
    bool isStackable = false;
    // ItemDataBase::CreateItemData makes it.
    bool isShown = false;
    // It arrives in records of stacks.
    bool isStackRecord = false;
    // Makes the model from a plain record.
    std::shared_ptr<ItemDataBase> (*make)(const ItemBase& record) = nullptr;
    // Where the player keeps it; null when it is never owned.
    ItemShelf& (*shelf)(UserData& user) = nullptr;
    SummonerInfoUI::ITEM_SLOT slot = SummonerInfoUI::ITEM_SLOT::SLOT_MAX;
};

// For kinds that are none: nothing of all that.
const ItemKind& KindOf(ITEM_TYPE type);
inline const ItemKind& KindOf(int type) {
    return KindOf(static_cast<ITEM_TYPE>(type));
}

// The name of a kind for the log, or its number.
std::string KindName(int type);

}  // namespace Data
