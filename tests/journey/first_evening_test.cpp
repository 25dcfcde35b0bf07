/*
 * Checks the rules and the course of a new player's first session, from signing in as a guest to
 * the lobby. Two plain tests feed numbers to the rules; the others drive a client through the Tour
 * helpers against a sandboxed game and compare what the client shows with what the account holds.
 * The fixture's helpers follow the order of play: Begin, WalkOverTheMeadow, KeepAnother, SetOut.
 * Several tests refuse a request or restart halfway and then expect the player to go on from the
 * same place.
 */
#include "engine/stage/ground/trigger.h"
#include "engine/toolkit/touch/touch.h"
#include "net/http_manager.h"
#include "screens/world/tutorial/tutorial_rules.h"
#include "tests/support/journey/journey.h"

using namespace TutorialRules;

TEST(FirstEvening, CreaturesAreDrawnByTheirWeights) {
    const JsonData::TutoConfigData settings{.nYoungMosterChance = {0, 5, 5}, .nYoungMonsterIdx = {1, 2, 3}};
    EXPECT_EQ(SumOfChances(settings), 10);
    // A draw runs from 0 to the sum, both included, and takes the first creature whose running
    // total reaches it; the totals here are 0, 5 and 10. So 1 to 5 give creature 2 and 6 to 10
    // give creature 3, while a draw of 0 lands on creature 1 although its weight is 0.
    const std::pair<int, int> draws[] = {{0, 1}, {1, 2}, {5, 2}, {6, 3}, {10, 3}};
    for (const auto& [draw, young] : draws) EXPECT_EQ(PickYoung(settings, draw), young) << draw;
    // Without weights there is nobody to pick, and the answer is 0.
    EXPECT_EQ(PickYoung({}, 0), 0);
    // Creature 2 holds 5 of 10 shares, and half of 11 is 5.5, which has to come out as 6. A
    // creature without weight gets 0.
    EXPECT_EQ(MostOf(settings, 2, 11), 6);
    EXPECT_EQ(MostOf(settings, 1, 11), 0);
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
        // The fixed 11500 is another half, 11.5, and goes up to the even 12, just as 12.5 above
        // goes down to it.
        EXPECT_EQ(stat.book, 12);
    }
    EXPECT_EQ(CapturePercent(45, 60), 75);
    // A whole of 0 has to give 0 percent instead of a division by zero.
    EXPECT_EQ(CapturePercent(45, 0), 0);
}

// Frame by frame: what comes from outside waits until nobody talks.
class CoveredLines : public Component {
public:
    void AfterFrame() override {
        const World& world = World::Current();
        auto sees = [&](const char* name) {
            const Object* found = world.FindObject(name);
            return found && found->IsShown();
        };
        if (!sees("TalkWindow")) return;
        // Counts frames, not sentences: a talk that stays for ten frames adds ten. The next line
        // adds at most one per frame, even if both windows are up.
        ++lines;
        covered += sees("PopupOk") || sees("DownloadNote");
    }
    // Static, so that the test can still read them when the lobby has taken the place of the scene
    // that carried the component. They outlast a test as well, so they are reset before use.
    static inline int lines = 0, covered = 0;
};

class FirstEveningJourney : public JourneyTest {
protected:
    void Begin() {
        Start();
        SignInAsGuest();
        Create("Harin");
    }
    void WalkOverTheMeadow(const Tour::LookAfter& look = WITHOUT_PICTURES) {
        Tour::WalkToTheOthers(*client, look);
        Tour::HearThemOut(*client, look);
    }
    const std::vector<TutoPetInfo>& Kept() const {
        // Fetches the account's list afresh on each call, so it shows what the game has stored,
        // not what the client believes. A reference kept from an earlier call changes with the
        // next one.
        kept_ = sandbox.Game().Account(PacketGlobal::uuid).tutorial.kept;
        return kept_;
    }
    void KeepAnother(const Tour::LookAfter& look = WITHOUT_PICTURES) {
        Tour::CaptureYoungPet(*client, look);
        Touch("KeepIt");
    }
    void SetOut(const Tour::LookAfter& look = WITHOUT_PICTURES) {
        Tour::GoToTheGate(*client, look);
        Tour::ChooseStarter(*client, look);
    }
    // The 1 is the number of refusals: the next request with this command fails, and the one after
    // it gets through.
    void RefuseOnce(HttpProtocol command) { sandbox.Game().RefuseNext(-1001, 1, command); }

private:
    mutable std::vector<TutoPetInfo> kept_;
};

