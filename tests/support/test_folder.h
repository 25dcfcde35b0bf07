#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

#include "engine/files/saved_files.h"

// A folder for the files of one test. Nothing is there at first, not even the folder, and nothing stays. Each
// has a name of its own: the game remembers what it has done in a folder.
class TestFolder {
public:
    TestFolder() { std::filesystem::remove_all(path); }
    ~TestFolder() {
        SavedFiles::Finish();
        std::filesystem::remove_all(path);
    }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    static inline int count = 0;
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() /
        ("wildhollow-test-" + std::to_string(getpid()) + "-" + std::to_string(++count));
};
