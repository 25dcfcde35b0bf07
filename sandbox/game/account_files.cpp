#include "sandbox/game/account_files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"

namespace {

constexpr const char* LAST = ".last";  // the file before this one

int Lock(const std::string& folder) {
    std::error_code none;
    std::filesystem::create_directories(folder, none);
    const int file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(file);
        throw std::runtime_error("a game that runs has the accounts in " + folder +
                                 "; ./play --beside starts a second player beside it");
    }
    return file;  // none where nothing can be written, which the first save will tell
}

// Goods that the tables no longer have: what a player had of them has become something else.
constexpr struct {
    int before, now;
} BECOME[] = {{20610043, 20610042}};  // the second key for the chores of a day

void Modernise(GameAccount& account) {
    // Earlier accounts know the daily stages of their last day only.
    if (account.chores.empty()) account.chores = account.today.stages;
    std::vector<StackItem>& bag = account.bag.stack;
    for (const auto& [before, now] : BECOME) {
        for (MailInfo& mail : account.mails)
            for (MailItem& item : mail.itemList)
                if (item.sidx == before) item.sidx = now;
        const auto old = std::ranges::find(bag, before, &StackItem::sidx);
        if (old == bag.end()) continue;
        const auto there = std::ranges::find(bag, now, &StackItem::sidx);
        if (there == bag.end()) {
            old->sidx = now;
        } else {
            there->cnt += old->cnt;
            bag.erase(old);
        }
    }
}

template <class List>
bool HasTwins(const List& list) {
    std::set<int64_t> numbers;
    return !std::ranges::all_of(
        list, [&](const auto& each) { return each.idx > 0 && numbers.insert(each.idx).second; });
}

}  // namespace

std::string FaultOf(const GameAccount& account) {
    const auto& user = account.user;
    const auto& bag = account.bag;
    if (account.uuid.empty()) return "it has no player";
    if (user.reg_status > 0 && user.lv < 1) return "the character has no level";
    if (std::min({user.gold, int64_t{user.cristal1}, int64_t{user.cristal2}, user.contribute_point}) < 0)
        return "the player has debts";
    if (HasTwins(account.pets)) return "two pets have one number";
    if (HasTwins(bag.equip) || HasTwins(bag.pet_item) || HasTwins(bag.stack) || HasTwins(bag.skill_book) ||
        HasTwins(bag.pet_skill_core))
        return "two items have one number";
    if (std::ranges::any_of(bag.stack, [](const StackItem& stack) { return stack.cnt < 0; }))
        return "a stack holds less than nothing";
    return {};
}

AccountFiles::AccountFiles(std::string folder) : folder_(std::move(folder)), lock_(Lock(folder_)) {
    std::error_code none;
    std::set<std::string> paths;  // also of those whose file is gone while the one before it is there
    for (const auto& entry : std::filesystem::directory_iterator(folder_, none)) {
        std::filesystem::path path = entry.path();
        if (path.extension() == LAST) path.replace_extension();
        if (path.extension() == ".json") paths.insert(path.string());
    }
    for (const std::string& path : paths) {
        KeptAccount kept;
        const std::string reason = Read(path, path, kept);
        if (!reason.empty()) {
            Log::Error("Account ", path, " is damaged: ", reason);
            if (!Read(path, path + LAST, kept).empty()) {
                damaged_[path] = reason;
                continue;
            }
            Log::Info("Its player goes on from the last good one");
            std::filesystem::rename(path, path + ".damaged", none);
            std::filesystem::copy_file(path + LAST, path, none);
        }
        kept.text = WriteJson(kept.account);
        accounts_[kept.account.uuid] = std::move(kept);
    }
}

AccountFiles::~AccountFiles() {
    if (lock_ >= 0) close(lock_);
}

std::string AccountFiles::Read(const std::string& path, const std::string& file, KeptAccount& kept) const {
    std::string reason;
    const auto text = ReadWholeFile(file);
    if (!text) return "it cannot be opened";
    if (!ReadJson(*text, kept, &reason)) return reason;
    if (PathOf(kept.account.uuid) != path) return "it belongs to another player";
    Modernise(kept.account);
    return FaultOf(kept.account);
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
    // Full bags make this text long: it is written once, and compared as it stands.
    std::string text = WriteJson(account);
    if (before && before->text == text) return;
    const std::string rest = ",\"request\":" + WriteJson(request) + ",\"answer\":" + WriteJson(answer) + "}";
    const std::string path = PathOf(uuid);
    std::error_code none;
    std::filesystem::remove(path + LAST, none);
    std::filesystem::create_hard_link(path, path + LAST, none);
    FileWriter file(path);
    if (!file.Append("{\"account\":") || !file.Append(text) || !file.Append(rest) || !file.Commit(false))
        throw std::runtime_error("the account cannot be saved: " + file.Error());
    accounts_[uuid] = {std::move(account), request, answer, std::move(text)};
}
