#include "battle/around/zone_manager.h"
#include "core/assets/asset_bundle_manager.h"
#include "data/model/user_data.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/http_manager.h"
#include "net/packet_global.h"
#include "net/signin/social_manager.h"
#include "screens/title/character_select_panel.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

using Arrival = JourneyTest;

TEST(Nickname, HoldsWholeSyllablesLettersAndDigits) {
    for (const char* name : {"", "abc123", "하린", "가힣Zz09"}) {
        EXPECT_FALSE(CharacterSelectPanel::CheckingJaMo(name)) << name;
        EXPECT_FALSE(CharacterSelectPanel::CheckingSpecialText(name)) << name;
    }
    for (const char* name : {"ㅎㅏ", "a_b", "é", "漢", "Ａ", "\u212A", "힣ힰ", "a b", "하린\xEC"})
        EXPECT_TRUE(CharacterSelectPanel::CheckingJaMo(name)) << name;
    for (const char sign : std::string_view("~!#$%^&*()=+|\\/:;?<>@\"' "))
        EXPECT_TRUE(CharacterSelectPanel::CheckingSpecialText(std::string("a") + sign)) << sign;
}

TEST_F(Arrival, ANewGuestReachesTheLobbyAndLaterComesStraightBack) {
    Start();
    BecomeAPlayer("하린");
    const std::string account = PacketGlobal::uuid;
    client->See(std::to_string(sandbox.Game().Account(account).pets.front().sidx));
    EXPECT_EQ(sandbox.Game().Account(account).user.name, "하린");
    using enum HttpProtocol;
    const std::vector<HttpProtocol> asked = Asked();
    const auto first = std::ranges::find(asked, P_SET_NEW_TUTO) + 1;
    ASSERT_GE(asked.end() - first, 24);
    EXPECT_THAT(
        std::vector(first, first + 24),
        ElementsAre(P_USER_GET_USER_INFO, P_SERVER_TIME, P_USER_CHECK_DAILY, P_USER_ATTEND_REWARD_INFO,
                    P_CHAT_GET_CHANNEL_IP, P_GUILD_QUEST_LIST, P_GUILD_QUEST_LIST, P_GUILD_QUEST_LIST,
                    P_GUILD_QUEST_LIST, P_GUILD_QUEST_LIST, P_GUILD_QUEST_LIST, P_PET_LIST, P_USER_ASSET_INFO,
                    P_DECK_LIST, P_HATCHER_LIST, P_BUY_SKILL_POINT_INFO, P_USER_SKILL_EQUIPLIST,
                    P_ITEM_EQUIP_LIST, P_GUILD_SKILL_LIST, P_LABYRINTH_INFO, P_DAILY_STAGE_INFO,
                    P_GET_BUFF_INFO, P_ACC_CONNECT_INFO, P_PVP_MYRANK));

    Start();
    EXPECT_FALSE(client->Sees("LoginButton"));
    Return();
    EXPECT_EQ(PacketGlobal::uuid, account);
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_CREATE_CHAR), 1u);
}

TEST_F(Arrival, TheLogoStaysWhileTheServersAreAsked) {
    StartAs("veteran");
    Start("veteran");
    client->See("TouchToStart");
    const Ref<Sprite> logo(World::Current().FindObject("TitlePanel")->GetBelow<Sprite>(true));
    client->eachFrame = [&] {
        EXPECT_TRUE(!logo || logo->Owner().IsShown() || client->Sees("PopupOkCancel"));
    };
    Return();
    client->eachFrame = {};
}

TEST_F(Arrival, TheLoadingBarFillsOnce) {
    Start();
    SignInAsGuest();
    Create("하린");
    PlayFirstEvening();
    std::vector<float> shares;
    client->Until("the lobby", [&] {
        if (client->Sees("LoadingScene"))
            shares.push_back(World::Current().FindObject("MainBar")->Get<ProgressBar>()->Value());
        return client->Sees("LobbyScene");
    });
    EXPECT_TRUE(std::ranges::is_sorted(shares));
    ASSERT_FALSE(shares.empty());
    EXPECT_LT(shares.front(), 0.5f);
    EXPECT_EQ(shares.back(), 1);
}

TEST_F(Arrival, WindowsOpenWithTheirBackgrounds) {
    Renderer renderer(Gpu::MakeBlind());
    Gpu& driver = renderer.Driver();
    driver.takesPicturesLater = true;
    StartAs("veteran");
    const auto awaitPictures = [&] {
        client->Until("all pictures", [&] {
            renderer.Draw();
            return !driver.IsExpecting() && !AssetBundleManager::Instance()->IsLoading();
        });
    };
    awaitPictures();
    Doors::Approach("AltarMain");
    awaitPictures();
    driver.counts = {};
    Doors::Enter("AltarMain");
    client->Pass(0.1);
    renderer.Draw();
    EXPECT_GT(driver.counts.calls, 0);
    EXPECT_EQ(driver.counts.awaited, 0) << "the town is seen through the window";
    client = nullptr;
}

TEST_F(Arrival, TheSignOfABuildingCanBeTouchedBehindTheSummoner) {
    StartAs("veteran");
    Touch("TownAltar/Sign");
    client->See("AltarMain");
}

TEST_F(Arrival, QuickFingersRegisterOnceAndCreateOneCharacter) {
    Start();
    client->isQuick = true;
    OpenMailForm("quick@example.com", "moonstone-pudding");
    Touch("MailRegister");
    Create("하린");
    GoToLobby();
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_REGISTER), 1u);
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_CREATE_CHAR), 1u);
}

