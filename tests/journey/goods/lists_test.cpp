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
    // Answers its key.
    int64_t TakeByMail(int piece) {
        sandbox.Game().Change(PacketGlobal::uuid, [&](GameAccount& account) {
            if (!account.mails.empty()) mail_ = account.mails.back();
            account.mails = {mail_};
            account.mails.front().itemList = {{.sidx = piece, .cnt = 1}};
        });
        Enter("Mail");
        Agree();
        Touch("TakeAll");
        Touch("MailGetOk");
        Agree();
        Touch("MailboxPopupMain/Close");
        client->Frame();
        int64_t newest = 0;
        for (const auto& [key, item] : UserData::Instance()._AllItemList)
            if (item->sidx == piece) newest = std::max(newest, key);
        return newest;
    }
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

constexpr int PET_GEAR = 32104001, SWORD = 30101001, SOUL_PIECES = 20202013;

}  // namespace

TEST_F(ListsBelow, ShowWhatHasComeByMail) {
    Enter("Pets");
    Touch("Equip");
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
    SeeLine(" / " + std::to_string(pieces));
    TakeByMail(SOUL_PIECES);
    SeeLine(" / " + std::to_string(pieces + 1));
}

TEST_F(ListsBelow, KeepNothingPickedThatIsLockedNow) {
    Enter("Summoner");
    Touch("WEAPON");
    Touch("SellItems");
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
        return !World::Current().FindObject("Slot0")->GetBelow<ItemPortrait>(true)->Owner().ActiveSelf();
    };
    EXPECT_FALSE(isEmpty());
    LockInBag("PETEQUIP", piece.ItemData->UIdx());
    EXPECT_TRUE(isEmpty());
}
