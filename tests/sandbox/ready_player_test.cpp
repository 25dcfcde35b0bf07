/*
 * Settles players from JSON files into the sandbox game and looks at them from two sides: through
 * a client that signs in and asks for its pets, and through the stored account. Settle returns the
 * uuid by which Account finds the player. A file it refuses makes it throw and must leave no
 * account behind.
 */
#include "engine/files/files.h"
#include "net/commands/pet.h"
#include "tests/support/sandbox/player.h"

using testing::HasSubstr;

namespace {

using ReadyPlayerTest = GameTest;

TEST_F(ReadyPlayerTest, TheVeteranIsThereAndCanPlay) {
    TestPlayer veteran(sandbox, sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json"));
    EXPECT_EQ(veteran.SignIn().lv, 66);
    EXPECT_GE(veteran.Ask<P_PET_LIST_RESULT>(P_PET_LIST()).info.size(), 60u);
    // Another session begins with the very same player.
    const std::string before = WriteJson(veteran.Account().pets);
    sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json");
    // Comparing the JSON text would show pets that were doubled, dropped or reordered by the
    // second settling.
    EXPECT_EQ(WriteJson(veteran.Account().pets), before);
}

TEST_F(ReadyPlayerTest, FullBagsReachTheirLimits) {
    const std::string uuid = sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json", true);
    const GameAccount account = sandbox.Game().Account(uuid);
    EXPECT_EQ(account.pets.size(), 250u);
    EXPECT_GE(account.bag.equip.size() + account.bag.pet_item.size() + account.bag.stack.size(), 700u);
}

TEST_F(ReadyPlayerTest, AFaultyFileIsRefusedWithItsPlace) {
    // Entries are counted from one in the message: the faulty sidx 5 is the second pet, hence
    // "pets 2".
    const struct {
        const char* text;
        const char* reason;
    } cases[] = {
        {"{", "json"},
        {R"({"user": {"lv": 900}})", "no such level"},
        {R"({"user": {"levle": 9}})", "levle"},
        {R"({"pets": [{"sidx": 100122}, {"sidx": 5}]})", "pets 2"},
        {R"({"decks": [{"type": 1, "deck": 1, "S1P": 77}]})", "decks 1"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.text);
        std::filesystem::create_directories(folder.path);
        const std::string file = folder.path / "somebody.json";
        WriteWholeFile(file, each.text);
        try {
            sandbox.Game().Settle(file);
            // Reached only if Settle did not throw; the remaining cases still run.
            ADD_FAILURE() << "accepted";
        } catch (const std::runtime_error& fault) {
            EXPECT_THAT(fault.what(), HasSubstr(each.reason));
        }
        EXPECT_TRUE(sandbox.Game().Account("somebody").uuid.empty());
    }
}

}  // namespace
