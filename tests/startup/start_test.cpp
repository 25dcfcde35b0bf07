// From the launch to the title, whatever the servers say.
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "tests/startup/client.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class StartTest : public ClientTest {};

TEST_F(StartTest, OnlyWhatIsNewIsFetched) {
    Launch();
    ASSERT_TRUE(ToTitle());
    const std::vector<std::string> first = Fetched();
    EXPECT_THAT(first, Contains("db_tutorial")) << "the packaged copy is older";
    EXPECT_THAT(first, Not(Contains("db_string"))) << "the packaged copy is current";

    Launch();
    ASSERT_TRUE(ToTitle());
    EXPECT_THAT(Fetched(), IsEmpty()) << "all of it is on the device";

    sandbox.Patch().ReplaceBundle("colorset");
    Launch();
    ASSERT_TRUE(ToTitle());
    EXPECT_THAT(Fetched(), ElementsAre("colorset"));
    ResMgr::LoadInit();
    ASSERT_TRUE(ToScene("Init") && ToTitle());
    EXPECT_THAT(Fetched(), IsEmpty());
}

TEST_F(StartTest, TheEntryDecidesTheState) {
    const struct {
        const char* what;
        std::function<void(StartFile&)> change;
        AppState state;
    } cases[] = {
        {"maintenance", [](StartFile& file) { file.entry.active = 0; }, AppState::Maintenance},
        {"an update is offered", [](StartFile& file) { file.entry.active = 2; }, AppState::AppSelectUpdate},
        {"an update is needed", [](StartFile& file) { file.entry.active = 3; }, AppState::AppUpdate},
        {"unknown to the servers", [](StartFile& file) { file.isMissing = true; }, AppState::AppUpdate},
        {"all is well", [](StartFile&) {}, AppState::None},
    };
    for (const auto& each : cases) {
        sandbox.Patch().Change([&](StartFile& file) {
            file.entry.active = 1;
            file.isMissing = false;
            each.change(file);
        });
        Launch();
        ASSERT_TRUE(ToTitle()) << each.what;
        EXPECT_EQ(StartState::appState, each.state) << each.what;
    }
}

TEST_F(StartTest, WithoutTheStartFileOnlyARunningClientGoesOn) {
    sandbox.Web().Expect({.kind = Trouble::Refuse, .path = "/c_auth"});
    Launch();
    ASSERT_TRUE(ToText("The server cannot be reached"));
    EXPECT_TRUE(Shown("서버에 연결할 수 없습니다"));
    Frame(0.9);
    EXPECT_FALSE(world->IsQuitting()) << "there is time to read it";
    Frame(0.2);
    EXPECT_TRUE(world->IsQuitting());

    Launch();
    ASSERT_TRUE(ToTitle());
    sandbox.Patch().Change([](StartFile& file) { file.isUnreadable = true; });
    ResMgr::LoadInit();
    ASSERT_TRUE(ToScene("Init") && ToTitle());
    EXPECT_EQ(StartState::appState, AppState::Error);
    EXPECT_EQ(Data::GlobalData::Instance()->GetGameServerUrl("game_ko"), sandbox.Address() + "/game_ko");
}

TEST_F(StartTest, WithoutAssetsThereIsAWayBack) {
    sandbox.Web().Expect({.kind = Trouble::Drop, .count = 1000, .path = "/patch/"});
    Launch();
    ASSERT_TRUE(ToText("The server cannot be reached")) << "no popup can be shown yet";
    EXPECT_THAT(Fetched(true), testing::SizeIs(4)) << "attempts";
    sandbox.Web().ForgetTroubles();

    Launch();
    ASSERT_TRUE(ToTitle());
    sandbox.Web().Expect({.kind = Trouble::Drop, .count = 1000, .path = "/patch/"});
    ResMgr::LoadInit();
    ASSERT_TRUE(ToText(NETWORK_FAULT));
    sandbox.Web().ForgetTroubles();
    ASSERT_TRUE(Tap("확인") && ToTitle());
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_FALSE(Shown(NETWORK_FAULT)) << "what waited in the old host is gone";
}

TEST_F(StartTest, ABrokenTransferIsNeverTakenForABundle) {
    for (auto kind : {Trouble::Cut, Trouble::Garble, Trouble::Drop, Trouble::Refuse}) {
        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 3, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ASSERT_TRUE(ToTitle());
        EXPECT_FALSE(Shown(NETWORK_FAULT)) << "the fourth attempt brings it";
        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 4, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ASSERT_TRUE(ToTitle() && ToText(NETWORK_FAULT));
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator(device + "/bundles", none))
            EXPECT_THAT(file.path().filename().string(), Not(testing::StartsWith("db_tutorial")));
        ASSERT_TRUE(Tap("확인") && ToScene("Init") && ToTitle());
        for (int i = 0; i < 60; ++i) Frame();
        EXPECT_FALSE(Shown(NETWORK_FAULT));
    }
}

TEST_F(StartTest, HostileManifestsWriteNothing) {
    const std::string hash(32, 'a');
    for (const std::string& manifest : {
             std::string("{\"bundles\":{\"../../outside\":{\"hash\":\"" + hash + "\",\"needs\":[]}}}"),
             std::string("{\"bundles\":{\"/tmp/outside\":{\"hash\":\"" + hash + "\",\"needs\":[]}}}"),
             std::string("{\"bundles\":{\"colorset\":{\"hash\":\"../../outside\",\"needs\":[]}}}"),
             std::string("{\"bundles\":{\"colorset\":{\"hash\""),
             std::string("[1,2,3]"),
         }) {
        sandbox.Patch().ReplaceBundle("Android", manifest);
        Launch();
        EXPECT_TRUE(ToText("The server cannot be reached")) << manifest;
        EXPECT_FALSE(std::filesystem::exists(device + "/bundles")) << manifest;
    }
}
