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
    bool isGuest();
    void Login(LoginPlatform platform);
    void LoginEmail(const std::string& address, const std::string& password);
    void Register(const std::string& address, const std::string& password);
    void LinkWithCredential(LoginPlatform platform);
    void Logout();
    // Deletes the account; then `done`, after a last message.
    void UnLinkAccount(PopupCallback done);

    void InitAttribution(const std::string& userId);
    // Reaches the crash reporter after the frame.
    void PushException(const std::string& fault);

    void AfterFrame() override;
    void Destroyed() override;

private:
    void InitSignInService();
    void SignInWith(LoginPlatform platform, bool isLink);
    void Provided(LoginPlatform platform, bool isLink, const ServiceResult& result,
                  const Credential& credential);
    void Link(const Credential& credential);
    void Linked(const ServiceResult& result);
    AccountService::Done SignedIn(LoginPlatform platform);
    void SignInDone(LoginPlatform platform, const ServiceResult& result);
    void ErrorCheck(const ServiceResult& result);
    void Unlinked(const std::string& userId, const ServiceResult& result, const PopupCallback& done);
    void DeleteUser(const PopupCallback& done);

    AccountService* _Auth = nullptr;  // once the service has started
    std::string unlinkedUser_;        // whose deletion failed half-way
    std::vector<std::string> _ExceptionList;
    Event<const std::string&>::Call tokenListener_;
    Event<const PushMessage&>::Call messageListener_;
};
