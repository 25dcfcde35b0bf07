/*
 * Tests the bar at the top of the hub: its menu, the experience gauge, the way to the money shop,
 * the red dots and the first visit of a day. The bar shows static state, so a test changes the
 * user data, the window steps or the windows that exist, raises a refresh event and lets a frame
 * pass before it looks. Window doubles take the place of real windows and note in the journal when
 * they are opened.
 */
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "tests/ui/ui_screen.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/topbar/player_group.h"
#include "ui/topbar/top_object.h"
#include "ui/topbar/top_panel.h"
#include "ui/topbar/top_right.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

class MenuTest : public UiTest {
protected:
    MenuTest() {
        Data::GlobalData::Dispose();
        TopUI::TopPanel::ReestStep({});
    }
    ~MenuTest() override { Data::UserData::Delete(); }
    std::vector<std::string> Entries() {
        // The menu is closed first so that it is really opened anew, and its entries are picked by
        // the windows that exist now.
        world.FindObject("SubMenu", true)->SetActive(false);
        auto& corner = *hub.Owner().GetBelow<TopUI::TopRight>(true);
        corner.OpenTopSubMenu();
        Settle();
        std::vector<std::string> names;
        // Entries that lead nowhere stay among the children but are inactive, so only active ones
        // are named.
        for (const Object* entry : world.FindObject("Entries")->Children())
            if (entry->ActiveSelf()) names.push_back(entry->Name());
        return names;
    }

    // Made before the body of the constructor runs, so the bar already exists when the global data
    // is disposed of.
    TopObject& hub = Make<TopObject>("TopPanel");
};

}  // namespace

TEST_F(MenuTest, LeadsToWhatThereIsAndClosesWithATouch) {
    EXPECT_THAT(Entries(), AllOf(Contains("Options"), Not(Contains("Pets"))));
    // A window of this name is all the Pets entry needs in order to appear.
    WindowDouble::Make("PetInfoMain");
    EXPECT_THAT(Entries(), Contains("Pets"));
    Press(*world.FindObject("Options"));
    Frame();
    EXPECT_FALSE(world.FindObject("SubMenu", true)->IsShown());
    EXPECT_TRUE(world.FindObject("SetupMain"));
    // Out of the way, so that the taps below reach the menu.
    world.FindObject("SetupMain")->SetActive(false);

    // Measured from the middle of a screen of 1280 by 720, so the last two lie in its upper
    // corners.
    const Vec2 sheet(580, 250), beside(-200, -200), menuButton(564, 314), backArrow(-564, 314);
    for (Vec2 place : {beside, menuButton, backArrow}) {
        Entries();
        Tap(sheet);
        EXPECT_TRUE(world.FindObject("SubMenu", true)->IsShown()) << "between its entries";
        Settle();
        // The touch only closes. On the menu button it must not open the menu again at once.
        Tap(place);
        EXPECT_FALSE(world.FindObject("SubMenu", true)->IsShown()) << place.x;
    }
}

TEST_F(MenuTest, HasRoomForMoreDoors) {
    // Fills up to 17 entries, however many there are by themselves. The next call of Entries opens
    // the menu anew and lays them all out.
    for (size_t doors = Entries().size(); doors < 17; ++doors)
        Object::Make("Another", world.FindObject("Entries"));
    EXPECT_EQ(Entries().size(), 17u);
    const Object& last = *world.FindObject("Entries")->Children().back();
    EXPECT_GT(last.WorldPosition().y, -0.8f) << "the screen ends at -1";
}

TEST_F(MenuTest, ShowsTheBarOfTheLastLevelFull) {
    // At the last level nothing is left to earn, and a share of 0 has no value. The bar has to
    // stand at 1.
    Data::UserData::Instance().summonerData->maxExp = 0;
    auto& profile = Make<PlayerGroup>("PlayerProfile");
    profile.RefreshPlayerGroup();
    EXPECT_EQ(Get<GaugeBar>("PlayerExp").Value(), 1);
}

TEST_F(MenuTest, LeadsToMoreMoneyUnlessTheShopIsOpen) {
    WindowDouble::Make("CashShopMain");
    hub.OpenMoneyShop();
    EXPECT_THAT(Taken(), ElementsAre("CashShopMain"));
    const auto offersMore = [this] {
        TopUI::TopPanel::RefreshPlayerInfo.Raise();
        Frame();
        return world.FindObject("Plus") != nullptr;
    };
    EXPECT_TRUE(offersMore());
    // The step has a name but no window. The name alone tells the bar that the shop is open, so it
    // neither opens it again nor shows the plus.
    TopUI::TopPanel::AddNowStep({.window = nullptr, .name = "상점"});
    hub.OpenMoneyShop();
    EXPECT_THAT(Taken(), IsEmpty());
    EXPECT_FALSE(offersMore()) << "no button that does nothing";
}

TEST_F(MenuTest, TellsOfMailAndOfTheFirstVisitOfADay) {
    Data::UserData::Instance().AddMailList(std::make_shared<MailData>());
    TopObject::RefreshRedDot.Raise();
    Frame();
    EXPECT_TRUE(world.FindObject("Mail", true)->GetBelow<RedDot>(true)->Owner().ActiveSelf());
    EXPECT_FALSE(world.FindObject("Assignments", true)->GetBelow<RedDot>(true)->Owner().ActiveSelf());
    // The dot on the menu button gathers those of the entries inside, which cannot be seen while
    // the menu is closed.
    const Object& ofTheMenu = *world.FindObject("MenuDot", true);
    EXPECT_TRUE(ofTheMenu.ActiveSelf());
    std::string error;
    // Once a doorway to the mailbox stands on the screen, the mail no longer lights the menu's
    // dot.
    Object::Instantiate(
        *Template::Read(R"(<Object><add.Doorway to="MailboxPopupMain"/></Object>)", "Dock", &error));
    TopObject::RefreshRedDot.Raise();
    Frame();
    EXPECT_FALSE(ofTheMenu.ActiveSelf()) << "the screen has a door of its own there";

    // A reference into the global data, so the date written when the lobby opens is seen through
    // it below.
    const Data::AppData& settings = Data::GlobalData::Instance()->appData;
    EXPECT_EQ(settings.LoginDay, 0) << "outside the lobby no day begins";
    world.OpenScene("Lobby", *Template::Read("<Scene><Use layout=\"TopPanel\"/></Scene>", "Lobby", &error));
    Frame();
    const DateTime today = Data::GlobalData::Instance()->GetServerTime();
    EXPECT_EQ(settings.LoginMonth, today.Month());
    EXPECT_EQ(settings.LoginDay, today.Day());
}
