/*
 * Tests what a player does with single items from a list: wearing, exchanging, opening, combining,
 * learning and taking apart. Open builds a small window around an ItemListView with the manager
 * and popups a test names, Fill loads a tab into it, and Act opens an item's details and touches a
 * button there. Most tests wrap their steps in a lambda, pass it to Refused to see that a failure
 * changes nothing, and then run the same steps for good. Keys are kept by value and items looked
 * up again where the server's answer may have replaced or removed a record.
 */
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/draw/screen.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "screens/roster/items/skill_item_list_mgr.h"
#include "screens/roster/items/skill_slots.h"
#include "tests/support/journey/journey.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/tooltip/detail_place.h"

using Data::UserData;

namespace {

// A list with its manager and all that it asks, as windows have them.
class ListOfThings : public JourneyTest {
protected:
    ListOfThings() { StartAs("veteran"); }

    void Open(const std::string& manager, const std::string& popups, ItemTab tab) {
        // Shared with the loader, which fills the map while the client runs on; the wait below
        // looks into the same map.
        const auto loaded = std::make_shared<AssetMap>();
        AssetBundleManager::Instance()->LoadNeededAsset({{"ui/equipping", "UsePopups", AssetKind::Template}},
                                                        loaded, {}, false);
        client->Until("the popups", [&] { return loaded->contains("UsePopups"); });
        // A window from an earlier Open has to go first, because everything here is found by the
        // name Things.
        if (Object* before = World::Current().FindObject("Things")) before->Destroy();
        // The manager is added to the same object as the ItemListView. Fill depends on that when
        // it asks the list's owner for a ListItemMgrBase.
        const auto window = Template::Read(R"(<ScreenRoot name="Things" depth="4">
            <Use layout="Window" active="true"><add.ItemListView/><add.)" +
                                               manager + R"(/>
                <Use layout="CellList" field="_Cells" cell="ItemPortrait"/><Use layout="DetailPlace"/>
                <Use layout=")" + popups + R"("/>
                <Panel name="Skills" depth="5"><add.SkillSlotView/><Use layout="SkillList"/></Panel>
            </Use></ScreenRoot>)",
                                           "Things");
        Object::Instantiate(*window);
        list = World::Current().FindObject("Things")->GetBelow<ItemListView>();
        Fill(tab);
        client->Pass(0.5);
    }
    // Also to be called after a change to the items, so that the list has a cell for what Act
    // opens next.
    void Fill(ItemTab tab) {
        list->InitListView(tab);
        list->Owner().Get<ListItemMgrBase>()->SetShowTooltip(true, TooltipType::NORMAL, true, true);
    }
    // Opens the details of an item, wherever in the list it is, and touches their button.
    void Act(const Data::ItemDataBase& item, const std::string& button = "ItemAct") {
        list->GetItemPortraitInfo(item.UIdx())->ShowTooltip();
        Touch(button);
    }
    // The servers refuse what these steps lead to; then all is as before.
    void Refused(HttpProtocol command, const std::function<void()>& steps) {
        // Compares everything the client knows before and after, so a step that changes something
        // ahead of the answer and does not undo it is found. The steps must really send the
        // command, or no window with -1001 would appear.
        const std::vector<std::string> before = KnownToClient();
        sandbox.Game().RefuseNext(-1001, 1, command);
        steps();
        EXPECT_THAT(Answer(), testing::HasSubstr("-1001"));
        Agree();
        EXPECT_EQ(KnownToClient(), before);
    }
    template <class Items, class Fits>
    static auto Find(const Items& items, Fits fits) {
        // Returns a copy of the first fitting pointer, so the item outlives its removal from the
        // player's list. If nothing fits it throws, and callers need no check for null.
        for (const auto& [key, item] : items)
            if (fits(*item)) return item;
        throw std::runtime_error("the player has no such thing");
    }

    Ref<ItemListView> list;
    const UserData& user() { return UserData::Instance(); }
};

}  // namespace

