// From the town through the list of adventures to the team, and back.
#include "battle/look/face_picture.h"
#include "core/global/global_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/roster/deck/deck_main.h"
#include "screens/world/stages/chapter_item.h"
#include "tests/support/journey/journey.h"

using Data::GlobalData;
using testing::HasSubstr;

namespace {

class Adventures : public JourneyTest {
protected:
    Adventures() { StartAs("veteran"); }

    void Open(const std::string& page, int stage) {
        Touch(page);
        Touch("Chapters/0");
        Touch("StageRow" + std::to_string(stage));
    }
    static size_t OpenChapters() {
        return std::ranges::count_if(World::Current().FindAll<StageUI::ChapterItem>(),
                                     [](const auto* card) { return card->IsOpen(); });
    }
    static bool Reads(const std::string& text) {
        return std::ranges::any_of(World::Current().FindAll<Label>(),
                                   [&](const Label* label) { return label->Text() == text; });
    }
};

TEST_F(Adventures, LeadToTheTeamAndIntoBattleAndBack) {
    using enum HttpProtocol;
    client->isQuick = true;
    GlobalData& global = *GlobalData::Instance();
    Touch("TownAdventure");
    client->See("ChapterPanel");
    Open("STORY", 2);
    const int points = global.actionCoin;
    global.actionCoin = 0;
    Touch("StageChallenge");
    EXPECT_THAT(Answer(), HasSubstr("행동력 부족"));
    global.actionCoin = points;

    Touch("StageChallenge");
    client->See("DeckMain");
    Touch("TopBack");
    client->See("StageChallenge");  // still unfolded
    Touch("StageChallenge");
    sandbox.Game().RefuseNext(-1001, 1, P_GAME_BATTLE_START);
    Touch("BattleStart");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    Agree();
    Touch("BattleStart");
    client->Until("the battle", [] { return World::Current().ActiveScene() == "BattleBridge"; });
    EXPECT_EQ(comingBattle.stageIdx, 1102);
    EXPECT_EQ(CountOf(P_GAME_BATTLE_START), 2u);
    Touch("ExitButton");
    Touch("Ok");
    client->See("TownAdventure");
    Agree();
}

TEST_F(Adventures, OfTheDayTakeTheirTicketAndAreDoneOnce) {
    Touch("TownAdventure");
    Open("DAILYSTAGE", 1);
    Touch("StageEnter");
    client->Until("the reason", [] { return Reads("오늘은 다녀왔어요."); });
    EXPECT_FALSE(client->Sees("DeckMain"));
    Touch("StageRow1");
    client->Pass(0.5);
    Touch("StageRow2");
    Touch("StageEnter");
    GlobalData::Instance()->appData.battleAuto = true;
    Touch("BattleStart");
    client->Until("the battle", [] { return World::Current().ActiveScene() == "BattleBridge"; });
    Agree();
    EXPECT_EQ(comingBattle.battleMode, BattleMode::DailyStage);
    EXPECT_EQ(comingBattle.stageIdx, 102);
}

TEST_F(Adventures, AreRedForATeamThatIsTooWeak) {
    const auto isRed = [&] {
        Touch("TownAdventure");
        if (!client->Sees("StageRow1")) Touch("Chapters/0");
        client->See("StageRow1");
        return TextOf("StageRow1").find("[E75D5D]") != std::string::npos;
    };
    const auto openTeam = [&](const std::string& door, const std::string& tab) {
        Touch("TopBack");
        World::Current().Find<DeckUI::DeckMain>(true)->Open(door, tab, false, true);
        client->See("DeckMain");
    };
    EXPECT_FALSE(isRed());
    openTeam("pvpDef", "deck2");
    Touch("TopBack");
    EXPECT_FALSE(isRed()) << "another team was looked at last";
    openTeam("captureEdit", "deck1");
    Touch("Reset");
    Touch("TopBack");
    EXPECT_TRUE(isRed()) << "the list was there already";
    Touch("TopBack");
    auto& owned = Data::UserData::Instance()._PetList;
    const auto friends = owned;
    while (owned.size() > 1) owned.erase(owned.begin());
    EXPECT_FALSE(isRed()) << "a newcomer has nobody else";
    owned = friends;
}

TEST_F(Adventures, AnUnfoldedChapterStaysOpenUntilItsPageIsLeft) {
    Touch("TownAdventure");
    Touch("Difficulty");
    Touch("Choices/2");
    Touch("Chapters/1");
    client->Pass(0.5);
    EXPECT_EQ(OpenChapters(), 1u);
    Touch("TopBack");
    Touch("TownAdventure");
    client->Pass(0.5);
    EXPECT_EQ(OpenChapters(), 1u);
    Touch("DAILYSTAGE");
    EXPECT_EQ(OpenChapters(), 0u);
    EXPECT_TRUE(World::Current().FindObject("Chapters")->GetBelow<ScrollView>()->CanDrag());
}

TEST_F(Adventures, AStageThatIsAloneNeedsNoTouch) {
    Touch("TownAdventure");
    Touch("EVENT");
    Touch("Chapters/0");
    client->See("StageField");
    Touch("StageRow1");
    client->Until("a folded stage", [&] { return !client->Sees("StageField"); });
    Touch("StageRow1");
    Touch("StageField");
    client->See("DeckMain");
}

TEST_F(Adventures, TheTownRemembersHowCloseThePlayerLooks) {
    EXPECT_TRUE(client->Sees("TownSummoner"));
    Touch("TownZoom");
    EXPECT_FALSE(client->Sees("TownSummoner"));
    Start("veteran");
    Return();
    client->Until("the summoner's portrait", [] { return FacePicture::shotFace != nullptr; });
    client->Pass(0.1);
    EXPECT_FALSE(client->Sees("TownSummoner"));
    EXPECT_TRUE(client->Sees("TownPet"));
    Touch("TownZoom");
    Touch("TownZoom");
    EXPECT_TRUE(client->Sees("TownSummoner"));
}

}  // namespace
