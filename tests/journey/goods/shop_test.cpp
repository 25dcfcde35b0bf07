/*
 * Plays through purchases in the shops, from the touch on a tile to the money and goods that
 * change hands. The fixture enters the shop of the town before a test begins; the tests then open
 * an offer, buy it in the sheet beside the tiles and compare the client's numbers with those from
 * before. The sandbox's account can be changed behind the client's back, and its answers refused
 * or held, to see what the shop does when both disagree. Counting requests shows that doubled taps
 * and clocks that have run down ask no more often than they should.
 */
#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "signals/craft.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"
#include "ui/shop/cash_shop_buy_popup.h"
#include "ui/shop/purchase_flow.h"

namespace {

using Data::GlobalData;
using Data::SHOP_GROUP;
using Data::UserData;
using testing::HasSubstr;

// A player with 3,780 crystals in the shop of the town, who taps everything twice.
class ShopJourney : public JourneyTest {
protected:
    ShopJourney() {
        StartAs("veteran");
        EnterShop();
    }
    // Doubled taps are switched on again at each entry, so a test that needs single ones has to
    // switch them off after this. The constructor comes through here too, which is why a test
    // starts with the shop open.
    void EnterShop() {
        client->isQuick = true;
        Doors::Enter("CashShopMain");
        client->See("Offers/0");
        Agree();
    }
    void ComeBackAfter(int days) {
        // The clock moves before the new start, so that the client begins on the later day. The
        // days are widened first to multiply in 64 bits.
        sandbox.Game().MoveClock(int64_t{days} * 86400);
        Start("veteran");
        Return();
        Agree();
        EnterShop();
    }

    void OpenTab(const std::string& tab) {
        Touch(tab);
        Agree();
    }
    // The offer's tile, by its place on show.
    void TouchOffer(SHOP_GROUP group, int index) {
        // Tiles are named by their place in the list, which is why the place is worked out anew at
        // each touch. An offer that is not in the list ends this helper alone: ASSERT_NE returns
        // from here and the test goes on.
        const auto offers = ShopRules::OffersOf(group);
        const auto offer = std::ranges::find(offers, index, &ShopItemInfo::ShopIndex);
        ASSERT_NE(offer, offers.end()) << index;
        Touch("Offers/" + std::to_string(offer - offers.begin()));
    }
    void Buy() {
        // An offer must be open already. Tests that want to read what the shop says to the button
        // touch it themselves.
        Touch("BuySheet/Buy");
        Agree();
    }
    static int Crystals() { return GlobalData::Instance()->Cristal; }
    // The offer that is open beside the tiles; 0: none.
    static int Open() {
        for (const auto* popup : World::Current().FindAll<CashShopUI::CashShopBuyPopup>())
            if (popup->Owner().IsShown() && popup->IsOpen()) return popup->Offer().ShopIndex;
        return 0;
    }
};

constexpr int SELLS_TICKETS = 100800001, SELLS_STONES = 100800003, SELLS_SCROLLS = 100800004,
              FOR_CASH = 100700001, SELLS_GOLD = 100700005, SELLS_SNACKS = 101000018,
              SELLS_PICNICS = 101000003;
constexpr int SOLD_STONE = 20610026, SCROLL = 20610010, SNACK_PASS = 20610029;

}  // namespace

