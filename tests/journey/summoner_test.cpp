#include "data/model/user_data.h"
#include "screens/roster/summoner/stat_point_preview.h"
#include "screens/roster/summoner/summoner_info_status.h"
#include "tests/support/journey/journey.h"

using Data::UserData;
using testing::HasSubstr;

TEST(Summoner, ReadsExperienceAsWholePercents) {
    using SummonerInfoUI::ExpText;
    EXPECT_EQ(ExpText(150, 1000), "150/1,000(15%)");
    EXPECT_EQ(ExpText(999, 1000), "999/1,000(99%)");
    EXPECT_EQ(ExpText(29, 100), "29/100(29%)");
    EXPECT_EQ(ExpText(0, 0), "0/0(100%)") << "the last level";
}

TEST(Summoner, TriesPointsOnACopy) {
    using enum Data::Abilitys;
    SummonerData summoner;
    summoner.saveStatPoint = 3;
    summoner.SetStates(20'500, 10'000, 10'000, 10'000, 10'000);
    StatPointPreview preview;
    preview.Begin(summoner, {});
    EXPECT_TRUE(preview.IsEmpty());
    for (Data::Abilitys stat : {STR, HPP, STR, DEF, ITL}) preview.Add(stat, {});
    EXPECT_EQ(preview.Points().STR, 2);
    EXPECT_EQ(preview.Points().DEF, 1);
    EXPECT_EQ(preview.Points().ITL, 0) << "there was none left";
    EXPECT_EQ(preview.Summoner().saveStatPoint, 0);
    EXPECT_FLOAT_EQ(preview.Summoner().GetStates(STR), 22.5f);
    EXPECT_GT(preview.Summoner().GetStates(PTK), summoner.GetStates(PTK)) << "what follows from it";
    EXPECT_FLOAT_EQ(summoner.GetStates(STR), 20.5f);
    EXPECT_EQ(summoner.saveStatPoint, 3);
}

namespace {

class SummonerWindow : public JourneyTest {
protected:
    SummonerWindow() {
        StartAs("veteran");
        Open();
    }
    void Open() {
        Touch("MenuButton");
        Touch("Summoner");
        client->See("SummonerInfoMain");
    }
    auto Saved() { return sandbox.Game().Account(PacketGlobal::uuid).user; }
    std::string Text(const std::string& object) {
        return World::Current().FindObject(object)->Get<Label>()->Text();
    }
};

}  // namespace

TEST_F(SummonerWindow, SpendsPointsWhenTheyAreConfirmed) {
    const int strength = Saved().STR, points = Saved().save_states_up;
    ASSERT_GT(points, 3);
    Touch("PlusSTR");
    Touch("TakePointsBack");
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points));

    for (const char* plus : {"PlusSTR", "PlusSTR", "PlusSTR", "PlusDEF"}) Touch(plus);
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points - 4));
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_SET_STAT);
    Touch("ConfirmPoints");
    Touch("Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points - 4)) << "they are still there to be confirmed";
    client->isQuick = true;
    Touch("ConfirmPoints");
    Touch("Ok");
    Agree();
    client->isQuick = false;
    EXPECT_EQ(Saved().STR, strength + 3);
    EXPECT_EQ(Saved().save_states_up, points - 4);
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_SET_STAT), 2u);
    EXPECT_FALSE(client->Sees("ConfirmPoints"));

    Touch("ResetPoints");
    Touch("StatReset/Ok");
    Agree();
    EXPECT_GT(Saved().save_states_up, points);
    EXPECT_EQ(Text("PointsLeft"), std::to_string(Saved().save_states_up));
}

TEST_F(SummonerWindow, KeepsALookOnlyWhenItIsTaken) {
    const UserData& user = UserData::Instance();
    const int style = user.HairType, color = user.HairColor;
    auto choose = [&] {
        Touch("ChangeLook");
        Touch("Hair/" + std::to_string((style + 1) % 3));
        Touch("HairColour/" + std::to_string((color + 1) % 3));
    };
    choose();
    Touch("TopBack");
    EXPECT_EQ(user.HairType, style);
    Open();
    choose();
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_CHANGE_CHAR);
    Touch("TakeLook");
    Answer();
    EXPECT_EQ(user.HairType, style);
    EXPECT_EQ(user.HairColor, color);
    choose();
    Touch("TakeLook");
    Agree();
    EXPECT_EQ(user.HairType, (style + 1) % 3);
    EXPECT_EQ(Saved().hairstyle, user.HairType);
    EXPECT_EQ(Saved().haircolor, user.HairColor);
}
