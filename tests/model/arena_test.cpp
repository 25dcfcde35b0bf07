/*
 * Checks the win rate and the preview of a rival's team. TeamOf takes a player's pets from the
 * deck's slots, or a computer rival's from the tables, and hides the fourth.
 */
#include <gmock/gmock.h>

#include "data/arena/arena_rules.h"
#include "net/commands/battle.h"
#include "tests/support/battle/sample_tables.h"

using ArenaRules::TeamPet, ArenaRules::UNSEEN;
using testing::ElementsAre, testing::IsEmpty;

TEST(ArenaRules, DrawnFightsAreNotWon) {
    // Draws count in the total: 2 / (2 + 1 + 1). Without fights the rate is 0, not a division by
    // zero.
    EXPECT_FLOAT_EQ(ArenaRules::WinRate(2, 1, 1), 0.5f);
    EXPECT_FLOAT_EQ(ArenaRules::WinRate(0, 0, 0), 0);
}

// What one may see of a rival's team before the fight.
TEST(ArenaRules, TheFourthPetOfATeamStaysUnseen) {
    const JsonData::Arena& tables = *SampleTables()._Arena;

    ColosseumRankList player;
    P_DECK_LIST_INFO& deck = player.userDeck;
    // The E fields give the order and the P fields the key into petInfo, so slot 3 comes before
    // slot 1.
    deck.S1E = 2, deck.S1P = 11;
    deck.S3E = 1, deck.S3P = 12;
    deck.S4E = 3, deck.S4P = 99;
    deck.S7E = 4, deck.S7P = 13;
    player.petInfo[11] = {.sidx = 100122, .lv = 5};
    player.petInfo[12] = {.sidx = 101011, .lv = 6};
    player.petInfo[13] = {.sidx = 102011, .lv = 7};
    EXPECT_THAT(*ArenaRules::TeamOf(player, tables),
                ElementsAre(TeamPet{101011, 6}, TeamPet{100122, 5}, TeamPet{102011, 7}))
        << "in the order of entry, without the one that nothing is known of";
    // Once pet 99 is known it takes third place and pushes pet 13 to the hidden fourth.
    player.petInfo[99] = {.sidx = 103011, .lv = 8};
    EXPECT_THAT(*ArenaRules::TeamOf(player, tables),
                ElementsAre(TeamPet{101011, 6}, TeamPet{100122, 5}, TeamPet{103011, 8}, UNSEEN));
    EXPECT_THAT(*ArenaRules::TeamOf({}, tables), IsEmpty());

    ColosseumRankList computer;
    computer.info.bot_sidx = 4;  // has five pets of level 20
    EXPECT_THAT(*ArenaRules::TeamOf(computer, tables),
                ElementsAre(TeamPet{101012, 20}, TeamPet{100122, 20}, TeamPet{107011, 20}, UNSEEN));
    // An unknown computer rival gives no team at all, unlike a player without pets, whose team is
    // empty.
    computer.info.bot_sidx = 77;
    EXPECT_FALSE(ArenaRules::TeamOf(computer, tables));
}
