/*
 * Plays an account server with a book of accounts that is held in memory and written to one JSON
 * file. Most calls pass their work to Later, which runs it in a posted call, saves the book if it
 * succeeded and then tells the caller. The work makes its checks before it touches the book, so a
 * refused call leaves nothing half done. SignOut and SignInAs skip that path and act at once. Who
 * is signed in is just an id in the book, so it outlasts a restart.
 */
#include <algorithm>

#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/world.h"
#include "engine/service/local.h"
#include "engine/text/utf8.h"

namespace {

// By which accounts of our own, made with address and password, are known.
constexpr const char* MAIL = "password";
constexpr size_t SHORTEST_PASSWORD = 6;

// `user.providers` and `people` run in step: the same index in both is one way to sign in. Whoever
// adds or removes an entry must do so in both, because Find reads them by a common index.
struct Account {
    AccountUser user;
    std::vector<std::string> people;  // who that is at each of the user's providers
    std::string salt;
    std::string password;  // its hash
    FIELDS(Account, user, people, salt, password)

    void Add(const std::string& provider, const std::string& person) {
        // The first provider turns a guest into a full account under the same id. Unlink does not
        // turn it back, even when no provider is left.
        user.providers.push_back(provider);
        people.push_back(person);
        user.isAnonymous = false;
    }
};

}  // namespace

struct LocalAccounts::Book {
    std::string current;
    OrderedMap<std::string, Account> accounts;  // by id
    std::string path;
    // `path` is left out, so it is not written into the file.
    FIELDS(Book, current, accounts)
};

namespace {

using Book = LocalAccounts::Book;
using Result = ServiceResult;

// Looks through all accounts, whoever is signed in. The pointer leads into the book, so it must
// not be kept after an account is erased.
Account* Find(Book& book, const std::string& provider, const std::string& person) {
    for (auto& [id, account] : book.accounts)
        for (size_t i = 0; i < account.people.size(); ++i)
            if (account.user.providers[i] == provider && account.people[i] == person) return &account;
    return nullptr;
}

Account* CurrentOf(Book& book) {
    return book.accounts.Get(book.current);
}

// Makes an account with nothing but an id and signs it in; whoever was signed in before keeps his
// own account in the book. A guest is left like this, the other callers go on to Add.
Account& SignInNew(Book& book) {
    book.current = RandomDigits(28);
    Account& account = book.accounts[book.current];
    account.user.id = book.current;
    return account;
}

Result SignedOut() {
    return Result::Failure(LocalAccounts::SIGNED_OUT, "Nobody is signed in.");
}

void Save(const Book& book) {
    std::string error;
    // Writes the whole book anew each time. A failed write is only logged: the change stays in
    // memory and the caller's result is not affected.
    if (!WriteWholeFile(book.path, WriteJson(book, JsonStyle::Indented) + "\n", &error)) Log::Error(error);
}

}  // namespace

ServiceResult Expectations::Next() {
    // The default outcome is Done, which lets Later go on to the real work.
    if (expected_.empty()) return {};
    ServiceResult next = std::move(expected_.front());
    expected_.pop_front();
    return next;
}

LocalAccounts::LocalAccounts() : book_(std::make_shared<Book>()) {
    std::string path = DataFolder() + "/accounts.json";
    std::string error;
    auto text = ReadWholeFile(path);
    // A missing file is no error, the book just starts empty. Only text that cannot be read as
    // JSON is logged.
    if (text && !ReadJson(*text, *book_, &error)) Log::Error("Accounts are lost, ", path, ": ", error);
    book_->path = std::move(path);
}

// Nothing is changed before the frame in which the caller hears of it.
template <class Work>
void LocalAccounts::Later(Done done, Work work) {
    // Next() is taken while the call is made, so expectations go to calls in the order they were
    // made. The book is held weakly: if the accounts are gone by then, nothing is done and `done`
    // is not called.
    World::Current().Post([book = std::weak_ptr(book_), next = Next(), done = std::move(done), work] {
        auto kept = book.lock();
        if (!kept) return;
        // An expected failure takes the place of the work, so the book stays as it was. Saving
        // comes before `done`, so the file is written before the caller can react.
        ServiceResult result = next.Ok() ? work(*kept) : next;
        if (result.Ok()) Save(*kept);
        done(result);
    });
}

void LocalAccounts::Check(Done done) {
    Later(std::move(done), [](Book&) { return Result(); });
}