TEST_F(FirstEveningJourney, WhoeverReadsEverythingIsSoonInTownAndNothingCoversALine) {
    constexpr double TO_TOWN = 85;  // played seconds
    auto read = [this](const char* object, const char*, double long_enough) {
        client->See(object);
        client->Pass(long_enough);
    };
    Begin();
    client->awaitsAnswers = true;  // it is the game that is measured
    // The clock starts once the player has a name, so signing in does not count towards the limit.
    const double named = client->Played();
    client->See("TutorialScene");
    CoveredLines::lines = CoveredLines::covered = 0;
    World::Current().FindObject("TutorialScene")->Add<CoveredLines>();
    WalkOverTheMeadow(read);
    KeepAnother(read);
    SetOut(read);
    client->See("LobbyScene");
    EXPECT_LT(client->Played() - named, TO_TOWN);
    // Without this, a run in which no talk was ever seen would pass the next check too.
    EXPECT_GT(CoveredLines::lines, 0);
    EXPECT_EQ(CoveredLines::covered, 0);
}

TEST_F(FirstEveningJourney, WhoeverDoesNotComeIsCalledAgainAndNobodyWalksPast) {
    Begin();
    client->See("TalkWindow");
    client->Pass(0.1);
    for (int i = 0; i < 4; ++i) {  // the first line's rest, on, and the same once more
        while (::Touch::IsPaused()) client->Frame();
        client->Tap({0, 0});
    }
    EXPECT_TRUE(client->Sees("Mark"));
    // Standing still for six seconds must not open the talk by itself.
    client->Pass(6);
    EXPECT_FALSE(client->Sees("TalkWindow"));
    SeeLine("이리 오게");
    client->Until("the welcome", [this] {  // far beside him, to the trees behind
        client->Tap({-560, 95});
        client->Pass(1);
        return client->Sees("TalkWindow");
    });
    SeeLine("잘 왔네, Harin!");
}

TEST_F(FirstEveningJourney, WhoeverLetsACreatureGoIsLeftInPeace) {
    Begin();
    WalkOverTheMeadow();
    Tour::CaptureYoungPet(*client, WITHOUT_PICTURES);
    Touch("LetGo");
    client->See("ShiningGate");
    EXPECT_FALSE(client->Sees("KeptButton")) << "there is nobody to look at";
    // Time enough for another creature to turn up, if one still could.
    client->Pass(20);
    EXPECT_FALSE(client->Sees("Appeared"));
}

TEST_F(FirstEveningJourney, WhoIsTouchedIsMetAndNobodyWhoStandsOnTheWay) {
    Begin();
    WalkOverTheMeadow();
    const World& world = World::Current();
    const Vec3 start = world.Find<Visitor>()->Owner().WorldPosition();
    const std::vector<Object*> creatures = world.FindObject("Creatures")->Children();
    // Ref turns false when its object is destroyed, which the checks below rely on; the plain
    // pointers in the vector would dangle.
    const Ref<Object> touched = creatures[0], onTheWay = creatures[1];
    touched->SetWorldPosition(start + Vec3(3, 0, 4));
    // Exactly half of (3, 0, 4), so the straight way to the touched creature leads through this
    // one.
    onTheWay->SetWorldPosition(start + Vec3(1.5f, 0, 2));
    touched->SetName("Touched");
    Touch("Touched");
    client->See("Appeared");
    EXPECT_FALSE(touched);
    EXPECT_TRUE(onTheWay);
    Touch("PassBy");
    client->See("Creatures");
    EXPECT_FALSE(client->Sees("Appeared"));
}

TEST_F(FirstEveningJourney, WhoeverStaysLongIsNotAskedForQuestsBeforeTheTown) {
    Begin();
    client->See("TalkWindow");
    log.clear();
    client->Skip(HttpManager::CHECK_DAILY_TIME);
    client->Until("the news of the day", [this] { return CountOf(HttpProtocol::P_DAILY_STAGE_INFO) == 1; });
    // A request for quests that wrongly followed the daily news gets a second to show itself.
    client->Pass(1);
    EXPECT_EQ(CountOf(HttpProtocol::P_GUILD_QUEST_LIST), 0u);
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("Can't find")));
}

