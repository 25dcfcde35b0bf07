#include "net/signin/social_manager.h"

#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/start/start_file.h"
#include "core/texts/text.h"
#include "signals/interface.h"

COMPONENT(SocialManager)

namespace {

using Data::GlobalData;
using Data::LoginPlatform;

void ShowError(std::string_view source) {
    Notices::Show(DisplayText("오류"), DisplayText(source));
}

AccountProvider* ProviderOf(LoginPlatform platform) {
    if (platform == LoginPlatform::GOOGLE) return Services::Get().google.get();
    if (platform == LoginPlatform::APPLE) return Services::Get().apple.get();
    return nullptr;
}

// An account's id alone opens it on the game server.
std::string Shortened(const std::string& id) {
    return id.substr(0, 4) + "...";
}

[[maybe_unused]] const bool entered = (
    faultCollector =
        [](const std::string& text) {
            if (SocialManager* manager = SocialManager::Current()) manager->PushException(text);
        },
    true);

}  // namespace

void SocialManager::CheckSignInService() {
    AccountService* accounts = Services::Get().accounts.get();
    if (!accounts) return Log::Error("There is no sign-in service on this device.");
    accounts->Check({this, [this](const ServiceResult& result) {
                         if (result.Ok())
                             InitSignInService();
                         else
                             Log::Error("The sign-in service is not available: ", result.code, " ",
                                        result.message);
                     }});
}

void SocialManager::InitSignInService() {
    Services& services = Services::Get();
    isLink_ = false;
    auth_ = services.accounts.get();
    if (services.push) {
        tokenListener_ = {this, [](const std::string& token) {
                              if (Services::Get().attribution)
                                  Services::Get().attribution->SetPushToken(token);
                          }};
        messageListener_ = {this, [](const PushMessage& message) {
                                Log::Info("Received a new message from: ", message.from);
                            }};
        services.push->tokenReceived.Add(tokenListener_);
        services.push->messageReceived.Add(messageListener_);
        services.push->Start();
    }
    Data::AppData& settings = GlobalData::Instance()->appData;
    if (!std::exchange(settings.isSecondOverLaunch, true) && services.google) services.google->SignOut();
}

bool SocialManager::IsLogin() {
    if (!auth_) auth_ = Services::Get().accounts.get();
    const AccountUser* user = auth_ ? auth_->Current() : nullptr;
    if (user) GlobalData::Instance()->appData.uuid = user->id;
    return user;
}

bool SocialManager::isGuest() const {
    if (const AccountUser* user = auth_ ? auth_->Current() : nullptr) return user->isAnonymous;
    Log::Warning("Auth is null or Auth CurrentUser is null!!!!!");
    return GlobalData::Instance()->appData.loginPlatform == LoginPlatform::GUEST;
}

void SocialManager::Login(LoginPlatform platform) {
    const bool isByProvider = platform == LoginPlatform::GOOGLE || platform == LoginPlatform::APPLE;
    isLink_ = false;
    if (!auth_ || (isByProvider && !ProviderOf(platform)))
        socialLoginCallback(true);
    else if (platform == LoginPlatform::GUEST)
        auth_->SignInAsGuest(SignedIn(platform));
    else
        PickAccount(platform);
}

void SocialManager::LoginEmail(const std::string& address, const std::string& password) {
    if (!auth_) return socialLoginCallback(true);
    auth_->SignInByMail(address, password, SignedIn(LoginPlatform::EMAIL, address));
}

void SocialManager::Register(const std::string& address, const std::string& password) {
    if (!auth_) return socialLoginCallback(true);
    auth_->Register(address, password, SignedIn(LoginPlatform::EMAIL, address));
}

void SocialManager::PickAccount(LoginPlatform platform) {
    AccountProvider* provider = ProviderOf(platform);
    if (!provider) return;
    provider->SignIn({this, [this, platform](const ServiceResult& result, const Credential& credential) {
                          AccountPicked(platform, result, credential);
                      }});
}

void SocialManager::AccountPicked(LoginPlatform platform, const ServiceResult& result,
                                  const Credential& credential) {
    if (result.Ok()) {
        isLink_ ? Link(credential) : auth_->SignInWith(credential, SignedIn(platform));
        return;
    }
    Notices::HideLoading();
    if (platform == LoginPlatform::APPLE) return Log::Error("LoginError.");
    if (result.Cancelled())
        ShowError("취소 되었습니다.");
    else
        Notices::Show(DisplayText("오류"), "(" + std::to_string(result.code) + ")\n" + result.message);
    if (!isLink_) socialLoginCallback(true);
}

