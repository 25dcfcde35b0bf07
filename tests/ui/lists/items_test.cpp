#include "data/tables/rows/items.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/ui/ui_screen.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/list/sorting_item.h"
#include "ui/items/popups/button_counter.h"
#include "ui/items/popups/item_buy_popups.h"
#include "ui/items/popups/item_result_popup.h"
#include "ui/items/popups/item_sell_popup_count.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/pets/popup_item_ok.h"
#include "ui/pieces/list/card_cell.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace Data;

namespace {

// Equipment by its server number, from the sample world's tables.
SummonerEquipItem Gear(int64_t idx, int sidx, int grade = 1) {
    SummonerEquipItem record;
    record.idx = idx;
    record.sidx = sidx;
    record.cnt = record.status = 1;
    record.grade = grade;
    return record;
}
StackItem Stack(int64_t idx, int sidx, int count) {
    StackItem record;
    record.idx = idx;
    record.sidx = sidx;
    record.cnt = count;
    record.status = 1;
    return record;
}

constexpr int SWORD = 30101001, STAFF = 30201001, SALT = 40110001;

class ItemsTest : public UiTest {
protected:
    static void SetUpTestSuite() {
        UiTest::SetUpTestSuite();
        SampleTables();
    }

    ItemsTest() { GlobalData::Dispose(); }
    ~ItemsTest() override {
        ItemTooltip::Dispose();
        UserData::Delete();
        Log::StopListening(listener_);
    }

    static UserData& User() { return UserData::Instance(); }
    static int64_t KeyOf(int64_t idx) { return ItemKey(idx, LIST_TYPE::SUMMONER_ITEM); }

    // A list as screens have them.
    ItemListView& List(const char* name = "List") {
        Show(std::string(R"(<Widget name=")") + name +
             R"(" width="600" height="500"><add.ItemListView MaxListCount="3"/>
                 <UILabelLocalize name="Count" field="_Count"/>
                 <Use layout="ItemSortBar" field="_SortingItem" y="300"/>
                 <Use layout="CellList" field="_Cells" cell="ItemPortrait"/></Widget>)");
        return Get<ItemListView>(name);
    }
    // The numbers of the items on the screen, in their order.
    std::vector<int64_t> Shown(const ItemListView& list) {
        Frame();
        Frame();
        std::vector<int64_t> shown;
        for (const ItemPortrait* cell : InReadingOrder<ItemPortrait>(list.Owner()))
            shown.push_back(cell->ItemData->idx);
        return shown;
    }

    std::string log_;

private:
    const int listener_ = Log::Listen([this](const LogLine& line) { log_ += line.text + "\n"; });
};

}  // namespace

TEST(ItemOrder, FollowsKeyAndDirectionAndPutsKindsFirst) {
    using enum ItemSorting;
    const std::vector<ItemSortKey> items = {
        {.type = ITEM_TYPE::COOK, .grade = 2, .sidx = 1, .uidx = 50},
        {.type = ITEM_TYPE::SKILL_BOOK, .grade = 1, .weapon = 3, .sidx = 3, .uidx = 40},
        {.type = ITEM_TYPE::GACHA_BOX, .grade = 2, .tier = 4, .sidx = 2, .uidx = 30},
        {.type = ITEM_TYPE::GOLEM, .grade = 2, .sidx = 2, .uidx = 20},
        {},  // nothing known of it
    };
    struct Case {
        ItemSorting by;
        std::vector<int> up, down;
    };
    for (const Case& each : {
             Case{GRADE, {4, 1, 0, 3, 2}, {2, 3, 0, 1, 4}},
             Case{TIER, {4, 0, 3, 1, 2}, {2, 1, 3, 0, 4}},
             Case{TYPE, {4, 0, 1, 2, 3}, {3, 2, 1, 0, 4}},
             Case{SKILL_BOOK, {1, 4, 0, 3, 2}, {1, 2, 3, 0, 4}},
             Case{COOK, {0, 3, 4, 2, 1}, {3, 0, 1, 2, 4}},
             Case{BOX, {2, 4, 0, 3, 1}, {2, 1, 3, 0, 4}},
             Case{UINDEX, {4, 3, 2, 1, 0}, {0, 1, 2, 3, 4}},
             Case{WEAPON, {4, 0, 3, 2, 1}, {1, 2, 3, 0, 4}},
             Case{NONE, {4, 0, 3, 2, 1}, {1, 2, 3, 0, 4}},
         })
        for (const int direction : {1, -1}) {
            std::vector<int> order = {0, 1, 2, 3, 4};
            std::ranges::sort(order, [&](int a, int b) {
                return CompareItems(items[size_t(a)], items[size_t(b)], each.by, direction) < 0;
            });
            EXPECT_EQ(order, direction > 0 ? each.up : each.down) << EnumName(each.by) << direction;
        }
}

