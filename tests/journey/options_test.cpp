/*
 * Plays the options window through a simulated client, starting from the veteran's account. The
 * fixture installs its link opener before the game starts, so addresses land in a list that tests
 * can read, and it leaves the options open for the test body. Tests touch objects by name, wait in
 * frames for what the server answers, and then compare the global data, the visible texts or the
 * number of requests with what was chosen.
 */
#include "core/texts/text.h"
#include "engine/files/device.h"
#include "engine/toolkit/touch/toggle.h"
#include "tests/support/journey/journey.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"

using testing::HasSubstr;
using testing::SizeIs;

namespace {

class Options : public JourneyTest {
protected:
    Options() {
        SetLinkOpener([this](const std::string& address) {
            opened.push_back(address);
            return true;
        });
        StartAs("veteran");
        OpenOptions();
    }
    // The opener set in the constructor captures this. Replacing it with an empty one keeps it
    // from being called after the fixture and its list are gone.
    ~Options() override { SetLinkOpener({}); }

    void OpenOptions() {
        Touch("MenuButton");
        Touch("Options");
        client->See("SetupUserInfo");
    }
    // The answer comes with the frames that pass.
    void WaitForCompanion(int64_t pet) {
        client->Until("the companion", [&] { return Data::GlobalData::Instance()->representPetUID == pet; });
        Agree();
    }
    std::vector<std::string> opened;
};

}  // namespace

TEST_F(Options, SurviveARestart) {
    Touch("GRAPHIC");
    Touch("GRHAPHIC_LOW");
    Touch("EFFECT_OFF");
    Touch("NOTICE");
    Touch("NightPush");
    Touch("BATTLE");
    Touch("BossRetry");
    client->Frame();

    Start("veteran");
    Return();
    const Data::AppData& settings = Data::GlobalData::Instance()->appData;
    EXPECT_EQ(settings.quality, Data::Quality::Low);
    EXPECT_FALSE(settings.isEffectShow);
    EXPECT_FALSE(settings.nightPush);
    EXPECT_TRUE(settings.bossBattleRetry);
    OpenOptions();
    Touch("BATTLE");
    // The stored flag does not prove that the window shows it, so the toggle is looked up in a
    // freshly opened window.
    EXPECT_TRUE(World::Current().FindObject("BossRetry")->Get<Toggle>()->IsOn());
}

TEST_F(Options, ThePlayerChoosesWhoGoesAlong) {
    // Confirming the present companion must send nothing. The test ends at before + 2: one request
    // for the chosen pet and one for clearing it.
    const size_t before = CountOf(HttpProtocol::P_USER_SET_MAIN_PET);
    Touch("ChangePet");
    Touch("SelectOk");  // the present one again
    Touch("ChangePet");
    const auto& pets = World::Current().FindObject("LeaderPetSelect")->GetBelow<PetListView>()->GetPetList();
    // The fifth entry is taken next, so an ASSERT ends the test before the iterator could run past
    // a short list.
    ASSERT_THAT(pets, SizeIs(testing::Gt(5u)));
    const auto& [chosen, portrait] = *std::next(pets.begin(), 4);
    TouchArea::On(portrait->Owner()).click(portrait->Owner());
    Touch("SelectOk");
    WaitForCompanion(chosen);
    EXPECT_EQ(World::Current().FindObject("RepresentPet")->Get<PetPortrait>()->PetUID(), chosen);
    Touch("ClearPet");
    WaitForCompanion(0);
    EXPECT_FALSE(client->Sees("RepresentPet"));
    EXPECT_FALSE(client->Sees("ClearPet")) << "the summoner is alone already";
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_SET_MAIN_PET), before + 2);
}

TEST_F(Options, AGuestWhoLinksAnAccountIsOfferedToLogOut) {
    WaitFor("Account", "계정연동");
    Touch("Account");
    EXPECT_THAT(Answer(), HasSubstr("계정이 정상적으로 연동 되었습니다."));
    WaitFor("Account", "로그아웃");
    EXPECT_TRUE(client->Sees("SetupUserInfo"));
    Touch("Terms");
    EXPECT_THAT(Answer(), HasSubstr("이용약관|"));
}

TEST_F(Options, AnotherLanguageStartsTheGameAnew) {
    Touch("Support");
    ASSERT_THAT(opened, SizeIs(1));
    EXPECT_THAT(opened[0], HasSubstr("mailto:help%40wildhollow.example?subject=Wildhollow%20"));
    // Mail programs show a plus sign in a subject as it is, so spaces have to be written as %20.
    EXPECT_THAT(opened[0], testing::Not(HasSubstr("+")));

    Touch("Language");
    Touch("SelectOk");
    // Gives an unwanted question time to appear before its absence is checked.
    client->Pass(0.5);
    EXPECT_FALSE(client->Sees("PopupOkCancel")) << "it is Korean already";
    Touch("Language");
    Touch("English");
    Touch("SelectOk");
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("게임이 재시작 됩니다."));
    client->See("TouchToStart");
    Return();
    EXPECT_EQ(DisplayText("설정"), "Options");
}
