// Between scenes: loading, patches while somebody plays, restarts from anywhere.
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/sleep/sleep_mode.h"
#include "data/tables/data_manager.h"
#include "net/commands/user.h"
#include "screens/travel/all_download_scene.h"
#include "screens/travel/loading_scene.h"
#include "tests/startup/client.h"
#include "tools/pack/archive.h"
#include "ui/popup/basic_ui.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class TravelTest : public ClientTest {
protected:
    // From one scene through "Loading" to the next.
    void Travel() {
        ResMgr::LoadTitle();
        ToScene("Loading");
        ToTitle();
    }
    void ToDownloads() {
        Assets().LoadScene("zinclude/alldownload", "AllDownload");
        ToScene("AllDownload");
    }
    static AssetBundleManager& Assets() { return *AssetBundleManager::Instance(); }
};

TEST_F(TravelTest, NewDataDuringPlayLeadsBackToTheTitle) {
    Launch();
    ToTitle();
    Travel();
    sandbox.Web().Expect({.status = 200, .path = "/patch/real/Android/version.txt"});
    Travel();  // no version is no new one

    sandbox.Patch().ReplaceBundle("scene/title");
    Fetched();
    ResMgr::LoadTitle();
    ToText(PATCHED);
    EXPECT_EQ(World::Current().ActiveScene(), "Loading");
    player->Touch(OK);
    Restarts();
    EXPECT_THAT(Fetched(), ElementsAre("scene/title"));
    Travel();
    EXPECT_FALSE(IsShown(PATCHED)) << "the new version is known now";

    sandbox.Patch().ReplaceBundle("colorset");
    ResMgr::LoadInit();  // for another reason
    Restarts();
    Travel();
    EXPECT_FALSE(IsShown(PATCHED)) << "it has come with the restart";
}

TEST_F(TravelTest, TheLastDestinationCounts) {
    Launch();
    ToTitle();
    Fetched();
    ResMgr::LoadLobby();
    ResMgr::LoadTitle();
    ResMgr::LoadLobby();
    ToScene("Lobby");
    const std::vector<std::string> asked = Fetched(true);
    EXPECT_EQ(std::count(asked.begin(), asked.end(), "version.txt"), 1) << "one way through \"Loading\"";

    Assets().LoadScene("scene/nowhere", "Nowhere");
    ToText(DATA_FAULT);
    EXPECT_EQ(World::Current().ActiveScene(), "Lobby");
}

TEST_F(TravelTest, TheClientRestartsFromAnywhere) {
    const struct {
        const char* from;
        std::function<void()> go;
    } cases[] = {
        {"the start itself", [&] { ToScene("Init"); }},
        {"the first assets", [&] { player->Until("their list", [] { return Assets().IsLoading(); }); }},
        {"the title", [&] { ToTitle(); }},
        {"the tables",
         [&] {
             ToTitle();
             ResMgr::LoadTitle();
             ToScene("Loading");
         }},
        {"the lobby",
         [&] {
             ToTitle();
             ResMgr::LoadLobby();
             ToScene("Lobby");
         }},
        {"a check of all files",
         [&] {
             ToTitle();
             ToDownloads();
         }},
        {"a full download",
         [&] {
             ToTitle();
             ToDownloads();
             player->Touch(OK);
         }},
        {"a popup",
         [&] {
             ToTitle();
             Notices::Show("", "하나");
             Notices::Show("", "둘");
             ToText("하나");
         }},
        {"sleep",
         [&] {
             ToTitle();
             player->staysAwake = false;
             SleepMode::sleepTime = 1;
             player->Until("sleep", [] { return SleepMode::isSleepMode; });
         }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.from);
        Launch();
        each.go();
        LoadingScene::isMoveLobby = AllDownloadScene::isFileDownload = true;
        ResMgr::LoadInit();
        ResMgr::LoadLobby();
        ResMgr::LoadInit();
        player->Frame();
        EXPECT_EQ(World::Current().ActiveScene(), "Init");
        ToTitle();
        player->Pass(5);
        EXPECT_EQ(World::Current().ActiveScene(), "Title") << "an old scene change came late";
        EXPECT_FALSE(LoadingScene::isMoveLobby || AllDownloadScene::isFileDownload || SleepMode::isSleepMode);
        EXPECT_EQ(World::Current().FindAll<BasicUI>(true).size(), 1u);
        EXPECT_EQ(World::Current().FindAll<SleepMode>(true).size(), 1u);
        EXPECT_EQ(World::Current().FindAll<Data::GlobalData>(true).size(), 1u);
        EXPECT_FALSE(IsShown("하나") || IsShown("둘"));
        Travel();
    }
}

