#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <list>
#include <optional>
#include <thread>

#include "core/notices.h"
#include "engine/scene/stepped_world.h"
#include "net/dispatcher.h"
#include "net/packet_global.h"
#include "sandbox/web/envelope.h"
#include "sandbox/web/server.h"

// The client's queue and a game server that says yes to everything, with real HTTP between them.
class LinkTest : public testing::Test, public SteppedWorld, public MessageHost {
protected:
    using Trouble = WebServer::Trouble;

    LinkTest() {
        for (HttpProtocol command : EnumValues<HttpProtocol>())
            deaf.emplace_back(std::initializer_list<AnswerHandler>{{command, +[] {}}});
        Notices::messages = this;
        server.Start();
        HttpManager::SetGameServerURL(server.Address());
    }
    ~LinkTest() override {
        Notices::messages = nullptr;
        PacketGlobal::rnd = 0;
    }

    void Frame(double seconds = 0.016) { StepOnce(seconds); }
    // Frames go on until that has come about.
    template <class Condition>
    testing::AssertionResult Until(Condition isMet, double step = 0.016) {
        auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
        while (!isMet()) {
            if (std::chrono::steady_clock::now() > end)
                return testing::AssertionFailure() << "never came about";
            Frame(step);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return testing::AssertionSuccess();
    }
    testing::AssertionResult UntilQuiet() {
        bool isPassed = false;
        HttpManager::SendPost(SendData{.callback = [&](const std::string&) { isPassed = true; }});
        testing::AssertionResult result = Until([&] { return isPassed; });
        Frame();
        return result;
    }

    // The envelopes that the server has got so far.
    std::vector<std::string> Sent() const {
        std::vector<std::string> sent;
        for (const WebRequest& request : server.Journal()) sent.emplace_back(request.Field("enc"));
        return sent;
    }
    std::vector<HttpProtocol> TakeCommands() {
        std::vector<HttpProtocol> commands;
        for (const std::string& each : Sent()) commands.push_back(Envelope(each).cmd);
        server.ClearJournal();
        return commands;
    }
    // Notes a text when it is called.
    HttpResult Note(std::string text) {
        return [this, text](const std::string&) { happened.push_back(text); };
    }
    HttpRefusal NoteRefusal() {
        return [this] { happened.push_back("refused"); };
    }

    void Show(std::string, std::string content, PopupCallback ok) override {
        happened.push_back(std::move(content));
        pressOk = std::move(ok);
    }
    void ShowOkCancel(std::string title, std::string content, PopupCallback ok,
                      PopupCallback cancel) override {
        Show(std::move(title), std::move(content), std::move(ok));
        pressCancel = std::move(cancel);
    }
    void TakeBack(const PopupCallback& ok) override {
        if (ok.SameAs(pressOk)) happened.push_back("taken back");
    }
    void ShowT2(std::string, std::string, PopupCallback) override {}
    void ShowOkCancel_T2(std::string, std::string, PopupCallback, PopupCallback) override {}
    void ShowLoading(bool isFullScreen, bool) override { overlay = isFullScreen ? "full" : "small"; }
    void HideLoading() override { overlay = ""; }
    void Forget() override {}

    std::list<AnswerHandlers> deaf;
    std::optional<std::string> answer;  // the next ones; none: yes
    WebServer server{[this](const WebRequest& request) {
        if (answer) return WebAnswer{.body = *answer};
        int command = static_cast<int>(Envelope(request.Field("enc")).cmd);
        return WebAnswer{.body = "{\"cmd\":" + std::to_string(command) + ",\"errno\":0}"};
    }};

    std::vector<std::string> happened;
    std::string overlay;
    PopupCallback pressOk, pressCancel;
};
