#include <thread>

#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/touch/input_field.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "sandbox/web/envelope.h"
#include "sandbox/web/server.h"
#include "tests/ui/ui_screen.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/stage/popup_stage.h"
#include "ui/popup/basic_ui.h"
#include "ui/popup/money_popups.h"
#include "ui/popup/popup_panel.h"
#include "ui/topbar/top_panel.h"

using testing::ElementsAre;

namespace {

// What the interface asks of the game server.
class UiRequestsTest : public UiTest {
protected:
    using Trouble = WebServer::Trouble;

    UiRequestsTest() {
        server.Start();
        HttpManager::SetGameServerURL(server.Address());
    }

    // All requests since the last call, once they have been answered.
    std::vector<WebRequest> Requests() {
        bool isQuiet = false;
        HttpManager::SendPost(SendData{.callback = [&](const std::string&) { isQuiet = true; }});
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
        while (!isQuiet && std::chrono::steady_clock::now() < end) {
            Frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::vector<WebRequest> requests = server.Journal();
        server.ClearJournal();
        return requests;
    }
    template <RequestPacket Packet>
    static Packet Read(const WebRequest& request) {
        const Envelope envelope(request.Field("enc"));
        Packet packet;
        EXPECT_TRUE(envelope.cmd == Packet::cmd && envelope.Read(packet));
        return packet;
    }

    WebServer server{[](const WebRequest& request) {
        const int command = static_cast<int>(Envelope(request.Field("enc")).cmd);
        return WebAnswer{.body = "{\"cmd\":" + std::to_string(command) + ",\"errno\":0}"};
    }};
};

}  // namespace

TEST_F(UiRequestsTest, ACouponIsSentAsItWasTyped) {
    auto& host = Make<PopupPanel>("PopupPanel");
    Object& window = *host.Owner().Find("PopupOkCancelCoupon/Window/Foot");
    for (const std::string coupon : {"", "WILD-2025"}) {
        host.Show(PopupPanel::PopupType::OkCancelCoupon, "coupon", "", Note("done"));
        Settle();
        window.Find("Input")->Get<InputField>()->SetText(coupon);
        Press(*window.Find("Buttons/Ok"));
        Press(*window.Find("Buttons/Ok"));
        EXPECT_THAT(Taken(), ElementsAre("done"));
        const std::vector<WebRequest> requests = Requests();
        ASSERT_EQ(requests.size(), coupon.empty() ? 0u : 1u);
        if (!coupon.empty()) {
            EXPECT_EQ(Read<P_USER_USE_COUPON>(requests[0]).cpn_no, coupon);
        }
        EXPECT_EQ(window.Find("Input")->Get<InputField>()->Text(), "");
    }
    PopupPanel::Dispose();
}

TEST_F(UiRequestsTest, ADoubleTapSendsOneRequest) {
    Make<BasicUI>("BasicUI");
    auto& host = Make<PopupPanel>("PopupPanel");
    Object& screen = Show(R"(<Widget name="buy" width="200" height="100"><add.Button/></Widget>
                             <Use layout="PricePopup"/>)");
    auto& price = *screen.GetBelow<MoneyOkCanclePopup>(true);
    LoadingOption option = LoadingOption::None;
    auto buy = [&] { HttpManager::SendPost(P_USER_STAT_RESET(), option); };
    bool isAsked = false;
    Get<Button>("buy").click.Add(
        [&](Object&) { isAsked ? host.Show(PopupPanel::PopupType::OkCancel, "buy?", "", buy) : buy(); });
    for (double apart : {0.0, 0.01, 0.02, 0.05, 0.09, 0.15, 0.2}) {
        for (LoadingOption each : {LoadingOption::None, LoadingOption::Small, LoadingOption::Full}) {
            option = each;
            DoubleTap({0, 0}, apart);
            EXPECT_EQ(Requests().size(), 1u) << "a button, " << apart;
            Settle();
        }
        isAsked = true;
        DoubleTap({0, 0}, apart);
        Settle();
        EXPECT_THAT(OpenPopups(host.Owner()), ElementsAre("PopupOkCancel: buy?")) << apart;
        auto centre = [](const Object& button) {
            return Vec2(button.WorldPosition()) / Screen::UNITS_PER_PIXEL;
        };
        DoubleTap(centre(*host.Owner().Find("PopupOkCancel/Window/Foot/Buttons/Ok")), apart);
        EXPECT_EQ(Requests().size(), 1u) << "a popup, " << apart;
        Settle();
        isAsked = false;

        price.Open("buy?", "", "ok", Data::ITEM_TYPE::GOLD, 1, buy);
        Settle();
        DoubleTap(centre(*price.Owner().Find("Window/Foot/Buttons/Ok")), apart);
        EXPECT_EQ(Requests().size(), 1u) << "a price, " << apart;
        Settle();
    }
    PopupPanel::Dispose();
}

// However long the answer takes, the page does not flash up before what follows; without that it comes back.
TEST_F(UiRequestsTest, TheStageStaysUntilAQuestionIsAnswered) {
    auto& host = Make<PopupPanel>("PopupPanel");
    const auto page = [] {
        float seen = 1;
        for (const PopupStage* stage : World::Current().FindAll<PopupStage>())
            seen *= 1 - stage->Owner().Get<Widget>()->ShownAlpha();
        return seen;
    };
    const Object& question = *host.Owner().Find("PopupOkCancel/Window");
    const auto ask = [&](HttpResult answered) {
        host.Show(PopupPanel::PopupType::OkCancel, "reset?", "",
                  [&] { HttpManager::SendPost(P_USER_STAT_RESET(), LoadingOption::Full, answered); });
        Settle();
        EXPECT_EQ(question.Get<Widget>()->Alpha(), 1);
        server.Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS});
        Press(*question.Find("Foot/Buttons/Ok"));
    };
    const auto answer = [&] {
        server.ForgetTroubles();
        Requests();
    };

    bool isAnswered = false;
    ask([&](const std::string&) {
        isAnswered = true;
        host.Show(PopupPanel::PopupType::Ok, "done", "");
    });
    for (int i = 0; i < 20; ++i) {
        Frame();
        EXPECT_LT(page(), 0.01f);
    }
    EXPECT_FALSE(isAnswered);
    EXPECT_EQ(question.Get<Widget>()->Alpha(), 0) << "it has been answered";
    server.ForgetTroubles();
    while (!isAnswered) {
        Frame(0.001);
        EXPECT_LT(page(), 0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (int i = 0; i < 20; ++i) {
        Frame();
        EXPECT_LT(page(), 0.01f);
    }
    EXPECT_THAT(OpenPopups(host.Owner()), ElementsAre("PopupOk: done"));
    host.AllPopupHide();
    Settle();

    ask({});
    answer();
    for (int i = 0; i < 15; ++i) Frame();
    EXPECT_EQ(page(), 1) << "nothing has followed";

    ask({});
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(page(), 1) << "nobody waits longer";
    answer();

    ask({});
    for (int i = 0; i < 3; ++i) Frame();
    host.Owner().SetActive(false);
    Frame();
    host.Owner().SetActive(true);
    for (int i = 0; i < 2; ++i) Frame();
    EXPECT_EQ(page(), 1) << "the scene was left and has come back";
    EXPECT_TRUE(HttpManager::IsAwaited());
    answer();

    ask({});
    Frame();
    for (bool isShown : {false, true}) {
        host.Owner().SetActive(isShown);
        for (int i = 0; i < 60; ++i) Frame();
    }
    EXPECT_EQ(page(), 1) << "a battle has hidden it meanwhile";
    answer();
    PopupPanel::Dispose();
}

TEST_F(UiRequestsTest, TheTopBarAsksHowHungryTheSummonerIs) {
    Make<TopUI::TopPanel>("TopPanel");
    const std::vector<WebRequest> requests = Requests();
    ASSERT_EQ(requests.size(), 1u);
    Read<P_ITEM_CALCUL_FOODFULL>(requests[0]);
}

TEST_F(UiRequestsTest, BuyingDonationPointsAsksForBothPrices) {
    Make<PopupPanel>("PopupPanel").ShowDonatePointBuy();
    const std::vector<WebRequest> requests = Requests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(Read<P_GET_DONATE_POINT_INFO>(requests[0]).money_type, 1);
    EXPECT_EQ(Read<P_GET_DONATE_POINT_INFO>(requests[1]).money_type, 2);
    PopupPanel::Dispose();
}

TEST_F(UiRequestsTest, NoListSaysThatItIsEmptyBeforeTheAnswerIsThere) {
    auto& state = Make<ListState>("ListState");
    const auto isSaid = [&] { return state.Owner().Find("Empty")->IsShown(); };
    HttpManager::SendPost(P_ITEM_CALCUL_FOODFULL(), LoadingOption::None);
    state.ShowEmpty("");
    Frame(0.001);
    EXPECT_FALSE(isSaid());
    Requests();
    Frame(0.001);
    EXPECT_TRUE(isSaid());
    // What is said stays while something else is asked.
    HttpManager::SendPost(P_ITEM_CALCUL_FOODFULL(), LoadingOption::None);
    state.ShowEmpty("");
    EXPECT_TRUE(isSaid());
    Requests();
}
