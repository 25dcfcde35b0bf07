#include <set>

#include "net/commands/item.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

using testing::HasSubstr;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

TEST_F(CommandTest, ShopsChargeLimitAndRefill) {
    constexpr int FOOD = 100300000, DUMPLING = 100300001;
    const auto shop = player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{FOOD});
    EXPECT_EQ(shop.shop_ConfigInfo.m_nshopgroup, FOOD);
    EXPECT_THAT(shop.list, SizeIs(6));
    const int before = Count(10110001);
    const auto bought = player.Ask<P_SHOP_ITEM_BUY_RESULT>(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3});
    EXPECT_EQ(bought.user_info->gold, 100'000 - 3 * 120);
    EXPECT_EQ(bought.stack_item->cnt, before + 3);
    EXPECT_EQ(bought.limit_info->buy_cnt, 3);
    Refused(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3});  // five a day
    Refused(P_SHOP_ITEM_BUY{FOOD, 100200001, 1});
    player.Ask<P_SHOP_REFRESH_ITEM_LIST_RESULT>(P_SHOP_REFRESH_ITEM_LIST{FOOD});
    EXPECT_EQ(player.Try(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3}), 0);
    sandbox.Game().MoveClock(6 * 3600);
    EXPECT_EQ(player.Try(P_SHOP_ITEM_BUY{FOOD, DUMPLING, 3}), 0) << "these offers are new";

    const auto package = player.Ask<P_SHOP_ITEM_BUY_RESULT>(P_SHOP_ITEM_BUY{101000000, 101000002, 1});
    EXPECT_EQ(package.send_mail, 1);
    const size_t mails = player.Account().mails.size();
    const P_MAIL_RECEIVE take{player.Account().mails.back().m_idx};
    EXPECT_FALSE(player.Ask<P_MAIL_RECEIVE_RESULT>(take).stack_items->empty());
    EXPECT_THAT(player.Account().mails, SizeIs(mails - 1));
    Refused(take);
    Refused(P_SHOP_ITEM_BUY{101000000, 101000001, 1});  // for real money
    EXPECT_THAT(sandbox.Game().Journal().back().reason, HasSubstr("nobody holds"));
    Own(20610082, 2);
    const auto dish = player.Ask<P_SHOP_BUFF_ITEM_BUY_RESULT>(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1});
    EXPECT_EQ(dish.buff_info->nLeftTime, 3600);
    Refused(P_SHOP_BUFF_ITEM_BUY{10170000, 10170002, 1});  // one at a time
    sandbox.Game().MoveClock(3601);
    EXPECT_FALSE(player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info);
}

TEST_F(CommandTest, TheSmithyBeginsWithWhatCanBeWornAndFillsEachPlace) {
    constexpr int SMITHY = 100100000, MOST_PLACES = 12;
    player.Change([](GameAccount& account) { account.user.lv = 1; });
    std::vector<int> offers;
    for (const ShopItem& each : player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{SMITHY}).list)
        offers.push_back(each.m_nitemidx);
    ASSERT_THAT(offers, SizeIs(MOST_PLACES)) << "each can be paid for";
    offers.erase(offers.begin(), offers.begin() + 7);
    EXPECT_THAT(offers, UnorderedElementsAre(30102001, 30502001, 32102001, 32302001, 32503001));
}

TEST_F(CommandTest, WhatIsSoldOutComesBackInItsTime) {
    constexpr int SPECIAL = 100800000;
    const P_SHOP_ITEM_BUY scrolls{SPECIAL, 100800004, 3}, pack{SPECIAL, 100800005, 1};
    player.Change([](GameAccount& account) { account.user.cristal1 = 10'000; });
    player.Ask<P_SHOP_ITEM_BUY_RESULT>(scrolls);
    player.Ask<P_SHOP_ITEM_BUY_RESULT>(pack);
    sandbox.Game().MoveClock(29 * 86400);
    Refused(scrolls);
    sandbox.Game().MoveClock(86400);
    EXPECT_EQ(player.Try(scrolls), 0);
    Refused(pack);  // its levels are paid once in a life
    player.Change([](GameAccount& account) { account.shops[SPECIAL].changes = 0; });
    EXPECT_EQ(player.Try(scrolls), 0) << "bought when this shop had no time yet";
}

TEST_F(CommandTest, ARenewalBringsFirstWhatDidNotLieThere) {
    constexpr size_t PLACES = 6;
    player.Change([](GameAccount& account) {
        account.user.lv = 80;  // and can wear all
        account.user.contribute_point = 100'000;
    });
    const auto open = [](std::vector<ShopItem> offers) {
        std::set<int> goods;
        for (size_t place = 0; place < PLACES; ++place) goods.insert(offers.at(place).m_nidx);
        return goods;
    };
    struct Case {
        int shop;
        size_t others;  // that the shop has
    };
    for (const Case& each : {Case{100100000, 6}, Case{100300000, 1}, Case{100500000, 5}}) {
        std::set<int> both = open(player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{each.shop}).list);
        const P_SHOP_REFRESH_ITEM_LIST renewal{each.shop};
        both.merge(open(player.Ask<P_SHOP_REFRESH_ITEM_LIST_RESULT>(renewal).list));
        EXPECT_EQ(both.size(), PLACES + each.others) << each.shop;
    }
}

TEST_F(CommandTest, PassesAndGrowthPacksPayByAndBy) {
    constexpr int PASS = 20610028;
    player.Change([](GameAccount& account) { account.user.cristal1 = 10'000; });
    const P_SHOP_ITEM_BUY pass{101000000, 101000017, 1};
    EXPECT_EQ(player.Ask<P_SHOP_ITEM_BUY_RESULT>(pass).stack_item->cnt, 28);
    Refused(pass);  // it runs
    auto mails = [&] { return player.Account().mails.size(); };
    size_t before = mails();
    sandbox.Game().MoveClock(86400);
    player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());  // which may get lost
    const auto changed = player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY()).stack_lists.value();
    EXPECT_EQ(player.Ask<P_ITEM_STACK_LIST_RESULT>(P_ITEM_STACK_LIST{changed}).list->front().cnt, 27);
    EXPECT_EQ(mails(), before + 1);
    EXPECT_TRUE(player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY()).stack_lists->empty());
    sandbox.Game().MoveClock(40 * 86400);
    player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
    EXPECT_EQ(Count(PASS), 0);
    EXPECT_EQ(mails(), before + 28) << "the first one has run out";
    EXPECT_EQ(player.Try(pass), 0);

    before = mails();
    const P_SHOP_ITEM_BUY pack{100800000, 100800005, 1};
    EXPECT_EQ(player.Ask<P_SHOP_ITEM_BUY_RESULT>(pack).send_mail, 1);
    EXPECT_EQ(mails(), before + 3) << "for levels 5, 10 and 20";
    player.Change([](GameAccount& account) { account.user.exp = 60'000; });
    const int level = player.Ask<P_USER_LEVEL_UP_RESULT>(P_USER_LEVEL_UP()).user_info->lv;
    ASSERT_TRUE(level >= 30 && level < 45) << level;
    EXPECT_EQ(mails(), before + 4);
    player.Ask<P_USER_LEVEL_UP_RESULT>(P_USER_LEVEL_UP());
    EXPECT_EQ(mails(), before + 4) << "paid once";
}

}  // namespace
