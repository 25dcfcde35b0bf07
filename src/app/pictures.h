#pragma once

#include <filesystem>
#include <string>

// Where nobody can see the window, its pictures are written into a folder.
namespace Pictures {

// Screens, 720 pixels high. A picture in memory cannot grow: its window is opened with the largest width.
struct Shape {
    const char* name;
    int width;
};
inline constexpr Shape SHAPES[] = {{"16-9", 1280}, {"4-3", 960}, {"20-9", 1600}};

// Every page of the gallery in both languages, at three shapes of the screen.
void TakeGallery(const std::filesystem::path& folder);
// Every popup, overlay, line and toast, and the top bar, in both languages.
void TakePopups(const std::filesystem::path& folder);
// How a pet moves, from several sides.
void TakeAnimations(const std::filesystem::path& folder);
// The trial of skills, which needs the servers.
void TakeSkills(const std::filesystem::path& folder);
// What `begin` shows in the lobby of the player who is signed in.
void TakeInLobby(const std::filesystem::path& folder, const std::string& name, void (*begin)());
// A battle from its first wave to its end, every other second.
void TakeBattle(const std::filesystem::path& folder);
// The game from its start to the first screen that waits for the player; false when it does not get there.
bool TakeStart(const std::filesystem::path& folder);

}  // namespace Pictures
