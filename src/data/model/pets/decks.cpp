/*
 * Turns the server's deck records into tabs by field and name and back, and places, moves, removes
 * and checks pets. The editing functions change the caller's tab in place. Two things have to
 * agree in it: a slot is filled when its m_petIdx is not 0, and the filled ones carry entry
 * numbers from 1 upward, which Filled sorts by and Renumber restores. Place does not call Check,
 * so a caller has to ask first.
 */
#include "data/model/pets/decks.h"

#include <algorithm>

#include "data/model/pets/pet_data.h"
#include "engine/log.h"
#include "engine/number.h"
#include "net/commands/pet.h"

using Data::sentry_slot;
using Data::sentry_slots;

namespace {

// The index is the server's number, so the order must stay. Index 0 is the empty name that stands
// for unknown ones.
constexpr std::string_view FIELDS_BY_NUMBER[] = {"", "capture", "adventure", "pvp"};
constexpr std::string_view TABS_BY_NUMBER[] = {"", "deck1", "deck2", "deck3", "deck4", "deck5"};

template <size_t N>
int NumberOf(const std::string_view (&names)[N], std::string_view name) {
    const auto found = std::ranges::find(names, name);
    return found == std::end(names) ? 0 : static_cast<int>(found - names);
}
template <size_t N>
std::string NameOf(const std::string_view (&names)[N], int number) {
    // With the four field names, 3 gives "pvp", while 4 and -1 give the empty name.
    return std::string(number > 0 && number < static_cast<int>(N) ? names[number] : names[0]);
}

sentry_slot* SlotOf(sentry_slots& tab, int slot) {
    return tab.slots.Get("S" + std::to_string(slot));
}

// Filled sorts by the old numbers before any is overwritten, so the order is kept and gaps close:
// 1, 3, 4 become 1, 2, 3.
void Renumber(sentry_slots& tab) {
    int entry = 0;
    for (const sentry_slot* each : Decks::Filled(tab)) SlotOf(tab, each->m_bSlotNum)->m_bEntry = ++entry;
}

const PetData* PetOf(const sentry_slot& slot, const Data::PetMap& owned) {
    const auto* pet = owned.Get(slot.m_petIdx);
    return pet ? pet->get() : nullptr;
}

}  // namespace

Data::sentry_slots::sentry_slots() {
    for (int slot = 1; slot <= 9; ++slot) slots["S" + std::to_string(slot)].m_bSlotNum = slot;
}
Data::sentry_deck::sentry_deck() {
    for (int tab = 1; tab <= 5; ++tab) deck[Decks::IdxToDeckString(tab)] = std::make_shared<sentry_slots>();
}

