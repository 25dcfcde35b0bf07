#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/service/services.h"

// Stand-ins for the outside services, all on this machine. Like the real ones they answer in a later frame,
// and they can be told to fail:
//
//     Services::Get() = Services::MakeLocal();
//     dynamic_cast<LocalProvider&>(*Services::Get().google).Expect(ServiceResult::Cancel());

// What the next calls of a stand-in come to, one after the other. Then, and where `Done` was expected, it
// does what it was asked.
class Expectations {
public:
    void Expect(ServiceResult result) { expected_.push_back(std::move(result)); }

protected:
    ServiceResult Next();

private:
    std::deque<ServiceResult> expected_;
};

// Accounts in one file of the data folder. Of passwords only salted hashes are kept.
class LocalAccounts : public AccountService, public Expectations {
public:
    enum Fault { BAD_ADDRESS = 1, BAD_PASSWORD, IN_USE, UNKNOWN, SIGNED_OUT };

    LocalAccounts();
    void Check(Done done) override;
    const AccountUser* Current() const override;
    void SignInAsGuest(Done done) override;
    void SignInByMail(const std::string& address, const std::string& password, Done done) override;
    void Register(const std::string& address, const std::string& password, Done done) override;
    void SignInWith(const Credential& credential, Done done) override;
    void SignOut() override;
    void Link(const Credential& credential, Done done) override;
    void Unlink(const std::string& provider, Done done) override;
    void Delete(Done done) override;
    // At once, as if this guest had signed in on an earlier visit.
    void SignInAs(const std::string& id);

    struct Book;

private:
    template <class Work>
    void Later(Done done, Work work);

    std::shared_ptr<Book> book_;
};

// The account picker of a provider: always the same person picks.
class LocalProvider : public AccountProvider, public Expectations {
public:
    explicit LocalProvider(std::string name) : name_(std::move(name)) {}
    void SignIn(Callback<void(const ServiceResult&, const Credential&)> done) override;
    void SignOut() override { ++signOuts; }

    std::string person = "player";
    int signOuts = 0;

private:
    std::string name_;
};

class LocalPush : public PushService {
public:
    void Start() override;

private:
    std::shared_ptr<char> alive_ = std::make_shared<char>();
};

// The last things that were reported, oldest first.
class LocalCrashes : public CrashCollector {
public:
    struct Entry {
        std::string fault;
        std::string trace;
    };
    void SetUser(const std::string& id) override { user = id; }
    void Report(const std::string& fault, const std::string& trace) override;

    std::string user;
    std::deque<Entry> reports;
};

class LocalAnalytics : public Analytics {
public:
    struct Entry {
        std::string event;
        EventParameters parameters;
    };
    void Send(const std::string& event, const EventParameters& parameters) override;

    std::deque<Entry> events;
};

class LocalAttribution : public Attribution {
public:
    void Start(const Setup& with) override { setup = with; }
    void SetPushToken(const std::string& newToken) override { token = newToken; }
    void Send(const std::string& event, const EventParameters& parameters) override;

    Setup setup;
    std::string token;
    std::deque<LocalAnalytics::Entry> events;
};

// It has no pages; the game can tell the player which one would come.
class LocalCommunity : public Community {
public:
    void SetUp(const Korean&) override {}
    void SetUp(const Global&) override {}
    void SetChannel(const std::string& code) override { channel_ = code; }
    const std::string& Channel() const override { return channel_; }
    void StartWidget(float, bool) override {}
    void OpenHome() override { Show(HOME); }
    void OpenArticle(int number) override { Show(number); }

    static constexpr int HOME = 0;
    static inline void (*tell)(int article) = nullptr;

private:
    void Show(int article);

    std::string channel_ = "ko";
};
