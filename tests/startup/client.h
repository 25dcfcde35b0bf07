#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "core/start/start_file.h"
#include "engine/scene/world.h"
#include "sandbox/sandbox.h"

using Trouble = WebServer::Trouble;

// The real client against the servers of this machine. The device keeps its files from launch to launch.
class ClientTest : public testing::Test {
protected:
    ClientTest();
    ~ClientTest() override;

    // As if the application had been ended and started again, on a device that speaks Korean.
    void Launch();
    void Frame(double seconds = 1.0 / 60);
    // Runs frames until then; false when it takes too long.
    bool Until(const std::function<bool()>& isSo);
    bool ToScene(const std::string& name);
    // The first scene after any launch or restart.
    bool ToTitle() { return ToScene("Title"); }

    // A text that can be read on the screen right now.
    Object* Shown(const std::string& text) const;
    bool ToText(const std::string& text);
    // A finger on the button with that text.
    bool Tap(const std::string& text);

    // What was asked of the asset server since the last call; manifest and version text only when asked.
    std::vector<std::string> Fetched(bool withLists = false);

    const std::string folder;
    const std::string device = folder + "/device";
    Sandbox sandbox{{.content = BUILD_DIR "/content/server", .accounts = folder + "/accounts"}};
    std::unique_ptr<World> world;
    ManualClock* clock = nullptr;
};

// The restart messages, as a player who reads Korean sees them.
inline const std::string NETWORK_FAULT = "통신 오류가 발생하였습니다.";
inline const std::string DATA_FAULT = "데이터의 오류가 발생하였습니다.";
inline const std::string PATCHED = "데이터가 패치되었습니다.";