namespace Decks {

int FiedlStringToIdx(std::string_view field) {
    return NumberOf(FIELDS_BY_NUMBER, field);
}
int DeckStringToIdx(std::string_view tab) {
    return NumberOf(TABS_BY_NUMBER, tab);
}
std::string IdxToFieldString(int field) {
    return NameOf(FIELDS_BY_NUMBER, field);
}
std::string IdxToDeckString(int tab) {
    return NameOf(TABS_BY_NUMBER, tab);
}

std::vector<sentry_slot> SlotsOf(const P_DECK_LIST_INFO& record) {
    const P_DECK_LIST_INFO& r = record;
    return {{1, r.S1E, r.S1P}, {2, r.S2E, r.S2P}, {3, r.S3E, r.S3P}, {4, r.S4E, r.S4P}, {5, r.S5E, r.S5P},
            {6, r.S6E, r.S6P}, {7, r.S7E, r.S7P}, {8, r.S8E, r.S8P}, {9, r.S9E, r.S9P}};
}

Data::DeckFields FromRecords(const std::vector<P_DECK_LIST_INFO>& records) {
    Data::DeckFields fields;
    // All three fields exist even without a record, so Find does not report them as missing.
    for (std::string_view field : {"adventure", "capture", "pvp"}) fields.try_emplace(field);
    for (const P_DECK_LIST_INFO& record : records) {
        // An unknown number turns into the empty name, which no field or tab bears, and the record
        // is skipped.
        Data::sentry_deck* field = fields.Get(IdxToFieldString(record.type));
        const auto* tab = field ? field->deck.Get(IdxToDeckString(record.deck)) : nullptr;
        if (!tab) continue;
        (*tab)->areaSkillIdx = record.guildSkillNum;
        for (const sentry_slot& slot : SlotsOf(record)) *SlotOf(**tab, slot.m_bSlotNum) = slot;
    }
    return fields;
}

PetDeck ToRecord(std::string_view field, std::string_view tab, const sentry_slots& slots) {
    return {.type = FiedlStringToIdx(field),
            .deck = DeckStringToIdx(tab),
            .guildSkillNum = slots.areaSkillIdx,
            .slots = slots.slots};
}

std::shared_ptr<sentry_slots> Find(const Data::DeckFields& fields, std::string_view field,
                                   std::string_view tab) {
    if (field.empty() || tab.empty()) return nullptr;
    const Data::sentry_deck* tabs = fields.Get(field);
    if (!tabs) {
        Log::Error("Deck ---- Field not found. - ", field);
        return nullptr;
    }
    const auto* found = tabs->deck.Get(tab);
    if (!found) Log::Error("Deck ---- Tab not found. - ", tab);
    return found ? *found : nullptr;
}

bool Holds(const Data::DeckFields& fields, int64_t pet) {
    for (const auto& [field, tabs] : fields)
        for (const auto& [name, tab] : tabs.deck)
            for (const auto& [key, slot] : tab->slots)
                if (slot.m_petIdx == pet) return true;
    return false;
}

// The pointers lead into the tab, so they must not outlive it or its slots.
std::vector<const sentry_slot*> Filled(const sentry_slots& tab) {
    std::vector<const sentry_slot*> filled;
    for (const auto& [key, slot] : tab.slots)
        if (slot.m_petIdx != 0) filled.push_back(&slot);
    std::ranges::stable_sort(filled, {}, &sentry_slot::m_bEntry);
    return filled;
}

// Whoever stood there is removed first, which moves later ones up: with entries 1, 2 and 3, a pet
// put on the place of 2 gets 3, and the former 3 becomes 2. Answers 0 if there is no such slot.
int Place(sentry_slots& tab, int slot, int64_t pet) {
    sentry_slot* place = SlotOf(tab, slot);
    if (!place) return 0;
    Remove(tab, slot);
    const int entry = static_cast<int>(Filled(tab).size()) + 1;
    *place = {slot, entry, pet};
    return entry;
}

void Remove(sentry_slots& tab, int slot) {
    sentry_slot* place = SlotOf(tab, slot);
    if (!place || place->m_petIdx == 0) return;
    *place = {slot, 0, 0};
    Renumber(tab);
}

// The slot numbers stay, as they belong to the places. If one place is empty, this moves the pet.
void Exchange(sentry_slots& tab, int one, int other) {
    sentry_slot *first = SlotOf(tab, one), *second = SlotOf(tab, other);
    if (!first || !second) return;
    std::swap(first->m_bEntry, second->m_bEntry);
    std::swap(first->m_petIdx, second->m_petIdx);
}

bool TakeOut(sentry_slots& tab, int64_t pet) {
    int entry = 0;
    for (auto& [key, slot] : tab.slots)
        if (slot.m_petIdx == pet) {
            entry = slot.m_bEntry;
            slot.m_bEntry = 0;
            slot.m_petIdx = 0;
        }
    // A pet without an entry number left no gap, so the others keep theirs.
    if (entry <= 0) return false;
    for (auto& [key, slot] : tab.slots)
        if (slot.m_bEntry > entry) --slot.m_bEntry;
    return true;
}

// If another pet moved from 3 to 2 when the one with 2 left, it goes back to 3 here. Renumber
// closes the gap that arises when fewer pets stand there now: returning with 5 behind two others
// gives 3.
bool PutBack(sentry_slots& tab, const sentry_slot& place) {
    sentry_slot* there = SlotOf(tab, place.m_bSlotNum);
    if (!there || there->m_petIdx != 0) return false;
    for (auto& [key, slot] : tab.slots)
        if (slot.m_petIdx != 0 && slot.m_bEntry >= place.m_bEntry) ++slot.m_bEntry;
    *there = place;
    Renumber(tab);
    return true;
}

bool CleanUp(sentry_slots& tab, const Data::PetMap& owned) {
    bool isChanged = false;
    for (auto& [key, slot] : tab.slots)
        if (slot.m_petIdx != 0 && !PetOf(slot, owned)) {
            slot = {slot.m_bSlotNum, 0, 0};
            isChanged = true;
        }
    if (isChanged) Renumber(tab);
    return isChanged;
}

// A pet that is no longer owned still counts as a filled place but adds no cost.
Load LoadOf(const sentry_slots& tab, const Data::PetMap& owned) {
    Load load;
    for (const sentry_slot* slot : Filled(tab)) {
        ++load.count;
        if (const PetData* pet = PetOf(*slot, owned)) load.cost += pet->sarCost();
    }
    return load;
}

int64_t PowerOf(const Data::DeckSlots& team, const Data::PetMap& owned) {
    int64_t power = 0;
    for (const auto& [place, slot] : team)
        if (const PetData* pet = PetOf(slot, owned)) power += ToInt(pet->GetAttackPower());
    return power;
}

Refusal Check(const sentry_slots& tab, const Data::PetMap& owned, const PetData& pet, const PetData* replaced,
              float leadership, int mostPets) {
    // A pet may replace its own kind: as a tab holds one of each species, no other can be in the
    // way then.
    if (!replaced || replaced->idx() != pet.idx())
        for (const sentry_slot* slot : Filled(tab)) {
            const PetData* other = PetOf(*slot, owned);
            if (other && other->idx() == pet.idx()) return Refusal::SameSpecies;
        }
    const Load load = LoadOf(tab, owned);
    // The one replaced gives its cost back: 20 in the tab, 6 coming and 4 leaving need 22, and a
    // leadership of exactly 22 is enough.
    const int cost = load.cost + pet.sarCost() - (replaced ? replaced->sarCost() : 0);
    if (leadership < static_cast<float>(cost)) return Refusal::Cost;
    return load.count + (replaced ? 0 : 1) > mostPets ? Refusal::Count : Refusal::None;
}

}  // namespace Decks
