#pragma once

#include <optional>
#include <string>

// Small files that the game keeps, written by a thread of their own: no frame waits for the device. They
// reach it in the order in which they were saved, each in one step, and all of them before the program ends.
namespace SavedFiles {

// From now on the file has this content for Read. `shownPath` stands for the path in the log.
void Write(const std::string& path, std::string content, std::string shownPath);
std::optional<std::string> Read(const std::string& path);

// Waits for the device: for what must outlive even a program that is killed in the next moment.
void Finish();

// What the device refused is kept, and tried once more here.
void TryAgain();

}  // namespace SavedFiles
