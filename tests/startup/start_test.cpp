// From the launch to the title, whatever the servers say.
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "tests/startup/client.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

using StartTest = ClientTest;

TEST_F(StartTest, OnlyWhatIsNewIsFetched) {
    Launch();
    ToTitle();
    const std::vector<std::string> first = Fetched();
    EXPECT_THAT(first, Contains("db_tutorial")) << "the packaged copy is older";
    EXPECT_THAT(first, Not(Contains("db_string"))) << "the packaged copy is current";

    Launch();
    ToTitle();
    EXPECT_THAT(Fetched(), IsEmpty()) << "all of it is on the device";

    sandbox.Patch().ReplaceBundle("colorset");
    Launch();
    ToTitle();
    EXPECT_THAT(Fetched(), ElementsAre("colorset"));
    ResMgr::LoadInit();
    Restarts();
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
        ToTitle();
        EXPECT_EQ(StartState::appState, each.state) << each.what;
    }
}

TEST_F(StartTest, WithoutTheStartFileOnlyARunningClientGoesOn) {
    sandbox.Web().Expect({.kind = Trouble::Refuse, .path = "/c_auth"});
    Launch();
    ToText("The server cannot be reached");
    EXPECT_TRUE(IsShown("서버에 연결할 수 없습니다"));
    player->Pass(60);
    EXPECT_TRUE(IsShown("서버에 연결할 수 없습니다")) << "there is all the time to read it";
    player->Touch("Retry");
    ToTitle();
    sandbox.Patch().Change([](StartFile& file) { file.isUnreadable = true; });
    ResMgr::LoadInit();
    Restarts();
    EXPECT_EQ(StartState::appState, AppState::Error);
    EXPECT_EQ(Data::GlobalData::Instance()->GetGameServerUrl("game_ko"), sandbox.Address() + "/game_ko");
}

TEST_F(StartTest, WithoutAssetsThereIsAWayBack) {
    const Trouble nothingComes{.kind = Trouble::Drop, .count = 1000, .path = "/patch/"};
    sandbox.Web().Expect(nothingComes);
    Launch();
    ToText("The server cannot be reached");
    EXPECT_THAT(Fetched(true), testing::SizeIs(4)) << "attempts";
    sandbox.Web().ForgetTroubles();
    player->Touch("Retry");
    ToTitle();
    sandbox.Web().Expect(nothingComes);
    ResMgr::LoadInit();
    ToText(NETWORK_FAULT);
    sandbox.Web().ForgetTroubles();
    player->Touch(OK);
    Restarts();
    player->Pass(2);
    EXPECT_FALSE(IsShown(NETWORK_FAULT)) << "what waited in the old host is gone";
}

TEST_F(StartTest, ABrokenTransferIsNeverTakenForABundle) {
    for (auto kind : {Trouble::Cut, Trouble::Garble, Trouble::Drop, Trouble::Refuse}) {
        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 3, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ToTitle();
        EXPECT_FALSE(IsShown(NETWORK_FAULT)) << "the fourth attempt brings it";

        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 4, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ToTitle();
        ToText(NETWORK_FAULT);
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator(device + "/bundles", none))
            EXPECT_THAT(file.path().filename().string(), Not(testing::StartsWith("db_tutorial")));
        player->Touch(OK);
        Restarts();
        player->Pass(2);
        EXPECT_FALSE(IsShown(NETWORK_FAULT));
    }
}

TEST_F(StartTest, HostileManifestsWriteNothing) {
    const std::string hash(32, 'a');
    for (const std::string& manifest : {
             "{\"bundles\":{\"../../outside\":{\"hash\":\"" + hash + "\",\"needs\":[]}}}",
             "{\"bundles\":{\"/tmp/outside\":{\"hash\":\"" + hash + "\",\"needs\":[]}}}",
             std::string("{\"bundles\":{\"colorset\":{\"hash\":\"../../outside\",\"needs\":[]}}}"),
             std::string("{\"bundles\":{\"colorset\":{\"hash\""),
             std::string("[1,2,3]"),
         }) {
        sandbox.Patch().ReplaceBundle("Android", manifest);
        Launch();
        ToText("The server cannot be reached");
        EXPECT_FALSE(std::filesystem::exists(device + "/bundles")) << manifest;
    }
}