TEST(ItemTooltip, OpensTowardsTheMiddleOfTheScreen) {
    using enum ItemTooltip::PIVOT;
    const Rect cell = Rect::Around({0, 0}, {100, 80});
    const struct {
        Vec2 place, offset;
        ItemTooltip::Pivot pivot;
    } cases[] = {{{-1, 0.5f}, {50, 40}, {MIN, MAX}},
                 {{0, 0.2f}, {-50, 0}, {MAX, CENTER}},
                 {{0.5f, -0.2f}, {-50, -40}, {MAX, MIN}}};
    for (const auto& each : cases) {
        const TooltipAnchor anchor = AnchorBeside(each.place, cell);
        EXPECT_EQ(anchor.offset, each.offset);
        EXPECT_EQ(anchor.pivot, each.pivot);
    }
}

TEST_F(ItemsTest, AListKeepsItsMarksWithTheirItems) {
    User().UpdateSummonerEquipItemData({Gear(1, SWORD), Gear(2, SWORD, 5), Gear(3, STAFF, 3)}, false);
    ItemListView& list = List();
    list.InitListView(ItemTab::WEAPON);
    EXPECT_THAT(Shown(list), ElementsAre(3, 2, 1)) << "the newest first";
    EXPECT_EQ(Get<Label>("Count").Text(), "[FFFFFF]3 / 3[-]");
    list.SetSelectMark(KeyOf(2), true);
    list.pick.Set(KeyOf(3));

    list.RemoveListViewItem(User().GetItem(KeyOf(1)));
    EXPECT_THAT(Shown(list), ElementsAre(3, 2));
    EXPECT_TRUE(list.GetItemPortraitInfo(KeyOf(2))->isSelected);
    EXPECT_FALSE(list.GetItemPortraitInfo(KeyOf(2))->isSellChecked);
    EXPECT_TRUE(list.GetItemPortraitInfo(KeyOf(3))->isSellChecked);

    User().UpdateSummonerEquipItemData({Gear(4, SWORD), Gear(5, SWORD)}, false);
    list.InitListView(ItemTab::WEAPON);
    EXPECT_EQ(list.GetItemList().size(), 5u);
    EXPECT_EQ(Get<Label>("Count").Text(), "[E75D5D]5 / 3[-]");
    for (const auto& [key, cell] : list.GetItemList()) {
        EXPECT_EQ(cell->isSelected, key == KeyOf(2)) << "also when the list is filled anew";
        EXPECT_EQ(cell->isSellChecked, key == KeyOf(3));
    }

    list.AddListViewItem(User().GetItem(KeyOf(4)));
    SummonerEquipItem lost = Gear(6, SWORD);
    lost.status = 2;
    list.AddListViewItem(std::make_shared<EquipSummonerItemData>(lost));
    EXPECT_EQ(list.GetItemList().size(), 5u) << "one cell for each, and none for what is not there any more";
    list.SetLockMark(99, true);
    EXPECT_THAT(log_, testing::HasSubstr("[SetLockMark] Can't find Item :99"));
}

TEST_F(ItemsTest, AListStaysWhereItWasScrolledToWhenItIsFilledAnew) {
    std::vector<SummonerEquipItem> swords;
    for (int i = 1; i <= 60; ++i) swords.push_back(Gear(i, SWORD));
    User().UpdateSummonerEquipItemData(swords, false);
    ItemListView& list = List();
    list.InitListView(ItemTab::WEAPON);
    Frame();
    auto& view = *list.Owner().GetBelow<ScrollView>();
    const Vec3 start = view.ScrollPosition(), place = start + Vec3(0, 300, 0);
    view.SetScrollPosition(place);
    list.InitListView(ItemTab::WEAPON);
    Frame();
    EXPECT_EQ(view.ScrollPosition(), place);
    list.InitListView(ItemTab::ARMOR);
    list.InitListView(ItemTab::WEAPON);
    Frame();
    EXPECT_EQ(view.ScrollPosition(), start) << "another tab begins at its start";
}