TEST_F(ListOfThings, EquipmentIsComparedExchangedAndTakenOffByTheSummoner) {
    Open("EquipItemListMgr", "EquipPopups", ItemTab::WEAPON);
    // A reference to the slot, not to the piece: after the exchange it names the new one. The copy
    // named before keeps the old one for comparison.
    const auto& worn = user()._equipItem[0][0];
    const auto next = Find(user()._SummonerEquipItemList, [&](const auto& each) {
        return each.GetEquipSlot() == worn->GetEquipSlot() && !each.IsEquip();
    });
    const auto before = worn;
    // An empty slot holds an item with key 0 rather than null, as the last check of this test
    // shows. Here something must be worn to begin with.
    ASSERT_GT(before->UIdx(), 0);
    // Before anybody has asked for it.
    for (const auto& [piece, isCompared] : {std::pair{next, true}, {before, false}}) {
        // A free piece is set against the one that is worn; the worn piece has nothing to be
        // compared with.
        list->GetItemPortraitInfo(piece->UIdx())->ShowTooltip();
        EXPECT_EQ(TextOf("ItemDetail").find("착용 중인 장비와 비교") != std::string::npos, isCompared);
    }
    auto exchange = [&] {
        Act(*next);
        Touch("Exchange");
    };
    Refused(HttpProtocol::P_ITEM_EQUIP, exchange);
    exchange();
    Agree();
    EXPECT_EQ(worn, next);
    EXPECT_FALSE(before->IsEquip());
    // The same button that offered the exchange now takes the piece off, because it is worn.
    Act(*next);  // takes it off
    Agree();
    EXPECT_EQ(worn->UIdx(), 0);
}

TEST_F(ListOfThings, OpenDetailsFollowTheShapeOfTheScreen) {
    Open("EquipItemListMgr", "EquipPopups", ItemTab::WEAPON);
    const auto item = Find(user()._SummonerEquipItemList, [](const auto& each) { return each.IsEquip(); });
    list->GetItemPortraitInfo(item->UIdx())->ShowTooltip();
    // Noted first and set again at the end, since the screen's size outlasts the test.
    const Vec2 size = Screen::LayoutSize();
    // From 4:3 over 16:9 to a wider screen, with the details left open all the while: they have to
    // follow without being opened again.
    for (const int width : {960, 1280, 1600}) {
        Screen::SetSize(width, 720);
        client->Pass(0.2);
        const auto* panel = World::Current().Find<ItemDetailInfo>();
        // Stops the test if the panel has closed, because it is read right below.
        ASSERT_TRUE(panel && panel->IsShown());
        const auto* place = World::Current().Find<DetailPlace>();
        EXPECT_EQ(panel->PopupRect().Size().y, place->Height()) << width;
        EXPECT_FLOAT_EQ(panel->Owner().WorldPosition().x, place->Owner().WorldPosition().x) << width;
    }
    Screen::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
}

