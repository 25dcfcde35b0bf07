/*
 * Runs the title screen from sign-in to login. LOGIN needs a signed-in player and the server's
 * answer, which arrives as recvServerSelect. After a fresh sign-in sendLogin_ makes Frame log in
 * as soon as the answer is there; a player who was signed in already touches the prompt instead.
 * Other code reaches the scene through signals, which Frame applies, and through the refusal
 * functions, which go by current.
 */
#include "screens/title/title_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/sound/sound_manager.h"
#include "core/start/start_file.h"
#include "core/texts/text.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/text/trim.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/signin/social_manager.h"
#include "screens/title/character_select_panel.h"
#include "screens/title/community_site.h"
#include "ui/menu/links.h"
#include "ui/pieces/button_face.h"
#include "ui/popup/popup_base.h"

COMPONENT(TitleScene)

using Data::GlobalData;
using Data::LoginPlatform;

void TitleScene::Created() {
    current = this;
    // Signals raised before this scene was made are dropped, so the first Frame does not act on
    // them.
    isCharacterCreate.Reset();
    makeCharacterError.Reset();
    isShowDataCheck.Reset();
    isHideCharacterCreate.Reset();
    for (Object* hidden : {_LoginEmailPopup.get(), &_DataCheck->Owner(), &_CharacterSelectPanel->Owner()})
        hidden->SetActive(false);
}

void TitleScene::Shown() {
    // The listener is kept as a member because Hidden must remove the same one.
    loginListener_ = {this, &TitleScene::LoginCallback};
    SocialManager::socialLoginCallback.Add(loginListener_);
}

void TitleScene::Hidden() {
    SocialManager::socialLoginCallback.Remove(loginListener_);
}

void TitleScene::Started() {
    const bool isKorean = GlobalData::Instance()->GetMyLanguage() == "KO";
    CheckLogin();
    _Version->SetText("Version " + StartState::version);
    _DebugBuild->SetText("Debug Build");
    _DebugBuild->Owner().SetActive(StartState::isDebug);
    SoundManager::Instance()->ChangeBGM(_Bgm, true);
    _TitleLogo->SetSpriteName(isKorean ? "KorLogo" : "EngLogo");
    CommunitySite::Start(isKorean);
    CheckAppState(false);
}

void TitleScene::CheckLogin() {
    const bool isLogin = SocialManager::Instance()->IsLogin();
    ShowPrompt(isLogin);
    // The question goes out at once, so the answer may already be there when the player touches
    // the prompt.
    if (isLogin) AskServer();
}

// One thing to press: the prompt for those who are signed in, or the login button.
void TitleScene::ShowPrompt(bool isTouch) {
    _TouchToStart->SetActive(isTouch);
    _LoginButton->SetActive(!isTouch);
    if (isTouch) _LoginEmailPopup->SetActive(false);
}

void TitleScene::Frame() {
    if (isCharacterCreate.Take()) ShowCharacterCreate();
    // LoginCallback sets this flag rather than hiding the overlay itself.
    if (std::exchange(isHideLoading_, false)) Notices::HideLoading();
    // Both are needed. Without sendLogin_ the answer stays raised for the touch; here it is taken,
    // so a later touch cannot log in a second time with it.
    if (sendLogin_ && recvServerSelect.Get()) {
        sendLogin_ = false;
        recvServerSelect.Take();
        LOGIN();
    }
    // 0 stands for no error.
    if (const int error = makeCharacterError.Take()) _CharacterSelectPanel->ShowMakeCharacter(error);
    if (isShowDataCheck.Take()) {
        for (Object* prompt : {_LoginButton.get(), _TouchToStart.get()})
            if (prompt) prompt->SetActive(false);
        _DataCheck->Owner().SetActive(true);
    }
    if (isHideCharacterCreate.Take()) HideCharacterCreate();
    if (_DataCheck->Owner().IsShown()) {
        const AssetBundleManager& assets = *AssetBundleManager::Instance();
        _DataCheck->SetText(Format(DisplayText("게임 데이터를 확인 중입니다. ({0}/{1})"),
                                   assets.allDownloadCount, assets.allDownloadCountMax));
    }
    // Comes after the signals are handled, so that it judges what this frame shows.
    ShowWaiting();
    // It would stand out above the popups, in halves of letters.
    _TitleLogo->Owner().SetActive(Cover::InSight().empty());
}

// Signing in takes several requests, each too short for an overlay of its own.
void TitleScene::ShowWaiting() {
    const Object* others[] = {_LoginButton.get(), _TouchToStart.get(), &_DataCheck->Owner(),
                              &_CharacterSelectPanel->Owner()};
    _Waiting->SetActive(std::ranges::none_of(others, &Object::IsShown));
}

void TitleScene::ShowCharacterCreate() {
    isShowCharacterCreate_ = true;
    Notices::HideLoading();
    _TitlePanel->SetActive(true);
    _LoginButton->SetActive(false);
    _LoginEmailPopup->SetActive(false);
    _CharacterSelectPanel->Owner().SetActive(true);
}

void TitleScene::HideCharacterCreate() {
    // Does nothing unless ShowCharacterCreate ran before, so LoginRefused can call it in any case.
    if (!std::exchange(isShowCharacterCreate_, false)) return;
    _TitlePanel->SetActive(true);
    _CharacterSelectPanel->Owner().SetActive(false);
}

