#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/service/result.h"

// What an account provider hands over about a person who signed in there.
struct Credential {
    std::string provider;  // "google.com", "apple.com"
    std::string idToken;
    std::string accessToken;  // the authorization code of an Apple account; else empty
};

// A company whose accounts also open ours. Signing in shows the company's own account picker.
class AccountProvider {
public:
    virtual ~AccountProvider() = default;
    virtual void SignIn(Callback<void(const ServiceResult&, const Credential&)> done) = 0;
    // So that the next sign-in lets the player pick an account again.
    virtual void SignOut() = 0;
};

struct AccountUser {
    std::string id;
    std::string displayName;
    std::string email;
    bool isAnonymous = true;
    std::vector<std::string> providers;  // in the order they were linked; none for a guest
    FIELDS(AccountUser, id, displayName, email, isAnonymous, providers)
};

// The service that knows the players' accounts. It remembers who is signed in over restarts.
class AccountService {
public:
    using Done = Callback<void(const ServiceResult&)>;

    virtual ~AccountService() = default;
    // Whether the service can be used on this device.
    virtual void Check(Done done) = 0;
    // The signed-in user, or null.
    virtual const AccountUser* Current() const = 0;

    virtual void SignInAsGuest(Done done) = 0;
    virtual void SignInByMail(const std::string& address, const std::string& password, Done done) = 0;
    // Makes the account and signs it in.
    virtual void Register(const std::string& address, const std::string& password, Done done) = 0;
    virtual void SignInWith(const Credential& credential, Done done) = 0;
    virtual void SignOut() = 0;

    // These change the signed-in user. Linking keeps its id and fails for a credential in use elsewhere.
    virtual void Link(const Credential& credential, Done done) = 0;
    virtual void Unlink(const std::string& provider, Done done) = 0;
    virtual void Delete(Done done) = 0;
};
