#include "sandbox/game/account_files.h"

#include <filesystem>
#include <stdexcept>

#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"

AccountFiles::AccountFiles(std::string folder) : folder_(std::move(folder)) {
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(folder_, none)) {
        if (entry.path().extension() != ".json") continue;
        const std::string path = entry.path().string();
        KeptAccount kept;
        std::string reason = "it cannot be opened";
        const auto text = ReadWholeFile(path);
        if (text && ReadJson(*text, kept, &reason)) {
            if (PathOf(kept.account.uuid) == path) {
                accounts_[kept.account.uuid] = std::move(kept);
                continue;
            }
            reason = "it belongs to another player";
        }
        Log::Error("Account ", path, " is damaged: ", reason);
        damaged_[path] = reason;
    }
}

std::string AccountFiles::PathOf(const std::string& uuid) const {
    return (std::filesystem::path(folder_) / (Sha256(uuid).substr(0, 32) + ".json")).string();
}

const KeptAccount* AccountFiles::Find(const std::string& uuid) const {
    auto found = accounts_.find(uuid);
    return found == accounts_.end() ? nullptr : &found->second;
}

const std::string* AccountFiles::Damage(const std::string& uuid) const {
    auto found = damaged_.find(PathOf(uuid));
    return found == damaged_.end() ? nullptr : &found->second;
}

void AccountFiles::Keep(GameAccount account, const std::string& request, const std::string& answer) {
    const std::string uuid = account.uuid;
    const KeptAccount* before = Find(uuid);
    if (before && WriteJson(before->account) == WriteJson(account)) return;
    KeptAccount kept{std::move(account), request, answer};
    FileWriter file(PathOf(uuid));
    if (!file.Append(WriteJson(kept)) || !file.Commit(false)) throw std::runtime_error(file.Error());
    accounts_[uuid] = std::move(kept);
}
