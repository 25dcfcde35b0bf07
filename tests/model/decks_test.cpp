/*
 * Checks how pets are placed in the slots of a deck and keep their order of entry. Records from
 * the server become fields holding tabs, and each owned pet is told where it stands, so decks and
 * pets must change together. Placing, removing and cleaning up leave the entry numbers running
 * from 1 without gaps. The fixture supplies four pets of two species with different costs.
 */
#include "tests/model/player.h"

using namespace Data;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class DeckModel : public PlayerTest {
protected:
    DeckModel() {
        Load({{"c_pettable",
               R"({"pettable": {"1": {"m_nidx": 1, "m_bcoast": 5}, "2": {"m_nidx": 2, "m_bcoast": 7}}})"}});
        // The tens give the species: 11, 12 and 13 are species 1 at cost 5, and 21 is species 2 at
        // cost 7.
        for (int uid : {11, 12, 13, 21}) {
            auto pet = std::make_shared<PetData>();
            P_PET_LIST_INFO record;
            record.idx = uid;
            record.sidx = uid / 10;
            pet->SetInfoFromPacket(record);
            user().UpdatePetData(pet, false);
        }
    }

    // Lists the pets in order of entry and also checks that their numbers run 1, 2, 3, so every
    // use of it tests the numbering too.
    static std::vector<int64_t> Order(const sentry_slots& tab) {
        std::vector<int64_t> order;
        for (const sentry_slot* slot : Decks::Filled(tab)) {
            order.push_back(slot->m_petIdx);
            EXPECT_EQ(slot->m_bEntry, static_cast<int>(order.size()));
        }
        return order;
    }
};

P_DECK_LIST_INFO DeckRecord(int type, int deck) {
    P_DECK_LIST_INFO record;
    record.type = type;
    record.deck = deck;
    record.guildSkillNum = 5;
    record.S1E = 2, record.S1P = 11;
    record.S9E = 1, record.S9P = 99;  // not owned
    return record;
}

}  // namespace

TEST_F(DeckModel, RecordsFillFieldsAndTellPetsTheirPlaces) {
    user().SetDeck(Decks::FromRecords(
        {DeckRecord(1, 5), DeckRecord(3, 1), DeckRecord(4, 1), DeckRecord(1, 6), DeckRecord(0, 0)}));
    std::vector<std::string> fields;
    for (const auto& [field, tabs] : user()._DeckFields) fields.push_back(field);
    EXPECT_THAT(fields, ElementsAre("adventure", "capture", "pvp"));
    const auto tab = Decks::Find(user()._DeckFields, "capture", "deck5");
    EXPECT_EQ(tab->areaSkillIdx, 5);
    // A pet that is not owned keeps its place when records are read; only a clean-up drops it.
    EXPECT_THAT(Order(*tab), ElementsAre(99, 11));
    // Five records give pet 11 just two places, so records that name no usable deck are passed
    // over without an error.
    EXPECT_THAT(*user().GetPetData(11)->_EntryDeckList,
                ElementsAre(EntryDeck{"capture", "deck5", "S1"}, EntryDeck{"pvp", "deck1", "S1"}));
    EXPECT_TRUE(user().GetPetData(11)->isEntry());
    EXPECT_FALSE(user().GetPetData(12)->isEntry());
    EXPECT_EQ(Decks::FiedlStringToIdx("adventure"), 2);
    EXPECT_EQ(Decks::FiedlStringToIdx("labyrinth"), 0);
    EXPECT_EQ(Decks::IdxToDeckString(6), "");

    // The pet's own list leads back to the decks: clearing it also empties the slot in this tab.
    user().GetPetData(11)->removeEntry();
    EXPECT_THAT(Order(*tab), ElementsAre(99));
}

TEST_F(DeckModel, PlacesAreRenumberedWithoutGaps) {
    sentry_slots tab;
    // Pets 1 to 4 go to slots 9 down to 6, so order of entry and order of slots differ. Place
    // returns the entry number.
    for (int pet : {1, 2, 3, 4}) EXPECT_EQ(Decks::Place(tab, 10 - pet, pet), pet);
    Decks::Remove(tab, 8);
    EXPECT_THAT(Order(tab), ElementsAre(1, 3, 4));
    // Slot 9 still holds pet 1. The newcomer replaces it but enters last instead of inheriting
    // number 1.
    Decks::Place(tab, 9, 5);
    EXPECT_THAT(Order(tab), ElementsAre(3, 4, 5));
    // There is no slot 10, and 0 reports that nothing was placed.
    EXPECT_EQ(Decks::Place(tab, 10, 6), 0);

    EXPECT_TRUE(Decks::TakeOut(tab, 4));
    EXPECT_FALSE(Decks::PutBack(tab, {7, 1, 4})) << "somebody stands there";
    // Slot, entry and pet: pet 4 gets number 2 back, and pet 5 moves from 2 to 3 again.
    EXPECT_TRUE(Decks::PutBack(tab, {6, 2, 4}));
    EXPECT_THAT(Order(tab), ElementsAre(3, 4, 5));

    tab.slots["S7"].m_bEntry = 0;  // as a damaged record may have it
    // Without a valid entry number there is nothing to put back later, yet the slot is still
    // emptied.
    EXPECT_FALSE(Decks::TakeOut(tab, 3));
    EXPECT_EQ(tab.slots["S7"].m_petIdx, 0);
}

TEST_F(DeckModel, PetsThatAreGoneLeaveOnCleanUp) {
    sentry_slots tab;
    int slot = 0;
    for (int pet : {99, 11, 98, 21}) Decks::Place(tab, ++slot, pet);
    EXPECT_TRUE(Decks::CleanUp(tab, user()._PetList));
    EXPECT_THAT(Order(tab), ElementsAre(11, 21));
    // The result tells whether anything changed, so a second pass answers false.
    EXPECT_FALSE(Decks::CleanUp(tab, user()._PetList));
}

TEST_F(DeckModel, LimitsOfATab) {
    sentry_slots tab;
    Decks::Place(tab, 1, 11);
    const PetData &one = *user().GetPetData(11), &same = *user().GetPetData(12),
                  &other = *user().GetPetData(21);
    auto check = [&](const PetData& pet, const PetData* replaced, float leadership, int most) {
        return Decks::Check(tab, user()._PetList, pet, replaced, leadership, most);
    };
    using Decks::Refusal;
    EXPECT_EQ(check(same, nullptr, 99, 9), Refusal::SameSpecies);
    // The replaced pet is left out of the species, cost and count: 5 - 5 + 5 fits a leadership of
    // 5, and one pet stays one.
    EXPECT_EQ(check(same, &one, 5, 1), Refusal::None);
    // The two pets cost 5 + 7 = 12. Leadership of exactly 12 is enough, 11.9 is not.
    EXPECT_EQ(check(other, nullptr, 11.9f, 9), Refusal::Cost);
    EXPECT_EQ(check(other, nullptr, 12, 9), Refusal::None);
    EXPECT_EQ(check(other, &one, 7, 1), Refusal::None);
    EXPECT_EQ(check(other, nullptr, 12, 1), Refusal::Count);
}