TEST_F(ShopJourney, OneAndManyAndTheLastOneAreBoughtAndPaid) {
    const int crystals = Crystals(), stones = Owned(SOLD_STONE), scrolls = Owned(SCROLL);
    EXPECT_EQ(Open(), SELLS_TICKETS) << "before anything has been touched";
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), 0);
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_STONES);
    Buy();
    // The button was tapped twice, yet one price is paid and one lot of 20 stones arrives.
    EXPECT_EQ(Crystals(), crystals - 50);
    EXPECT_EQ(Owned(SOLD_STONE), stones + 20);
    Answer("ItemGet");
    EXPECT_EQ(Open(), SELLS_STONES) << "there may be more to buy";

    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_SCROLLS);
    Touch("BuySheet/Max");
    Buy();
    Answer("ItemGet");
    EXPECT_EQ(Owned(SCROLL), scrolls + 3) << "no more than there are";
    EXPECT_EQ(Crystals(), crystals - 50 - 900);
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_SCROLLS);
    EXPECT_THAT(Answer(), HasSubstr("전부 판매되어"));

    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_STONES);
    Touch("BuySheet/Max");
    Buy();
    Answer("ItemGet");
    // With 3,780 crystals, 50 and 900 are gone and 2,830 are left: enough for 56 lots, with 30
    // over. As 950 is a multiple of 50, the rest is the same as that of 3,780 itself.
    EXPECT_EQ(Crystals(), crystals % 50);
    EXPECT_EQ(Owned(SOLD_STONE), stones + 20 + 20 * ((crystals - 950) / 50));

    // Too poor: asked whether to get more, which leads to the page of currencies.
    const size_t bought = CountOf(HttpProtocol::P_SHOP_ITEM_BUY);
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_STONES);
    Touch("BuySheet/Buy");
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("크리스탈이 부족"));
    Agree();
    // No tab is opened here: the touch finds its tile because agreeing has led to the page of
    // currencies.
    TouchOffer(SHOP_GROUP::MONEY_SHOP, FOR_CASH);
    Touch("BuySheet/Buy");
    EXPECT_THAT(Answer(), HasSubstr("여기에서 구매할 수 없어요"));
    // Neither being too poor nor the offer for cash has sent a request to buy.
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), bought);

    // Left in the middle of a purchase, the shop begins anew.
    TouchOffer(SHOP_GROUP::MONEY_SHOP, FOR_CASH);
    client->See("BuySheet");
    Touch("TopBack");
    EnterShop();
    EXPECT_EQ(Open(), SELLS_TICKETS);
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_STONES);
    Touch("BuySheet/Cancel");
    EXPECT_EQ(Open(), 0);
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), bought);
}

TEST_F(ShopJourney, WhatWasSoldOutIsThereForWhoeverStaysUntilItsLimitBeginsAnew) {
    constexpr auto SHOP = SHOP_GROUP::SPECIAL_SHOP;
    TouchOffer(SHOP, SELLS_SCROLLS);
    Touch("BuySheet/Max");
    Buy();
    Answer("ItemGet");
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.shops[static_cast<int>(SHOP)].changes = 0; });
    ShopData& shop = **UserData::Instance()._ShopList.Get(SHOP);
    std::vector<ShopItem> offers;
    // The new offers carry nothing but their index, so the client's list forgets what it knew of
    // them. They are gathered first because SetShopData works on the very shop they are read from.
    for (const auto& [index, offer] : shop.ShopItemList) offers.push_back({.m_nidx = index});
    ShopConfigInfo settings;
    settings.m_nshopgroup = static_cast<int>(SHOP);
    shop.SetShopData(settings, offers, 0);
    // The first touch meets the emptied list and need not open anything; it is the second one,
    // after the answers, that has to.
    TouchOffer(SHOP, SELLS_SCROLLS);
    Agree();
    TouchOffer(SHOP, SELLS_SCROLLS);
    client->Until("scrolls again", [] { return Open() == SELLS_SCROLLS; });
}

TEST_F(ShopJourney, ATouchBuysNothingThatHasOnlyJustComeBelowTheFinger) {
    // One tap at a time, or the second tap of a pair would blur which touch is being tested.
    client->isQuick = false;
    HoldAnswers();
    Touch("LIMITED");
    client->Pass(1);  // that touch is long over
    EXPECT_FALSE(client->Sees("BuySheet/Buy"));
    ReleaseAnswers();
    client->See("BuySheet/Buy");
    // Taps the bare place on the screen as soon as the button is there. The position is in units
    // of the interface and has to be divided to give pixels.
    client->Tap(Player::PlaceOf(*World::Current().FindObject("Buy")) / Screen::UNITS_PER_PIXEL);
    Agree();
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), 0);
    // The same button works a little later, so the tap before was ignored and the button is not
    // simply dead.
    Buy();
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), 1);
}

