#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/draw/picture/atlas.h"
#include "engine/sound/cues.h"
#include "net/http_manager.h"
#include "net/packets/player.h"
#include "tests/ui/ui_screen.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/stack_window.h"
#include "ui/topbar/top_panel.h"
#include "ui/topbar/top_right.h"
#include "ui/topbar/top_view.h"

using Data::GlobalData;
using testing::ElementsAre;
using testing::IsEmpty;
using TopUI::TopPanel;

namespace {

// A window that notes what is asked of it; `eager` ones refresh also while they are shown.
class NotedWindow : public StackWindow {
public:
    bool eager = false;

    void Open(bool isAddBackStep) override {
        Note(isAddBackStep ? "open new" : "open again");
        StackWindow::Open(isAddBackStep);
    }
    void Close() override {
        Note("close");
        StackWindow::Close();
    }

private:
    std::string Title() const override { return Owner().Name(); }
    void Refresh() override { Note("refresh"); }
    bool RefreshesWhileShown() const override { return eager; }
    void Note(const char* what) { ScreenTest::journal.push_back(Owner().Name() + " " + what); }
};

class TopBarTest : public UiTest {
protected:
    TopBarTest() {
        GlobalData::Dispose();
        HttpManager::Dispose();  // no server here
    }

    TopPanel& bar = Make<TopPanel>("TopPanel");

    static NotedWindow& Window(const std::string& name) {
        Object& object = Object::Make(name);
        object.SetActive(false);
        return object.Add<NotedWindow>();
    }
    NotedWindow& OpenLobby() {
        NotedWindow& lobby = Window("Lobby");
        TopPanel::ReestStep({&lobby, "로비", true});
        lobby.Owner().SetActive(true);
        return lobby;
    }
    // The currencies in a view, from the left, with the amounts that they show.
    std::vector<std::string> Money(const std::string& view) {
        std::vector<std::string> shown;
        for (const TopUI::MoneyChip* chip : Part(view).GetAllBelow<TopUI::MoneyChip>())
            shown.push_back(std::string(EnumName(chip->money->kind)) + " " +
                            chip->Owner().GetBelow<Label>()->Text());
        return shown;
    }
    Object& Part(const std::string& name) { return *world.FindObject(name, true); }
    // The view on show, its title, and whether there is a way back.
    std::string Shown() {
        const std::string view = Part("LobbyView").ActiveSelf() ? "Lobby" : "Window";
        EXPECT_NE(Part("LobbyView").ActiveSelf(), Part("NormalView").ActiveSelf());
        if (view == "Lobby") return view;  // it shows the player there
        return view + ": " + Get<Label>("WindowTitle").Text() + (Part("TopBack").IsShown() ? ", back" : "");
    }
    void PressBack() {
        Press(Part("TopBack"));
        Frame();
    }
};

}  // namespace

TEST_F(TopBarTest, TheWayThroughSeveralWindowsAndBack) {
    EXPECT_EQ(Shown(), "Lobby") << "as it is laid out";
    NotedWindow& lobby = OpenLobby();
    Frame();
    EXPECT_EQ(Shown(), "Lobby");
    NotedWindow &smithy = Window("대장간"), &shop = Window("장비 상점");

    smithy.Open(true);
    EXPECT_THAT(Taken(), ElementsAre("대장간 open new", "Lobby close", "대장간 refresh"));
    Frame();
    EXPECT_EQ(Shown(), "Window: 대장간, back");
    smithy.Open(true);
    EXPECT_THAT(Taken(), ElementsAre("대장간 open new")) << "it is shown already";
    shop.Open(true);
    EXPECT_THAT(Taken(), ElementsAre("장비 상점 open new", "대장간 close", "장비 상점 refresh"));
    Frame();
    EXPECT_EQ(Shown(), "Window: 장비 상점, back");

    PressBack();
    EXPECT_THAT(Taken(), ElementsAre("장비 상점 close", "대장간 open again", "대장간 refresh"));
    EXPECT_EQ(Shown(), "Window: 대장간, back");
    PressBack();
    EXPECT_THAT(Taken(), ElementsAre("대장간 close", "Lobby open again", "Lobby refresh"));
    EXPECT_EQ(Shown(), "Lobby");
    EXPECT_TRUE(lobby.Owner().ActiveSelf());
    bar.OnClickBack();
    EXPECT_THAT(Taken(), IsEmpty()) << "there is no way back from the lobby";
    EXPECT_TRUE(TopPanel::GetTopBackStepData()->isRoot);
}

TEST_F(TopBarTest, AWindowThatAlwaysRefreshesDoesNotCloseItself) {
    OpenLobby();
    NotedWindow& alchemy = Window("장비 연금술");
    alchemy.eager = true;
    alchemy.Open(true);
    Taken();
    alchemy.Open(true);
    EXPECT_THAT(Taken(), ElementsAre("장비 연금술 open new", "장비 연금술 refresh"));
    EXPECT_TRUE(alchemy.Owner().ActiveSelf());
    bar.OnClickBack();
    EXPECT_TRUE(TopPanel::GetTopBackStepData()->isRoot) << "one step, not two";
}

TEST_F(TopBarTest, StepsOfASceneThatWasLeftDoNothing) {
    bar.Owner().MakePersistent();
    OpenLobby();
    Window("대장간").Open(true);
    Window("장비 상점").Open(true);
    std::string error;
    world.OpenScene("Battle", *Template::Read("<Scene/>", "Battle", &error));
    Frame();
    ASSERT_FALSE(world.FindObject("대장간", true));
    Taken();

    NotedWindow& next = Window("상점");
    next.Open(true);
    EXPECT_THAT(Taken(), ElementsAre("상점 open new", "상점 refresh"));
    bar.OnClickBack();
    bar.OnClickBack();
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("상점 close"));
    EXPECT_EQ(Shown(), "Window: 대장간, back") << "the steps are still there";
    OpenLobby();
    bar.OnClickBack();
    EXPECT_TRUE(TopPanel::GetTopBackStepData()->isRoot);
}

