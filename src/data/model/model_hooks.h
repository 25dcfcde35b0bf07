#pragma once

#include <string_view>

namespace Data {
class ItemDataBase;
struct sentry_slots;
}  // namespace Data

// Whom the player's model tells what happens to it. Unset: nobody.
struct ModelHooks {
    // The missions: so many pieces of an item were gained; a quest was updated.
    static inline void (*ItemCheck)(const Data::ItemDataBase& item, int count) = nullptr;
    static inline void (*QuestClearCheck)(int quest) = nullptr;

    // The server: the experience has passed a level; a tab of a deck has changed.
    static inline void (*SendLevelUp)(int curLevel, int nowLevel) = nullptr;
    static inline void (*SendDeck)(std::string_view field, std::string_view tab,
                                   const Data::sentry_slots& slots) = nullptr;
};
