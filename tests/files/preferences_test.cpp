/*
 * Checks that preferences stay in memory until the frame ends or Save is called, and are then
 * found again in the file. Changing the data folder and coming back takes the place of a restart,
 * since the values must then come from the disk.
 */
#include "engine/files/preferences.h"

#include "engine/files/files.h"
#include "tests/scene/stage.h"
#include "tests/support/test_folder.h"

class PreferencesTest : public Stage {
protected:
    void SetUp() override { SetDataFolder(folder.path / "a"); }

    const TestFolder folder;
    const std::string file = folder.path / "a/preferences.json";
};

TEST_F(PreferencesTest, OutliveTheProcessFromTheEndOfTheFrame) {
    EXPECT_EQ(Preferences::GetInt("zoom", 3), 3);
    Preferences::Set("zoom", -7);
    Preferences::Set("volume", 0.1f);
    Preferences::Set("name", "소환사\n\"1\"");
    Preferences::Set("gone", "x");
    Preferences::Remove("gone");
    EXPECT_FALSE(std::filesystem::exists(file));
    Frame();
    SetDataFolder(folder.path / "b");  // another folder starts afresh, and this one is read again after it
    EXPECT_FALSE(Preferences::Has("zoom"));
    SetDataFolder(folder.path / "a");
    EXPECT_EQ(Preferences::GetInt("zoom"), -7);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetText("name"), "소환사\n\"1\"");
    // The value is a text, so asking for a number gives the fallback.
    EXPECT_EQ(Preferences::GetInt("name", 5), 5);
    EXPECT_FALSE(Preferences::Has("gone"));
}

TEST_F(PreferencesTest, ADamagedFileCountsAsNone) {
    SetDataFolder(folder.path / "c");
    // The closing brace is missing, so even the complete entry before it does not count.
    WriteWholeFile(folder.path / "c/preferences.json", "{\"zoom\": \"4\"");
    EXPECT_EQ(Preferences::GetInt("zoom", 1), 1);
    Preferences::Set("zoom", 2);
    Preferences::Save();
    // Leaves the folder and returns to it, so that the 2 is read from the new file and not from
    // memory.
    SetDataFolder(folder.path / "a");
    EXPECT_FALSE(Preferences::Has("zoom"));
    SetDataFolder(folder.path / "c");
    EXPECT_EQ(Preferences::GetInt("zoom"), 2);
}
