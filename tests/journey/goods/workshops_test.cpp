/*
 * Follows a player through the kitchen and the smithy: cooking, buying dishes that work for a
 * while, forging pieces, and buying pieces and slots. Most steps are done by touch, and the
 * results are read from the client's UserData and GlobalData or from the sandbox's account.
 * Several tests have the server refuse a request first and then repeat the same steps, to see that
 * a refusal costs nothing and leaves the window usable. Changes made straight to the account reach
 * the client when the game is started anew, so ComeBack follows them.
 */
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "screens/craft/smith/smith_force_main.h"
#include "tests/support/journey/journey.h"
#include "ui/items/item_portrait.h"
#include "ui/menu/doors.h"

namespace {

using Data::GlobalData;
using Data::SHOP_GROUP;
using Data::UserData;
using testing::HasSubstr;

// A player with something of everything, in the kitchen and at the smithy, who taps everything twice.
class WorkshopJourney : public JourneyTest {
protected:
    WorkshopJourney() { StartAs("veteran"); }

    void Enter(const std::string& door) {
        client->isQuick = true;
        Doors::Enter(door);
        Agree();
    }
    // The game is started anew after something was changed on the servers.
    void ComeBack() {
        Start("veteran");
        Return();
        Agree();
    }
    void TouchAndAgree(const std::string& object) {
        Touch(object);
        Agree();
    }
    void PutAllIn() {
        // Takes the first material on the list for the place that is chosen, so a recipe with two
        // places needs the second one touched before the next call.
        Touch("Materials/0");
        Touch("ItemUse/Max");
        Touch("ItemCountOk");
    }
    void SetOwned(int item, int count) {
        sandbox.Game().Change(PacketGlobal::uuid, [=](GameAccount& account) {
            // Changes stacks that exist already; an item without a stack stays unowned. The client
            // goes on with its old count until ComeBack.
            for (StackItem& stack : account.bag.stack)
                if (stack.sidx == item) stack.cnt = count;
        });
    }
    static int64_t Gold() { return GlobalData::Instance()->gold; }
};

constexpr int MEAT = 40110001, DUMPLING = 10110001, BREAD = 10110003, TICKET = 20610082, STONE = 20610026;
constexpr int TEA = 10170001;

}  // namespace

TEST_F(WorkshopJourney, DishesAreMadeOfWhatIsChosen) {
    Enter("CookLabMain");
    const int dumplings = Owned(DUMPLING), meat = Owned(MEAT), bread = Owned(BREAD);
    auto cookTwo = [&] {
        Touch("Recipes/0");
        Touch("Cook");
        // A doubled tap on Plus would count twice, and two dishes are wanted, not three.
        client->isQuick = false;
        Touch("CookMaterial/Plus");
        client->isQuick = true;
        Touch("CookMake");
        SeeLine("재료가 부족합니다.");
        Touch("Materials/0");
        // Confirming without a number has to keep the sheet open, which is looked at a second
        // later.
        Touch("ItemCountOk");
        SeeLine("몇 개 넣을지 정해 주세요.");
        client->Pass(1);
        ASSERT_TRUE(client->Sees("ItemUse"));
        Touch("ItemUse/Cancel");
        PutAllIn();
        TouchAndAgree("CookMake");
    };
    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_ITEM_COMBINE_LAB);
    cookTwo();
    EXPECT_THAT(Answer(), HasSubstr("[-2004]"));
    // The refused dish has cost no meat, and cookTwo can be gone through again from the recipe on.
    EXPECT_EQ(Owned(MEAT), meat);
    cookTwo();
    EXPECT_THAT(Answer("CraftResult", "CraftOk"), HasSubstr("제작 하였습니다"));
    // Two dishes at two pieces of meat each.
    EXPECT_EQ(Owned(MEAT), meat - 4);
    EXPECT_EQ(Owned(DUMPLING), dumplings + 2);

    // The places may be filled in any order.
    Touch("Recipes/2");
    Touch("Cook");
    auto place = [](const char* material) { return World::Current().FindObject(material)->Position().x; };
    EXPECT_GT(place("CookMaterial2"), place("CookMaterial1") + 100) << "side by side";
    EXPECT_GT(place("Needed2"), place("Needed1") + 80);
    // The second place is filled before the first; once both are full, a further material is
    // turned away with a line.
    Touch("CookMaterial2");
    PutAllIn();
    Touch("CookMaterial1");
    PutAllIn();
    Touch("Materials/1");
    SeeLine("이 자리는 다 찼어요.");
    TouchAndAgree("CookMake");
    Answer("CraftResult", "CraftOk");
    EXPECT_EQ(Owned(BREAD), bread + 1);
    // One refused request and two that succeeded; the doubled taps have added none.
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_COMBINE_LAB), 3);
}