// ---- Signing in ------------------------------------------------------------------------------------------

void TitleScene::OnClickLogin() {
    if (!CheckAppState(false)) return;
    // The terms come up until isAgree is set; OnClickAreeOk sets it and goes on to the login popup
    // itself.
    if (GlobalData::Instance()->appData.isAgree)
        ShowLoginPopup();
    else
        _AgreePopup->Show({}, {});
}

void TitleScene::ToggleAgree() {
    const bool isAll =
        std::ranges::all_of(_AgreeCheckBox, [](const Ref<Toggle>& box) { return box->IsOn(); });
    // The boxes change this label alone; OnClickAreeOk does not look at them.
    _AgreeOkText->SetText(isAll ? "시작" : "모두 동의하고 시작");
}

void TitleScene::OnClickAreeOk() {
    GlobalData::Instance()->Change(&Data::AppData::isAgree, true);
    _AgreePopup->Hide();
    ShowLoginPopup();
}

void TitleScene::OnClickAreeCancel() {
    _AgreePopup->Hide();
}

void TitleScene::OnClickService() {
    OpenPage("서비스 이용약관", "agreeservice");
}
void TitleScene::OnClickPrivate() {
    OpenPage("개인정보 처리방침", "agreeprivate");
}

void TitleScene::OpenPage(const std::string& title, const std::string& name) {
    // Terms found among the texts are shown in the game; if there are none, the page opens through
    // Links.
    if (const std::string terms = DataStringConverter::GetUIString(name); !terms.empty())
        return _TermsPage->Show(DisplayText(title), terms);
    Links::OpenPage(name);
}

void TitleScene::ShowLoginPopup() {
    // A second press would otherwise close the email form, which can be open together with this
    // popup.
    if (_LoginPopup->IsOpen()) return;
    _LoginEmailPopup->SetActive(false);
    _AppleLoginBtn->SetActive(GlobalData::Instance()->isAvailableAppleLogin());
    _LoginPopup->Show({}, {});
}

void TitleScene::OnClickLoginClose() {
    _LoginPopup->Hide();
}

void TitleScene::OnClickMailClose() {
    _LoginEmailPopup->SetActive(false);
    _LoginButton->SetActive(true);
}

void TitleScene::OnClickGoogle() {
    Login(LoginPlatform::GOOGLE);
}
void TitleScene::OnClickApple() {
    Login(LoginPlatform::APPLE);
}
void TitleScene::OnClickGuest() {
    Login(LoginPlatform::GUEST);
}

void TitleScene::Login(LoginPlatform platform) {
    // The popup closes with the first choice, so a second press finds it closed and starts no
    // other sign-in.
    if (!_LoginPopup->IsOpen()) return;
    _LoginEmailPopup->SetActive(false);
    LeaveLoginPopup();
    SocialManager::Instance()->Login(platform);
}

void TitleScene::LeaveLoginPopup() {
    _LoginPopup->Hide();
    _LoginButton->SetActive(true);
    // The overlay stays during the sign-in; on failure LoginCallback has Frame take it away.
    Notices::ShowLoading(true, true);
}

void TitleScene::OnClickFacebook() {
    // Opens the form for signing in by email, with the stored id filled in and the password blank.
    _InputStrId->SetText(GlobalData::Instance()->appData.id);
    _InputStrPw->SetText("");
    _LoginEmailPopup->SetActive(true);
    _LoginButton->SetActive(false);
}

// Keyboards that complete words leave a blank behind them.
std::string TitleScene::Address() const {
    return std::string(Trim(_InputStrId->Text()));
}

void TitleScene::OnClickEmailLogin() {
    _LoginEmailPopup->SetActive(false);
    LeaveLoginPopup();
    SocialManager::Instance()->LoginEmail(Address(), _InputStrPw->Text());
}

void TitleScene::OnClickEmailRegister() {
    LeaveLoginPopup();
    SocialManager::Instance()->Register(Address(), _InputStrPw->Text());
}

void TitleScene::LoginCallback(bool isError) {
    if (isError) {
        _LoginPopup->Hide();
        _LoginButton->SetActive(true);
        isHideLoading_ = true;
        return;
    }
    _LoginButton->SetActive(false);
    // With this set, the server's answer leads to LOGIN in Frame without a touch.
    sendLogin_ = true;
    AskServer();
}

void TitleScene::OnClickToutchToStart() {
    if (!CheckAppState(false)) return;
    // After a server refusal the touch asks again and leaves the login to Frame. Otherwise a
    // waiting answer is taken and used at once. With neither, the prompt stays for another touch.
    if (std::exchange(isServerRefused_, false)) {
        sendLogin_ = true;
        AskServer();
    } else if (recvServerSelect.Take()) {
        LOGIN();
    } else {
        return;
    }
    _TouchToStart->SetActive(false);
}

// ---- After a refusal -------------------------------------------------------------------------------------

void TitleScene::ServerRefused() {
    if (!current) return;
    current->sendLogin_ = false;
    // Makes the next touch ask the server again instead of looking for an answer.
    current->isServerRefused_ = true;
    current->ShowPrompt(true);
}

void TitleScene::LoginRefused() {
    if (!current) return;
    current->HideCharacterCreate();
    current->ShowPrompt(true);
    // The earlier answer was taken before LOGIN, so it is raised again: the next touch can then
    // log in without asking the server.
    recvServerSelect.Raise();
}