TEST_F(TopBarTest, OpeningAWindowEndsTheOverlayOfTheTour) {
    ScreenHooks::CloseTutorialObj = Note("tour closed");
    OpenLobby();
    EXPECT_THAT(Taken(), IsEmpty());
    Window("상점").Open(true);
    EXPECT_THAT(Taken(), ElementsAre("상점 open new", "Lobby close", "tour closed", "상점 refresh"));
    ScreenHooks::CloseTutorialObj = nullptr;
}

TEST_F(TopBarTest, ShowsInTheNextFrameWhatWasSignalled) {
    OpenLobby();
    Window("상점").Open(true);
    Frame();
    TopPanel::enableBackBtnNow(true);
    TopPanel::enableBackBtnNow(false);
    EXPECT_TRUE(Part("TopBack").ActiveSelf());
    Frame();
    EXPECT_FALSE(Part("TopBack").ActiveSelf()) << "the last word counts";

    GlobalData::Instance()->gold = 1234567;
    Frame();
    EXPECT_THAT(Money("NormalView"), ElementsAre("DIAMOND ", "CRISTAL ", "GOLD "));
    TopPanelSignals::RefreshPlayerInfo.Raise();
    Frame();
    EXPECT_THAT(Money("NormalView"), ElementsAre("DIAMOND 0", "CRISTAL 0", "GOLD 1,234,567"));
    EXPECT_THAT(Money("LobbyView"), ElementsAre("DIAMOND 0", "CRISTAL 0", "GOLD 1,234,567"));
    TopPanel::AddNowStep(
        {nullptr, "길드", false, {Data::ITEM_TYPE::GOLD, Data::ITEM_TYPE::CONTRIBUTION_POINT}});
    Frame();
    EXPECT_THAT(Money("NormalView"), ElementsAre("CONTRIBUTION_POINT 0", "GOLD 1,234,567"));

    TopRightSignals::refreshChatLine.Raise(
        ChatData::CreateChat(Data::CHAT_GROUP::NORMAL, "Ann", "hi", false).Text);
    GlobalData::Instance()->appData.isShowChatPreview = true;
    TopRightSignals::refreshChatLineObj.Raise();
    Frame();
    EXPECT_EQ(Get<Label>("ChatText").CharacterCount(), 8) << "Ann : hi, without the mark-up of its name";
    EXPECT_TRUE(Part("ChatLine").ActiveSelf());
    GlobalData::Instance()->appData.isShowChatPreview = false;
    TopRightSignals::refreshChatLineObj.Raise();
    Frame();
    EXPECT_FALSE(Part("ChatLine").ActiveSelf());

    bar.Owner().Destroy();
    Frame();
    Make<TopPanel>("TopPanel");
    Frame();
    EXPECT_EQ(Get<Label>("ChatText").CharacterCount(), 8) << "the next scene begins with the last line";
}

TEST_F(TopBarTest, EveryCurrencyHasAPictureAndAPlaceInTheServersRecord) {
    const P_USER_GET_USER_INFO_RESULT_INFO character;
    for (const Data::Currency& each : Data::Currency::ALL) {
        EXPECT_TRUE(each.icon.empty() || Atlas::Named("CommonAtlasN")->Has(each.icon)) << each.icon;
        EXPECT_NO_THROW(BalanceIn(character, each)) << each.field;
    }
}

TEST_F(TopBarTest, MoreCrystalsThanAWholeNumberHoldsAreNoDebt) {
    GlobalData& global = *GlobalData::Instance();
    global.purse.Set(Data::ITEM_TYPE::CRISTAL, 3'000'000'000);
    EXPECT_EQ(global.Cristal, std::numeric_limits<int>::max());
    TopPanelSignals::RefreshPlayerInfo.Raise();
    Frame();
    EXPECT_THAT(Money("LobbyView"), testing::Contains("CRISTAL 3,000,000,000"));
}

TEST_F(TopBarTest, OneHearsMoneyComeAndGo) {
    static std::vector<Cue> heard;
    heard.clear();
    const auto player = std::exchange(cuePlayer, +[](Cue cue) { heard.push_back(cue); });
    for (const int gold : {100, 100, 70}) {
        EXPECT_THAT(heard, testing::IsEmpty()) << "what the player has from the start, or still has";
        GlobalData::Instance()->gold = gold;
        TopPanelSignals::RefreshPlayerInfo.Raise();
        Frame();
    }
    EXPECT_THAT(heard, ElementsAre(Cue::Coins));
    cuePlayer = player;
}

TEST_F(TopBarTest, HungerGrowsWhileTheBarIsShown) {
    auto& player = Data::UserData::Instance();
    player.summonerData = std::make_shared<SummonerData>();
    int& food = player.summonerData->foodFull;
    food = 5;
    Frame(179);
    EXPECT_EQ(food, 5);
    Frame(2);
    EXPECT_EQ(food, 2);
    bar.Owner().SetActive(false);
    Frame(181);
    EXPECT_EQ(food, 2);
    bar.Owner().SetActive(true);
    Frame(179);
    EXPECT_EQ(food, 2) << "it counts anew from each showing";
    Frame(2);
    EXPECT_EQ(food, 0);
}
