#include "core/files/file_save_load.h"

#include <algorithm>
#include <map>
#include <optional>

#include "core/files/name_key.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/text/replace.h"

namespace {

AesKey KeyFrom(std::string_view text) {
    AesKey key{};
    std::copy_n(text.begin(), std::min(text.size(), key.size()), key.begin());
    return key;
}

// For the log. A player's files begin with the account's id, which alone opens it on the game server.
std::string WithoutAccount(const std::string& fileName) {
    const size_t kind = fileName.rfind('_');
    return kind == fileName.npos ? fileName : "..." + fileName.substr(kind);
}

// What the device did not take, by path.
std::map<std::string, std::string>& Unsaved() {
    static std::map<std::string, std::string> files;
    return files;
}

}  // namespace

namespace FileSaveLoad {

std::string Encrypt(std::string_view text, std::string_view key) {
    AesKey bytes = KeyFrom(key);
    return ToBase64(AesEncrypt(text, bytes, bytes), Base64Lines::Of76);
}

bool Decrypt(std::string_view enciphered, std::string_view key, std::string& text) {
    AesKey bytes = KeyFrom(key);
    auto raw = FromBase64(enciphered);
    auto plain = raw ? AesDecrypt(*raw, bytes, bytes) : std::nullopt;
    if (!plain) return false;
    text = std::move(*plain);
    return true;
}

bool IsPlainName(std::string_view name) {
    return !name.empty() && name.size() < 200 && name != "." && name.find("..") == name.npos &&
           std::none_of(name.begin(), name.end(),
                        [](unsigned char c) { return c == '/' || c == '\\' || c == ':' || c < 32; });
}

bool SaveText(std::string text, const std::string& fileName, bool isEncrypt) {
    std::string error = "no plain file name";
    if (IsPlainName(fileName)) {
        if (isEncrypt) text = Encrypt(text, NameKey(fileName));
        text += '\n';
        const std::string path = DataFolder() + "/" + fileName;
        // Writing waits for the device, which can take longer than a frame; lists save their order when they
        // open.
        if (ReadWholeFile(path) == text || WriteWholeFile(path, text, &error)) {
            Unsaved().erase(path);
            return true;
        }
        Unsaved()[path] = std::move(text);
    }
    const std::string shown = WithoutAccount(fileName);
    if (!fileName.empty()) ReplaceAll(error, fileName, shown);
    Log::Error("SaveFile ", shown, " - ", error);
    return false;
}

bool LoadText(std::string& text, const std::string& fileName, bool isDecrypt) {
    if (!IsPlainName(fileName)) return false;
    const std::string path = DataFolder() + "/" + fileName;
    const auto unsaved = Unsaved().find(path);
    auto content = unsaved != Unsaved().end() ? std::optional(unsaved->second) : ReadWholeFile(path);
    if (!content) return false;
    if (isDecrypt) return Decrypt(*content, NameKey(fileName), text);
    text = std::move(*content);
    return true;
}

void SaveAgain() {
    std::erase_if(Unsaved(), [](const auto& file) { return WriteWholeFile(file.first, file.second); });
}

}  // namespace FileSaveLoad
