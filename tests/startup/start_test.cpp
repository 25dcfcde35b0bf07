// From the launch to the title, whatever the servers say.
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/toolkit/widget/panel.h"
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

TEST_F(StartTest, WhereTheServersWantALogThePlayerOpensItAnswersQuestionsAndClosesIt) {
    sandbox.Patch().Change([](StartFile& file) { file.entry.option = {0, 1}; });
    Launch();
    ToTitle();
    player->Touch("ConsoleButton");
    EXPECT_TRUE(player->Sees("LogWindow/Lines"));
    Notices::Show("", "하나");
    player->Touch(OK);
    player->Touch("ConsoleButton");
    EXPECT_FALSE(player->Sees("LogWindow/Lines"));
}

// Servers of one's own need no c_auth_dev.txt for that.
TEST_F(StartTest, WhereTheServersWantALogALostFileIsNoDeadEnd) {
    sandbox.Patch().Change([](StartFile& file) { file.entry.option = {0, 1}; });
    bool isLost = true;
    sandbox.Web().SetChance([&](const WebRequest& request) -> std::optional<Trouble> {
        if (request.path == "/c_auth_dev.txt") return Trouble{.status = 404};
        const bool isFirst = request.path.starts_with("/patch/real/Android/db_tutorial");
        return isLost && isFirst ? std::optional(Trouble{.kind = Trouble::Drop}) : std::nullopt;
    });
    Launch();
    ToText("The server cannot be reached");
    isLost = false;
    player->Touch("Retry");
    ToTitle();
}

TEST_F(StartTest, WithoutServersEveryStartSaysSoUntilATouchTriesAgain) {
    const auto restart = [&] {
        Notices::Show("", "하나");
        ToText("하나");
        Notices::ShowLoading(true, false);
        ResMgr::LoadInit();
        ToScene("Init");
    };
    const struct {
        std::string path;
        int attempts;
    } lost[] = {{"/c_auth", 1}, {"/patch/real/Android/Android", 4}, {"/patch/real/Android/db_tutorial", 4}};
    for (const auto& [path, attempts] : lost)
        for (const bool isRestart : {false, true}) {
            SCOPED_TRACE(path + (isRestart ? " at a restart" : ""));
            std::filesystem::remove_all(device);
            sandbox.Web().Expect({.kind = Trouble::Drop, .count = 1000, .path = path});
            sandbox.Web().ClearJournal();
            isRestart ? restart() : Launch();
            ToText("The server cannot be reached");
            const auto isLost = [&](const WebRequest& request) { return request.path.starts_with(path); };
            EXPECT_EQ(std::ranges::count_if(sandbox.Web().Journal(), isLost), attempts);
            player->Pass(10);
            EXPECT_TRUE(IsShown("서버에 연결할 수 없습니다")) << "there is all the time to read it";
            EXPECT_FALSE(IsShown("하나") || ResMgr::IsHurried());
            sandbox.Web().ForgetTroubles();
            player->Touch("Retry");
            ToTitle();
            player->Pass(2);
            EXPECT_FALSE(IsShown(NETWORK_FAULT) || IsShown("하나"));
        }
}

TEST_F(StartTest, AServerThatTakesItsTimeLeavesNobodyInTheDark) {
    sandbox.Web().Expect({.kind = Trouble::Silence, .path = "/c_auth"});
    Launch();
    player->Pass(0.9);
    EXPECT_FALSE(IsShown("Loading")) << "most starts take no longer";
    player->Pass(0.8);
    EXPECT_EQ(World::Current().FindObject("Page")->Get<Panel>()->Alpha(), 1);
    EXPECT_TRUE(IsShown("Loading"));
    sandbox.Web().ForgetTroubles();
    ToTitle();
}

TEST_F(StartTest, ABrokenTransferIsNeverTakenForABundle) {
    for (auto kind : {Trouble::Cut, Trouble::Garble, Trouble::Drop, Trouble::Refuse}) {
        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 3, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ToTitle();  // the fourth attempt brings it

        std::filesystem::remove_all(device);
        sandbox.Web().Expect({.kind = kind, .count = 4, .path = "/patch/real/Android/db_tutorial"});
        Launch();
        ToText("The server cannot be reached");
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator(device + "/bundles", none))
            EXPECT_THAT(file.path().filename().string(), Not(testing::StartsWith("db_tutorial")));
        player->Touch("Retry");
        ToTitle();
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