TEST_F(ItemsTest, ALockShowsInEveryListThatHoldsTheItem) {
    User().UpdateSummonerEquipItemData({Gear(1, SWORD)}, false);
    ItemListView &empty = List("Empty"), &one = List("One"), &other = List("Other");
    one.InitListView(ItemTab::WEAPON);
    other.InitListView(ItemTab::WEAPON);
    User().GetItem(KeyOf(1))->isLock = 1;
    ItemListView::RefreshLockIconIdx.Raise(KeyOf(1));
    Frame();
    for (ItemListView* list : {&one, &other})
        EXPECT_TRUE(
            list->GetItemPortraitInfo(KeyOf(1))->Owner().GetBelow<CardCell>()->Has(CardCell::Mark::Locked));
    EXPECT_THAT(Shown(empty), IsEmpty());
}

TEST_F(ItemsTest, ASortingIsRememberedForItsTab) {
    User().UpdateSummonerEquipItemData({Gear(1, SWORD, 2), Gear(2, SWORD, 5), Gear(3, STAFF, 3)}, false);
    ItemListView& list = List();
    auto& sorting = *list.Owner().GetBelow<SortingItem>();
    list.InitListView(ItemTab::WEAPON);
    sorting.Sorting(static_cast<int>(ItemSorting::GRADE), SortPanel::ORDERBY::DESC);
    sorting.BtnOrderByDESC();
    EXPECT_THAT(Shown(list), ElementsAre(1, 3, 2));
    list.InitListView(ItemTab::ARMOR);
    EXPECT_EQ(GlobalData::Instance()->appData.itemSortingSave,
              R"({"0":{"sortingType":1,"orderby":0},"1":{"sortingType":7,"orderby":1}})");
    list.InitListView(ItemTab::WEAPON);
    EXPECT_THAT(Shown(list), ElementsAre(1, 3, 2));
}

TEST_F(ItemsTest, PetEquipmentIsFilteredByWhatItRaises) {
    PetEquipItem strong, quick;
    for (PetEquipItem* each : {&strong, &quick}) {
        each->sidx = 32101001;
        each->cnt = each->status = 1;
        each->main1_value = 10;
    }
    strong.idx = 1;
    quick.idx = 2;
    for (const auto& [line, row] : DataManager::Instance()._EquipmakeRateTable->petequipmakerate) {
        if (row.m_strStates == "STR") strong.main1_state = line;
        if (row.m_strStates == "SPD") quick.main1_state = line;
    }
    User().UpdatePetEquipItemData({strong, quick}, false);
    ItemListView& list = List();
    auto& sorting = *list.Owner().GetBelow<SortingItem>();
    list.InitListView(ItemTab::PET_EQUIP);
    sorting.BtnAbility("STR");
    EXPECT_THAT(Shown(list), ElementsAre(1));
    list.RefreshListView();
    EXPECT_THAT(Shown(list), ElementsAre(1)) << "the filter stays";
    EXPECT_TRUE(world.FindObject("FilterIsOn", true)->IsShown());
    EXPECT_FALSE(world.FindObject("ResetFilter", true)->IsShown());
    sorting.BtnAbility("SPD");
    EXPECT_THAT(Shown(list), IsEmpty());
    User().UpdateSummonerEquipItemData({Gear(3, SWORD)}, false);
    list.InitListView(ItemTab::WEAPON);
    EXPECT_THAT(Shown(list), ElementsAre(3)) << "it is none for weapons";
    list.InitListView(ItemTab::PET_EQUIP);
    EXPECT_THAT(Shown(list), IsEmpty());
    Press(*world.FindObject("ResetFilter", true));
    EXPECT_THAT(Shown(list), ElementsAre(2, 1));
    EXPECT_FALSE(world.FindObject("FilterIsOn", true)->IsShown() ||
                 world.FindObject("ResetFilter", true)->IsShown());
}

