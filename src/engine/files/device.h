#pragma once

#include <cstddef>
#include <functional>
#include <string>

// What the client says it runs on. The desktop stands for the phone: Android unless told otherwise.
enum class Platform { Android, IPhone, Web, Windows, Mac, Other };
Platform RunningPlatform();
void SetPlatform(Platform platform);

namespace Device {

std::string Model();
std::string System();    // name and version of the operating system
std::string Language();  // two lower-case letters such as "ko"; empty when unknown
size_t UsedMemory();     // bytes in use by this process
size_t ReservedMemory();

}  // namespace Device

// Opens a web page or a new mail outside the game. Only http, https and mailto addresses are opened;
// false for any other text and when nothing could open it.
bool OpenLink(const std::string& address);
// Takes the place of the system's opener, for tests and for runs without a display.
void SetLinkOpener(std::function<bool(const std::string& address)> opener);
