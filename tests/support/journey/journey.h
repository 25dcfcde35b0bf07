#pragma once

#include <gmock/gmock.h>

#include <memory>

#include "app/tour/newcomer.h"
#include "app/tour/player.h"
#include "app/tour/tour.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/texts/timestamps.h"
#include "data/model/user_data.h"
#include "engine/files/files.h"
#include "engine/service/local.h"
#include "engine/toolkit/widget/label.h"
#include "net/packet_global.h"
#include "tests/support/journey/knowledge.h"
#include "tests/support/sandbox/noon.h"
#include "tests/support/test_folder.h"

// The whole client against the servers of this machine, played by touches. Devices are folders, so a player
// can come back, or come from another one.
//
//     TEST_F(JourneyTest, APetCanBeLocked) {
//         StartAs("veteran");  // in the lobby, with something of everything
//         Touch("Lock");
//         Agree();
//     }
class JourneyTest : public testing::Test {
protected:
    JourneyTest() { StartAtNoon(sandbox); }
    ~JourneyTest() override {
        Log::StopListening(listener_);
        client = nullptr;
        sandbox.Stop();
    }

    // Starts the client on a device, and waits for the title.
    void Start(const std::string& device = "phone") {
        client = nullptr;
        SetDataFolder(folder.path / device);
        std::filesystem::create_directories(folder.path / device);
        Services::Get() = Services::MakeLocal();
        BuildSettings::Get() = sandbox.Settings();
        BuildSettings::Get().packagedAssets = packaged;
        client = std::make_unique<Player>();
        client->patience = 20;
        Data::GlobalData::Instance()->SetMyLanguage("KO");
        ResMgr::LoadInit();
        client->See("TitleScene");
    }
    // Goes to the lobby as a player of sandbox/players.
    void StartAs(const std::string& player, bool isFull = false) {
        client = nullptr;
        sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/" + player + ".json", isFull);
        Tour::UseDeviceOf(player, folder.path / player);
        Start(player);
        Return();
        Agree();
    }
    // Waits until all requests are answered. Client and server must then know the same.
    void Agree() {
        Knowledge::Settle([this] { client->Frame(); });
        EXPECT_EQ(Knowledge::Difference(sandbox.Game().Account(PacketGlobal::uuid)), "");
    }

    // The game server carries out what it is asked, but its answers come only when they are released.
    void HoldAnswers() {
        using Trouble = WebServer::Trouble;
        sandbox.Web().Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS, .path = "/game"});
    }
    void ReleaseAnswers() { sandbox.Web().ForgetTroubles(); }

    void Touch(const std::string& object) { client->Touch(object); }
    void OpenSignIn() {
        Touch("LoginButton");
        client->Until("terms or sign-in", [&] { return client->Sees("TermsOk") || client->Sees("Guest"); });
        if (client->Sees("TermsOk")) Touch("TermsOk");
        client->See("Guest");
    }
    void SignInAsGuest() {
        OpenSignIn();
        Touch("Guest");
    }
    void OpenMailForm(const std::string& address, const std::string& password) {
        OpenSignIn();
        Touch("Mail");
        client->Write("Address", address);
        client->Write("Password", password);
    }
    void Create(const std::string& name) {
        client->Write("Name", name);
        Touch("NameOk");
        Touch("NameSubmit");
    }
    // On the meadow, up to the choice of who comes along.
    void PlayFirstEvening() {
        Tour::PlayFirstEvening(*client, WITHOUT_PICTURES, [](const char*, const char*) {});
    }
    void GoToLobby() {
        SkipGifts();
        PlayFirstEvening();
        client->See("LobbyScene");
    }
    void BecomeAPlayer(const std::string& name) {
        SignInAsGuest();
        Create(name);
        GoToLobby();
    }
    // A player who is known needs no more than this, whatever there is to download.
    void ArriveInLobby() {
        SkipGifts();
        client->Until("lobby or size question",
                      [&] { return client->Sees("PopupOkCancel") || client->Sees("LobbyScene"); });
        if (client->Sees("PopupOkCancel")) Touch("Cancel");
        client->See("LobbyScene");
    }
    // It does nothing before the server has been chosen.
    void TouchPrompt() {
        client->See("TouchToStart");
        while (client->Sees("TouchToStart")) Touch("TouchToStart");
    }
    void Return() {
        TouchPrompt();
        ArriveInLobby();
    }

    // Reads the message on the screen, and closes it.
    std::string Answer(const std::string& popup = "PopupOk", const std::string& button = "Ok") {
        client->See(popup);
        const std::string text = TextOf(popup);
        Touch(button);
        client->Until("the end of " + popup, [&] { return !client->Sees(popup); });
        return text;
    }

    // A line that passes by, or any other text that holds this.
    void SeeLine(const std::string& part) {
        client->Until(part, [&] {
            for (const Label* label : World::Current().FindAll<Label>())
                if (label->Text().find(part) != std::string::npos) return true;
            return false;
        });
    }

    // All that stands on an object, each text with a bar behind it.
    static std::string TextOf(const std::string& object) {
        std::string text;
        for (const Label* label : World::Current().FindObject(object)->GetAllBelow<Label>())
            text += label->Text() + "|";
        return text;
    }
    void WaitFor(const std::string& object, const std::string& text) {
        client->Until(text,
                      [&] { return client->Sees(object) && TextOf(object).find(text) != std::string::npos; });
    }

    GameAccount Account() const { return sandbox.Game().Account(PacketGlobal::uuid); }
    std::vector<HttpProtocol> Asked() const {
        std::vector<HttpProtocol> commands;
        for (const GameServer::Entry& entry : sandbox.Game().Journal()) commands.push_back(entry.cmd);
        return commands;
    }
    // How many the player has of an item.
    static int Owned(int item) {
        const auto owned = Data::UserData::Instance().GetItemUsingIdx(item);
        return owned ? owned->cnt : 0;
    }
    size_t CountOf(HttpProtocol command) const { return std::ranges::count(Asked(), command); }

    const TestFolder folder;
    mutable Sandbox sandbox{{.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"}};
    std::unique_ptr<Player> client;
    std::string packaged = BUILD_DIR "/content/packaged";  // what ships with the application
    std::string log;

    static void WITHOUT_PICTURES(const char*, const char*, double) {}

    // The gifts of the day come up in the lobby; most journeys begin after them.
    bool areGiftsShown = false;
    void SkipGifts() {
        if (areGiftsShown) return;
        const DateTime today = ConvertTimestampToDateTime(sandbox.Game().Now());
        Data::GlobalData::Instance()->Change(&Data::AppData::LoginMonth, today.Month());
        Data::GlobalData::Instance()->Change(&Data::AppData::LoginDay, today.Day());
    }

private:
    const int listener_ = Log::Listen([this](const LogLine& line) { log += line.text + "\n"; });
};