TEST_F(WorkshopJourney, TheKitchenSellsMaterialsAndDishes) {
    Enter("CookLabMain");
    const int64_t gold = Gold();
    const int meat = Owned(MEAT);
    TouchAndAgree("MATERIAL");
    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_SHOP_ITEM_BUY);
    Touch("Offers/0");
    TouchAndAgree("BuySheet/Buy");
    Answer();
    Touch("Offers/0");
    TouchAndAgree("BuySheet/Buy");
    Answer("ItemGet");
    EXPECT_EQ(Owned(MEAT), meat + 1);
    // The first try was refused, so one price of 40 is paid for one piece of meat.
    EXPECT_EQ(Gold(), gold - 40);

    TouchAndAgree("FINISHED");
    Touch("RefreshOffers");
    TouchAndAgree("PricePopup/Ok");
    // The 40 from before and 1,000 for the new offers.
    EXPECT_EQ(Gold(), gold - 1040);
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_REFRESH_ITEM_LIST), 1);
}

TEST_F(WorkshopJourney, TheKitchensPagesCanBeLookedThrough) {
    Enter("CookLabMain");
    client->isQuick = false;
    for (const char* page : {"MATERIAL", "CRAFT", "FINISHED"}) {
        // Single taps with a second between them and no Agree: going through the pages must not
        // leave the last one without its offers.
        Touch(page);
        client->Pass(1);
    }
    client->See("Offers/0");
}

TEST_F(WorkshopJourney, OneFestiveDishWorksAtATime) {
    // Noon of the next day: no other one begins while the dish works.
    sandbox.Game().MoveClock((36 - ConvertTimestampToDateTime(sandbox.Game().Now()).Hour()) * 3600);
    // The clock has moved by 36 hours less the hour of the day: at nine that is 27 hours, which
    // ends between twelve and one on the next day. The new start brings the client to that day.
    ComeBack();
    // Set by hand, because this test comes in through the mark and not through Enter.
    client->isQuick = true;
    Touch("EventMark");  // what runs leads to where there is more of it
    client->See("Offers/0");
    Agree();
    const int tickets = Owned(TICKET);
    Touch("Offers/0");
    TouchAndAgree("BuySheet/Buy");
    EXPECT_EQ(Owned(TICKET), tickets - 1);
    EXPECT_EQ(GlobalData::Instance()->cookBuffInfo.m_nidx, TEA);
    Touch("Offers/1");
    client->See("BuySheet/Ok");
    EXPECT_FALSE(client->Sees("BuySheet/Buy")) << "while another one works";
    Touch("BuySheet/Ok");

    // When it is over, the others can be had again.
    BuffInfo ending = GlobalData::Instance()->cookBuffInfo;
    ending.nLeftTime = 0;
    GlobalData::Instance()->UpdateCookBuff(ending);
    // The client's copy of the dish has just been ended; two hours more on the server's clock let
    // the account follow.
    sandbox.Game().MoveClock(7200);
    const size_t asked = CountOf(HttpProtocol::P_GET_BUFF_INFO);
    Touch("CRAFT");
    Touch("DAILY");
    client->Pass(3);
    Agree();
    // Leaving the page and coming back within three seconds asks about the dish once.
    EXPECT_EQ(CountOf(HttpProtocol::P_GET_BUFF_INFO), asked + 1);
    Touch("Offers/1");
    client->See("BuySheet/Buy");
}

TEST_F(WorkshopJourney, TheHammerDecidesHowGoodAPieceBecomes) {
    Enter("SmithMain");
    Touch("SmithForce");
    Touch("Pieces/2");
    Touch("Pieces/1");
    const auto& pieces =
        World::Current().Find<SmithForceMain>()->Owner().GetBelow<ItemListView>(true)->GetItemList();
    // Two pieces were touched one after the other, and the later choice has replaced the earlier.
    EXPECT_EQ(std::ranges::count_if(pieces, [](const auto& each) { return each.second->isSelected; }), 1);
    auto level = [] {
        for (const auto& [key, item] : UserData::Instance()._AllItemList)
            if (item->sidx == 30105001) return dynamic_cast<const Data::EquipItemData&>(*item).enchant;
        return -1;
    };
    auto isListedWith = [](int level) {
        for (const auto* cell : World::Current().FindObject("Pieces")->GetAllBelow<ItemPortrait>())
            if (cell->ItemData && cell->ItemData->sidx == 30105001)
                return std::ranges::count(cell->Owner().GetAllBelow<Label>(), "+" + std::to_string(level),
                                          &Label::Text) == 1;
        return false;
    };
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_ITEM_ENCHANT);
    const int64_t gold = Gold();
    TouchAndAgree("Enchant");
    Answer();
    EXPECT_EQ(Gold(), gold);

    struct Case {
        int roll;  // of 100
        const char* sign;
        int level;
    };
    // The levels carry over from row to row: success takes the piece from 11 to 12, and both kinds
    // of failure leave it at 12. The stones are spent whatever the roll.
    for (const Case& each : {Case{1, "GreatSuccess", 11}, Case{50, "Success", 12}, Case{90, "Failure", 12},
                             Case{100, "GreatFailure", 12}}) {
        SCOPED_TRACE(each.sign);
        sandbox.Game().PlanRoll(each.roll);
        const int stones = Owned(STONE);
        TouchAndAgree("Enchant");
        client->See(each.sign);
        EXPECT_EQ(level(), each.level);
        EXPECT_TRUE(isListedWith(each.level));
        EXPECT_LT(Owned(STONE), stones);
    }
    // The refused request and the four planned rolls.
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_ENCHANT), 5);

    // Who leaves while the hammer strikes can go on elsewhere.
    Touch("Enchant");
    client->See("Striking");
    auto& anvil = *World::Current().Find<SmithForceMain>();
    // Closed and opened by hand in the middle of a strike, so the picture of it must not outlast
    // the visit.
    anvil.Close();
    anvil.Open(false);
    Touch("ARMOR");
    EXPECT_FALSE(client->Sees("Striking"));

    // What comes out while nobody looks is shown on the next visit.
    anvil.Close();
    // Raised while the window is closed, so the result has to be kept until it opens.
    SmithForceMainSignals::RefreshEnchantInfo.Raise(2);
    client->Pass(0.1);
    anvil.Open(false);
    client->See("Success");

    SetOwned(STONE, 1);
    ComeBack();
    Enter("SmithMain");
    Touch("SmithForce");
    Touch("Pieces/1");
    Touch("Enchant");
    SeeLine("강화석이 부족 합니다.");
    Touch("Stone2");
    TouchAndAgree("Enchant");
    // Five from before, the strike that was left, and this one. The try with a single stone has
    // stopped at the line and sent nothing.
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_ENCHANT), 7) << "the other stones do as well";
}