TEST_F(ListOfThings, APetKeepsItsOldPieceForAFeeOrLosesIt) {
    // Worn and not locked, so that it may be taken off, kept or destroyed.
    const auto old =
        Find(user()._PetEquipItemList, [](const auto& each) { return each.IsEquip() && !each.isLock; });
    const auto pet = user().GetPetData(old->pIdx);
    const auto slot = old->GetEquipSlot();
    std::vector<std::shared_ptr<Data::EquipPetItemData>> free;
    for (const auto& [key, each] : user()._PetEquipItemList)
        if (!each->IsEquip() && each->GetEquipSlot() == slot && each->GetLimitLevel() <= pet->level())
            free.push_back(each);
    // Two pieces are needed, one for the exchange that keeps the old piece and one for the
    // exchange that destroys it.
    ASSERT_GE(free.size(), 2u);

    Open("EquipItemListMgr", "EquipPopups", ItemTab::PET_EQUIP);
    // The list shows pieces of many pets' kind, so the manager has to be told who is to wear the
    // chosen one.
    list->Owner().Get<EquipItemListMgr>()->SetEquipTarget(pet);
    // Ok in the last window pays the fee and keeps the worn piece, while Destroy, used further
    // down, gives it up.
    auto keep = [&] {
        Act(*free[0]);
        Touch("Exchange");
        Touch("EquipConfirm/Ok");
    };
    Refused(HttpProtocol::P_PET_UNEQUIP_ITEM, keep);
    // An exchange takes two requests, off and on. A second one sent in spite of the refusal gets
    // time to show up.
    client->Pass(1);
    EXPECT_EQ(CountOf(HttpProtocol::P_PET_EQUIP_ITEM), 0u)
        << "the next one is not put on where the old one stays";

    const int64_t gold = Data::GlobalData::Instance()->gold;
    client->isQuick = true;  // two thumbs, and all taps twice
    keep();
    client->Until("the exchange", [&] { return pet->GetEquipItem(slot) == free[0]; });
    client->isQuick = false;
    Agree();
    // One refused and one accepted; the double taps must add neither another removal nor a second
    // putting on.
    EXPECT_EQ(CountOf(HttpProtocol::P_PET_UNEQUIP_ITEM), 2u);
    EXPECT_EQ(CountOf(HttpProtocol::P_PET_EQUIP_ITEM), 1u);
    EXPECT_FALSE(old->IsEquip());
    EXPECT_NE(user().GetItem(old->UIdx()), nullptr);
    // The full fee would be 17,600, and three quarters of it are 13,200.
    EXPECT_EQ(Data::GlobalData::Instance()->gold, gold - 13'200) << "a quarter less today";

    Act(*free[1]);
    Touch("DestroyWorn");
    Touch("EquipConfirm/Destroy");
    client->Until("the exchange", [&] { return pet->GetEquipItem(slot) == free[1]; });
    Agree();
    // By now the first free piece was the worn one, so it is the one destroyed.
    EXPECT_EQ(user().GetItem(free[0]->UIdx()), nullptr);
}

TEST_F(ListOfThings, BoxesOfEachKindAreOpened) {
    Open("ConsumItemListMgr", "UsePopups", ItemTab::CONSUM);
    const struct {
        std::shared_ptr<Data::ItemDataBase> item;
        std::string button;
        HttpProtocol command;
    } cases[] = {{user()._GachaItemList.begin()->second, "ItemAct", HttpProtocol::P_ITEM_GACHA_ITEM},
                 {user()._GachaMoneyList.begin()->second, "ItemAct", HttpProtocol::P_ITEM_GACHA_MONEY},
                 {user()._UnidentifiedSkillBookItemList.begin()->second, "SkillAct",
                  HttpProtocol::P_SKILL_BOOK_UNLOCK},
                 {user()._UnidentifiedSkillCoreItemList.begin()->second, "CoreAct",
                  HttpProtocol::P_ITEM_PET_SKILL_CORE_UNLOCK}};
    for (const auto& each : cases) {
        // Key and count are copied, because the record is looked up anew after every answer.
        const int64_t key = each.item->UIdx();
        const int before = each.item->cnt;
        auto openTwo = [&] {
            Act(*user().GetItem(key), each.button);
            // The count begins at one, so a single plus makes two; hence the two fewer at the end.
            Touch("ItemCountPlus");
            Touch("ItemCountOk");
        };
        Refused(each.command, openTwo);
        openTwo();
        Answer("ItemResult");
        Agree();
        EXPECT_EQ(user().GetItem(key)->cnt, before - 2);
        // Shows the list anew, so that the next kind of box is found in a fresh state.
        Fill(ItemTab::CONSUM);
    }

    const auto basket =
        Find(user()._SelectBoxItemList, [](const auto& each) { return each.tableData->nOpenType != 0; });
    const int64_t key = basket->UIdx();
    const int before = basket->cnt;
    // Takes the first thing on offer and raises the number once, which uses up two baskets.
    auto choose = [&] {
        Act(*user().GetItem(key));
        Touch("ItemSelect/0");
        Touch("ItemSelect/Ok");
        Touch("ItemUseSelect/Plus");
        Touch("ItemUseSelect/Ok");
    };
    Refused(HttpProtocol::P_ITEM_BUY_ITEM, choose);
    choose();
    Answer("ItemGet");
    Agree();
    EXPECT_EQ(user().GetItem(key)->cnt, before - 2);
}

TEST_F(ListOfThings, SoulPiecesAreCombinedWhenThereAreEnough) {
    Open("ConsumItemListMgr", "UsePopups", ItemTab::MATERIAL);
    // Leaves out pieces without an item to turn into.
    auto isCombined = [](const Data::GhostPieceItemData& each) {
        return each.GetItemType() == Data::ITEM_TYPE::EACH_SOUL_PIECE && each.tableData->m_npointitemidx > 0;
    };
    const auto few = Find(user()._GhostPieceItemList, [&](const auto& each) {
        return isCombined(each) && each.cnt < each.tableData->m_bthatchingcomplete;
    });
    // Strictly more than needed, so that some remain and the last line still finds a record to
    // count.
    const auto many = Find(user()._GhostPieceItemList, [&](const auto& each) {
        return isCombined(each) && each.cnt > each.tableData->m_bthatchingcomplete;
    });
    Act(*few);
    Agree();
    // Too few pieces must be noticed by the client itself, without asking the server.
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_COMBINE), 0u);
    const int64_t key = many->UIdx();
    const int before = many->cnt, needed = many->tableData->m_bthatchingcomplete;
    list->GetItemPortraitInfo(key)->ShowTooltip();
    // The button names the price in pieces, taken from the same field as the needed number.
    WaitFor("ItemAct", std::to_string(needed) + "개");
    client->Pass(1);  // sooner it would be the rest of a double tap
    Refused(HttpProtocol::P_ITEM_COMBINE, [&] { Act(*many); });
    client->Pass(1);
    Act(*many);
    Agree();
    EXPECT_EQ(user().GetItem(key)->cnt, before - needed);
}

