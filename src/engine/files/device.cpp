/*
 * Tells what the program runs on and how much memory it uses, and opens links. OpenLink checks an
 * address first and only then hands it to the current opener, which is SDL's until SetLinkOpener
 * replaces it.
 */
#include "engine/files/device.h"

#include <SDL_locale.h>
#include <SDL_misc.h>
#include <SDL_stdinc.h>
#include <malloc.h>
#include <sys/utsname.h>

#include <algorithm>
#include <fstream>

#include "engine/log.h"

namespace {

Platform platform = Platform::Android;

std::function<bool(const std::string&)>& Opener() {
    static std::function<bool(const std::string&)> opener = [](const std::string& address) {
        return SDL_OpenURL(address.c_str()) == 0;
    };
    return opener;
}

// A page or a mail, written only with characters that an address may hold.
bool MayBeOpened(const std::string& address) {
    auto isPlain = [](unsigned char c) { return c > ' ' && c < 0x7F && c != '"' && c != '\\' && c != '`'; };
    if (!std::all_of(address.begin(), address.end(), isPlain)) return false;
    for (std::string_view kind : {"https://", "http://", "mailto:"})
        if (SDL_strncasecmp(address.data(), kind.data(), kind.size()) == 0 && address.size() > kind.size())
            return true;
    return false;
}

}  // namespace

Platform RunningPlatform() {
    return platform;
}
void SetPlatform(Platform newPlatform) {
    platform = newPlatform;
}

namespace Device {

std::string Model() {
    std::string model;
    // If the file cannot be read, `model` stays empty and the answer is "unknown".
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), model);
    return model.empty() ? "unknown" : model;
}

std::string System() {
    utsname names;
    return uname(&names) == 0 ? std::string(names.sysname) + " " + names.release : "unknown";
}

std::string Language() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    // Only the first choice counts, copied before the list is freed.
    std::string language = locales && locales->language ? locales->language : "";
    SDL_free(locales);
    // Three-letter codes count as unknown and give an empty string.
    return language.size() == 2 ? language : "";
}

size_t UsedMemory() {
    // Blocks in use on the heap, and those that malloc mapped separately.
    auto info = mallinfo2();
    return info.uordblks + info.hblkhd;
}

size_t ReservedMemory() {
    auto info = mallinfo2();
    // `arena` also counts heap blocks that are free at the moment.
    return info.arena + info.hblkhd;
}

}  // namespace Device

bool OpenLink(const std::string& address) {
    if (!MayBeOpened(address)) {
        Log::Warning("Not opened, neither a web nor a mail address: ", address);
        return false;
    }
    return Opener()(address);
}

// An empty function would make the next OpenLink with a permitted address throw
// std::bad_function_call.
void SetLinkOpener(std::function<bool(const std::string& address)> opener) {
    Opener() = std::move(opener);
}
