/*
 * Checks that a file is replaced in one go and that the remains of broken or killed runs do no
 * harm. A FileWriter gathers its text beside the file and puts it in place at Commit;
 * WriteWholeFile does both in one call. The fixture counts the folder's entries to find what was
 * left over.
 */
#include "engine/files/files.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>

#include "tests/support/test_folder.h"

namespace {

namespace fs = std::filesystem;

class Files : public testing::Test {
protected:
    Files() { fs::create_directories(folder.path); }
    auto Count() const { return std::distance(fs::directory_iterator(folder.path), {}); }

    // Has to stand before path, which is built from it: members are initialized in the order of
    // their declaration.
    const TestFolder folder;
    const std::string path = folder.path / "settings.bin";
};

}  // namespace

TEST_F(Files, AreReplacedWholeOrNotAtAll) {
    // The length is given because the text has a zero byte inside, where the constructor would
    // otherwise stop.
    const std::string old("old\0bytes\r\n", 11);
    ASSERT_TRUE(WriteWholeFile(path, old));
    {
        // Goes out of scope without a Commit, so the old bytes must survive it.
        FileWriter broken(path);
        EXPECT_TRUE(broken.Append("half of the new"));
        EXPECT_EQ(ReadWholeFile(path), old);
    }
    EXPECT_EQ(ReadWholeFile(path), old);

    // Both are open at once on one path, so they must not share a part file. The later Commit
    // wins.
    FileWriter first(path);
    FileWriter second(path);
    first.Append("first");
    second.Append("second");
    EXPECT_TRUE(first.Commit());
    EXPECT_EQ(ReadWholeFile(path), "first");
    EXPECT_TRUE(second.Commit());
    EXPECT_EQ(ReadWholeFile(path), "second");
    EXPECT_EQ(Count(), 1) << "nothing may be left beside the file";
}

// In a container every run has the same process number.
TEST_F(Files, WhatAKilledRunLeftIsNoObstacle) {
    for (int number = 0; number < 1000; ++number)
        std::ofstream(path + "." + std::to_string(getpid()) + "-" + std::to_string(number) + ".part")
            << "half";
    EXPECT_TRUE(WriteWholeFile(path, "new"));
}

TEST_F(Files, WhatKilledRunsLeftGoesAfterAWhile) {
    const fs::path device = folder.path / "device";
    fs::create_directories(device);
    const fs::path left = device / "settings.bin.7-1.part", underWay = device / "settings.bin.8-1.part",
                   other = device / "song.part";
    for (const fs::path& file : {left, underWay, other}) std::ofstream(file) << "half";
    // Only left is both old and named like a part of settings.bin; underWay is too new, and other
    // has a different name.
    for (const fs::path& file : {left, other})
        fs::last_write_time(file, fs::last_write_time(file) - std::chrono::hours(2));
    EXPECT_TRUE(WriteWholeFile(device / "settings.bin", "new"));
    EXPECT_FALSE(fs::exists(left));
    EXPECT_TRUE(fs::exists(underWay) && fs::exists(other));
}

TEST_F(Files, AFailedWriteSaysWhyAndLeavesNothing) {
    fs::create_directories(path + "/inside");  // a folder cannot be replaced by a file
    std::string error;
    EXPECT_FALSE(WriteWholeFile(path, "text", &error));
    EXPECT_THAT(error, testing::HasSubstr(path));
    // The one entry is the folder that stood in the way, so no part file remains.
    EXPECT_EQ(Count(), 1);
    EXPECT_EQ(ReadWholeFile(path), std::nullopt);
    EXPECT_EQ(ReadWholeFile(folder.path / "missing"), std::nullopt);
}