TEST_F(ItemsTest, ACounterStepsFasterTheLongerItIsHeld) {
    Show(R"(<Use layout="Counter"/>)");
    auto& counter = Get<ButtonCounter>("Counter");
    counter.InitButtonCounter(1, 100, [](int count) { journal.push_back(std::to_string(count)); });
    EXPECT_THAT(Taken(), ElementsAre("1"));
    const Vec2 plus = Vec2(world.FindObject("Plus")->WorldPosition()) / Screen::UNITS_PER_PIXEL;
    Down(plus);
    EXPECT_EQ(counter.Count, 2) << "at once";
    Settle(1.9);
    EXPECT_NEAR(counter.Count, 8, 1);
    const int before = counter.Count;
    Settle(1);
    EXPECT_NEAR(counter.Count - before, 9, 2);
    Press(*world.FindObject("Max"));
    EXPECT_EQ(counter.Count, 100);

    Down(plus);
    counter.SetStartCount(5);
    counter.Owner().SetActive(false);
    counter.Owner().SetActive(true);
    Settle(1);
    EXPECT_EQ(counter.Count, 5) << "a button is let go when its popup disappears";
    counter.InitButtonCounter(0, -1);
    counter.PlusValue();
    counter.MinusValue();
    EXPECT_EQ(counter.Count, 0);
}

TEST_F(ItemsTest, ASaleFollowsWhatThePlayerStillHas) {
    User().UpdateSummonerEquipItemData({Gear(1, SWORD), Gear(2, SWORD, 4), Gear(3, STAFF)}, false);
    User().UpdateStackItemData({Stack(7, SALT, 62)}, false);
    const int64_t salt = ItemKey(7, LIST_TYPE::STACK_ITEM);
    const int price = User().GetItem(KeyOf(1))->GetSellMoney(), each = User().GetItem(salt)->GetSellMoney();
    ItemListView &pieces = List("Pieces"), &goods = List("Goods");
    Show(
        R"(<Widget width="600" height="300"><Use layout="SellStrip"/><Use layout="SellStackStrip"/></Widget>)");
    auto& sale = Get<ItemSellPopupCount>("SellStrip");
    auto& stackSale = Get<ItemSellPopupCount>("SellStackStrip");

    const auto isOff = [](const Component& strip) {
        return strip.Owner().Find("Table/Sell")->Get<Sprite>()->SpriteName() == "button_off";
    };

    pieces.InitListView(ItemTab::WEAPON);
    sale.Open(pieces, {}, {});
    EXPECT_TRUE(isOff(sale));
    for (const int64_t idx : {1, 2, 3}) EXPECT_TRUE(pieces.pick.Toggle(KeyOf(idx), 3));
    EXPECT_FALSE(pieces.pick.Toggle(KeyOf(4), 3)) << "no more than allowed";
    EXPECT_TRUE(pieces.pick.Toggle(KeyOf(3), 3)) << "but one can be dropped";
    EXPECT_TRUE(sale.RareWarning());
    User().UpdateSummonerEquipItemData({Gear(5, SWORD)}, false);
    User().SetCount(KeyOf(2), 0, false);
    pieces.InitListView(ItemTab::WEAPON);
    for (const auto& [key, cell] : pieces.GetItemList()) EXPECT_EQ(cell->isSellChecked, key == KeyOf(1));
    EXPECT_EQ(pieces.PickedItems().size(), 1u);
    EXPECT_FALSE(isOff(sale));
    EXPECT_EQ(sale.Gold, price);
    EXPECT_FALSE(sale.RareWarning());

    goods.InitListView(ItemTab::CONSUM);
    stackSale.Open(goods, {}, {});
    goods.pick.Set(salt);
    auto& counter = *stackSale.Owner().GetBelow<ButtonCounter>();
    counter.BtnMax();
    EXPECT_EQ(stackSale.Gold, int64_t{62} * each);
    User().UpdateStackItemData({Stack(7, SALT, 61)}, false);
    EXPECT_EQ(goods.PickedItems().front().count, 61) << "whatever the list still shows";
    goods.InitListView(ItemTab::CONSUM);
    EXPECT_EQ(counter.Count, 61);
    EXPECT_EQ(stackSale.Gold, int64_t{61} * each);
}

