#pragma once

#include <string_view>

#include "data/model/pets/decks.h"

namespace DeckUI {

// What the deck screen is opened for: which decks it shows, and what its main button says and starts.
struct DeckDoor {
    enum class Way { Back, Battle, Field, Arena };

    DeckFT key = DeckFT::none;
    std::string_view field = {};  // of the model; empty: the one that was shown last
    std::string_view button = "닫기";
    Way way = Way::Back;
    std::string_view onlyTab = {};  // no other can be chosen
};

// By a key of DeckFT. Whoever may switch between the fields only edits.
DeckDoor FindDoor(std::string_view key, bool isFieldChange);

}  // namespace DeckUI
