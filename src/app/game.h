#pragma once

#include <filesystem>
#include <functional>
#include <memory>

class Window;

// What the program does that players start.
namespace Game {

// Reads the settings beside the program. Answers their folder.
std::filesystem::path Prepare(const char* program);
// Throws when there can be none.
std::unique_ptr<Window> OpenWindow();
// Until the player leaves. `open` brings the first scene.
void Play(Window& window, void (*open)(), const std::function<void()>& eachFrame = {});

// Developers start the same program with options. Their part of the client enters itself here; the package
// for players is built without it.
inline int (*developersStart)(int count, char** arguments) = nullptr;

}  // namespace Game