TEST_F(ItemsTest, ATooltipTellsItsEndOnce) {
    Show(R"(<Use layout="ItemPortrait" x="-300"/>)");
    auto& cell = Get<ItemPortrait>("ItemPortrait");
    cell.SetItemInfo(ITEM_TYPE::SWORD, SWORD);
    cell.SetTouchEnable(true);
    ItemTooltip& tooltip = Make<ItemTooltip>("ItemTooltip");
    tooltip.Owner().MakePersistent();
    cell.SetTooltipInfo(TooltipType::SIMPLE, {}, [&] {
        journal.push_back("hidden");
        tooltip.Hide();
    });
    Tap({-300, 0});
    EXPECT_FALSE(tooltip.IsShown());
    cell.SetEnableTooltip(true, true);
    Tap({-300, 0});
    EXPECT_TRUE(tooltip.IsShown());
    cell.ShowTooltip();
    EXPECT_THAT(Taken(), IsEmpty()) << "one that takes its place does not end it";
    DoubleTap({300, 300}, 0);
    EXPECT_FALSE(tooltip.IsShown()) << "however quick the touch elsewhere is";
    tooltip.Hide();
    EXPECT_THAT(Taken(), ElementsAre("hidden"));
    tooltip.Show(TooltipType::SIMPLE, nullptr, Vec3(0), {});
    EXPECT_FALSE(tooltip.IsShown());
}

TEST_F(ItemsTest, ARewardTellsHowManyAreOwned) {
    constexpr int GOLD = static_cast<int>(ITEM_TYPE::GOLD);
    User().UpdateStackItemData({Stack(GOLD, SALT, 1200)}, false);  // money has no numbers of its own
    GlobalData::Instance()->gold = 70'000;
    Show(R"(<Use layout="ItemDetail" active="true"/>)");
    auto& details = Get<ItemDetailInfo>("ItemDetail");
    for (const auto& [row, owned] : {std::pair{SALT, "1,200"}, {GOLD, "70,000"}}) {
        details.ShowItemDetailInfo({}, ItemDataBase::CreateItemData(Stack(GOLD, row, 2)));
        std::vector<std::string> told;
        for (const Label* label : details.Owner().GetAllBelow<Label>()) told.push_back(label->Text());
        EXPECT_THAT(told, Contains(owned));
    }
}

TEST_F(ItemsTest, ATooltipKeepsOffTheButtonsOfItsPopup) {
    Show(R"(<Use layout="PopupFrame"><add.Popup/><Use layout="ItemPortrait" x="-300"/>
        <Use layout="GoldButton" name="Take" x="-100" y="-110" width="240" text="확인"/></Use>)");
    Get<Popup>("PopupFrame").Open();
    Settle();
    auto& cell = Get<ItemPortrait>("ItemPortrait");
    cell.SetItemInfo(ITEM_TYPE::SWORD, SWORD);
    cell.ExplainAtTouch();
    ItemTooltip& tooltip = Make<ItemTooltip>("ItemTooltip");
    tooltip.Owner().MakePersistent();
    Tap({-300, 0});
    ASSERT_TRUE(tooltip.IsShown());
    const auto* panel = tooltip.Owner().GetBelow<DetailPanel>();
    const auto& take = Get<Button>("Take");
    const Rect shown = Placed(Affine::Of(panel->Owner().Parent()->WorldMatrix()), panel->PopupRect());
    const Rect button = Placed(Affine::Of(take.Owner().WorldMatrix()), take.TouchRect());
    EXPECT_TRUE(shown.Within(button).IsEmpty()) << shown.min.y << " to " << shown.max.y;
}

TEST_F(ItemsTest, ASinglePieceIsCountedThoughNoCountIsShown) {
    Show(R"(<Use layout="ItemPortrait"/>)");
    auto& cell = Get<ItemPortrait>("ItemPortrait");
    cell.SetItemInfo(ITEM_TYPE::SWORD, SWORD);
    cell.SetCount(1);
    EXPECT_EQ(cell.ItemCount, 1);
    for (const Label* label : cell.Owner().GetAllBelow<Label>()) EXPECT_NE(label->Text(), "x1");
}