const AccountUser* LocalAccounts::Current() const {
    Account* account = CurrentOf(*book_);
    return account ? &account->user : nullptr;
}

void LocalAccounts::SignInAsGuest(Done done) {
    Later(std::move(done), [](Book& book) {
        Account* current = CurrentOf(book);
        // A guest who is still signed in stays the same guest; a new id is made only for nobody or
        // for a full account.
        if (!current || !current->user.isAnonymous) SignInNew(book);
        return Result();
    });
}

void LocalAccounts::SignInAs(const std::string& id) {
    book_->current = id;
    // Creates the account if the id is new; a known one keeps its providers. No expectation is
    // used up.
    book_->accounts[id].user.id = id;
    Save(*book_);
}

void LocalAccounts::SignInByMail(const std::string& address, const std::string& password, Done done) {
    Later(std::move(done), [person = LowerCase(address), password](Book& book) {
        Account* account = Find(book, MAIL, person);
        // An unknown address and a wrong password give the same answer, so it does not reveal
        // which addresses exist. The null check must come first, since the salt is read from the
        // account.
        if (!account || HashPassword(password, account->salt) != account->password)
            return Result::Failure(UNKNOWN, "The address or the password is wrong.");
        book.current = account->user.id;
        return Result();
    });
}

void LocalAccounts::Register(const std::string& address, const std::string& password, Done done) {
    Later(std::move(done), [address, password](Book& book) {
        size_t at = address.find('@');
        // Something must stand on both sides of the first @: "a@" has it at 1 of size 2 and is
        // refused, "a@b" passes. Without an @, `at` is the largest size_t and is refused too, even
        // for an empty address, where size() - 1 wraps to that same number.
        if (at == 0 || at >= address.size() - 1)
            return Result::Failure(BAD_ADDRESS, "The e-mail address is badly formatted.");
        // Counts bytes, not letters.
        if (password.size() < SHORTEST_PASSWORD)
            return Result::Failure(BAD_PASSWORD, "The password needs at least 6 characters.");
        if (Find(book, MAIL, LowerCase(address)))
            return Result::Failure(IN_USE, "The e-mail address is already in use by another account.");
        Account& account = SignInNew(book);
        // The lower-case form is what sign-in searches for, so "Ann@x" and "ann@x" are one
        // account. The address as typed is kept only in `email`.
        account.Add(MAIL, LowerCase(address));
        account.user.email = address;
        // A salt for each account gives equal passwords different hashes.
        account.salt = RandomDigits(32);
        account.password = HashPassword(password, account.salt);
        return Result();
    });
}

void LocalAccounts::SignInWith(const Credential& credential, Done done) {
    Later(std::move(done), [credential](Book& book) {
        // A known person gets his old account back, and a guest who was signed in is left behind.
        // To keep the guest's id, use Link instead.
        if (Account* known = Find(book, credential.provider, credential.idToken))
            book.current = known->user.id;
        else
            SignInNew(book).Add(credential.provider, credential.idToken);
        return Result();
    });
}

void LocalAccounts::SignOut() {
    book_->current.clear();
    Save(*book_);
}

void LocalAccounts::Link(const Credential& credential, Done done) {
    Later(std::move(done), [credential](Book& book) {
        Account* current = CurrentOf(book);
        if (!current) return SignedOut();
        // The search includes the current account, so linking the same person twice also ends in
        // IN_USE.
        if (Find(book, credential.provider, credential.idToken))
            return Result::Failure(IN_USE, "This account is already linked with another user.");
        current->Add(credential.provider, credential.idToken);
        return Result();
    });
}

void LocalAccounts::Unlink(const std::string& provider, Done done) {
    Later(std::move(done), [provider](Book& book) {
        Account* current = CurrentOf(book);
        if (!current) return SignedOut();
        auto& providers = current->user.providers;
        auto found = std::ranges::find(providers, provider);
        if (found == providers.end()) return Result::Failure(UNKNOWN, "The user has no such provider.");
        // `people` must go first: the index comes from `found`, which is no longer valid once
        // `providers` has been erased from.
        current->people.erase(current->people.begin() + (found - providers.begin()));
        providers.erase(found);
        return Result();
    });
}

void LocalAccounts::Delete(Done done) {
    Later(std::move(done), [](Book& book) {
        if (!CurrentOf(book)) return SignedOut();
        // The id is needed to erase the account, so it is cleared only afterwards.
        book.accounts.erase(book.current);
        book.current.clear();
        return Result();
    });
}