TEST_F(ListOfThings, ASkillIsLearntAnewAndPlaced) {
    Open("ConsumItemListMgr", "UsePopups", ItemTab::CONSUM);
    const auto& slots = user()._EquipSummonerSkill;
    // A copy of the pointer, while slots stays a reference: the first remembers the old skill, the
    // second shows what is worn now.
    const auto known = slots[0];
    // The same skill in a book not yet learnt, so learning it replaces the known one instead of
    // adding another.
    const auto book = Find(user()._SkillBookItemList, [&](const auto& each) {
        return each.sidx == known->sidx && each.skillItem->isLearn == 0;
    });
    auto learn = [&] {
        Act(*book, "SkillAct");
        Touch("SkillExchange/Ok");
    };
    Refused(HttpProtocol::P_SKILL_BOOK_LEARN, learn);
    learn();
    client->See("SkillBookUse");
    // The old record is gone and its slot is empty, until the way through ToSkills puts the new
    // one in.
    EXPECT_EQ(user().GetItem(known->UIdx()), nullptr);
    EXPECT_EQ(slots[0]->UIdx(), 0) << "the new one is not worn by itself";
    Answer("SkillBookUse", "ToSkills");
    client->See("SummonerInfoMain/SkillList");
    Touch("TopBack");
    Agree();
    EXPECT_EQ(slots[0], book) << "but by this touch";

    auto* skills = World::Current().FindObject("Things")->GetBelow<SummonerSkillList>(true);
    skills->Show();
    client->Pass(0.5);
    // Empties the slot directly, so that the touches below have somewhere to place the skill.
    skills->Owner().GetBelow<SkillItemListMgr>(true)->TakeOffSkill(0);
    Agree();
    const auto* cell = skills->Owner().GetBelow<ItemListView>()->GetItemPortraitInfo(book->UIdx());
    auto place = [&] {
        Touch("Skills/" + cell->Owner().Name());
        Touch("BasicSkill");
    };
    Refused(HttpProtocol::P_USER_SET_SKILL_EQUIP, place);
    Touch("Skills/" + cell->Owner().Name());
    // The wrong slot must not drop the choice: the next touch places the skill without picking the
    // cell again.
    Touch("ActiveSkill");  // does not fit
    Touch("BasicSkill");
    Agree();
    EXPECT_EQ(slots[0], book);
    Touch("BasicSkill/TakeOff");
    Agree();
    EXPECT_EQ(slots[0]->UIdx(), 0);
}

TEST_F(ListOfThings, ACoreIsTakenApartOnceThePlayerHasAgreed) {
    Open("ConsumItemListMgr", "UsePopups", ItemTab::CORE);
    const int64_t core = user()._PetSkillCoreItemList.begin()->first;
    // The answer is the name of the button in the question, so one lambda covers both refusing and
    // agreeing.
    auto takeApart = [&](const char* answer) {
        Act(*user().GetItem(core), "CoreAct");
        Touch(std::string("PopupOkCancel/") + answer);
    };
    takeApart("Cancel");
    Refused(HttpProtocol::P_ITEM_PET_SKILL_CORE_DISMANTLE, [&] { takeApart("Ok"); });
    takeApart("Ok");
    Answer("ItemGet");
    Agree();
    EXPECT_EQ(user().GetItem(core), nullptr);
    // The refused request and the accepted one; the cancelled question sent nothing.
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_PET_SKILL_CORE_DISMANTLE), 2u);
}
