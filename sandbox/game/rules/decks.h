#pragma once

#include "data/model/pets/decks.h"
#include "net/packets/pets.h"

// The nine places of a saved tab.
struct DeckPlace {
    int P_DECK_LIST_INFO::* entry;
    int64_t P_DECK_LIST_INFO::* pet;
};
inline constexpr DeckPlace DECK_PLACES[] = {
    {&P_DECK_LIST_INFO::S1E, &P_DECK_LIST_INFO::S1P}, {&P_DECK_LIST_INFO::S2E, &P_DECK_LIST_INFO::S2P},
    {&P_DECK_LIST_INFO::S3E, &P_DECK_LIST_INFO::S3P}, {&P_DECK_LIST_INFO::S4E, &P_DECK_LIST_INFO::S4P},
    {&P_DECK_LIST_INFO::S5E, &P_DECK_LIST_INFO::S5P}, {&P_DECK_LIST_INFO::S6E, &P_DECK_LIST_INFO::S6P},
    {&P_DECK_LIST_INFO::S7E, &P_DECK_LIST_INFO::S7P}, {&P_DECK_LIST_INFO::S8E, &P_DECK_LIST_INFO::S8P},
    {&P_DECK_LIST_INFO::S9E, &P_DECK_LIST_INFO::S9P},
};
// Fields.
inline const int PATH_DECKS = Decks::FiedlStringToIdx("capture"),
                 ARENA_DECKS = Decks::FiedlStringToIdx("pvp");
