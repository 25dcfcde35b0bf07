#pragma once

#include <string>
#include <string_view>

#include "engine/record/json.h"

// Keeps records on the device as JSON files in the application's data folder, plain or enciphered. The
// cipher also serves the static tables. Its key follows from the name, so it keeps texts from casual
// eyes and holds no secrets.
namespace FileSaveLoad {

// Base64 text with lines of 76 characters.
std::string Encrypt(std::string_view text, std::string_view key);
// False when the text is no Base64 or does not decipher with that key; `text` is then unchanged.
bool Decrypt(std::string_view enciphered, std::string_view key, std::string& text);

// Only plain file names are taken: no separators and no "..".
bool IsPlainName(std::string_view name);
// Writing goes on beside the game (SavedFiles) and counts as done for LoadText. False for a bad name.
bool SaveText(std::string text, const std::string& fileName, bool isEncrypt);
bool LoadText(std::string& text, const std::string& fileName, bool isDecrypt);

// Replaces the file as a whole. A failure is logged.
template <class T>
void SaveFile(const T& data, const std::string& fileName, bool isEncrypt) {
    SaveText(WriteJson(data, JsonStyle::Indented), fileName, isEncrypt);
}
// Replaces `data` by the record in the file; any failure leaves it silently as it was.
template <class T>
void LoadFile(T& data, const std::string& fileName, bool isDecrypt) {
    std::string text;
    if (!LoadText(text, fileName, isDecrypt)) return;
    T read;
    if (ReadJson(text, read)) data = std::move(read);
}

}  // namespace FileSaveLoad
