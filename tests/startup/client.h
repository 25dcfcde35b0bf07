#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

#include "app/tour/player.h"
#include "core/start/start_file.h"
#include "sandbox/sandbox.h"
#include "tests/support/test_folder.h"

using Trouble = WebServer::Trouble;

// The real client against the servers of this machine. The device keeps its files from launch to launch.
// What does not come about in time ends the test.
class ClientTest : public testing::Test {
protected:
    ClientTest();
    ~ClientTest() override;

    // As if the application had been ended and started again, on a device that speaks Korean.
    void Launch();
    void ToScene(const std::string& name);
    // The first scene after any launch.
    // With all that the title loads by itself.
    void ToTitle();
    void Restarts() {
        ToScene("Init");
        ToTitle();
    }
    // A text that can be read on the screen right now.
    bool IsShown(const std::string& text) const;
    void ToText(const std::string& text);

    // What was asked of the asset server since the last call; manifest and version text only when asked.
    std::vector<std::string> Fetched(bool withLists = false);

    const TestFolder folder;
    const std::string device = folder.path / "device";
    Sandbox sandbox{{.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"}};
    std::unique_ptr<Player> player;
};

// The buttons of every popup.
inline const std::string OK = "Ok", CANCEL = "Cancel";
// The restart messages, as a player who reads Korean sees them.
inline const std::string NETWORK_FAULT = "통신 오류가 발생하였습니다.";
inline const std::string DATA_FAULT = "데이터의 오류가 발생하였습니다.";
inline const std::string PATCHED = "데이터가 패치되었습니다.";