TEST_F(ShopJourney, WhoComesForSomethingFindsItOpen) {
    constexpr int SELLS_BOXES = 100900001, BOX = 10610002;
    Touch("TopBack");
    // The wish names an item, not an offer, and is raised while the shop is closed; on entering,
    // the shop has to find the offer that sells it. The wish holds for one visit.
    CashShopMainSignals::wantedItem.Raise(BOX);
    EnterShop();
    EXPECT_EQ(Open(), SELLS_BOXES);
    Touch("TopBack");
    EnterShop();
    EXPECT_EQ(Open(), SELLS_TICKETS) << "the next time as always";
}

TEST_F(ShopJourney, GoldIsSeenToArriveWithWhatComesOnTop) {
    // More than a 32-bit int can hold (2,147,483,647), so the gain is right only if it is reckoned
    // in 64 bits. The popup is to name what was gained, not the new balance.
    constexpr int64_t PLENTY = 3'000'000'000;
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.user.gold = PLENTY; });
    GlobalData::Instance()->gold = PLENTY;
    OpenTab("MONEY");
    TouchOffer(SHOP_GROUP::MONEY_SHOP, SELLS_GOLD);
    Buy();
    EXPECT_THAT(Answer("PopupMoneyGetOk"), HasSubstr("110,000"));
}

TEST_F(ShopJourney, WhatIsGoneMeanwhileIsRefusedAndShownAsSoldOut) {
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_SCROLLS);
    // The sheet is open already when the account is told that all three are bought, so the client
    // still offers them and the refusal has to come from the server.
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        account.shops[static_cast<int>(SHOP_GROUP::SPECIAL_SHOP)].bought[SELLS_SCROLLS] = 3;
    });
    const int crystals = Crystals();
    Buy();
    EXPECT_THAT(Answer(), HasSubstr("[-1001]"));
    Agree();
    EXPECT_EQ(Crystals(), crystals);
    TouchOffer(SHOP_GROUP::SPECIAL_SHOP, SELLS_SCROLLS);
    EXPECT_THAT(Answer(), HasSubstr("전부 판매되어"));

    // A list that does not come leaves the shop usable.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SHOP_ITEM_LIST);
    OpenTab("STONE");
    Answer();
    EXPECT_FALSE(client->Sees("Offers/0"));
    EXPECT_TRUE(client->Sees("State/EmptyWindow"));
    // Just over a minute, the time a refused list has to wait: the last test here finds no new
    // question after 30 seconds, but one after 61.
    client->Pass(61);
    OpenTab("STONE");
    EXPECT_TRUE(client->Sees("Offers/0")) << "asked for once more";

    // Nobody says that there is nothing before the answer has come.
    Touch("LIMITED");
    // Raised with no Agree since the touch, so the window is told to refresh while its list may
    // still be on the way.
    CashShopMainSignals::RefreshCashShop.Raise();
    client->Frame();
    EXPECT_FALSE(client->Sees("State/EmptyWindow"));
    Agree();
    EXPECT_TRUE(client->Sees("Offers/0"));
}

TEST_F(ShopJourney, PassesBringSomethingEveryDayAndPacksAtOnce) {
    static constexpr int FROM_THE_SHOP = 3;
    auto mails = [this] {
        return std::ranges::count(sandbox.Game().Account(PacketGlobal::uuid).mails, FROM_THE_SHOP,
                                  &MailInfo::mail_type);
    };
    OpenTab("PACKAGE");
    const int left = Owned(SNACK_PASS);
    // The pass is used up over two returns, of one day and of left - 1 days, and the second needs
    // at least one day. With 5 left, 4 remain after the first and none after the second, though
    // nobody played in between: days count, not visits.
    ASSERT_GT(left, 1);
    TouchOffer(SHOP_GROUP::PACKAGE_SHOP, SELLS_SNACKS);
    EXPECT_THAT(Answer("MonthlyItem", "PassOk"), HasSubstr(std::to_string(left) + "번"));

    const auto before = mails();
    TouchOffer(SHOP_GROUP::PACKAGE_SHOP, SELLS_PICNICS);
    Buy();
    EXPECT_THAT(Answer(), HasSubstr("메일함"));

    ComeBackAfter(1);
    EXPECT_EQ(Owned(SNACK_PASS), left - 1);
    EXPECT_EQ(mails(), before + 3) << "the package, and a day of both passes";
    ComeBackAfter(left - 1);
    EXPECT_EQ(Owned(SNACK_PASS), 0);
    OpenTab("PACKAGE");
    TouchOffer(SHOP_GROUP::PACKAGE_SHOP, SELLS_SNACKS);
    WaitFor("BuySheet", "마지막 날 크리스탈 30개");
    Buy();
    Answer();
    Agree();
    EXPECT_EQ(Owned(SNACK_PASS), 28) << "one that has run out can be had again";
}

