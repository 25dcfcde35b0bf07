/*
 * Fills the account page: name and number, server, present team and companion, and answers its
 * buttons. Requests for the companion and the account go out through HttpManager and
 * SocialManager, and Frame redraws those two parts when a refresh is asked for. Logging out and
 * leaving the game both end in ResMgr::LoadInit. The remaining buttons open popups, pages or a
 * prepared mail to support.
 */
#include "ui/options/setup_user_info.h"

#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/files/device.h"
#include "engine/scene/world.h"
#include "engine/service/services.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "net/packet_global.h"
#include "net/signin/social_manager.h"
#include "ui/menu/links.h"
#include "ui/options/account_popups.h"
#include "ui/options/leader_pet_select_popup.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/popup/popup_panel.h"

using Data::GlobalData;
using Data::LoginPlatform;
using Data::UserData;
using SetupUI::SetupUserInfo;

COMPONENT(SetupUserInfo)

namespace {

std::string NameWithNumber() {
    // A user called Fox with the number 42 reads "Fox (42)". The page and the support mail share
    // this form.
    return Format("{0} ({1})", GlobalData::Instance()->userName, PacketGlobal::cidx);
}

void StartAnewAsNobody() {
    // Both logouts come before LoadInit, so that the new start finds nobody signed in.
    SocialManager::Instance()->Logout();
    GlobalData::Instance()->Logout();
    ResMgr::LoadInit();
}

bool IsOut() {
    // A battle deck alone is not enough: in the lobby the answer is no even if one is still held.
    return UserData::Instance()._BattleDeck && World::Current().ActiveScene() != "Lobby";
}
// The team of the present fight, or in the lobby the first that goes catching.
const Data::DeckSlots* ShownDeck() {
    // The result points into data owned elsewhere and is meant for use at once. It is null when
    // the lobby finds no such team.
    const UserData& user = UserData::Instance();
    if (IsOut()) return user._BattleDeck.get();
    const auto tab = Decks::Find(user._DeckFields, "capture", "deck1");
    return tab ? &tab->slots : nullptr;
}

}  // namespace

void SetupUserInfo::Fill() {
    const GlobalData& global = *GlobalData::Instance();
    const UserData& user = UserData::Instance();
    // Without the summoner's data the name and title keep the text they had.
    if (user.summonerData) {
        _LevelName->SetText(Format("Lv.{0} {1}", user.summonerData->level, NameWithNumber()));
        if (user.summonerData->costConfigData) _Title->SetText(user.summonerData->costConfigData->m_strname);
    }
    const auto server = DataManager::Instance().Setting(global.currentServerName);
    // A server without an entry in the tables shows as blank.
    _Server->SetText(server ? DisplayText(server->strValue) : "");
    ShowAccount();
    _BtnCoupon->SetActive(global.isShowCouponBtn);
    MyDeckInfo();
    SetRepresentPet(user.GetRepresentPet());
}

void SetupUserInfo::MyDeckInfo() const {
    // The heading asks the same question as ShownDeck, so it always fits the pets listed below it.
    _TeamName->SetText(IsOut() ? "지금의 팀" : "모험 팀 1");
    _PetListView->InitListView();
    // Only slots with a pet index above 0 hold a pet: a deck with 12, 0 and 7 adds two entries.
    // Without a deck nothing is added.
    if (const Data::DeckSlots* deck = ShownDeck())
        for (const auto& [name, slot] : *deck)
            if (slot.m_petIdx > 0)
                _PetListView->AddListViewItem(UserData::Instance().GetPetData(slot.m_petIdx));
}

void SetupUserInfo::ShowAccount() {
    // Account makes the same test, so the text and what the button does agree: a guest links an
    // account, anybody else logs out.
    _AccountBtnText->SetText(SocialManager::Instance()->isGuest() ? "계정연동" : "로그아웃");
}

void SetupUserInfo::Frame() {
    // A change that arrives while the page is open is drawn from here, without filling the whole
    // page again.
    if (RefreshAccount.Take()) ShowAccount();
    if (RefreshRepresentPet.Take()) SetRepresentPet(UserData::Instance().GetRepresentPet());
}

void SetupUserInfo::SetRepresentPet(const std::shared_ptr<PetData>& pet) {
    // Null means that the player goes alone. The portrait and the button to go alone show only
    // with a pet, and the sign for being alone only without one.
    _RepresentPet->Owner().SetActive(pet != nullptr);
    _RepresentPet->SetPetInfo(pet);
    _RepresentPet->SetEntryMark(false);
    _Alone->SetActive(!pet);
    _GoAlone->SetActive(pet != nullptr);
    // Without Clear the model of the former companion would stay on its stage.
    if (pet)
        _Companion->ShowPet(*pet);
    else
        _Companion->Clear();
}