AccountService::Done SocialManager::SignedIn(LoginPlatform platform, const std::string& address) {
    return {this, [this, platform, address](const ServiceResult& result) {
                if (result.Ok())
                    StoreAccount(platform, address);
                else if (result.Cancelled())
                    ShowError("취소 되었습니다.");
                else if (!result.message.empty())
                    Notices::Show(DisplayText("오류"),
                                  DisplayText(result.message) + " : " + std::to_string(result.code));
                socialLoginCallback(!result.Ok());
            }};
}

void SocialManager::StoreAccount(LoginPlatform platform, const std::string& address) const {
    const AccountUser user = *auth_->Current();
    Log::Info("User signed in successfully: ", user.displayName, " (", Shortened(user.id), ")");
    GlobalData& global = *GlobalData::Instance();
    global.LoadAppData(user.id);
    global.appData.uuid = user.id;
    if (platform == LoginPlatform::EMAIL) global.appData.id = address;
    global.appData.loginPlatform = platform;
    global.SaveAppData();
}

void SocialManager::LinkWithCredential(LoginPlatform platform) {
    AccountProvider* provider = ProviderOf(platform);
    if (!provider || !auth_) return;
    isLink_ = true;
    Notices::ShowLoading(true, false);
    if (platform == LoginPlatform::GOOGLE) provider->SignOut();
    PickAccount(platform);
}

void SocialManager::Link(const Credential& credential) {
    auth_->Link(credential, {this, [](const ServiceResult& result) {
                                 Notices::HideLoading();
                                 if (!result.Ok())
                                     return ShowError(result.Cancelled() ? "계정연동이 취소 되었습니다."
                                                                         : "이미 사용중인 계정입니다.");
                                 SetupUserInfoSignals::RefreshAccount.Raise();
                                 Notices::Show(DisplayText("성공"),
                                               DisplayText("계정이 정상적으로 연동 되었습니다."));
                             }});
}

void SocialManager::Logout() {
    Log::Info("Logout");
    if (auth_) auth_->SignOut();
    if (Services::Get().google) Services::Get().google->SignOut();
}

void SocialManager::UnLinkAccount(PopupCallback done) {
    const AccountUser* user = auth_ ? auth_->Current() : nullptr;
    if (!user) return;
    Notices::ShowLoading(true, false);
    if (user->id == unlinkedUser) return DeleteUser(done);
    if (user->providers.empty() || user->providers.back().empty()) {
        Log::Error("providerId is null or empty");
        Notices::HideLoading();
        return;
    }
    auth_->Unlink(user->providers.back(), {this, [this, done, id = user->id](const ServiceResult& result) {
                                               Unlinked(id, result, done);
                                           }});
}

void SocialManager::Unlinked(const std::string& userId, const ServiceResult& result,
                             const PopupCallback& done) {
    if (result.Ok()) {
        unlinkedUser = userId;
        return DeleteUser(done);
    }
    Notices::HideLoading();
    if (result.Cancelled()) return ShowError("회원 탈퇴가 취소 되었습니다.");
    Log::Error("Unlink: ", result.code, " ", result.message);
    ShowError("회원 탈퇴에 실패 하였습니다.");
}

void SocialManager::DeleteUser(const PopupCallback& done) {
    auth_->Delete({this, [this, done](const ServiceResult& result) {
                       Notices::HideLoading();
                       if (!result.Ok()) {
                           Log::Error("Delete User: ", result.code, " ", result.message);
                           return ShowError("회원 탈퇴에 실패 하였습니다.");
                       }
                       Log::Info("Delete User");
                       unlinkedUser.clear();
                       Logout();
                       Notices::Show(DisplayText("확인"), DisplayText("정상적으로 탈퇴 되었습니다."), done);
                   }});
}

void SocialManager::InitAttribution(const std::string& userId) {
    const BuildSettings& settings = BuildSettings::Get();
    if (Services::Get().attribution)
        Services::Get().attribution->Start({.developerKey = settings.attributionKey,
                                            .applicationId = settings.applicationId,
                                            .userId = userId,
                                            .callbackObject = Owner().Name(),
                                            .debug = StartState::isDebug});
}

void SocialManager::PushException(const std::string& fault) {
    exceptionList_.push_back(fault);
}

void SocialManager::AfterFrame() {
    for (const std::string& fault : std::exchange(exceptionList_, {}))
        if (Services::Get().crashes) Services::Get().crashes->Report(fault);
}

void SocialManager::Destroyed() {
    if (!Services::Get().push) return;
    Services::Get().push->tokenReceived.Remove(tokenListener_);
    Services::Get().push->messageReceived.Remove(messageListener_);
}
