#include "ui/popup/popup_panel.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/toolkit/touch/input_field.h"
#include "signals/world.h"
#include "tests/ui/ui_screen.h"
#include "ui/notices/line_text.h"
#include "ui/notices/toast_message.h"
#include "ui/pieces/countdown.h"
#include "ui/popup/money_popups.h"

COMPONENT(Journal)

using Data::GlobalData;
using Data::ITEM_TYPE;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = PopupPanel::PopupType;

namespace {

class PopupPanelTest : public UiTest {
protected:
    PopupPanelTest() { GlobalData::Dispose(); }
    ~PopupPanelTest() override { PopupPanel::Dispose(); }

    PopupPanel& host = Make<PopupPanel>("PopupPanel");

    std::vector<std::string> Open() { return OpenPopups(host.Owner()); }
    void PressButton(const std::string& popup, const std::string& button) {
        PressIn(host.Owner(), popup, button);
    }
};

}  // namespace

TEST_F(PopupPanelTest, ALaterRequestTakesThePlaceOfTheOneThatWaits) {
    host.Show(Type::Ok, "lost", "", Note("lost"));
    host.Show(Type::OkCancel, "kept", "", Note("kept"));
    EXPECT_THAT(Open(), IsEmpty());
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: kept"));
    host.Show(Type::Ok, "beside it", "");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOk: beside it", "PopupOkCancel: kept"));
    host.Show(Type::OkCancel, "waits", "", Note("waited"));
    host.AllPopupHide();
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: waits")) << "hiding all does not touch what waits";
    PressButton("PopupOkCancel", "Ok");
    Settle();
    EXPECT_THAT(Taken(), ElementsAre("waited"));

    host.Show(Type::Ok, "dropped by a result", "");
    host.Show(Type::ItemGet, "items", std::vector<std::shared_ptr<Data::ItemDataBase>>());
    Settle();
    EXPECT_THAT(Open(), ElementsAre("ItemResult: items"));
}

TEST_F(PopupPanelTest, AnAnswerMayOpenTheSamePopupAgain) {
    host.ShowGetMoney("first", "", ITEM_TYPE::GOLD, 5,
                      [&] { host.ShowGetMoney("second", "", ITEM_TYPE::GOLD, 7, Note("done")); });
    Settle();
    PressButton("PopupMoneyGetOk", "Ok");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupMoneyGetOk: second")) << "opened at once, not closed by the first";
    PressButton("PopupMoneyGetOk", "Ok");
    PressButton("PopupMoneyGetOk", "Ok");
    Settle();
    EXPECT_THAT(Open(), IsEmpty());
    EXPECT_THAT(Taken(), ElementsAre("done"));
}

TEST_F(PopupPanelTest, ConfirmingTakesTheNumberThatIsShown) {
    host.Show(Type::OkCancelComfirm, "delete", "", Note("deleted"));
    Settle();
    Object& popup = *host.Owner().Find("PopupOkCancelConfirm/Window/Foot");
    const std::string number = popup.Find("Number")->Get<Label>()->Text();
    ASSERT_EQ(number.size(), 2u);
    auto& input = *popup.Find("Input")->Get<InputField>();
    for (const std::string& wrong : {std::string(), number.substr(1), number + number}) {
        input.SetText(wrong);
        PressButton("PopupOkCancelConfirm", "Ok");
        Settle();
        EXPECT_THAT(Taken(), IsEmpty()) << wrong << " for " << number;
        EXPECT_EQ(input.Text(), wrong);
    }
    input.SetText(number);
    PressButton("PopupOkCancelConfirm", "Ok");
    Settle();
    EXPECT_THAT(Taken(), ElementsAre("deleted"));
    EXPECT_THAT(Open(), IsEmpty());
}

