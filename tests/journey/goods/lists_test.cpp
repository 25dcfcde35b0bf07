/*
 * Checks that a window lying under another one keeps up with what happens above it. The tests open
 * a window, change something over it through the mailbox, the bag or a popup, and then look at the
 * first window again. New items go into the sandbox's account and are fetched by touch as a player
 * would, after which their keys are read from UserData.
 */
#include "data/model/user_data.h"
#include "engine/toolkit/touch/touch.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"

using Data::UserData;

namespace {

// Lists of things in windows, and what happens to these things in another window over them.
class ListsBelow : public JourneyTest {
protected:
    ListsBelow() { StartAs("veteran"); }

    void Enter(const std::string& entry) {
        Touch("MenuButton");
        Touch(entry);
    }
    static const ItemListView& List(const char* object) {
        return *World::Current().FindObject(object)->GetBelow<ItemListView>();
    }
    // Answers the key of an item.
    int64_t TakeByMail(int piece, int count = 1) {
        // The last mail found in the account is kept in mail_ as a pattern, so that later calls
        // still have one to send when the mailbox is empty.
        sandbox.Game().Change(PacketGlobal::uuid, [&](GameAccount& account) {
            if (!account.mails.empty()) mail_ = account.mails.back();
            account.mails = {mail_};
            account.mails.front().itemList = {{.sidx = piece, .cnt = count}};
        });
        Enter("Mail");
        Agree();
        Touch("TakeAll");
        Touch("MailGetOk");
        Agree();
        Touch("MailboxPopupMain/Close");
        client->Frame();
        // The highest key among the items of this kind is taken for the newest; 0 comes back if
        // there is none.
        int64_t newest = 0;
        for (const auto& [key, item] : UserData::Instance()._AllItemList)
            if (item->sidx == piece) newest = std::max(newest, key);
        return newest;
    }
    // The tab must be the one that holds the key, since the portrait found there is used at once.
    void LockInBag(const char* tab, int64_t key) {
        Enter("Bag");
        Touch(std::string("BagMain/Tabs/") + tab);
        client->Frame();
        List("BagMain").GetItemPortraitInfo(key)->ShowTooltip();
        Touch("Unlocked");
        Agree();
        Touch("BagMain/Close");
        client->Frame();
    }

private:
    MailInfo mail_;
};

constexpr int PET_GEAR = 32104001, SWORD = 30101001, SOUL_PIECES = 20202013, FESTIVE_TICKET = 20610082;

}  // namespace

TEST_F(ListsBelow, ShowWhatHasComeByMail) {
    Enter("Pets");
    Touch("Equip");
    // The list left of the dot is looked up before the argument runs, so the view that was there
    // before the mail is the one asked for the new key.
    EXPECT_TRUE(List("Equipment").GetItemPortraitInfo(TakeByMail(PET_GEAR)));

    Enter("Alchemy");
    client->See("AlchemyCompose");
    const int64_t charm = TakeByMail(PET_GEAR);
    EXPECT_TRUE(List("AlchemyCompose").GetItemPortraitInfo(charm));
    Touch("TopBack");
    client->See("EquipPage");
    client->Frame();
    EXPECT_TRUE(List("Equipment").GetItemPortraitInfo(charm)) << "this window was left meanwhile";
    Touch("TopBack");

    Doors::Enter("SmithMain");
    Touch("SmithForce");
    EXPECT_TRUE(List("SmithForceMain").GetItemPortraitInfo(TakeByMail(SWORD)));
    Touch("TopBack");
    Touch("TopBack");

    Touch("TownTraining");
    Touch("SkillTraining");
    client->See("Train");
    const int pieces = UserData::Instance().CountUsingIdx(SOUL_PIECES);
    SeeLine(std::to_string(pieces) + "[-] / ");
    TakeByMail(SOUL_PIECES);
    SeeLine(std::to_string(pieces + 1) + "[-] / ");
}

// Whichever way money and tickets come while a shop is open.
TEST_F(ListsBelow, ShowWhatThePlayerCanPayNow) {
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        account.user.cristal1 = account.user.cristal2 = 0;
        account.user.contribute_point = 0;
    });
    // The client's own numbers are set as well, because the change above is made to the account.
    Data::GlobalData::Instance()->Cristal = 0;
    Data::GlobalData::Instance()->contributePoint = 0;
    // The bare price is looked for first, or an offer missing from the page would pass for a
    // payable one. For 50 that is "]50", and dear means "[E75D5D]50▼[-]".
    const auto isDear = [](const char* price) {
        const std::string text = TextOf("Offers");
        EXPECT_NE(text.find(std::string("]") + price), text.npos) << "it is for sale";
        return text.find(std::string("[E75D5D]") + price + "▼[-]") != text.npos;
    };

    Doors::Enter("CashShopMain");
    client->See("Offers/0");
    EXPECT_TRUE(isDear("50"));
    TakeByMail(static_cast<int>(Data::ITEM_TYPE::CRISTAL), 5000);
    EXPECT_FALSE(isDear("50"));
    Touch("TopBack");

    Doors::Enter("GuildShopMain");
    client->See("Offers/0");
    EXPECT_TRUE(isDear("400"));
    Touch("MorePoints");
    Touch("PayGold");
    Agree();
    Touch("DonatePointBuy/Close");
    EXPECT_FALSE(isDear("400"));
    Touch("TopBack");

    Doors::Enter("FestiveFood");
    client->See("TicketCount");
    const int tickets = UserData::Instance().CountUsingIdx(FESTIVE_TICKET);
    TakeByMail(FESTIVE_TICKET, 7);
    EXPECT_EQ(TextOf("TicketCount"), std::to_string(tickets + 7) + "|");
}

TEST_F(ListsBelow, KeepNothingPickedThatIsLockedNow) {
    Enter("Summoner");
    Touch("WEAPON");
    Touch("SellItems");
    // A reference, not a copy: the iterator found in it is used again after the bag has been
    // opened and closed, so the entry has to stay in the view's own list.
    const auto& swords = List("EquipmentPage").GetItemList();
    const auto free = std::ranges::find_if(swords, [](const auto& each) {
        return !each.second->ItemData->IsEquip() && !each.second->ItemData->isLock;
    });
    Object& cell = free->second->Owner();
    TouchArea::On(cell).click(cell);
    EXPECT_EQ(List("EquipmentPage").PickedItems().size(), 1u);
    LockInBag("WEAPON", free->first);
    EXPECT_TRUE(List("EquipmentPage").PickedItems().empty());
    EXPECT_FALSE(free->second->isSellChecked);
    Touch("TopBack");

    Enter("Alchemy");
    client->See("AlchemyCompose");
    const ItemPortrait& piece = *List("AlchemyCompose").First();
    Touch("AlchemyList/" + piece.Owner().Name());
    Touch("AlchemyCompose/ItemAct");
    auto isEmpty = [] {
        // The portrait is found even while it is hidden; an empty slot is one whose portrait is
        // switched off.
        return !World::Current().FindObject("Slot0")->GetBelow<ItemPortrait>(true)->Owner().ActiveSelf();
    };
    EXPECT_FALSE(isEmpty());
    LockInBag("PETEQUIP", piece.ItemData->UIdx());
    EXPECT_TRUE(isEmpty());
}