TEST_F(ShopJourney, TheBlackMarketTakesThingsForThings) {
    constexpr int COIN = 20610101, MIRROR = 20610012;
    OpenTab("BLACK");
    auto make = [&] {
        Touch("RecipeSheet/Make");
        Touch("Materials/0");
        Touch("ItemUse/Max");
        Touch("ItemCountOk");
        // Two materials are needed, and after a refusal both have to be put in again from the
        // start, which is why the whole way is a function.
        Touch("CookMake");  // not enough yet: nothing happens
        Touch("CookMaterial2");
        Touch("Materials/0");
        Touch("ItemUse/Max");
        Touch("ItemCountOk");
        Touch("CookMake");
        Agree();
    };
    const int coins = Owned(COIN), mirrors = Owned(MIRROR), scrolls = Owned(SCROLL);
    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_ITEM_COMBINE_BLACK_SHOP);
    make();
    EXPECT_THAT(Answer(), HasSubstr("[-2004]"));
    EXPECT_EQ(Owned(COIN), coins);
    make();
    EXPECT_THAT(Answer("CraftResult", "CraftOk"), HasSubstr("제작 하였습니다"));
    // Max has put in what the recipe takes, not all that is owned: three coins and one mirror for
    // one scroll.
    EXPECT_EQ(Owned(COIN), coins - 3);
    EXPECT_EQ(Owned(MIRROR), mirrors - 1);
    EXPECT_EQ(Owned(SCROLL), scrolls + 1);
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_COMBINE_BLACK_SHOP), 2);
}

// Shops whose windows have a clock differ in what they do when it has run down.
TEST_F(ShopJourney, NewOffersAreAskedForWhereTheShopChangesByItself) {
    auto& flow = *World::Current().Find<PurchaseFlow>();
    struct Case {
        SHOP_GROUP shop;
        bool asksAgain;
    };
    for (const Case& each : {Case{SHOP_GROUP::SMITH, true}, Case{SHOP_GROUP::FINISHED, false},
                             Case{SHOP_GROUP::RANDOM, true}, Case{SHOP_GROUP::SPECIAL, false}}) {
        SCOPED_TRACE(EnumName(each.shop));
        flow.Show(each.shop);
        Agree();
        // A reference into UserData, so that the size read at the end is that of the shop the
        // answer has filled again.
        ShopData& shop = **UserData::Instance()._ShopList.Get(each.shop);
        const auto offers = shop.ShopItemList.size();
        const size_t asked = CountOf(HttpProtocol::P_SHOP_ITEM_LIST);
        shop.SetShopData({}, {}, 0);
        flow.Refresh();
        client->Pass(3.5);
        Agree();
        // The flag counts as 1 or 0. In 3.5 seconds a shop that asked every second would have gone
        // beyond one request.
        EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_LIST), asked + each.asksAgain)
            << "once, not every second";
        EXPECT_EQ(shop.ShopItemList.size(), each.asksAgain ? offers : 0);
    }

    // A refusal is told once; the next question has time.
    flow.Show(SHOP_GROUP::SMITH);
    Agree();
    UserData::Instance()._ShopList.Get(SHOP_GROUP::SMITH)->get()->SetShopData({}, {}, 0);
    const size_t asked = CountOf(HttpProtocol::P_SHOP_ITEM_LIST);
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SHOP_ITEM_LIST);
    flow.Refresh();
    Answer();
    client->Pass(30);
    // The one request so far is the refused one. Another 31 seconds make 61 in all, and then the
    // second goes out.
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_LIST), asked + 1);
    client->Pass(31);
    Agree();
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_LIST), asked + 2);
}