void SetupUserInfo::SendRepresentPet(const std::shared_ptr<PetData>& pet) {
    // 0 tells the server that no pet goes along, just as it does in the comparison below.
    const int64_t uid = pet ? pet->uid() : 0;
    // Confirming the present companion sends nothing. With 0 stored, pressing OK without a pick
    // ends here too.
    if (uid == GlobalData::Instance()->representPetUID) return;
    if (pet) Log::Info("Send RepresentPet ID :", uid);
    // The page is not redrawn here; Frame does that once RefreshRepresentPet is raised.
    HttpManager::SendPost(P_USER_SET_MAIN_PET{.pet_idx = uid}, LoadingOption::Full);
}

void SetupUserInfo::OpenRepresentPetPopup() {
    // The popup calls back only on OK, and possibly with null.
    _LeaderSelectPopup->Open({this, &SetupUserInfo::SendRepresentPet});
}

void SetupUserInfo::Account() {
    Log::Info("Account");
    // This takes effect at once, without a question.
    if (!SocialManager::Instance()->isGuest()) return StartAnewAsNobody();
    // The popup is needed only where there is a choice: without Apple login Google is the one
    // platform left and is linked directly.
    if (GlobalData::Instance()->isAvailableAppleLogin())
        _AccountLinkPopup->Open();
    else
        SocialManager::Instance()->LinkWithCredential(LoginPlatform::GOOGLE);
}

void SetupUserInfo::Secession() {
    // Without a panel to ask on, nothing happens: nobody leaves without having been asked.
    if (!PopupPanel::current) return;
    PopupPanel::current->Show(
        PopupPanel::PopupType::OkCancelComfirm, DisplayText("회원탈퇴"),
        DisplayText("게임에서 탈퇴하면 연동된 계정을 복구할 수 없습니다.\n탈퇴를 진행 하시겠습니까?"),
        {this, &SetupUserInfo::SecessionOk});
}

void SetupUserInfo::SecessionOk() {
    // A guest has no linked account to undo, so logging out is enough. For others the rest waits
    // in SecessionSuccess until the unlinking calls back.
    if (SocialManager::Instance()->isGuest()) return StartAnewAsNobody();
    SocialManager::Instance()->UnLinkAccount({this, &SetupUserInfo::SecessionSuccess});
}

void SetupUserInfo::SecessionSuccess() {
    ResMgr::LoadInit();
    GlobalData::Instance()->Logout();
}

void SetupUserInfo::Coupon() {
    Log::Info("Coupon");
    // No callback goes along, so this page does not learn what was typed.
    if (PopupPanel::current)
        PopupPanel::current->Show(PopupPanel::PopupType::OkCancelCoupon, DisplayText("쿠폰 입력"), "");
}

void SetupUserInfo::LanguageSelect() {
    _LanguageSelectPopup->Open();
}

void SetupUserInfo::ServerSelect() {
    _ServerSelectPopup->Open();
}

void SetupUserInfo::OpenOfficialCafe() {
    Log::Info("OpenOfficialCafe");
    // Where the community service is absent, the button does nothing more than log.
    if (const auto& site = Services::Get().community) site->OpenHome();
}

void SetupUserInfo::OpenAgreement() {
    Links::OpenPage("terms");
}

void SetupUserInfo::OpenPersonalInfo() {
    Links::OpenPage("privacyinfo");
}

void SetupUserInfo::SendCS() {
    const auto operation = DataManager::Instance().Setting("cs_mail");
    // The address in the data tables wins, so it can differ from the one in the build, which
    // serves only when the tables have no entry.
    const std::string& address = operation ? operation->strValue : BuildSettings::Get().supportMail;
    const std::string request = DisplayText(
        "계정 관련 문의, 버그 신고, 결제/환불 관련 사항들을 입력 부탁 드립니다.\n보다 자세한 상황을 설명 "
        "주신다면(스크린샷 등) 처리에 도움이 될것입니다.\n\n감사합니다.");
    const std::string line = "\n_________________________";
    // Each part is encoded by itself, so that the "?", "&" and "=" between them keep their
    // meaning. Left plain, a "&" in the user's name would end the body early; encoded it becomes
    // "%26", and a line break becomes "%0A".
    OpenLink("mailto:" + PercentEncode(address) +
             "?subject=" + PercentEncode(DisplayText("Wildhollow 고객 문의")) + "&body=" +
             PercentEncode(request + "\n\n\n" + line + "\nUser Info : " + NameWithNumber() +
                           "\nDevice Model : " + Device::Model() + "\nDevice OS : " + Device::System() +
                           line));
}
