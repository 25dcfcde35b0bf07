/*
 * Runs the popups for language, server and account linking. Language and server share one flow:
 * opening marks the present choice, OK closes the popup and asks once more, and agreement stores
 * the choice through Take and calls ResMgr::LoadInit. They differ only in how they read the
 * present choice and where they store the new one. The account popup has no such question: each
 * button hands its platform to SocialManager and closes at once.
 */
#include "ui/options/account_popups.h"

#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "engine/toolkit/touch/toggle.h"
#include "net/signin/social_manager.h"
#include "ui/notices/refuse.h"

using Data::GlobalData;
using Data::LoginPlatform;
using SetupUI::AccountLinkPopup;
using SetupUI::LanguageSelectPopup;
using SetupUI::RestartPopup;
using SetupUI::ServerSelectPopup;

COMPONENT(LanguageSelectPopup)
COMPONENT(ServerSelectPopup)
COMPONENT(AccountLinkPopup)

void RestartPopup::Opened() {
    const Choice present = Present();
    if (present == Choice::Neither) return;
    _First->Set(present == Choice::First, false);
    _Second->Set(present == Choice::Second, false);
}

RestartPopup::Choice RestartPopup::Chosen() const {
    if (_First->IsOn()) return Choice::First;
    return _Second->IsOn() ? Choice::Second : Choice::Neither;
}

void RestartPopup::BtnOK() {
    // The toggles are read after this and once more in BtnConfirmOK, so they have to keep their
    // state while the popup is closed.
    Close();
    // Picking the present choice again asks nothing: with "KO" stored and the first toggle on,
    // both sides are First.
    if (Chosen() == Choice::Neither || Chosen() == Present()) return;
    Ask(title, question, {this, &RestartPopup::BtnConfirmOK});
}

void RestartPopup::BtnConfirmOK() {
    Take(Chosen());
    ResMgr::LoadInit();
}

RestartPopup::Choice LanguageSelectPopup::Present() const {
    // Every stored language other than "KO" counts as Second, so Neither cannot come from here.
    return GlobalData::Instance()->GetMyLanguage() == "KO" ? Choice::First : Choice::Second;
}

void LanguageSelectPopup::Take(Choice choice) {
    Log::Info("Language Change!!");
    GlobalData::Instance()->SetMyLanguage(choice == Choice::First ? "KO" : "EN");
}

RestartPopup::Choice ServerSelectPopup::Present() const {
    const std::string& server = GlobalData::Instance()->currentServerName;
    if (server == GlobalData::KOREA_SERVER_NAME) return Choice::First;
    // On a server with another name neither side is present, so picking either one counts as a
    // change.
    return server == GlobalData::GLOBAL_SERVER_NAME ? Choice::Second : Choice::Neither;
}

void ServerSelectPopup::Take(Choice choice) {
    Log::Info("Server Change!!");
    // Only the wish is noted. currentServerName is not touched here, so Present goes on naming the
    // old server.
    GlobalData::forcedServerChange =
        choice == Choice::First ? GlobalData::KOREA_SERVER_NAME : GlobalData::GLOBAL_SERVER_NAME;
}

void AccountLinkPopup::LinkGoogle() {
    SocialManager::Instance()->LinkWithCredential(LoginPlatform::GOOGLE);
    Close();
}

void AccountLinkPopup::LinkApple() {
    SocialManager::Instance()->LinkWithCredential(LoginPlatform::APPLE);
    Close();
}