TEST_F(TravelTest, ADamagedTableStopsBeforeAnyRequest) {
    sandbox.Patch().ReplaceBundle("db_skill", WriteArchive({{"texts/c_skill", "{}"}}));
    Launch();
    ToTitle();
    LoadingScene::AddPacket(GetData(P_USER_GET_USER_INFO()));
    ResMgr::LoadTitle();
    ToText(DATA_FAULT);
    player->Pass(2);
    EXPECT_EQ(World::Current().ActiveScene(), "Loading");
    EXPECT_FALSE(DataManager::Instance().isInit);
    for (const WebRequest& request : sandbox.Web().Journal()) EXPECT_NE(request.method, "POST");
}

TEST_F(TravelTest, TheStartRequestsAreAnsweredBeforeTheLobbyLoads) {
    Launch();
    ToTitle();
    for (int i = 0; i < 3; ++i) LoadingScene::AddPacket(GetData(P_SERVER_TIME()));
    LoadingScene::isMoveLobby = true;
    sandbox.Web().Expect({.kind = Trouble::Delay, .count = 3, .seconds = 0.1f, .path = "/list"});
    sandbox.Web().ClearJournal();
    ResMgr::LoadTitle();
    ToScene("Lobby");  // wherever the way led before
    std::string order;
    for (const WebRequest& request : sandbox.Web().Journal())
        if (request.method == "POST")
            order += "r";
        else if (request.path.find("/db_") != std::string::npos)
            order += "t";
        else if (request.path.find("tutorialimage") != std::string::npos)
            order += "l";
    EXPECT_THAT(order, testing::MatchesRegex("t+rrrlr*")) << "tables, requests, lobby";
}

TEST_F(TravelTest, AFullDownloadGoesOnWhereItBroke) {
    Launch();
    ToTitle();
    ToDownloads();
    ToText("MB");
    Fetched();
    player->Touch(CANCEL);
    ToTitle();
    EXPECT_THAT(Fetched(), Not(Contains("tutorialimage"))) << "only what the way back needs";

    ToDownloads();
    ToText("MB");
    const int all = Assets().allDownloadCountMax;
    ToText("(" + std::to_string(all) + "/" + std::to_string(all) + ")");  // all have been checked
    const std::string missing = "/patch/real/Android/atlas/petface/100";
    sandbox.Web().Expect({.status = 404, .path = missing});
    sandbox.Web().Expect({.kind = Trouble::Cut, .count = 4, .path = "/patch/real/Android/tutorialimage"});
    player->Touch(OK);
    for (const std::string& answer : {OK, CANCEL}) {
        ToText("재시도 하시겠습니까?");
        EXPECT_EQ(Assets().allDownloadStep, AllDownloadStep::Download);
        player->Touch(answer);
    }
    const int done = Assets().allDownloadCount - 1;  // but for the one that is missing
    EXPECT_GT(done, 0);

    Launch();
    ToTitle();
    ToDownloads();
    ToText("MB");
    EXPECT_EQ(Assets().allDownloadCountMax, all - done);
    player->Touch(OK);
    ToScene("Loading");
    ToTitle();
    Fetched();
    ResMgr::LoadLobby();
    ToScene("Lobby");
    EXPECT_THAT(Fetched(), IsEmpty());

    ToDownloads();
    ToScene("Loading");  // nothing is left to fetch
}

// Whoever has started it puts the phone aside.
TEST_F(TravelTest, AFullDownloadGoesOnByItselfAfterAGap) {
    Launch();
    ToTitle();
    ToDownloads();
    ToText("MB");
    sandbox.Web().Expect({.kind = Trouble::Cut, .count = 3, .path = "/patch/real/Android/tutorialimage"});
    player->Touch(OK);
    player->staysAwake = false;  // nobody is there
    ToText("재시도 하시겠습니까?");
    const double asked = player->Played();
    player->Until("the next attempt", [&] { return !IsShown("재시도 하시겠습니까?"); });
    EXPECT_NEAR(player->Played() - asked, 10, 1);
    ToScene("Loading");
    ToTitle();
    ToDownloads();
    ToScene("Loading");  // nothing is left to fetch
}
