#pragma once

#include <string>
#include <vector>

#include "core/global/app_data.h"
#include "core/notices.h"
#include "core/singletons.h"
#include "engine/service/services.h"

// The client's one road to the outside account and device services: signing in, linking a guest account to
// one of a provider, logging out, deleting the account; the device's token for messages; the reports of
// faults. The account's id in the sign-in service is the player's identity towards the game server.
class SocialManager : public TSingletonMonoDD<SocialManager> {
public:
    using LoginPlatform = Data::LoginPlatform;

    // A sign-in has ended: with an error, or with the settings of the account loaded and stored.
    static inline Event<bool> socialLoginCallback;

    void Init() {}
    // Starts the service, once per visit of the start-up scene.
    void CheckSignInService();

    // Somebody is signed in; the settings then know who.
    bool IsLogin();
    bool isGuest() const;
    void Login(LoginPlatform platform);
    void LoginEmail(const std::string& address, const std::string& password);
    void Register(const std::string& address, const std::string& password);
    // For guests: the account is then also one of Google or Apple.
    void LinkWithCredential(LoginPlatform platform);
    void Logout();
    // Deletes the account, and calls when the player has read that it is gone.
    void UnLinkAccount(PopupCallback done);

    void InitAttribution(const std::string& userId);
    // Reaches the crash reporter after the frame.
    void PushException(const std::string& fault);

    void AfterFrame() override;
    void Destroyed() override;

private:
    void InitSignInService();
    void PickAccount(LoginPlatform platform);
    void AccountPicked(LoginPlatform platform, const ServiceResult& result, const Credential& credential);
    void Link(const Credential& credential);
    // What follows a sign-in with the service.
    AccountService::Done SignedIn(LoginPlatform platform, const std::string& address = "");
    void StoreAccount(LoginPlatform platform, const std::string& address) const;
    void Unlinked(const std::string& userId, const ServiceResult& result, const PopupCallback& done);
    void DeleteUser(const PopupCallback& done);

    // Whose account is without its provider, since only the second half of a deletion failed.
    static inline std::string unlinkedUser;

    AccountService* auth_ = nullptr;  // once the service has started
    bool isLink_ = false;             // the account that is being picked is to be linked
    std::vector<std::string> exceptionList_;
    Event<const std::string&>::Call tokenListener_;
    Event<const PushMessage&>::Call messageListener_;
};
