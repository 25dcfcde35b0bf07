#include "core/files/file_save_load.h"

#include <algorithm>
#include <optional>

#include "core/files/name_key.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/files/saved_files.h"
#include "engine/log.h"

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
           std::none_of(
               name.begin(), name.end(),
               [](unsigned char c) { return c == '/' || c == '\\' || c == ':' || c < 32; });
}

bool SaveText(std::string text, const std::string& fileName, bool isEncrypt) {
    const std::string shown = WithoutAccount(fileName);
    if (!IsPlainName(fileName)) {
        Log::Error("SaveFile ", shown, " - no plain file name");
        return false;
    }
    if (isEncrypt) text = Encrypt(text, NameKey(fileName));
    SavedFiles::Write(DataFolder() + "/" + fileName, text + '\n', shown);
    return true;
}

bool LoadText(std::string& text, const std::string& fileName, bool isDecrypt) {
    if (!IsPlainName(fileName)) return false;
    auto content = SavedFiles::Read(DataFolder() + "/" + fileName);
    if (!content) return false;
    if (isDecrypt) return Decrypt(*content, NameKey(fileName), text);
    text = std::move(*content);
    return true;
}

}  // namespace FileSaveLoad
