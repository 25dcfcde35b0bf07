// The bag, what the summoner wears, crafting and shops.
#include "net/commands/craft.h"
#include "net/commands/shop.h"
#include "signals/battle.h"
#include "signals/craft.h"
#include "signals/interface.h"
#include "signals/roster.h"
#include "tests/support/journey/model_journey.h"

using testing::ContainsRegex;
using testing::HasSubstr;

namespace {

// The same sword and the same skill book pass through wearing, enchanting, locking and learning.
// Later steps rely on the earlier ones: the sword must be off before it is enchanted, and the book
// must be learnt before it can be put into a slot.
TEST_F(Journey, TheSummonerWearsAndLearns) {
    Own(20610026, 100);
    Enter();
    const int64_t sword = User()._SummonerEquipItemList.begin()->second->idx;
    const auto worn = [](SummonerInfoUI::SLOT_TYPE set) {
        return User().GetEquipItem(set, SummonerInfoUI::ITEM_SLOT::WEAPON)->idx;
    };
    EXPECT_EQ(worn(SummonerInfoUI::SLOT_TYPE::PVE), sword);
    // The 2 stands for the PVP set. The sword is a single piece, so it leaves the PVE set when it
    // enters this one.
    Ask(P_ITEM_EQUIP{sword, 30101001, 2});
    EXPECT_EQ(worn(SummonerInfoUI::SLOT_TYPE::PVP), sword);
    EXPECT_TRUE(SummonerInfoMainSignals::RefreshSummonerObject.Take());
    Refused(P_ITEM_SELL{{{sword, 30101001, 1}}}, ERR_EXISTS_EQUIP_ITEM);
    EXPECT_EQ(worn(SummonerInfoUI::SLOT_TYPE::PVE), 0) << "it was there before";
    Ask(P_ITEM_UNEQUIP{sword, 30101001});
    EXPECT_EQ(worn(SummonerInfoUI::SLOT_TYPE::PVP), 0);
    EXPECT_TRUE(SummonerInfoMainSignals::RefreshSummonerObject.Take());

    Ask(P_ITEM_ENCHANT{sword, 30101001, 20610026});
    const int enchant = User()._SummonerEquipItemList.begin()->second->enchant;
    // The signal runs against the enchant level: 0 is told as 3, 1 as 2 and anything higher as 1.
    // The level itself depends on chance, so it is read from the client first.
    EXPECT_EQ(SmithForceMainSignals::RefreshEnchantInfo.Take(), enchant == 0 ? 3 : enchant == 1 ? 2 : 1);
    Ask(P_ITEM_LOCK{sword, 30101001, LOCK_TYPE::LOCK});
    // Number and lock state travel in one value: the idx times ten, plus 1 for locked. A sword
    // with idx 12 would give 121.
    EXPECT_EQ(ItemListViewSignals::RefreshLockIconIdx.Take(), sword * 10 + 1);
    Refused(P_ITEM_SELL{{{sword, 30101001, 1}}}, ERR_EXISTS_EQUIP_ITEM);

    const int64_t book = User()._SkillBookItemList.begin()->second->idx;
    const int row = User()._SkillBookItemList.begin()->second->sidx;
    // Refused because the book has not been learnt yet. The same request succeeds after
    // P_SKILL_BOOK_LEARN.
    Refused(P_USER_SET_SKILL_EQUIP{book, row, 1});
    int learnt = 0;
    Data::UserData::ShowSkillLearnPopup.Add([&](const auto& item) { learnt = item->sidx; });
    Ask(P_SKILL_BOOK_LEARN{book, row});
    EXPECT_EQ(learnt, row);
    Ask(P_USER_SET_SKILL_EQUIP{book, row, 1});
    EXPECT_EQ(User()._EquipSummonerSkill[0]->idx, book);
    Ask(P_USER_SET_SKILL_EQUIP{book, row, 0});
    EXPECT_EQ(User()._EquipSummonerSkill[0]->idx, 0);

    // Another copy takes the place of the one that was learnt.
    Ask(P_USER_SET_SKILL_EQUIP{book, row, 1});
    // The copy needs a number of its own and must be neither learnt nor in a slot, or it could not
    // be learnt in place of the first. The client hears of it through the asset request that
    // follows.
    player.Change([](GameAccount& account) {
        SkillItem copy = account.bag.skill_book.front();
        copy.idx = ++account.lastIdx;
        copy.isLearn = copy.slot = 0;
        account.bag.skill_book.push_back(copy);
    });
    Ask(P_USER_ASSET_INFO{.type = ""});
    Ask(P_SKILL_BOOK_LEARN{player.Account().bag.skill_book.back().idx, row});
    EXPECT_EQ(User()._SkillBookItemList.size(), 2u);
    EXPECT_EQ(User()._EquipSummonerSkill[0]->idx, 0);
}

// The food is counted down from 9: the sale names the same stack twice and takes 2 + 1, which
// leaves 6, so selling 7 is refused. Eating 2 and giving away 1 leaves 3.
TEST_F(Journey, ThingsAreSoldEatenAndOpened) {
    const int64_t food = Own(10110001, 9), box = Own(10610001, 5), basket = Own(11110001, 2),
                  pouch = Own(11010001, 1);
    const int64_t sealed = Own(10210001, 1);
    Own(20110002, 1000);
    player.Change([](GameAccount& account) { account.user.foodfull = account.user.action_point = 5; });
    Enter();
    Ask(P_ITEM_SELL{{{food, 10110001, 2}, {food, 10110001, 1}}});
    Refused(P_ITEM_SELL{{{food, 10110001, 7}}}, ERR_EXISTS_EQUIP_ITEM);
    Ask(P_ITEM_ADD_FOOD{food, 10110001, 2});
    // Each portion adds 12 to the 5 set above, which makes 29 for two. The same two portions bring
    // 20 action points.
    EXPECT_EQ(User().summonerData->foodFull, 5 + 2 * 12);
    EXPECT_EQ(Shown(), "행동력 +20\n");
    EXPECT_EQ(Progress(300003), 1);
    Ask(P_ITEM_GIVE_FOOD{food, 10110001, 1});

    Ask(P_ITEM_GACHA_ITEM{box, 10610001, 5});
    EXPECT_THAT(Shown(), ContainsRegex("^봉인해제 완료 .*x[2-9]")) << "how many of a kind came";
    Ask(P_ITEM_GACHA_MONEY{pouch, 11010001, 1});
    EXPECT_THAT(Shown(), HasSubstr("사용 완료 2x"));
    Ask(P_ITEM_BUY_ITEM{basket, 11110001, 20400133, 2});
    EXPECT_THAT(Shown(), HasSubstr("아이템 획득완료 아이템을 획득하였습니다. 20400133+2"));
    Ask(P_SKILL_BOOK_UNLOCK{sealed, 10210001, 1});
    EXPECT_THAT(Shown(), HasSubstr("봉인해제 완료 103"));
    Ask(P_ITEM_COMBINE{20110002});
}

// Each recipe eats its materials, so what is owned is measured to fit. A second try with the same
// request shows that they are really gone.
TEST_F(Journey, MaterialsBecomeSomethingElse) {
    Own(40110001, 4);
    Own(40710001, 2);
    Own(20610030, 4);
    player.Change([](GameAccount& account) { account.user.gold = 10'000'000; });
    std::vector<EquipAlchemyData> pieces;
    for (int i = 0; i < 5; ++i) pieces.push_back({OwnPetEquipment(32104001, 0, 2), 32104001, 2});
    const int64_t target = OwnPetEquipment(32101001, 0);
    const std::vector<EquipAlchemyData> plain{{OwnPetEquipment(32101001, 0), 32101001, 1},
                                              {OwnPetEquipment(32101001, 0), 32101001, 1},
                                              {OwnPetEquipment(32101001, 0), 32101001, 1}};
    Offer(200003);
    Enter();

    P_ITEM_COMBINE_LAB recipe;
    // These two entries use up all 4 and all 2 of the materials given above, so repeating the
    // recipe fails for want of them.
    recipe.mat_items = {.nCookItemIdx = 500000001, .nCookItemCnt = 2, .btKind = 300};
    recipe.mat_items.list[0] = {{40110001, 4}};
    recipe.mat_items.list[1] = {{40710001, 2}};
    const int cooked = Progress(200003);
    Ask(recipe);
    EXPECT_TRUE(CookLabMainSignals::RecvCraftResult.Take());
    EXPECT_EQ(Progress(200003), cooked + 1) << "the materials are used up: only the dish counts";
    Refused(recipe, ERR_NOT_ENOUGH_CASH);

    Ask(P_ITEM_PET_EQUIP_ALCHEMY{pieces});
    const auto made = User().GetItem(AlchemyComposeViewSignals::SuccessItemUidx.Take());
    ASSERT_NE(made, nullptr);
    Ask(P_ITEM_PET_EQUIP_SOFTEN{{target, 32101001, 1}, plain});
    const auto before = AlchemyDuctilityViewSignals::BeforeItemData.Take();
    const auto after = AlchemyDuctilityViewSignals::AfterItemData.Take();
    ASSERT_TRUE(before && after);
    // The casts are made on references, so an item of another kind throws and fails the test
    // instead of being read wrongly. The earlier assertion keeps null pointers away from here.
    EXPECT_NE(dynamic_cast<Data::EquipPetItemData&>(*before).main1_value,
              dynamic_cast<Data::EquipPetItemData&>(*after).main1_value);

    const P_ITEM_PET_EQUIP_DISASSEMBLE melt{{{target, 32101001, 1}}};
    // Reading the messages also clears them. Whatever the earlier steps have shown must be out of
    // the way, because the next comparison is with the whole text.
    Shown();
    Ask(melt);
    EXPECT_EQ(Shown(), "확인 분해 완료 20610033+2\n");
    EXPECT_TRUE(AlchemyDisassembleViewSignals::CompleteFlag.Take());
    Refused(melt, ERR_EXISTS_EQUIP_ITEM);
}

// Two counters work with the same kind of order but answer to different screens. Each purchase
// must raise the signal of its own screen and of no other.
TEST_F(Journey, CountersExchangeTrophiesAndCoins) {
    for (const int material : {20610100, 20610101, 20610012}) Own(material, 6);
    Enter();
    // Puts each material into a place of its own, counting up from 0: the scroll fills list[0] and
    // list[1], the stone just list[0]. The fold over the comma runs from left to right, so the
    // order of the arguments is kept.
    auto order = [](int recipe, auto... materials) {
        ItemCombineLab order{.nCookItemIdx = recipe, .nCookItemCnt = 1, .btKind = 900};
        int place = 0;
        ((order.list[place++] = {materials}), ...);
        return order;
    };
    // An item that is used up or was never owned is not found at all, so a null pointer counts as
    // 0.
    auto count = [](int row) {
        const auto item = User().GetItemUsingIdx(row);
        return item ? item->cnt : 0;
    };
    using Material = ItemCombineList;
    const P_ITEM_COMBINE_BLACK_SHOP scroll{order(500000001, Material{20610101, 3}, Material{20610012, 1})};
    const P_ITEM_COMBINE_TROPHY_SHOP stone{order(101600002, Material{20610100, 5})};
    const int scrolls = count(20610010), stones = count(20490005);

    Ask(scroll);
    EXPECT_EQ(count(20610010), scrolls + 1);
    EXPECT_TRUE(CashShopMainSignals::RecvCraftResult.Take());
    Ask(stone);
    EXPECT_EQ(count(20490005), stones + 1);
    EXPECT_TRUE(ColosseumShopMainSignals::RecvCraftResult.Take());
    EXPECT_FALSE(CashShopMainSignals::RecvCraftResult.Take() || CookLabMainSignals::RecvCraftResult.Take());
    // One stone costs 5 of the 6 trophies, and the 1 that is left does not pay for another.
    Refused(stone, ERR_NOT_ENOUGH_CASH);
}

// A purchase counts against the limit of its shop row, and refreshing the shop sets that count
// back. The screens learn of it by signal, which is why the same signal is taken after the list
// and again after the purchase.
TEST_F(Journey, ShopsSellAndTellTheirScreens) {
    constexpr int FOOD = 100300000, DUMPLING = 100300001;
    Own(20610082, 1);
    Enter();
    Ask(P_SHOP_ITEM_LIST{FOOD});
    EXPECT_TRUE(CookLabMainSignals::RefreshCookLab.Take());
    const auto bought = [] {
        return User()._ShopList.Get(Data::SHOP_GROUP::FINISHED)->get()->ShopItemList.Get(DUMPLING)->BuyCount;
    };
    Ask(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3});
    EXPECT_THAT(Shown(), HasSubstr("구매 완료"));
    EXPECT_EQ(bought(), 3);
    EXPECT_TRUE(CookLabMainSignals::RefreshCookLab.Take());
    // The three allowed pieces are already bought, so the same order must fail until the shop is
    // refreshed.
    Refused(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3});
    Ask(P_SHOP_REFRESH_ITEM_LIST{FOOD});
    EXPECT_EQ(bought(), 0);

    Ask(P_SHOP_ITEM_BUY{101000000, 101000002, 1});
    EXPECT_THAT(Shown(), HasSubstr("구매한 상품을 메일함에서 수령해 주세요."));
    Ask(P_USER_BUY_SMITH_SLOT{.cur_cnt = global.SmithShopSlotCount});
    EXPECT_TRUE(SmithShopMainSignals::RefreshSmithShopSlot.Take());

    Ask(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1});
    EXPECT_EQ(global.isActiveEvent(Data::EVENT_TYPE::EXP), 150) << "a dish works like an event";
    // One second more than an hour, so that a buff lasting an hour is over for certain. The client
    // drops it when it asks for the buffs again.
    sandbox.Game().MoveClock(3601);
    Ask(P_GET_BUFF_INFO());
    EXPECT_TRUE(global.cookBuffList.empty());
    EXPECT_TRUE(PlayerGroupSignals::RefreshBuffIcon.Take());
}

}  // namespace
