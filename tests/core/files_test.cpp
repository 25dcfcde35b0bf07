/*
 * Checks saving and loading of small files, plain and enciphered, and the hash that makes keys
 * from names. A save counts for loading at once but reaches the device later, so the tests call
 * SavedFiles::Finish before they look at the folder itself. What the device refuses stays pending
 * until TryAgain.
 */
#include <gtest/gtest.h>

#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "core/global/app_data.h"
#include "engine/files/files.h"
#include "engine/files/saved_files.h"
#include "engine/log.h"
#include "tests/support/test_folder.h"

namespace {

class SaveFiles : public testing::Test {
protected:
    void SetUp() override { SetDataFolder(folder); }

    // Must stay above folder, which is built from it. The extra level below root lets a test see a
    // file that climbed out by one step.
    const TestFolder root;
    const std::filesystem::path folder = root.path / "files";
};

}  // namespace

TEST_F(SaveFiles, EncipheredRecordsComeBackUnderTheirOwnNameOnly) {
    Data::AppData data;
    data.uuid = "여우";
    data.autoSellTier = 5;
    FileSaveLoad::SaveFile(data, "a_AppData.bin", true);
    SavedFiles::Finish();
    std::string raw = *ReadWholeFile(folder / "a_AppData.bin");
    EXPECT_EQ(raw.find("uuid"), std::string::npos);
    // The text is broken after 76 characters, the line length of MIME Base64.
    EXPECT_EQ(raw.find("\r\n"), 76u);

    Data::AppData read;
    FileSaveLoad::LoadFile(read, "a_AppData.bin", true);
    EXPECT_EQ(read.uuid, "여우");
    EXPECT_EQ(read.autoSellTier, 5);

    // The name takes part in the enciphering, so the renamed file cannot be read, and a failed
    // load leaves the record as it was.
    std::filesystem::rename(folder / "a_AppData.bin", folder / "b_AppData.bin");
    Data::AppData kept;
    kept.autoSellTier = 3;
    FileSaveLoad::LoadFile(kept, "b_AppData.bin", true);
    EXPECT_EQ(kept.autoSellTier, 3);
    EXPECT_EQ(kept.uuid, "");
}

TEST_F(SaveFiles, AFailureIsLoggedWithoutTheAccount) {
    // A directory in the file's place makes the replacement fail.
    std::filesystem::create_directories(folder / "game_en_4711_AppData.bin");
    std::string log;
    const int listener = Log::Listen([&](const LogLine& line) { log += line.text; });
    FileSaveLoad::SaveText("{}", "game_en_4711_AppData.bin", true);
    SavedFiles::Finish();
    // The listener writes into the local log, so it must be gone before that string is.
    Log::StopListening(listener);
    EXPECT_NE(log.find("AppData.bin cannot be replaced"), log.npos) << log;
    EXPECT_EQ(log.find("4711"), log.npos) << log;
    std::filesystem::remove(folder / "game_en_4711_AppData.bin");
    SavedFiles::TryAgain();  // now, and not while another test runs
}

TEST_F(SaveFiles, TheLastOfManyWritesCountsAtOnceAndOnTheDevice) {
    std::string text;
    for (int i = 0; i < 100; ++i) {
        FileSaveLoad::SaveText(std::to_string(i), i % 3 == 0 ? "a.bin" : "b.bin", false);
        EXPECT_TRUE(FileSaveLoad::LoadText(text, i % 3 == 0 ? "a.bin" : "b.bin", false));
        // Plain text comes back with a line end that saving added.
        EXPECT_EQ(text, std::to_string(i) + "\n");
    }
    SavedFiles::Finish();
    // 99 is divisible by 3 and goes to a.bin, so the last text for b.bin is 98.
    EXPECT_EQ(ReadWholeFile(folder / "a.bin"), "99\n");
    EXPECT_EQ(ReadWholeFile(folder / "b.bin"), "98\n");
}

TEST_F(SaveFiles, WhatTheDeviceRefusedIsSavedLater) {
    std::filesystem::create_directories(folder / "a.bin");
    FileSaveLoad::SaveText("7", "a.bin", true);
    SavedFiles::Finish();
    std::string text;
    EXPECT_TRUE(FileSaveLoad::LoadText(text, "a.bin", true)) << "it counts as saved";
    EXPECT_EQ(text, "7");
    std::filesystem::remove(folder / "a.bin");
    SavedFiles::TryAgain();
    SavedFiles::Finish();
    EXPECT_TRUE(std::filesystem::is_regular_file(folder / "a.bin"));
    // Emptied so that the second load cannot pass on the text of the first.
    text.clear();
    EXPECT_TRUE(FileSaveLoad::LoadText(text, "a.bin", true));
    EXPECT_EQ(text, "7");
}

TEST_F(SaveFiles, WhatIsThereAlreadyIsNotWrittenAgain) {
    auto save = [](const char* text) {
        FileSaveLoad::SaveText(text, "a.bin", true);
        SavedFiles::Finish();
    };
    save("7");
    const auto before = std::filesystem::last_write_time(folder / "a.bin") - std::chrono::hours(1);
    // An hour back, so that a new write shows even if the file clock is coarse.
    std::filesystem::last_write_time(folder / "a.bin", before);
    save("7");
    EXPECT_EQ(std::filesystem::last_write_time(folder / "a.bin"), before);
    save("8");
    EXPECT_NE(std::filesystem::last_write_time(folder / "a.bin"), before);
}

TEST_F(SaveFiles, NamesThatLeaveTheFolderAreRefused) {
    for (const char* name : {"../x", "a/b", "..", "", "a\\b", "a..b"})
        EXPECT_FALSE(FileSaveLoad::SaveText("{}", name, false)) << name;
    EXPECT_FALSE(std::filesystem::exists(root.path / "x"));
}

TEST(NameKey, IsTheSignedHashOfTheBytes) {
    EXPECT_EQ(NameKey(""), "0");
    // Each step multiplies by 31 and adds the byte: 97 * 31 + 98 = 3105.
    EXPECT_EQ(NameKey("ab"), "3105");
    EXPECT_EQ(NameKey("c_pettable"), NameKey("c_pettable"));
    // Ten times z no longer fits: in signed 32 bits the sum wraps around to -1580979136.
    EXPECT_EQ(NameKey("zzzzzzzzzz")[0], '-');
}