TEST_F(Arrival, AMailAccountOpensOnAnotherDeviceAndItsPasswordIsKeptNowhere) {
    const std::string password = "moonstone-pudding";
    Start();
    OpenMailForm("harin@example.com", "short");
    Touch("MailRegister");
    EXPECT_THAT(Answer(), HasSubstr("6자 이상"));
    client->Write("Password", password);
    Touch("MailRegister");
    Create("Harin");
    GoToLobby();
    const std::string account = PacketGlobal::uuid;

    std::filesystem::create_directories(folder.path / "tablet");
    std::filesystem::copy(folder.path / "phone/accounts.json",
                          folder.path / "tablet");  // the sign-in service is one
    Start("tablet");
    SocialManager::Instance()->Logout();
    ResMgr::LoadInit();
    OpenMailForm("harin@example.com", "a wrong one");
    Touch("MailLogin");
    EXPECT_THAT(Answer(), HasSubstr("맞지 않아요 : 4"));
    OpenMailForm("harin@example.com", password);
    Touch("MailLogin");
    ArriveInLobby();
    EXPECT_EQ(PacketGlobal::uuid, account);

    client = nullptr;
    sandbox.Stop();
    SavedFiles::Finish();
    EXPECT_THAT(log, Not(HasSubstr(password)));
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path))
        if (file.is_regular_file()) {
            EXPECT_THAT(*ReadWholeFile(file.path()), Not(HasSubstr(password))) << file.path();
        }
}

TEST_F(Arrival, TheTermsCanBeReadAndTheSignInLeft) {
    Start();
    Touch("LoginButton");
    Touch("ServiceLink");
    Touch("PageOk");
    Touch("TermsOk");
    Touch("Mail");
    Touch("MailClose");
    Touch("LoginClose");
    client->Until("the closing", [&] { return !client->Sees("Guest"); });
    SignInAsGuest();
    client->See("NameOk");
}

TEST_F(Arrival, NamesThatAreForbiddenOrTakenCanBeChanged) {
    Start();
    BecomeAPlayer("Harin");
    Start("tablet");
    SignInAsGuest();
    for (const std::string name : {"ha rin", "ㅎㅏ린", "harin_1", "xAdminx"}) {
        client->Write("Name", name);
        Touch("NameOk");
        EXPECT_THAT(Answer(), HasSubstr("사용할 수 없는 문자")) << name;
    }
    client->Write("Name", "");
    Touch("NameOk");
    EXPECT_THAT(Answer(), HasSubstr("이름을 지어"));
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_CHECK_NICKNAME), 1u) << "the device finds these by itself";

    client->Write("Name", "Harin");
    Touch("NameOk");
    EXPECT_THAT(Answer(), HasSubstr("중복된 닉네임"));
    client->Write("Name", "Dalrae");
    Touch("NameOk");
    // Somebody else takes it while the player looks at it.
    sandbox.Game().RefuseNext(-1022, 1, HttpProtocol::P_USER_CREATE_CHAR);
    Touch("NameSubmit");
    EXPECT_THAT(Answer(), HasSubstr("중복된 닉네임"));
    Touch("NameEdit");
    Create("Dalrae2");
    client->See("TutorialScene");
}

TEST_F(Arrival, AnotherAccountAfterALogoutIsAnotherPlayer) {
    StartAs("veteran");
    const int64_t first = PacketGlobal::cidx;
    ASSERT_FALSE(Data::UserData::Instance()._MailList.empty());
    ZoneManager::Instance().isAuto = true;
    // As the options do it.
    SocialManager::Instance()->Logout();
    Data::GlobalData::Instance()->Logout();
    ResMgr::LoadInit();
    client->See("LoginButton");
    Data::GlobalData::Instance()->ChangeAutoSleep(Data::AutoSleep::Off, false);
    client->Pass(HttpManager::CHECK_DAILY_TIME + 10);  // the first one's news are still asked for
    SignInAsGuest();
    Create("Dalrae");
    client->See("TutorialScene");
    EXPECT_TRUE(Data::UserData::Instance()._MailList.empty());
    EXPECT_FALSE(ZoneManager::Instance().isAuto);
    GoToLobby();
    EXPECT_NE(PacketGlobal::cidx, first);
    EXPECT_EQ(Data::GlobalData::Instance()->userName, "Dalrae");
}

TEST_F(Arrival, TheServerThatWasPickedInTheOptionsIsUsedFromThenOn) {
    Start();
    BecomeAPlayer("Harin");
    EXPECT_EQ(Data::GlobalData::Instance()->currentServerName, "game_ko");
    Data::GlobalData::forcedServerChange = "game_en";
    ResMgr::LoadInit();
    client->See("TouchToStart");
    Return();
    EXPECT_EQ(Data::GlobalData::Instance()->currentServerName, "game_en");
    Start();
    Return();
    EXPECT_EQ(Data::GlobalData::Instance()->currentServerName, "game_en");
    EXPECT_EQ(Data::GlobalData::Instance()->appData.loginPlatform, Data::LoginPlatform::GUEST);
}

TEST_F(Arrival, AReadyMadePlayerIsInTheLobbyWithoutAnyQuestion) {
    StartAs("veteran");
    client->See("102013");  // the pet that represents this player
}