TEST_F(WorkshopJourney, TheSmithSellsAsManyPiecesAsThereAreSlots) {
    Enter("SmithMain");
    TouchAndAgree("SmithShop");
    const int slots = GlobalData::Instance()->SmithShopSlotCount, crystals = GlobalData::Instance()->Cristal;
    // Places are counted from 0, so the last slot is slots - 1 and the next number must not exist
    // yet.
    EXPECT_TRUE(client->Sees("Offers/" + std::to_string(slots - 1)));
    EXPECT_FALSE(client->Sees("Offers/" + std::to_string(slots)));

    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_USER_BUY_SMITH_SLOT);
    Touch("MoreSlots");
    TouchAndAgree("BuySlot");
    Answer();
    Touch("MoreSlots");
    TouchAndAgree("BuySlot");
    EXPECT_THAT(Answer("SmithShopExpand", "SlotOk"), HasSubstr("완료"));
    EXPECT_EQ(GlobalData::Instance()->SmithShopSlotCount, slots + 1);
    EXPECT_EQ(GlobalData::Instance()->Cristal, crystals - 50);
    EXPECT_TRUE(client->Sees("Offers/" + std::to_string(slots)));

    const size_t pieces = UserData::Instance()._AllItemList.size();
    Touch("Offers/0");
    TouchAndAgree("ItemBuy/Ok");
    Answer("ItemGet");
    EXPECT_EQ(UserData::Instance()._AllItemList.size(), pieces + 1);
    Touch("Offers/0");
    EXPECT_THAT(Answer(), HasSubstr("전부 판매되어"));
    Touch("RefreshOffers");
    Touch("PopupOkCancel/Ok");
    Agree();
    // 50 for the slot and 10 for the new offers.
    EXPECT_EQ(GlobalData::Instance()->Cristal, crystals - 60);

    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.user.blacksmith_shop_slot = 12; });
    ComeBack();
    Enter("SmithMain");
    TouchAndAgree("SmithShop");
    Touch("RefreshOffers");
    // Nothing has been bought since the last refresh, and a line comes in place of the question
    // about the price.
    SeeLine("갱신해도 그대로예요.");
    // With no crystals left, the line still has to speak of the slots: being at the limit is told
    // before being too poor.
    GlobalData::Instance()->Cristal = 0;
    Touch("MoreSlots");
    SeeLine("최대 슬롯까지 확장하였습니다.");
}

TEST_F(WorkshopJourney, NothingIsBoughtThatTheBagHasNoRoomFor) {
    // Starts over in place of the constructor's start; the lines expected below show that with
    // this flag neither bag has room.
    StartAs("veteran", true);
    Enter("SmithMain");
    TouchAndAgree("SmithShop");
    const size_t pieces = Account().bag.equip.size();
    const int64_t gold = Gold();
    Touch("Offers/0");
    Touch("ItemBuy/Ok");
    SeeLine("소환술사 장비 인벤토리 공간이 부족합니다.");
    Agree();
    EXPECT_EQ(Account().bag.equip.size(), pieces);
    EXPECT_EQ(Gold(), gold);

    Enter("ColosseumMain");
    Touch("SHOP");
    TouchAndAgree("LIMITED");
    Touch("ArenaShop/Offers/3");
    Touch("BuySheet/Buy");
    SeeLine("소환수 장비 인벤토리 공간이 부족합니다.");
    // Gear for pets goes into a bag of its own, with its own line. No request to buy has left the
    // client.
    EXPECT_EQ(CountOf(HttpProtocol::P_SHOP_ITEM_BUY), 0);
}
