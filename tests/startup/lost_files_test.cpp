// What becomes of files and answers that do not come.
#include <thread>

#include "core/assets/asset_bundle_manager.h"
#include "core/res_mgr.h"
#include "engine/web/http.h"
#include "net/commands/user.h"
#include "tests/startup/client.h"

namespace {

const std::string QUESTION = "재시도 하시겠습니까?";

class LostFilesTest : public ClientTest {
protected:
    LostFilesTest() {
        Launch();
        ToTitle();
        Fetched();
    }
    ~LostFilesTest() override { Http::longestSilence = patience_; }

    static std::string Path(const std::string& file) { return "/patch/real/Android/" + file; }
    long CountOf(const std::string& path) {
        const std::vector<WebRequest> asked = sandbox.Web().Journal();
        return std::ranges::count(asked, path, &WebRequest::path);
    }

private:
    const long patience_ = Http::longestSilence;
};

}  // namespace

TEST_F(LostFilesTest, OneAnswerIsEnoughForAllThatIsLost) {
    const std::string lost[] = {Path("ui/smith"), Path("scene/lobby"), "/list"};
    const auto loseAll = [&] {
        sandbox.Web().ClearJournal();
        for (const std::string& path : lost) sandbox.Web().Expect({.count = 4, .path = path});
        ResMgr::LoadLobby();
        HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::Full);
        player->Until("the end of patience", [&] {
            return std::ranges::all_of(lost, [&](const std::string& path) { return CountOf(path) == 4; });
        });
        ToText(QUESTION);
        player->Pass(5);
        for (const std::string& path : lost) EXPECT_EQ(CountOf(path), 4) << path;
    };
    loseAll();
    player->Touch(CANCEL);
    Restarts();
    loseAll();
    player->Touch(OK);
    ToScene("Lobby");
    player->Until("the last answer", &HttpManager::IsIdle);
    player->Pass(1);
    EXPECT_FALSE(IsShown(QUESTION));
    for (const std::string& path : {lost[0], lost[1]}) EXPECT_EQ(CountOf(path), 5) << path;
}

TEST_F(LostFilesTest, WhatTheServerDoesNotHaveIsNotAskedForAgain) {
    sandbox.Web().Expect({.count = 10, .status = 404, .path = Path("tutorialimage")});
    ResMgr::LoadLobby();
    ToScene("Lobby");
    EXPECT_EQ(CountOf(Path("tutorialimage")), 1);
}

// A network that wants a sign-in may answer everything so.
TEST_F(LostFilesTest, OnlyTheAssetServerKnowsWhatItDoesNotHave) {
    sandbox.Web().Expect({.count = 1000, .status = 404});
    ResMgr::LoadLobby();
    ToText(QUESTION);
    sandbox.Web().ForgetTroubles();
    player->Touch(OK);
    ToScene("Lobby");
}

TEST_F(LostFilesTest, WhoeverPutThePhoneAwayIsNotAskedOnHisReturn) {
    Http::longestSilence = 1;
    sandbox.Web().Expect({.kind = Trouble::Delay, .seconds = 3, .path = Path("tutorialimage")});
    ResMgr::LoadLobby();
    player->Until("the file", [&] { return CountOf(Path("tutorialimage")) == 1; });
    player->Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(2500));
    while (World::Current().ActiveScene() != "Lobby") {
        ASSERT_FALSE(IsShown(QUESTION));
        player->Frame();
    }
}

// Who rides into a tunnel has waited long enough when he hears of it.
TEST_F(LostFilesTest, AfterALongSilenceThePlayerIsAskedAtOnce) {
    Http::longestSilence = 1;
    sandbox.Web().Expect({.kind = Trouble::Delay, .seconds = 100, .path = Path("tutorialimage")});
    ResMgr::LoadLobby();
    ToText(QUESTION);
    EXPECT_EQ(CountOf(Path("tutorialimage")), 1);
    player->Touch(OK);
    ToScene("Lobby");

    // A part of the size would be no answer to how much there is. Nor has all come where the servers are
    // busy.
    for (const Trouble::Kind kind : {Trouble::Delay, Trouble::Refuse}) {
        sandbox.Web().Expect({.kind = kind, .count = Trouble::ALWAYS, .seconds = 100, .path = Path("pets/")});
        AssetBundleManager::Instance()->LoadScene("zinclude/alldownload", "AllDownload");
        ToScene("AllDownload");
        while (World::Current().ActiveScene() == "AllDownload") {
            ASSERT_FALSE(IsShown("MB") || IsShown("완료 되었습니다."));
            player->Frame();
        }
        ToTitle();
        sandbox.Web().ForgetTroubles();
    }
}
