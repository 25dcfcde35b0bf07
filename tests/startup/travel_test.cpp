// Between scenes: loading, patches while somebody plays, restarts from anywhere.
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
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
using testing::IsEmpty;

class TravelTest : public ClientTest {
protected:
    bool ToDownloads() {
        AssetBundleManager::Instance()->LoadScene("zinclude/alldownload", "AllDownload");
        return ToScene("AllDownload");
    }
    bool HasStep(AllDownloadStep step) { return AssetBundleManager::Instance()->allDownloadStep == step; }
};

TEST_F(TravelTest, NewDataDuringPlayLeadsBackToTheTitle) {
    Launch();
    ASSERT_TRUE(ToTitle() && Tap("게임 시작") && ToScene("Lobby"));
    sandbox.Patch().ReplaceBundle("scene/title");
    ASSERT_TRUE(Tap("타이틀로") && ToScene("Loading"));
    ASSERT_TRUE(ToText(PATCHED));
    Fetched();
    ASSERT_TRUE(Tap("확인") && ToScene("Init") && ToTitle());
    EXPECT_THAT(Fetched(), testing::ElementsAre("scene/title"));
    ASSERT_TRUE(Tap("게임 시작") && ToScene("Lobby")) << "the new version is known now";
}

TEST_F(TravelTest, TheClientRestartsFromAnywhere) {
    const struct {
        const char* from;
        std::function<bool()> go;
    } cases[] = {
        {"the start itself", [&] { return ToScene("Init"); }},
        {"the first assets", [&] { return Until([&] { return !ResMgr::IsRestarting(); }); }},
        {"the title", [&] { return ToTitle(); }},
        {"the way to the lobby", [&] { return ToTitle() && Tap("게임 시작") && ToScene("Loading"); }},
        {"the lobby", [&] { return ToTitle() && Tap("게임 시작") && ToScene("Lobby"); }},
        {"a check of all files", [&] { return ToTitle() && ToDownloads(); }},
        {"a full download", [&] { return ToTitle() && ToDownloads() && Tap("확인"); }},
        {"a popup", [&] { return ToTitle() && (Notices::Show("", "!"), ToText("!")); }},
        {"sleep",
         [&] {
             return ToTitle() && (SleepMode::sleepTime = 1) && Until([] { return SleepMode::isSleepMode; });
         }},
    };
    for (const auto& each : cases) {
        Launch();
        ASSERT_TRUE(each.go()) << each.from;
        LoadingScene::isMoveLobby = AllDownloadScene::isFileDownload = true;
        ResMgr::LoadInit();
        ResMgr::LoadLobby();
        ResMgr::LoadInit();
        Frame();
        EXPECT_EQ(world->ActiveScene(), "Init") << each.from;
        ASSERT_TRUE(ToTitle()) << each.from;
        for (int i = 0; i < 200; ++i) Frame();
        EXPECT_EQ(world->ActiveScene(), "Title") << each.from << ": an old scene change came late";
        EXPECT_FALSE(LoadingScene::isMoveLobby || AllDownloadScene::isFileDownload || SleepMode::isSleepMode);
        EXPECT_EQ(world->FindAll<BasicUI>(true).size(), 1u) << each.from;
        EXPECT_EQ(world->FindAll<SleepMode>(true).size(), 1u) << each.from;
        EXPECT_EQ(world->FindAll<Data::GlobalData>(true).size(), 1u) << each.from;
        EXPECT_FALSE(Shown("확인")) << each.from << ": a popup of the old run";
        EXPECT_TRUE(Tap("게임 시작") && ToScene("Lobby")) << each.from;
    }
}

TEST_F(TravelTest, ADamagedTableStopsBeforeAnyRequest) {
    sandbox.Patch().ReplaceBundle("db_skill", WriteArchive({{"texts/c_skill", "{}"}}));
    Launch();
    ASSERT_TRUE(ToTitle());
    LoadingScene::AddPacket(GetData(P_USER_GET_USER_INFO()));
    ASSERT_TRUE(Tap("게임 시작") && ToText(DATA_FAULT));
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(world->ActiveScene(), "Loading");
    EXPECT_FALSE(DataManager::Instance().isInit);
    for (const WebRequest& request : sandbox.Web().Journal()) EXPECT_NE(request.method, "POST");
}

TEST_F(TravelTest, AFullDownloadGoesOnWhereItBroke) {
    Launch();
    ASSERT_TRUE(ToTitle() && ToDownloads());
    ASSERT_TRUE(ToText("MB"));
    Fetched();
    ASSERT_TRUE(Tap("취소") && ToScene("Loading") && ToTitle());
    EXPECT_THAT(Fetched(), testing::Not(Contains("tutorialimage"))) << "only what the way back needs";

    ASSERT_TRUE(ToDownloads() && ToText("MB"));
    const int all = AssetBundleManager::Instance()->allDownloadCountMax;
    sandbox.Web().Expect({.kind = Trouble::Cut, .count = 3, .path = "/patch/real/Android/tutorialimage"});
    ASSERT_TRUE(Tap("확인") && ToText(NETWORK_FAULT));
    EXPECT_TRUE(HasStep(AllDownloadStep::Error));
    const int done = AssetBundleManager::Instance()->allDownloadCount;
    EXPECT_GT(done, 0);
    Frame();

    Launch();
    ASSERT_TRUE(ToTitle() && ToDownloads() && ToText("MB"));
    EXPECT_EQ(AssetBundleManager::Instance()->allDownloadCountMax, all - done);
    ASSERT_TRUE(Tap("확인") && ToScene("Loading") && ToTitle());
    Fetched();
    ASSERT_TRUE(Tap("게임 시작") && ToScene("Lobby"));
    EXPECT_THAT(Fetched(), IsEmpty());

    ASSERT_TRUE(ToDownloads() && ToScene("Loading") && ToTitle()) << "nothing is left to fetch";
}
