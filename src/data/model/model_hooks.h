#pragma once

namespace Data {
class ItemDataBase;
}

// Whom the player's model tells what happens to it: the missions. Unset: nobody.
struct ModelHooks {
    // So many pieces of an item were gained.
    static inline void (*ItemCheck)(const Data::ItemDataBase& item, int count) = nullptr;
    static inline void (*QuestClearCheck)(int quest) = nullptr;
};