TEST_F(FirstEveningJourney, WhatIsRefusedCanBeTriedAgain) {
    Begin();
    WalkOverTheMeadow();
    RefuseOnce(HttpProtocol::P_SET_TEMP_TUTO_PET);
    RefuseOnce(HttpProtocol::P_SET_ADD_TUTO_PET);
    client->isQuick = true;
    Tour::CaptureYoungPet(*client, WITHOUT_PICTURES);
    // One refused and one accepted; the double taps must not add a third.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_TEMP_TUTO_PET), 2u);
    Touch("KeepIt");
    Answer();
    Touch("KeepIt");
    client->Until("the kept one", [&] { return Kept().size() == 1; });
    RefuseOnce(HttpProtocol::P_SET_SEL_TUTOPET);
    RefuseOnce(HttpProtocol::P_SET_NEW_TUTO);
    SetOut();
    // Three attempts in all: the first fails at P_SET_SEL_TUTOPET and never gets to
    // P_SET_NEW_TUTO, the second fails there, and the third goes through. That is why
    // P_SET_NEW_TUTO is counted twice below.
    for (int i = 0; i < 2; ++i) {
        Answer();
        Touch("SetOut");
    }
    client->See("LobbyScene");
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_NEW_TUTO), 2u);
    Agree();
}

TEST_F(FirstEveningJourney, WhoeverLeavesGoesOnLaterAndASixthFriendTakesAPlace) {
    Begin();
    auto comeBack = [this](const char* line) {
        client->Pass(0.2);  // the place is noted
        Start();
        TouchPrompt();
        SeeLine(line);
    };
    const char* const meadowIsYours = "풀숲의 소환수에게 걸어가";
    client->See("TalkWindow");
    comeBack("여기가 골짜기구나");
    Tour::WalkToTheOthers(*client, WITHOUT_PICTURES);
    comeBack("잘 왔네, Harin!");
    Touch("TalkSkip");  // a whole talk
    SeeLine("마음이 가는 아이에게");
    Tour::HearThemOut(*client, WITHOUT_PICTURES);
    client->See("ShiningGate");
    comeBack(meadowIsYours);
    Touch("Ok");
    Tour::MeetYoungPet(*client);
    // The same creature has to stand there after the restart, so leaving does not bring another
    // one.
    const std::string met = TextOf("Appeared");
    client->Pass(0.2);
    Start();
    TouchPrompt();
    WaitFor("Appeared", met);
    KeepAnother();
    client->Until("the meadow", [] { return Data::GlobalData::Instance()->appData.tutoYoung == 0; });
    EXPECT_EQ(Kept().size(), 1u);
    // Keeps the creature already there and adds four that have nothing but a sidx. The list is
    // then full, and the restart below lets the client learn of it.
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.tutorial.kept.resize(5, {.sidx = 106021}); });
    comeBack(meadowIsYours);
    Touch("Ok");
    KeepAnother();
    Touch("ReplaceClose");
    Touch("KeepIt");
    Touch("KeptOnes/3");
    Touch("CompareBack");
    Touch("KeptOnes/1");
    Touch("Exchange");
    // The filler at index 1 had neither value, so a sum above 0 shows that the newcomer has taken
    // its place.
    client->Until("the exchange", [&] { return Kept()[1].STRJ + Kept()[1].CONJ > 0; });
    EXPECT_EQ(Kept().size(), 5u);
    const int chosen = Kept()[1].sidx;
    Tour::GoToTheGate(*client, WITHOUT_PICTURES);
    comeBack(meadowIsYours);
    Touch("Ok");
    Tour::GoToTheGate(*client, WITHOUT_PICTURES);
    // Index 1 is the exchanged creature. Going back from it must leave it chosen, since it has to
    // become the account's first pet.
    Touch("Starters/1");
    Touch("StarterBack");
    Touch("SetOut");
    client->See("LobbyScene");
    EXPECT_EQ(Account().pets.front().sidx, chosen);
}