TEST_F(PopupPanelTest, ToastsTakeTurnsInTheirPlaces) {
    auto shown = [&] {
        std::vector<std::string> texts;
        for (Object* place : host.Owner().Find("Lines")->GetBelow<ToastMessage>()->Owner().Children())
            texts.push_back(place->ActiveSelf() ? place->Get<Label>()->Text() : "");
        return texts;
    };
    Time::SetScale(0);
    for (const char* text : {"1", "2", "3", "a much longer fourth", "5"}) host.ShowToastMessage(text, {});
    Frame();
    EXPECT_THAT(shown(), ElementsAre("1", "", "")) << "one begins in a frame";
    Frame();
    Frame();
    EXPECT_THAT(shown(), ElementsAre("1", "2", "3"));
    Settle(2.2);
    EXPECT_THAT(shown(), ElementsAre("1", "2", "3"));
    Settle(0.3);
    EXPECT_THAT(shown(), ElementsAre("a much longer fourth", "5", ""));
    Settle(1);
    Object& fourth = *host.Owner().GetBelow<ToastMessage>()->Owner().Children()[0];
    EXPECT_EQ(fourth.Position().x, -26) << "its paper reaches the edge";
    EXPECT_EQ(fourth.Get<Widget>()->Alpha(), 1);
    Settle(2);
    EXPECT_THAT(shown(), ElementsAre("", "", ""));
    Time::SetScale(1);

    ToastMessage::secret = &host.Owner();
    host.ShowToastMessage("it worked", {});
    Settle();
    EXPECT_THAT(shown(), ElementsAre("", "", "")) << "nobody may know yet";
    bool isOver = false;
    host.ShowToast("it may work", [&] { return isOver; });
    host.ShowToastMessage("and something else", {});
    Frame();
    isOver = true;
    ToastMessage::secret = nullptr;
    Frame();
    Frame();
    EXPECT_THAT(shown(), ElementsAre("it worked", "and something else", ""));
}

TEST_F(PopupPanelTest, LinesRunSideBySideAndEndByThemselves) {
    auto lines = [&] { return host.Owner().GetAllBelow<LineText>().size(); };
    host.ShowLineText("one", {1, 1, 0, 1});
    host.ShowLineText("two {0} [FF", {1, 1, 0, 1});
    Settle();
    EXPECT_EQ(lines(), 2u);
    Settle(2);
    EXPECT_EQ(lines(), 0u);

    host.Show(Type::OkCancel, "a question", "");
    Settle();
    host.ShowLineText("above the one that refused", {1, 1, 0, 1});
    Settle();
    EXPECT_EQ(lines(), 1u);
    host.ShowGetMoney("what lies above that", "", ITEM_TYPE::GOLD, 5);
    Settle();
    EXPECT_EQ(lines(), 0u);
}

TEST_F(PopupPanelTest, LinesAndToastsHideNoTextWhereThereIsRoomBesideIt) {
    const Object& page = Show(R"(<Label name="middle" y="52" text="Dear summoner, thank you"/>
        <Label name="edge" x="480" text="and good night"/>)");
    host.ShowLineText("it is in the mailbox", {1, 1, 0, 1});
    host.ShowToastMessage("done", {});
    Settle(0.6);
    const Object& lines = *host.Owner().Find("Lines");
    const Label* said[] = {lines.GetBelow<LineText>()->Owner().GetBelow<Label>(),
                           lines.GetBelow<ToastMessage>()->Owner().GetBelow<Label>()};
    for (const Label* text : said)
        for (const char* read : {"middle", "edge"})
            EXPECT_TRUE(WidgetBounds(text->Owner(), &page)
                            .Within(WidgetBounds(Get<Label>(read).Owner(), &page))
                            .IsEmpty())
                << text->Text() << " lies on " << read;
}

TEST_F(PopupPanelTest, AToastStaysInItsPlaceOverWhatAWindowHides) {
    const Object& town = Show(R"(<Label name="hidden" x="530" y="20" text="the arena"/>)");
    Show(R"(<Panel depth="1"><TextureView width="1680" height="720"><add.Cover/></TextureView></Panel>)");
    host.ShowToastMessage("done", {});
    Settle(0.6);
    const Label& said = *host.Owner().Find("Lines")->GetBelow<ToastMessage>()->Owner().GetBelow<Label>();
    EXPECT_FALSE(
        WidgetBounds(said.Owner(), &town).Within(WidgetBounds(*town.Find("hidden"), &town)).IsEmpty());
}

TEST_F(PopupPanelTest, ANoticeStepsAsideForWhatComesBelowIt) {
    for (const bool isToast : {false, true}) {
        isToast ? host.ShowToastMessage("done", {}) : host.ShowLineText("it is in the mailbox", {1, 1, 0, 1});
        Settle(0.4);
        const Object& lines = *host.Owner().Find("Lines");
        const Label& said = *(isToast ? lines.GetBelow<ToastMessage>()->Owner().GetBelow<Label>()
                                      : lines.GetBelow<LineText>()->Owner().GetBelow<Label>());
        const Vec2 there = WidgetBounds(said.Owner(), &host.Owner()).Centre();
        Object& page = Show(R"(<Label name="friend" text="Moonlit Raccoon"/>)");
        page.Find("friend")->SetPosition({there, 0});
        Settle(0.6);
        EXPECT_TRUE(
            WidgetBounds(said.Owner(), &page).Within(WidgetBounds(*page.Find("friend"), &page)).IsEmpty())
            << said.Text();
        page.SetActive(false);
        Settle(3);
    }
}