TEST_F(ItemsTest, WhatIsBoughtUnseenHasNoTooltip) {
    auto& popup = Make<ItemBuyPopup>("ItemBuy");
    ShopItemInfo offer;
    offer.TargetItemType = ITEM_TYPE::SWORD;
    offer.TargetItemIndex = SWORD;
    popup.Open(offer, {});
    const auto& cell = *popup.Owner().GetBelow<ItemPortrait>();
    EXPECT_TRUE(cell.IsShowTooltip);
    popup.OpenHideInfo(offer, {});
    EXPECT_FALSE(cell.IsShowTooltip);
}

TEST_F(ItemsTest, ResultsComeInPages) {
    std::vector<std::shared_ptr<ItemDataBase>> items;
    for (int i = 0; i < 30; ++i) items.push_back(std::make_shared<EquipSummonerItemData>(Gear(i + 1, SWORD)));
    auto& popup = Make<ItemResultPopup>("ItemResult");
    popup.Show("title", items, Note("next"));
    std::vector<size_t> pages;
    while (popup.IsOpen()) {
        Settle(3);
        pages.push_back(popup.Owner().GetAllBelow<ItemPortrait>().size());
        Press(*popup.Owner().Find("Outcome/Buttons/Ok"));
    }
    EXPECT_THAT(pages, ElementsAre(14, 14, 2));
    EXPECT_THAT(Taken(), ElementsAre("next", "next", "next"));
}

TEST_F(ItemsTest, ResultsHaveRoomHoweverManyThereAre) {
    auto& popup = Make<ItemResultPopup>("ItemResult");
    const Object& outcome = *popup.Owner().Find("Outcome");
    for (size_t count : {1, 3, 4, 14}) {
        popup.Show("title", {count, std::make_shared<EquipSummonerItemData>(Gear(1, SWORD))}, {});
        Settle(3);
        const Rect letter = WidgetBounds(*outcome.Find("Letter"), &outcome);
        const Rect things = WidgetBounds(*outcome.Find("Cells"), &outcome);
        const Rect ok = WidgetBounds(*outcome.Find("Buttons"), &outcome);
        EXPECT_LT(things.max.y, 360) << count;
        EXPECT_GT(ok.min.y, -360) << count;
        EXPECT_LT(ok.max.y, std::min(letter.min.y, things.min.y)) << count;
        EXPECT_EQ(things.min.y > letter.max.y, count <= 3) << count << ": a few stand above the letter";
        EXPECT_LT(std::max(letter.Size().x, things.Size().x), 960) << count;
    }
}

TEST_F(ItemsTest, AQuestionShowsTheRarestOfWhatItIsAbout) {
    auto& popup = Make<SellConfirmPopup>("SellConfirm");
    auto ask = [&](const Subjects& about) {
        popup.ShowAbout(about);
        popup.Open("title", "1\n2\n3", "warning", 500, true, {}, {});
        Settle();
        std::string seen;
        for (const Sprite* sprite : popup.Owner().GetAllBelow<Sprite>())
            if (sprite->Owner().Name() == "Thing") seen += sprite->SpriteName() + " ";
        for (const Label* label : popup.Owner().GetAllBelow<Label>())
            if (label->Text().starts_with("+")) seen += label->Text();
        EXPECT_LE(popup.Owner().Find("Window")->Get<Widget>()->Height(), 470);
        return seen;
    };
    Subjects about;
    for (int sidx : {SWORD, SWORD, STAFF, SWORD, SWORD})
        about.emplace_back(EquipSummonerItemData(Gear(1, sidx, sidx == STAFF ? 5 : 1)));
    EXPECT_EQ(ask(about), "30201001 30101001 30101001 +2");
    EXPECT_EQ(ask({}), "");
}

TEST_F(ItemsTest, GainsLeaveOutWhatThePlayerDoesNotHave) {
    User().UpdateStackItemData({Stack(7, SALT, 5)}, false);
    auto& popup = Make<PopupItemOk>("ItemGet");
    OrderedMap<int64_t, int> gains;
    gains[2] = 500;
    gains[1] = 0;
    gains[993] = 4;
    gains[73] = 3;
    popup.ShowItemList("title", "", gains, {});
    Settle();
    std::string shown;
    for (const Label* label : popup.Owner().GetAllBelow<Label>())
        if (label->Owner().Name() == "Money" || label->Text().starts_with("x")) shown += label->Text() + " ";
    EXPECT_EQ(shown, "500 x3 ");
}
