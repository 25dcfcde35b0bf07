#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "sandbox/game/account_files.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

using testing::HasSubstr;
using testing::Not;

// Whatever players own in accounts of an earlier build must still be good for something.
TEST_F(JourneyTest, AnOldAccountOpensEveryWindowAndEveryLetter) {
    constexpr int HOUR = 3600;
    std::filesystem::copy(SOURCE_DIR "/tests/journey/kept", folder.path / "kept");
    const GameAccount old = AccountFiles(folder.path / "kept").All().at("veteran").account;
    sandbox.Game().Change(old.uuid, [&](GameAccount& account) { account = old; });
    sandbox.Game().MoveClock(old.seen + HOUR - sandbox.Game().Now());  // before its letters are gone
    Tour::UseDeviceOf(old.uuid, folder.path / old.uuid);
    Start(old.uuid);
    Return();
    Agree();

    // Levels have become cheaper since.
    const Data::UserData& user = Data::UserData::Instance();
    EXPECT_LT(user.summonerData->GetExp(), user.summonerData->maxExp);
    for (const auto& [uid, pet] : user._PetList) {
        EXPECT_EQ(pet->level(), PetProgress(pet->grade, pet->exp())->level) << uid;
        EXPECT_LT(pet->GetExp(), pet->expMax()) << uid;
    }

    std::vector<std::string> windows;
    for (const char* place : {"LobbyScene", "MenuWindows"})
        for (const Object* window : World::Current().FindObject(place)->Children())
            if (Doors::LeadsSomewhere(window->Name())) windows.push_back(window->Name());
    EXPECT_GT(windows.size(), 20u);
    for (const std::string& window : windows) {
        SCOPED_TRACE(window);
        Doors::Enter(window);
        client->See(window);
        Agree();
    }

    Start(old.uuid);
    Return();
    ASSERT_FALSE(Account().mails.empty());
    Doors::Enter("MailboxPopupMain");
    while (!Account().mails.empty()) {
        Touch("TakeAll");
        Touch("MailGetOk");
        Agree();
    }
    for (const GameServer::Entry& asked : sandbox.Game().Journal()) EXPECT_EQ(asked.error, 0) << asked.reason;
    EXPECT_THAT(log, Not(HasSubstr("찾을수 없습니다"))) << "of all that is owned";
}