TEST_F(PopupPanelTest, WhereLinesHaveAStripToastsTakeTurnsWithThem) {
    Show(R"(<Widget name="Strip" width="300" height="94"><add.LinePlace/></Widget>)");
    auto lines = [&] {
        std::vector<std::string> texts;
        for (LineText* line : host.Owner().GetAllBelow<LineText>())
            texts.push_back(line->Owner().GetBelow<Label>()->Text());
        return texts;
    };
    host.ShowToastMessage("a young one is here, and it wants to be caught", {});
    host.ShowToastMessage("another one", {});
    Settle();
    EXPECT_THAT(lines(), ElementsAre("a young one is here, and it wants to be caught"));
    EXPECT_LE(host.Owner().GetBelow<LineText>()->Owner().GetBelow<Label>()->Width(), 240);
    host.ShowLineText("not enough mana", {});
    Settle(0.5);
    EXPECT_THAT(lines(), ElementsAre("not enough mana")) << "whoever touches something is answered at once";
    Settle(2.5);
    EXPECT_THAT(lines(), ElementsAre("another one"));
}

TEST_F(PopupPanelTest, WhoeverIsShortOfMoneyIsSentToItsShop) {
    DataStringConverter::BuyGoldOK();
    EXPECT_EQ(LobbySceneSignals::comeFor.Take(), "Money") << "from a path by way of the town";
    WindowDouble::Make("CashShopMain");
    GlobalData& global = *GlobalData::Instance();
    global.gold = 1000;
    struct Case {
        ITEM_TYPE money;
        int price;
        bool canPay;
        std::vector<std::string> popup;
        std::vector<std::string> told;
    };
    const std::vector<std::string> offer = {"PopupOkCancel: 재화 부족"}, refusal = {"PopupOk: 재화 부족"};
    const Case cases[] = {
        {ITEM_TYPE::GOLD, 1000, true, {}, {}},
        {ITEM_TYPE::GOLD, 1001, false, offer, {"CashShopMain"}},
        {ITEM_TYPE::CRISTAL, 1, false, offer, {"CashShopMain"}},
        {ITEM_TYPE::ARENA_POINT, 1, false, refusal, {}},
        {ITEM_TYPE::SOCIAL_POINT, 1, false, {}, {}},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(DataStringConverter::MoneyCheckPopup(each.money, each.price), each.canPay);
        Settle();
        EXPECT_EQ(Open(), each.popup) << each.price;
        if (!each.popup.empty()) PressButton(each.popup == offer ? "PopupOkCancel" : "PopupOk", "Ok");
        Settle();
        EXPECT_EQ(Taken(), each.told);
    }
}

TEST_F(PopupPanelTest, APriceIsRedWhenItCannotBePaidAndFreeOnceItsTimeHasCome) {
    Object& screen = Show(R"(<Use layout="PricePopup"/>)");
    auto& popup = *screen.GetBelow<MoneyOkCanclePopup>(true);
    auto price = [&] {
        return screen.Find("PricePopup/Window/Foot/Cost/Plate/Price")->GetBelow<Label>()->Text();
    };
    GlobalData& global = *GlobalData::Instance();
    global.Cristal = 10;
    popup.Open("refresh", "", "ok", ITEM_TYPE::CRISTAL, 11, {});
    EXPECT_EQ(price(), "[E75D5D]11▼[-]");
    popup.SetRemainTimer(global.GetServerTime() + TimeSpan(26 * 3600));
    EXPECT_EQ(screen.GetBelow<Countdown>()->Owner().Get<Label>()->Text(), "02 : 00 : 00");
    EXPECT_EQ(price(), "[E75D5D]11▼[-]");
    popup.SetRemainTimer(global.GetServerTime());
    EXPECT_EQ(price(), "무료");
    popup.Open("refresh", "", "ok", ITEM_TYPE::CRISTAL, 10, {});
    Settle(1);
    EXPECT_EQ(price(), "[FFFFFF]10[-]") << "an earlier countdown must not make it free";
}
