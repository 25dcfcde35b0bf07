#pragma once

#include <map>
#include <string>

#include "sandbox/game/account.h"

// An account as it is kept, with the last request that changed it: when an answer is lost the client sends
// the same request again and must get the same answer.
struct KeptAccount {
    GameAccount account;
    std::string request;
    std::string answer;
    std::string text = {};  // the account as it was written last
    FIELDS(KeptAccount, account, request, answer)
};

// What is wrong in an account, or nothing: numbers that are given twice, debts, a character without a level.
std::string FaultOf(const GameAccount& account);

// All accounts, each in a file of its own that is replaced as a whole; the one before it stays beside it. A
// damaged file is put aside, and the player goes on from the last good one. Without any, the file stays as it
// is, and so does its player outside.
//
// They are read once and written whole, so only one process may have them.
class AccountFiles {
public:
    // Throws when another one has this folder.
    explicit AccountFiles(std::string folder);
    ~AccountFiles();
    AccountFiles(const AccountFiles&) = delete;
    AccountFiles& operator=(const AccountFiles&) = delete;

    const KeptAccount* Find(const std::string& uuid) const;
    // Why there is a file for this player that cannot be read; null when all is well.
    const std::string* Damage(const std::string& uuid) const;
    const std::map<std::string, KeptAccount>& All() const { return accounts_; }

    // Does nothing when the account is as it was. Throws when the file cannot be written.
    void Keep(GameAccount account, const std::string& request, const std::string& answer);

private:
    std::string PathOf(const std::string& uuid) const;
    // Why it was refused; empty when it is good.
    std::string Read(const std::string& path, const std::string& file, KeptAccount& kept) const;

    std::string folder_;
    int lock_ = -1;  // ends with the process, however that ends
    std::map<std::string, KeptAccount> accounts_;
    std::map<std::string, std::string> damaged_;  // reasons, by path
};
