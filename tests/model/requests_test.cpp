// What the model asks the server for by itself.
#include "data/model/user_data.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "tests/net/link.h"
#include "tests/tables/documents.h"

// Starts from a new player at level 1. The 50 experience points pass the 10 of level 2 but not the
// 99 of level 3.
TEST_F(LinkTest, TheModelReportsLevelsAndSavesDecks) {
    LoadTables({{"c_exptable",
                 R"({"exptable": {"1": {}, "2": {"nSummonerAccExp": 10}, "3": {"nSummonerAccExp": 99}}})"}});
    Data::UserData::Delete();
    Data::UserData& user = Data::UserData::Instance();
    user.summonerData->exp = 50;
    user.CheckLevelUp();
    user.CheckLevelUp();  // the answer has still named the old level

    P_DECK_LIST_INFO tab{.type = 1, .deck = 5, .guildSkillNum = 7};
    // The fields ending in E hold the order of entry, those ending in P the pet's index.
    tab.S1E = 1, tab.S1P = 11;
    tab.S2E = 2, tab.S2P = 12;
    P_DECK_LIST_INFO other{.type = 3, .deck = 1};
    // This tab has pet 12 alone, so removing pet 11 leaves it unchanged and unsent.
    other.S4E = 1, other.S4P = 12;
    user.SetDeck(Decks::FromRecords({tab, other}));
    PetData pet;
    pet.petInfo->wPetNum = 11;
    pet.removeEntry();
    ASSERT_TRUE(UntilQuiet());

    const std::vector<std::string> sent = Sent();
    // Stops here on a mismatch, because both messages are read by position below.
    ASSERT_EQ(sent.size(), 2u) << "only tabs that change are saved";
    P_USER_LEVEL_UP level;
    ASSERT_TRUE(Envelope(sent[0]).Read(level));
    EXPECT_EQ(level.curLevel, 1);
    EXPECT_EQ(level.nowLevel, 2);
    P_SET_PET_DECK saved;
    ASSERT_TRUE(Envelope(sent[1]).Read(saved));
    EXPECT_EQ(std::tuple(saved.deck.type, saved.deck.deck, saved.deck.guildSkillNum), std::tuple(1, 5, 7));
    EXPECT_EQ(saved.deck.slots["S1"].m_petIdx, 0);
    // Pet 12 moves up from second to first when pet 11 leaves.
    EXPECT_EQ(saved.deck.slots["S2"].m_bEntry, 1);
    Data::UserData::Delete();
    DataManager::Delete();
}
