#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record/enum_names.h"
#include "engine/record/ordered_map.h"
#include "net/packets/pets.h"

class PetData;
struct PetDeck;

namespace Data {

// One tab: nine places and an area skill. The entry numbers of its filled places run from 1 without gaps;
// a pet stands in it once, and no two of a species.
struct sentry_slots {
    sentry_slots();
    int areaSkillIdx = 0;
    DeckSlots slots;
};

// The five tabs "deck1" to "deck5" of a field.
struct sentry_deck {
    sentry_deck();
    OrderedMap<std::string, std::shared_ptr<sentry_slots>> deck;
};

// By field: "adventure", "capture" and "pvp".
using DeckFields = OrderedMap<std::string, sentry_deck>;
using PetMap = OrderedMap<int64_t, std::shared_ptr<PetData>>;

}  // namespace Data

namespace DeckUI {

// What the deck screen is opened for; the names are keys. Only adventure, capture and pvp are fields.
enum class DeckFT {
    none,
    adventure,
    capture,
    pvp,
    labyrinth,
    daily_stage,
    deck1,
    deck2,
    deck3,
    deck4,
    deck5,
    captureEdit,
    pvpAtt,
    pvpDef,
    labyrinthEdit
};
ENUM_NAMES(DeckFT, none, adventure, capture, pvp, labyrinth, daily_stage, deck1, deck2, deck3, deck4, deck5,
           captureEdit, pvpAtt, pvpDef, labyrinthEdit)

}  // namespace DeckUI

// The rules of decks. None of them draws, asks the server or touches the pets.
namespace Decks {

// Fields and tabs as the server numbers them, which is not the order of DeckFT; 0 or empty for others.
int FiedlStringToIdx(std::string_view field);
int DeckStringToIdx(std::string_view tab);
std::string IdxToFieldString(int field);
std::string IdxToDeckString(int tab);

// The nine places of a record, in order.
std::vector<Data::sentry_slot> SlotsOf(const P_DECK_LIST_INFO& record);
// All fields and tabs; records that name none are passed over.
Data::DeckFields FromRecords(const std::vector<P_DECK_LIST_INFO>& records);

// A tab as it is saved with P_SET_PET_DECK.
PetDeck ToRecord(std::string_view field, std::string_view tab, const Data::sentry_slots& slots);

// The tab, or null with a log line; silently for an empty key.
std::shared_ptr<Data::sentry_slots> Find(const Data::DeckFields& fields, std::string_view field,
                                         std::string_view tab);
bool Holds(const Data::DeckFields& fields, int64_t pet);

// The filled places in entry order.
std::vector<const Data::sentry_slot*> Filled(const Data::sentry_slots& tab);
// Puts a pet on an empty place, behind the others; answers its entry number.
int Place(Data::sentry_slots& tab, int slot, int64_t pet);
// Empties a place; those that entered later move up.
void Remove(Data::sentry_slots& tab, int slot);
// Exchanges who stands on two places, if anybody does; all keep their entry numbers.
void Exchange(Data::sentry_slots& tab, int one, int other);
// Empties the places of a pet; answers whether it had an entry number.
bool TakeOut(Data::sentry_slots& tab, int64_t pet);
// Its way back: those that entered later move down. Answers whether the place was free.
bool PutBack(Data::sentry_slots& tab, const Data::sentry_slot& place);
// Empties places whose pet is no longer owned and renumbers the rest; answers whether there were any.
bool CleanUp(Data::sentry_slots& tab, const Data::PetMap& owned);

// What the owned pets of a tab amount to.
struct Load {
    int cost = 0;
    int count = 0;  // every filled place
};
Load LoadOf(const Data::sentry_slots& tab, const Data::PetMap& owned);
// The attack power of a team's owned pets.
int64_t PowerOf(const Data::DeckSlots& team, const Data::PetMap& owned);

enum class Refusal { None, SameSpecies, Cost, Count };
// Whether a pet may enter the tab, in the place of another one or (none) on an empty place.
Refusal Check(const Data::sentry_slots& tab, const Data::PetMap& owned, const PetData& pet,
              const PetData* replaced, float leadership, int mostPets);

}  // namespace Decks
