#include "screens/world/tutorial/tutorial_rules.h"
#include "tests/support/journey/journey.h"

using namespace TutorialRules;
using enum HttpProtocol;

TEST(FirstEvening, CreaturesAreDrawnByTheirWeights) {
    const JsonData::TutoConfigData settings{.nYoungMosterChance = {0, 5, 5}, .nYoungMonsterIdx = {1, 2, 3}};
    EXPECT_EQ(SumOfChances(settings), 10);
    const std::pair<int, int> draws[] = {{0, 1}, {1, 2}, {5, 2}, {6, 3}, {10, 3}};
    for (const auto& [draw, young] : draws) EXPECT_EQ(PickYoung(settings, draw), young) << draw;
    EXPECT_EQ(PickYoung({}, 0), 0);
}

TEST(FirstEvening, AStatIsRoundedAndMayStandForSeveralRanks) {
    const Ranks ranks{{1, {1150, "B"}}, {2, {950, "C"}}, {3, {1500, "S"}}};
    const struct {
        float base, potential;
        int shown;
        const char *low, *high;
    } cases[] = {{12500, 0, 12, "F", "C"},  // a half goes to the even neighbour
                 {13500, 0, 14, "C", "C"},
                 {10000, 100, 15, "B", "S"},  // half as much again
                 {0, 100, 0, "F", "F"}};
    for (const auto& [base, potential, shown, low, high] : cases) {
        const StatOnCard stat = ReadStat(ranks, base, 11500, potential);
        EXPECT_EQ(std::tie(stat.shown, stat.low, stat.high), std::make_tuple(shown, low, high)) << base;
        EXPECT_EQ(stat.book, 12);
    }
    EXPECT_EQ(CapturePercent(45, 60), 75);
    EXPECT_EQ(CapturePercent(45, 0), 0);
}

class FirstEveningJourney : public JourneyTest {
protected:
    void Arrive() {
        Start();
        SignInAsGuest();
        Create("Harin");
        WalkOverTheMeadow();
    }
    void WalkOverTheMeadow() {
        Tour::WalkToTheOthers(*client, WITHOUT_PICTURES);
        Tour::HearThemOut(*client, WITHOUT_PICTURES);
    }
    const std::vector<TutoPetInfo>& Kept() const {
        kept_ = sandbox.Game().Account(PacketGlobal::uuid).tutorial.kept;
        return kept_;
    }
    void KeepAnother() {
        Tour::CaptureYoungPet(*client, WITHOUT_PICTURES);
        Touch("KeepIt");
    }
    void RefuseOnce(HttpProtocol command) { sandbox.Game().RefuseNext(-1001, 1, command); }

private:
    mutable std::vector<TutoPetInfo> kept_;
};

TEST_F(FirstEveningJourney, EverybodyKnowsTheNewPlayersName) {
    Start();
    SignInAsGuest();
    Create("Harin");
    Tour::WalkToTheOthers(*client, WITHOUT_PICTURES);
    for (int i = 0; i < 2; ++i) {
        Touch("TalkSkip");
        client->Pass(1);
    }
    SeeLine("안녕, Harin!");
}

TEST_F(FirstEveningJourney, WhatIsRefusedCanBeTriedAgain) {
    Arrive();
    RefuseOnce(P_SET_TEMP_TUTO_PET);
    RefuseOnce(P_SET_ADD_TUTO_PET);
    client->isQuick = true;
    Tour::CaptureYoungPet(*client, WITHOUT_PICTURES);
    EXPECT_EQ(CountOf(P_SET_TEMP_TUTO_PET), 2u);
    Touch("KeepIt");
    Answer();
    Touch("KeepIt");
    client->Until("the kept one", [&] { return Kept().size() == 1; });
    RefuseOnce(P_SET_SEL_TUTOPET);
    RefuseOnce(P_SET_NEW_TUTO);
    Tour::ChooseStarter(*client, WITHOUT_PICTURES);
    for (int i = 0; i < 2; ++i) {
        Answer();
        Touch("FriendOk");
    }
    client->See("LobbyScene");
    EXPECT_EQ(CountOf(P_SET_NEW_TUTO), 2u);
    Agree();
}

TEST_F(FirstEveningJourney, WhoeverLeavesGoesOnLaterAndASixthFriendTakesAPlace) {
    Arrive();
    KeepAnother();
    client->Until("the kept one", [&] { return Kept().size() == 1; });
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.tutorial.kept.resize(5, {.sidx = 106021}); });
    Start();
    TouchPrompt();
    WalkOverTheMeadow();
    KeepAnother();
    Touch("ReplaceClose");
    Touch("KeepIt");
    Touch("KeptOnes/3");
    Touch("CompareBack");
    Touch("KeptOnes/1");
    Touch("Exchange");
    client->Until("the exchange", [&] { return Kept()[1].STRJ + Kept()[1].CONJ > 0; });
    EXPECT_EQ(Kept().size(), 5u);
    client->See("KeptButton");
}
