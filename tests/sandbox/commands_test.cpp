// Every family of commands: asked once with its charges and totals, and refused with nothing changed.

#include <map>
#include <set>

#include "core/texts/timestamps.h"
#include "data/model/items/alchemy_costs.h"
#include "data/model/pets/experience.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/quests.h"
#include "missions/quest_kinds.h"
#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/commands/craft.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "sandbox/game/rules/quests.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/sandbox/commands.h"

using testing::Each;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

// Sets level and accumulated experience together, so that a later count of levels from experience
// agrees with lv. The pet's grade goes into the sum and must be set before. The level needs a row
// in the table, since the result of Get is dereferenced without a check.
void Raise(P_PET_LIST_INFO& pet, int level) {
    pet.lv = level;
    pet.exp = AccExp(*SampleTables()._ExpTable->exptable.Get(level), pet.grade);
}

TEST_F(CommandTest, TheSummonerGrowsByExperienceAndPoints) {
    player.Change([](GameAccount& account) {
        // The level is stored as 1 while the experience is already enough for 3, so the level has
        // to be worked out from exp. The two levels gained bring 6 points, and the second pass
        // finds nothing left to gain.
        account.user.lv = 1;
        account.user.exp = 400;  // level 3
    });
    for (int time = 0; time < 2; ++time) {
        const auto user = *player.Ask<P_USER_LEVEL_UP_RESULT>(P_USER_LEVEL_UP{1, 3}).user_info;
        EXPECT_EQ(user.lv, 3);
        EXPECT_EQ(user.save_states_up, 6) << "paid once";
    }
    // 4 + 3 = 7 is one more than the 6 points; 4 + 2 below spends exactly those.
    Refused(P_USER_SET_STAT{{.STR = 4, .CON = 3}});
    EXPECT_EQ(player.Ask<P_USER_SET_STAT_RESULT>(P_USER_SET_STAT{{.STR = 4, .CON = 2}}).stat->STR,
              FIRST_STAT + 4);
    // The first reset gives back 6 points for a charge. In the second pass all 6 are unspent, so
    // the crystals have to stay at 900. The two kinds are summed, so it does not matter here which
    // of them is charged.
    for (int time = 0; time < 2; ++time) {
        const auto user = *player.Ask<P_USER_STAT_RESET_RESULT>(P_USER_STAT_RESET()).user_info;
        EXPECT_EQ(user.save_states_up, 6);
        EXPECT_EQ(user.cristal1 + user.cristal2, 900) << "paid once: then no point came back";
    }

    const int64_t book = player.Account().bag.skill_book.front().idx;
    const int row = player.Account().bag.skill_book.front().sidx;
    Refused(P_USER_SET_SKILL_EQUIP{book, row, 1});  // not learnt
    player.Ask<P_SKILL_BOOK_LEARN_RESULT>(P_SKILL_BOOK_LEARN{book, row});
    player.Ask<P_USER_SET_SKILL_EQUIP_RESULT>(P_USER_SET_SKILL_EQUIP{book, row, 1});
    EXPECT_THAT(player.Ask<P_USER_SKILL_EQUIPLIST_RESULT>(P_USER_SKILL_EQUIPLIST()).skill_list, SizeIs(2));
}

TEST_F(CommandTest, ItemsAreWornEnchantedSoldAndDonated) {
    const int64_t sword = player.Account().bag.equip.front().idx;
    player.Ask<P_ITEM_EQUIP_RESULT>(P_ITEM_EQUIP{sword, 30101001, 2});
    EXPECT_EQ(player.Account().bag.equip.front().isEquip, 2);
    Own(20610026, 50);
    const P_ITEM_ENCHANT hit{sword, 30101001, 20610026};
    // The planned roll decides each hit, and enchant carries over from row to row. Roll 1 is a
    // great success and leaves the sword at 2, roll 70 still succeeds and adds one, and roll 71 is
    // the first that fails. Roll 100 fails with greate set, and the sword keeps its 3.
    const struct {
        int roll, success, greate, enchant;
    } outcomes[] = {{1, 1, 1, 2}, {70, 1, 0, 3}, {71, 0, 0, 3}, {100, 0, 1, 3}};
    for (const auto& each : outcomes) {
        sandbox.Game().PlanRoll(each.roll);
        const auto enchanted = player.Ask<P_ITEM_ENCHANT_RESULT>(hit);
        EXPECT_EQ(enchanted.success, each.success) << each.roll;
        EXPECT_EQ(enchanted.greate, each.greate) << each.roll;
        EXPECT_EQ(enchanted.item_info->enchant, each.enchant) << each.roll;
    }
    EXPECT_EQ(User().gold, 100'000 - 200 - 3 * 1800);
    player.Change([](GameAccount& account) { account.user.gold = 100'000; });

    const int64_t food = Own(10110001, 5);
    constexpr int KEPT = ERR_EXISTS_EQUIP_ITEM;
    Refused(P_ITEM_SELL{{{sword, 30101001, 1}}}, KEPT);
    // Several causes share the code KEPT, so the journal is read to be sure that this refusal came
    // from the sword being worn.
    EXPECT_EQ(sandbox.Game().Journal().back().reason, "it is worn");
    player.Ask<P_ITEM_UNEQUIP_RESULT>(P_ITEM_UNEQUIP{sword, 30101001});
    Refused(P_ITEM_SELL{{{sword, 30106001, 1}}}, KEPT);  // another sword would bring more
    Refused(P_ITEM_SELL{{{sword, 30101001, 9}}}, KEPT);  // and there is only one
    // Each line alone fits the stack of 5, but together they ask for 2 + 4 = 6. Lines for one
    // stack have to be added up before the check, or more would be paid for than is there.
    Refused(P_ITEM_SELL{{{food, 10110001, 2}, {food, 10110001, 4}}}, KEPT);
    Refused(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 0}}}, KEPT);
    // Two of the five are sold at 20 each and three given away at 6 points each, which empties the
    // stack: 5 - 2 - 3 = 0. The refused orders above must not have taken a piece, or these would
    // fail.
    EXPECT_EQ(player.Ask<P_ITEM_SELL_RESULT>(P_ITEM_SELL{{{food, 10110001, 2}}}).user_info->gold,
              100'000 + 2 * 20);
    EXPECT_EQ(player.Ask<P_ITEM_CONTRIBUTE_GUILD_RESULT>(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 3}}})
                  .user_info->contribute_point,
              3 * 6);
    EXPECT_EQ(Count(10110001), 0);
}

TEST_F(CommandTest, ThingsAreEatenOpenedAndPutTogether) {
    // Both start at 5, so the gains can be read off: two portions bring 24 food for a total of 29,
    // and 20 action points for 25. One portion of the three is left, too few for the second order
    // of two.
    player.Change([](GameAccount& account) { account.user.foodfull = account.user.action_point = 5; });
    const int64_t food = Own(10110001, 3);
    const auto eaten = player.Ask<P_ITEM_ADD_FOOD_RESULT>(P_ITEM_ADD_FOOD{food, 10110001, 2});
    EXPECT_EQ(eaten.user_info->foodfull, 5 + 2 * 12);
    EXPECT_EQ(eaten.user_info->action_point, 5 + 2 * 10);
    EXPECT_EQ(eaten.stack_info->cnt, 1);
    Refused(P_ITEM_ADD_FOOD{food, 10110001, 2}, ERR_NOT_ENOUGH_CASH);

    const int64_t box = Own(10610001, 5), basket = Own(11110001, 2), pouch = Own(11010001, 1);
    const auto opened = player.Ask<P_ITEM_GACHA_ITEM_RESULT>(P_ITEM_GACHA_ITEM{box, 10610001, 5});
    const ItemList& loot = *opened.itemList;
    EXPECT_GT(loot.stack_items.size() + loot.equip_infos.size() + loot.pet_equip_items.size(), 0u);
    // The cnt in the answer is the new total in the bag, not the gain, so it is compared with
    // Count after opening.
    for (const StackItem& stack : loot.stack_items) EXPECT_EQ(stack.cnt, Count(stack.sidx)) << "totals";
    sandbox.Game().PlanRoll(800);
    EXPECT_EQ(player.Ask<P_ITEM_GACHA_MONEY_RESULT>(P_ITEM_GACHA_MONEY{pouch, 11010001, 1}).user_info->gold,
              100'800);
    // The wanted choice is part of the order. A refused choice has to leave the baskets unopened,
    // because the next order uses both of them.
    Refused(P_ITEM_BUY_ITEM{basket, 11110001, 20490006, 1});  // not among the choices
    const auto friends = player.Ask<P_ITEM_BUY_ITEM_RESULT>(P_ITEM_BUY_ITEM{basket, 11110001, 20400133, 2});
    EXPECT_EQ(friends.itemList->stack_items.front().cnt, 2);

    Own(20110002, 1000);
    const auto combined = *player.Ask<P_ITEM_COMBINE_RESULT>(P_ITEM_COMBINE{20110002}).stack_item_list;
    EXPECT_THAT(combined, SizeIs(2));
    EXPECT_EQ(combined[0].cnt, 1000 - 60);
}

TEST_F(CommandTest, RecipesTakeFittingMaterialsOnly) {
    Own(40110001, 4);
    Own(40710001, 2);
    auto order = [](int meat, int grain) {
        P_ITEM_COMBINE_LAB ask;
        ask.mat_items = {.nCookItemIdx = 500000001, .nCookItemCnt = 2, .btKind = 300};
        ask.mat_items.list[0] = {{40110001, meat}};
        ask.mat_items.list[1] = {{40710001, grain}};
        return ask;
    };
    // Two dishes take 4 and 2. The first order is one short in the first slot; the second has the
    // right sum of six in the wrong shares. So each slot has to be checked by itself.
    Refused(order(3, 2));
    Refused(order(2, 4), ERR_DB);
    const int before = Count(10110001);
    const auto cooked = player.Ask<P_ITEM_COMBINE_LAB_RESULT>(order(4, 2));
    EXPECT_EQ(cooked.target_item_info.cnt, before + 2);
    EXPECT_THAT(cooked.mat_item_info_list, Each(testing::Field(&StackItem::cnt, 0)));

    // Reports one step and returns the progress in the answer. The expected 2 differs from the
    // reported 1: progress follows the dishes that were cooked, and a repeated report adds
    // nothing.
    auto report = [&] {
        const P_USER_MISSION_UPDATE dish{400005, QUEST_TYPE::WEEKLY, 1};
        return player.Ask<P_USER_MISSION_UPDATE_RESULT>(dish).mission_info->process_cnt;
    };
    EXPECT_EQ(report(), 2) << "two at once";
    EXPECT_EQ(report(), 2) << "clients report the meat, too";
    Own(40110001, 4);
    Own(40710001, 2);
    player.Ask<P_ITEM_COMBINE_LAB_RESULT>(order(4, 2));
    EXPECT_EQ(report(), 4);
    EXPECT_EQ(DoneAtOpening(100046), 4) << "a quest for four dishes that opens now";
}

TEST_F(CommandTest, TheCauldronMeltsPetEquipment) {
    player.Change([](GameAccount& account) { account.user.gold = 10'000'000; });
    std::vector<EquipAlchemyData> pieces;
    for (int i = 0; i < 5; ++i) pieces.push_back({OwnPetEquipment(32104001, 0, 2), 32104001, 2});
    Refused(P_ITEM_PET_EQUIP_ALCHEMY{pieces}, ERR_NOT_ENOUGH_CASH);  // no stones
    Own(20610030, 4);
    constexpr size_t FULL = 300;
    player.Change([](GameAccount& account) {
        // The bag gets 300 blank entries beside the five pieces, 305 together. Composing removes
        // the five and adds one, 305 - 5 + 1 = 301, which is the FULL + 1 expected below.
        auto& bag = account.bag.pet_item;
        bag.resize(bag.size() + FULL);
    });
    const auto composed = player.Ask<P_ITEM_PET_EQUIP_ALCHEMY_RESULT>(P_ITEM_PET_EQUIP_ALCHEMY{pieces});
    EXPECT_EQ(composed.success, 1) << "five pieces always succeed";
    EXPECT_EQ(composed.stack_item->cnt, 0) << "grade 2 x (tier 4 - 3) x 2 stones";
    EXPECT_EQ(composed.user_info->gold, 10'000'000 - 64 * 40);
    EXPECT_THAT(player.Account().bag.pet_item, SizeIs(FULL + 1)) << "what comes of several needs no room";
    player.Change([](GameAccount& account) { account.bag.pet_item.clear(); });

    const int64_t target = OwnPetEquipment(32101001, 0);
    pieces.clear();
    for (int i = 0; i < 3; ++i) pieces.push_back({OwnPetEquipment(32101001, 0), 32101001, 1});
    const auto softened =
        player.Ask<P_ITEM_PET_EQUIP_SOFTEN_RESULT>(P_ITEM_PET_EQUIP_SOFTEN{{target, 32101001, 1}, pieces});
    EXPECT_NE(softened.pet_equip_item->main1_value, 10000) << "its lines are new";
    const auto broken = player.Ask<P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT>(
        P_ITEM_PET_EQUIP_DISASSEMBLE{{{target, 32101001, 1}}});
    EXPECT_THAT(*broken.add_items, SizeIs(1));
    Refused(P_ITEM_PET_EQUIP_DISASSEMBLE{{{target, 32101001, 1}}}, ERR_EXISTS_EQUIP_ITEM);

    // All that the window promises, each time: fusing stones come from nowhere else.
    for (const auto& [index, row] : SampleTables()._EquipItems->equippetitems) {
        if (row.m_bttier < 4) continue;
        // The promise comes from DisassembleYield, called with a span over this one piece, and the
        // gain from the command. Both are summed per item, so an item listed twice on one side and
        // once on the other still compares equal.
        const AlchemyCosts::Piece piece{row.nNamedType, row.m_bttier, 1};
        std::map<int, int64_t> promised, gained;
        for (const auto& good :
             AlchemyCosts::DisassembleYield(*SampleTables()._EquipItems, {&piece, 1}).materials)
            promised[good.item] += good.count;
        const P_ITEM_PET_EQUIP_DISASSEMBLE apart{{{OwnPetEquipment(index, 0), index, 1}}};
        const auto result = player.Ask<P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT>(apart);
        for (const ItemListInfo& good : *result.add_items) gained[good.item_sidx] += good.item_cnt;
        EXPECT_EQ(gained, promised) << index;
        // A piece of tier 4 gives 1 stone, tier 5 gives 2. This stands after the comparison of the
        // maps because operator[] would add an entry of 0 for a missing item.
        EXPECT_EQ(gained[20610030], row.m_bttier - 3) << index;
    }
}

TEST_F(CommandTest, ShopsChargeLimitAndRefill) {
    constexpr int FOOD = 100300000, DUMPLING = 100300001;
    const auto shop = player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{FOOD});
    EXPECT_EQ(shop.shop_ConfigInfo.m_nshopgroup, FOOD);
    EXPECT_THAT(shop.list, SizeIs(6));
    const int before = Count(10110001);
    // Three at 120 cost 360 and leave 99640 gold. They also count toward the limit of five, so
    // three more would make six and are refused. The refresh, and later the six hours, each start
    // that count anew.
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
    // Keeps the number of the letter, so that the same order can be sent again once the letter has
    // gone and must then be refused.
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
    // One second beyond the 3600 that the dish lasts. An ended buff is left out of the answer, not
    // sent with a time of zero.
    sandbox.Game().MoveClock(3601);
    EXPECT_FALSE(player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info);
}

TEST_F(CommandTest, TheSmithyBeginsWithWhatCanBeWornAndFillsEachPlace) {
    constexpr int SMITHY = 100100000, MOST_PLACES = 12;
    player.Change([](GameAccount& account) { account.user.lv = 1; });
    std::vector<int> offers;
    for (const ShopItem& each : player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{SMITHY}).list)
        offers.push_back(each.m_nitemidx);
    // ASSERT, because the next line erases seven places and would run past the end of a shorter
    // list.
    ASSERT_THAT(offers, SizeIs(MOST_PLACES)) << "each can be paid for";
    // The first seven places are not checked by row. The last five must hold exactly these rows,
    // in whatever order they lie.
    offers.erase(offers.begin(), offers.begin() + 7);
    EXPECT_THAT(offers, UnorderedElementsAre(30102001, 30502001, 32102001, 32302001, 32503001));
}

TEST_F(CommandTest, WhatIsSoldOutComesBackInItsTime) {
    constexpr int SPECIAL = 100800000;
    const P_SHOP_ITEM_BUY scrolls{SPECIAL, 100800004, 3}, pack{SPECIAL, 100800005, 1};
    player.Change([](GameAccount& account) { account.user.cristal1 = 10'000; });
    player.Ask<P_SHOP_ITEM_BUY_RESULT>(scrolls);
    player.Ask<P_SHOP_ITEM_BUY_RESULT>(pack);
    // The clock runs 29 days and then one more: after 29 the scrolls are still sold out, after 30
    // they are back. The pack has waited just as long in the same shop and stays refused.
    sandbox.Game().MoveClock(29 * 86400);
    Refused(scrolls);
    sandbox.Game().MoveClock(86400);
    EXPECT_EQ(player.Try(scrolls), 0);
    Refused(pack);  // its levels are paid once in a life
    // The scrolls were bought again just above, so without this step the next order would find
    // them sold out. With changes at 0 the account has no time recorded for this shop, and its
    // earlier purchases must no longer stand in the way.
    player.Change([](GameAccount& account) { account.shops[SPECIAL].changes = 0; });
    EXPECT_EQ(player.Try(scrolls), 0) << "bought when this shop had no time yet";
}

TEST_F(CommandTest, ARenewalBringsFirstWhatDidNotLieThere) {
    constexpr size_t PLACES = 6;
    player.Change([](GameAccount& account) {
        account.user.lv = 80;  // and can wear all
        account.user.contribute_point = 100'000;
    });
    // Collects the offers in the first six places. Since at() throws when a shop lists fewer, a
    // short list fails the test instead of being read past its end.
    const auto open = [](std::vector<ShopItem> offers) {
        std::set<int> goods;
        for (size_t place = 0; place < PLACES; ++place) goods.insert(offers.at(place).m_nidx);
        return goods;
    };
    struct Case {
        int shop;
        size_t others;  // that the shop has
    };
    // Both lists together must show 6 + others. With 6 others the renewal is wholly new, 12
    // together; with 1 it brings that one and five known offers, 7; with 5 it brings those and one
    // known offer, 11.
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
    // The pass is kept as a stack of 28, one for each day, which the daily check takes down. While
    // some are left, a second pass is refused.
    EXPECT_EQ(player.Ask<P_SHOP_ITEM_BUY_RESULT>(pass).stack_item->cnt, 28);
    Refused(pass);  // it runs
    auto mails = [&] { return player.Account().mails.size(); };
    size_t before = mails();
    sandbox.Game().MoveClock(86400);
    // One day later 28 has become 27 and one letter has come. The answer names the changed stacks
    // by number, and these go straight into the next request; a second check on the same day names
    // none.
    const auto changed = player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY()).stack_lists.value();
    EXPECT_EQ(player.Ask<P_ITEM_STACK_LIST_RESULT>(P_ITEM_STACK_LIST{changed}).list->front().cnt, 27);
    EXPECT_EQ(mails(), before + 1);
    EXPECT_TRUE(player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY()).stack_lists->empty());
    // 40 days at once are more than the 27 that are left. The check has to make up for each missed
    // day that the pass covers and stop there: 1 + 27 = 28 letters, not 41.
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
    // The fourth letter is expected from level 30 on, and from 45 a further one could be due.
    // Should the table of levels change, the test stops here and shows the level, before the count
    // of letters misleads.
    ASSERT_TRUE(level >= 30 && level < 45) << level;
    EXPECT_EQ(mails(), before + 4);
    player.Ask<P_USER_LEVEL_UP_RESULT>(P_USER_LEVEL_UP());
    EXPECT_EQ(mails(), before + 4) << "paid once";
}

TEST_F(CommandTest, QuestsCountPayOnceAndOpenTheNext) {
    const P_USER_MISSION_REWARD reward{100000, QUEST_TYPE::MAIN};
    Refused(reward);
    // The report claims 50 steps, but the quest asks for one, so 1 is stored.
    const auto counted =
        player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{100000, QUEST_TYPE::MAIN, 50});
    EXPECT_EQ(counted.mission_info->process_cnt, 1) << "never above the goal";
    player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    const auto paid = player.Ask<P_USER_MISSION_REWARD_RESULT>(reward);
    EXPECT_EQ(paid.user_info->gold, 100'000 + 500);
    EXPECT_EQ(paid.new_mission_info->qidx, 100003);
    EXPECT_EQ(paid.new_mission_info->process_cnt, 1) << "it asks for a hatched creature, and there is one";
    EXPECT_EQ(paid.mission_db_info->isReward, 1);
    Refused(reward);

    // A quest that cannot be counted is answered without an error, so the stored account is
    // compared before and after to show that nothing was written.
    for (const int unknown : {100009, 999999}) {
        const std::string before = player.Kept();
        player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{unknown, QUEST_TYPE::MAIN, 1});
        EXPECT_EQ(player.Kept(), before) << "accepted without effect";
    }

    // Three captures are written straight into the deeds, without a battle. Missions that open
    // after the assignment are filled from such deeds, so the first of them begins with progress
    // although it was not open at the time.
    player.Change([](GameAccount& me) { me.deeds[static_cast<int>(GuildUI::QuestTrigger::CAPTURECNT)] = 3; });
    player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{601001, QUEST_TYPE::ASSIGNMENT, 1});
    const auto assignment =
        player.Ask<P_USER_MISSION_REWARD_RESULT>(P_USER_MISSION_REWARD{601001, QUEST_TYPE::ASSIGNMENT});
    ASSERT_THAT(*assignment.newMissions, SizeIs(2));
    EXPECT_EQ(assignment.newMissions->front().process_cnt, 1) << "a friend was captured before";
    EXPECT_EQ(player.Account().mails.back().mail_type, 7);

    player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{300001, QUEST_TYPE::DAILY, 1});
    // No sign-in and no daily check lies between: asking for the list is enough to have
    // yesterday's progress cleared.
    sandbox.Game().MoveClock(86400);
    const auto daily = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::DAILY});
    EXPECT_THAT(*daily.quest_list, Each(testing::Field(&QuestInfo::process_cnt, 0)));
    EXPECT_TRUE(player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1}).free);
    EXPECT_EQ(player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1}).user_info->cristal1, 90);
    // A renewal needs side quests that have not been begun. With progress in each quest there is
    // nothing to exchange, and the refusal must not cost crystals.
    player.Change([](GameAccount& me) {
        for (QuestInfo& quest : me.quests) quest.process_cnt = 1;
    });
    Refused(P_USER_SUBQUEST_REFRESH{1});  // all are under way
}

// The bosses of Normal, as far as the one that the fifth quest for a boss wants.
constexpr int BOSSES[] = {100002, 100013, 100005, 100008, 100019};

// Holds the tables against the code: each trigger that a main quest or an assignment uses must be
// known to HasPast. A set is filled first, so a trigger shared by many rows is reported once.
TEST(Pasts, AreKnownOfAllThatTheStoryAsksFor) {
    std::set<int> triggers;
    for (const auto& [index, quest] : SampleTables()._GuildQuestTable->mainquest)
        triggers.insert(quest.m_variableidx);
    for (const auto& [index, quest] : SampleTables()._AssignmentTable->AssignmentList)
        triggers.insert(quest.m_variableidx);
    triggers.erase(0);  // a chapter's reward
    for (const int trigger : triggers)
        EXPECT_TRUE(HasPast(static_cast<GuildUI::QuestTrigger>(trigger)))
            << trigger << " needs a row in PASTS (sandbox/game/rules/quests.cpp)";
}

TEST_F(CommandTest, TheStoryCountsWhatItAsksForOnce) {
    constexpr int THREE_WINS = 100050, SPROUTLING_STONE = 100099, SUNPUP_PIECE = 20200111;
    // Raises the wins in the stored account without a fight or a report. Progress has to be found
    // from that number and what was counted before.
    auto win = [this] { player.Change([](GameAccount& account) { ++account.arena.wins; }); };
    auto report = [this] {
        const P_USER_MISSION_UPDATE won{THREE_WINS, QUEST_TYPE::MAIN, 1};
        return player.Ask<P_USER_MISSION_UPDATE_RESULT>(won).mission_info->process_cnt;
    };
    EXPECT_EQ(DoneAtOpening(THREE_WINS), 0);
    win();
    EXPECT_EQ(report(), 1);
    win();
    // Asking for the list already counts the second win. The report after it must find that done
    // and answer 2, not 3.
    player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
    EXPECT_EQ(report(), 2) << "the list has counted it";

    Own(SUNPUP_PIECE, 90);
    player.Ask<P_ITEM_COMBINE_RESULT>(P_ITEM_COMBINE{.item_sidx = SUNPUP_PIECE});
    EXPECT_EQ(DoneAtOpening(SPROUTLING_STONE), 0) << "it asks for another kind";
}

TEST_F(CommandTest, MissionsEndWhenTheBoardSaysSo) {
    constexpr struct {
        QUEST_TYPE type;
        Data::QUEST_GROUP group;
    } kinds[] = {{QUEST_TYPE::DAILY, Data::QUEST_GROUP::DAILY},
                 {QUEST_TYPE::WEEKLY, Data::QUEST_GROUP::WEEKLY},
                 {QUEST_TYPE::MONTHLY, Data::QUEST_GROUP::MONTHLY}};
    // Each kind sets the progress to 1 again, because the clock has moved on for the kind before
    // it and may have cleared the others.
    for (const auto& [type, group] : kinds) {
        player.Change([](GameAccount& me) {
            for (QuestInfo& quest : me.quests) quest.process_cnt = 1;
        });
        auto done = [&, type = type] {
            return player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{type})
                .quest_list->front()
                .process_cnt;
        };
        // The time left is worked out from the sandbox clock and EndOfMissions. Five seconds
        // before the end the progress is still 1; the last five bring the clock to the end itself,
        // where it must be 0. So the end belongs to the new period.
        const DateTime now = ConvertTimestampToDateTime(sandbox.Game().Now());
        const int64_t left = (GuildUI::EndOfMissions(group, now) - now).TotalSeconds();
        sandbox.Game().MoveClock(left - 5);
        EXPECT_EQ(done(), 1) << static_cast<int>(type);
        sandbox.Game().MoveClock(5);
        EXPECT_EQ(done(), 0) << static_cast<int>(type);
    }
}

TEST_F(CommandTest, AQuestAsksForWhatItsRowSaysToday) {
    constexpr int BEES = 100017;  // twelve when this one was begun
    // The stored quest has 11 of 12, but its row now asks for 10. Signing in brings the goal up to
    // date, so 11 is enough and the reward is paid without another report.
    player.Change([](GameAccount& me) {
        me.quests = {{.qidx = BOSSES[1], .isReward = 1},
                     {.qidx = BEES, .process_cnt = 11, .process_finish_cnt = 12}};
    });
    player.SignIn();
    const auto listed = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
    EXPECT_THAT(*listed.quest_list, testing::Contains(testing::Field(&QuestInfo::process_finish_cnt, 10)));
    player.Ask<P_USER_MISSION_REWARD_RESULT>(P_USER_MISSION_REWARD{BEES, QUEST_TYPE::MAIN});
}

TEST_F(CommandTest, StoredAccountsGoOnWhereTheyStand) {
    constexpr int EVOLUTION = 100006, MUSHROOMS = 100052, INKWELL = 100010, LAST = 100045;
    // Here rewarded and open describe the stored quests, and openNow what must be open after
    // signing in, in that order. The progress of the stored open ones is done: with 0 the errand
    // that now lies behind the player is dropped and the story goes on, while 99 of 99 means that
    // a reward is waiting, so the quest stays.
    const struct {
        const char* account;
        std::vector<int> rewarded, open;
        std::vector<int> openNow;
        int done = 0;
    } cases[] = {
        {"before the evolution", {100007}, {100051}, {100051}},
        {"at it", {100007, 100051}, {EVOLUTION}, {EVOLUTION}},
        {"after it", {100007, 100051, EVOLUTION}, {100053}, {100053}},
        {"between two quests", {100007, 100051, EVOLUTION}, {}, {100053}},
        {"at an errand that has moved behind them", {INKWELL}, {MUSHROOMS}, {100020}},
        {"at one whose reward still waits there", {INKWELL}, {MUSHROOMS}, {MUSHROOMS}, 99},
        {"at two that were open at once", {100007}, {100053, 100051, 100020}, {100051}},
        {"at the end of the story", {INKWELL, LAST}, {}, {}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.account);
        player.Change([&](GameAccount& me) {
            // Each case writes the quests from nothing, with the bosses already rewarded, so that
            // it does not inherit what the case before has opened.
            me.quests.clear();
            for (int boss : BOSSES) me.quests.push_back({.qidx = boss, .isReward = 1});
            for (int quest : each.rewarded) me.quests.push_back({.qidx = quest, .isReward = 1});
            for (int quest : each.open)
                me.quests.push_back({.qidx = quest, .process_cnt = each.done, .process_finish_cnt = 99});
        });
        const auto gold = User().gold;
        player.SignIn();
        const auto listed = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
        std::vector<int> open;
        for (const QuestInfo& quest : *listed.quest_list)
            if (quest.isReward == 0) open.push_back(quest.qidx);
        EXPECT_EQ(open, each.openNow);
        EXPECT_EQ(User().gold, gold) << "what was passed is not paid";
    }
}

TEST_F(CommandTest, ASealedBookBringsASkillThatIsNotThereYet) {
    constexpr int SEALED = 10210001, CIRCLE = 10310004, SONG = 10310006;
    // The book for CIRCLE must be there already, or the test would show nothing about passing over
    // what is owned. With the planned roll of 0 the sealed book must then bring SONG.
    ASSERT_THAT(player.Account().bag.skill_book, testing::Contains(testing::Field(&SkillItem::sidx, CIRCLE)));
    sandbox.Game().PlanRoll(0);
    const auto opened =
        player.Ask<P_SKILL_BOOK_UNLOCK_RESULT>(P_SKILL_BOOK_UNLOCK{Own(SEALED, 1), SEALED, 1});
    EXPECT_EQ(opened.skills.front().sidx, SONG);
}

TEST_F(CommandTest, ComingAndStayingBringsMail) {
    using ATTEND = P_USER_ATTEND_REWARD::ATTEND_TYPE;
    player.Ask<P_USER_ATTEND_REWARD_RESULT>(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    Refused(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    sandbox.Game().MoveClock(86400);
    player.Ask<P_USER_ATTEND_REWARD_RESULT>(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    const auto series = player.Ask<P_USER_ATTEND_REWARD_INFO_RESULT>(P_USER_ATTEND_REWARD_INFO());
    EXPECT_EQ(series.attends->front().attend_num, 2);

    // The wait for this reward is asked about first, and it is not yet due. Five minutes with a
    // daily check, twice over, make 600 seconds; then it is paid and current_key moves on to 1.
    player.Ask<P_ACC_CONNECT_INFO_RESULT>(P_ACC_CONNECT_INFO());
    Refused(P_REWARD_ACC_CONNECT());
    for (int poll = 0; poll < 2; ++poll) {
        sandbox.Game().MoveClock(300);
        player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
    }
    player.Ask<P_REWARD_ACC_CONNECT_RESULT>(P_REWARD_ACC_CONNECT());
    EXPECT_EQ(player.Ask<P_ACC_CONNECT_INFO_RESULT>(P_ACC_CONNECT_INFO()).current_key, 1);

    EXPECT_TRUE(player.Ask<P_USER_USE_COUPON_RESULT>(P_USER_USE_COUPON{"WILDHOLLOW"}).success);
    Refused(P_USER_USE_COUPON{"WILDHOLLOW"}, ERR_COUPON_ALEADY_USE);
    Refused(P_USER_USE_COUPON{"nothing"}, ERR_COUPON_NOT_FOUND);
    const size_t mails = player.Account().mails.size();
    EXPECT_GE(mails, 5u);
    // With 0 in place of a letter's number, every letter is taken at once.
    player.Ask<P_MAIL_RECEIVE_RESULT>(P_MAIL_RECEIVE{0});
    EXPECT_TRUE(player.Ask<P_MAIL_LIST_RESULT>(P_MAIL_LIST{0}).mail_list.empty());
}

TEST_F(CommandTest, MailThatFindsNoRoomWaitsAndHoldsNothingUp) {
    player.Change([](GameAccount& account) {
        account.mails = {account.mails.front(), account.mails.front()};
        account.mails[0].itemList = {{.sidx = 30101001, .cnt = 1000}};
        account.mails[1].itemList = {{.sidx = 2, .cnt = 50}};
    });
    EXPECT_EQ(player.Ask<P_MAIL_RECEIVE_RESULT>(P_MAIL_RECEIVE{0}).user_info->gold, 100'050);
    EXPECT_THAT(player.Account().mails, SizeIs(1));
    // Taking everything again is answered with 0, which is no error, although nothing could be
    // taken. Naming that one letter by its number is refused instead.
    EXPECT_EQ(player.Try(P_MAIL_RECEIVE{0}), 0) << "the client says which bag is full";
    EXPECT_THAT(player.Account().mails, SizeIs(1));
    Refused(P_MAIL_RECEIVE{player.Account().mails.front().m_idx});
}

TEST_F(CommandTest, AClockSetAheadAndBackHoldsNothingUp) {
    constexpr int SMITHY = 100100000, WEEK = 7 * 86400;
    using HATCH = P_SET_HATCHER::HATCH_TYPE;
    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    Own(20490001, 1);
    Own(20610082, 2);
    player.Change([](GameAccount& account) { account.user.incubator = 2, account.arena.wins = 1; });
    // Takes one reading of five waits by name. It is called with the clock a week ahead and again
    // after it has been set back, and the two are compared name by name.
    const auto secondsLeft = [&] {
        return std::map<std::string, int64_t>{
            {"nest", player.Ask<P_HATCHER_LIST_RESULT>(P_HATCHER_LIST()).info.back().left_time},
            {"shop", player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{SMITHY}).left_Time},
            {"side quests",
             player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::SUB}).refresh_left_time},
            {"dish", player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info->nLeftTime},
            {"rivals", player.Ask<P_PVP_TARGET_TIME_RESULT>(P_PVP_TARGET_TIME()).refresh_left_time}};
    };
    // These waits are begun or renewed while the clock is a week ahead. A deadline kept from then
    // lies a week further off once the clock is back, so a plain difference would show about
    // 604800 seconds more. The remaining times must stay as they were.
    sandbox.Game().MoveClock(WEEK);
    player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{2, 20490001, HATCH::NORMAL});
    player.Ask<P_SHOP_BUFF_ITEM_BUY_RESULT>(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1});
    player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{0});
    player.Ask<P_REWARD_ARENA_RESULT>(P_REWARD_ARENA{REWARD::DAILY});
    const auto ahead = secondsLeft();
    sandbox.Game().MoveClock(-WEEK);
    for (const auto& [what, left] : secondsLeft()) EXPECT_NEAR(left, ahead.at(what), 5) << what;
    EXPECT_EQ(player.Ask<P_REWARD_ARENA_INFO_RESULT>(P_REWARD_ARENA_INFO()).day, 1);
}

TEST_F(CommandTest, TheGuildSellsPointsAndTeaches) {
    const auto price = [&] {
        return player.Ask<P_GET_DONATE_POINT_INFO_RESULT>(P_GET_DONATE_POINT_INFO{2}).price;
    };
    // The price rises by a fifth with a purchase: 3500 x 1.2 = 4200. The purchase itself is
    // charged at the old price and leaves 96500 gold.
    EXPECT_EQ(price(), 3500);
    const auto donated = player.Ask<P_BUY_DONATE_POINT_RESULT>(P_BUY_DONATE_POINT{2});
    EXPECT_EQ(donated.user_info->gold, 100'000 - 3500);
    EXPECT_EQ(donated.user_info->contribute_point, 5000);
    EXPECT_EQ(price(), 4200) << "a fifth more each time";

    Refused(P_GUILD_SKILLUP{5100101, 1}, ERR_NOT_ENOUGH_CASH);
    Refused(P_BUY_SKILL_POINT{3, 1});  // not the price
    player.Change([](GameAccount& account) { account.user.guild_skill_point = 3; });
    // The order goes straight to level 2 and pays for both steps, 1 + 2 = 3 points, which is all
    // there were. The reset gives back the same 3.
    const auto raised = player.Ask<P_GUILD_SKILLUP_RESULT>(P_GUILD_SKILLUP{5100101, 2});
    EXPECT_EQ(raised.skill_info->lv, 2);
    EXPECT_EQ(raised.user_info->guild_skill_point, 0) << "1 + 2";
    EXPECT_EQ(player.Ask<P_GUILD_RESET_SKILL_RESULT>(P_GUILD_RESET_SKILL()).user_info->guild_skill_point, 3);
}

TEST_F(CommandTest, ABattleIsPaidAndRewardedOnce) {
    const auto started = player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(started.user_info->action_point, 61 - 5);
    // The first key is one off the key given out at the start, and the rest is right, so the
    // refusal is down to the key. The battle must stay open afterwards, since the same end is then
    // accepted with the proper key.
    P_GAME_BATTLE_END end{.stageIdx = 1101,
                          .battleID = 11010,
                          .battleMode = BattleType::Gate,
                          .battlePets = {{wolf, WOLF, 0}},
                          .killMonster = {{300144, 1}, {300001, 1}},
                          .battleKey = started.battle_key + 1};
    Refused(end);
    end.battleKey = started.battle_key;
    const auto won = player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    // The first victory pays for the path as well: 4 fights of 3 monsters at 40 each are 480, and
    // twice that is 960. Shared between the summoner and one pet, this gives 480 each.
    EXPECT_EQ(won.total_exp, 2 * 4 * 3 * 40) << "twice four fights on its path";
    EXPECT_EQ(won.per_exp, 480);
    EXPECT_EQ(won.pets_info.front().exp, 480);
    EXPECT_THAT(won.itemList->stack_items, testing::Contains(testing::Field(&StackItem::sidx, 20490001)))
        << "the first time";
    EXPECT_EQ(won.pets_info.front().lv, 1);
    EXPECT_EQ(User().gold, 100'000 + won.gold);
    EXPECT_EQ(User().stage, 1101);
    Refused(end);
    Refused(P_GAME_BATTLE_START{1203, BattleType::Capture});  // not open yet
    Refused(P_GAME_BATTLE_START{11, BattleType::Gate});       // an event has no gate

    end.battleMode = BattleType::Capture;
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1101, BattleType::Capture}).battle_key;
    // The refusals from here on each spoil one thing in an end that is otherwise good. None of
    // them may close the battle, because the last end is accepted with the same key.
    const KillMonster usual = end.killMonster.back();
    end.killMonster = {usual};
    end.capturePetSidx = 102013;
    Refused(end);  // no dragon lives there
    end.capturePetSidx = 106011;
    end.battlePets.push_back(end.battlePets.front());
    Refused(end);  // the same pet twice
    end.battlePets.pop_back();
    for (const std::vector<KillMonster>& strange :
         {std::vector{KillMonster{300102, usual.level}}, {{usual.sidx, 80}}, std::vector(99, usual)}) {
        end.killMonster = strange;
        Refused(end);  // another stage's, too strong, too many
    }
    end.killMonster = {usual};
    EXPECT_EQ(player.Ask<P_GAME_BATTLE_END_RESULT>(end).pet_info->sidx, 106011);

    constexpr int ALLEYPAWS = 103011;
    player.Change([](GameAccount& account) { account.user.action_point = 3; });  // exactly enough
    end = {.stageIdx = 1102, .battleMode = BattleType::Capture, .capturePetSidx = ALLEYPAWS};
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1102, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    // Removes the captured pet and keeps the first one. The quest still opens with 1, so captures
    // have to be counted from a record and not from the pets that the account holds.
    player.Change([](GameAccount& account) { account.pets.resize(1); });
    EXPECT_EQ(DoneAtOpening(100014), 1) << "it was captured, though it has left";
    player.Change([](GameAccount& account) {
        account.deeds[static_cast<int>(GuildUI::QuestTrigger::EVOLUTIONCNT)] = 1;
    });
    EXPECT_EQ(DoneAtOpening(100006), 1) << "older accounts have counted so";
    player.Change([](GameAccount& account) { account.pets.front().exp = 500; });
    EXPECT_GT(player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(P_GAME_PET_LEVEL_UP{{{wolf, WOLF, 1, 3}}})
                  .pets_info.front()
                  .lv,
              1);

    Refused(P_GAME_BATTLE_START{101, BattleType::DailyStage}, ERR_NOT_ENOUGH_CASH);
    Own(20610042, 2);
    const int key =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{101, BattleType::DailyStage}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = 101, .battleMode = BattleType::DailyStage, .battleKey = key});
    EXPECT_THAT(*player.Ask<P_DAILY_STAGE_INFO_RESULT>(P_DAILY_STAGE_INFO()).daily_stage_list, SizeIs(1));
    Refused(P_GAME_BATTLE_START{101, BattleType::DailyStage});
    // A new day opens the chore again, yet a quest that opens now must still count yesterday's
    // victory. That count cannot rest on the list of today's stages.
    sandbox.Game().MoveClock(86400);
    EXPECT_EQ(DoneAtOpening(100085), 1) << "it was won yesterday";
}

TEST_F(CommandTest, TheFirstVictoryOverAFloorsBossIsOne) {
    constexpr int ON_THE_WAY = 10011, ECHO_STAIRS = 10012, SCROLL = 20610010;
    // Plays one battle from start to end and returns its result. The action points are filled up
    // before each, because the test plays 26 battles in a row.
    auto win = [&](int battle = ECHO_STAIRS) {
        player.Change([](GameAccount& account) { account.user.action_point = 60; });
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{battle, BattleType::Labyrinth});
        return player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{.stageIdx = battle,
                                                                      .battleID = battle,
                                                                      .battleMode = BattleType::Labyrinth,
                                                                      .battlePets = {{wolf, WOLF, 0}},
                                                                      .battleKey = started.battle_key});
    };
    player.Change([](GameAccount& account) { Raise(account.pets.front(), 24); });
    EXPECT_EQ(DoneAtOpening(100087), 0);
    const auto first = win(), second = win();
    EXPECT_GT(first.total_exp, 10 * second.total_exp);
    EXPECT_THAT(first.itemList->stack_items, SizeIs(3)) << "all that its floor has";
    EXPECT_EQ(DoneAtOpening(100087), 1) << "nobody has to beat it again";

    const int scrolls = Count(SCROLL);
    // What is found is partly chance, so one victory would show little: twelve on the way must
    // bring no scroll, and twelve over the boss at least one.
    for (int time = 0; time < 12; ++time) win(ON_THE_WAY);
    EXPECT_EQ(Count(SCROLL), scrolls) << "only keepers have some";
    for (int time = 0; time < 12; ++time) win();
    EXPECT_GT(Count(SCROLL), scrolls);
}

TEST_F(CommandTest, NobodyPaysATicketForNothing) {
    constexpr int BALLOON = 20610040, FAIR = 11, FIGHTS = 20;
    // There is one ticket for each fight and none to spare, so a fight that took two would leave a
    // later one refused. Twenty tries are made because the loot may differ, and each must bring
    // something.
    Own(BALLOON, FIGHTS);
    for (int fight = 0; fight < FIGHTS; ++fight) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{FAIR, BattleType::Capture});
        const auto won = player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = FAIR, .battleMode = BattleType::Capture, .battleKey = started.battle_key});
        EXPECT_FALSE(won.itemList->stack_items.empty());
    }
}

TEST_F(CommandTest, AFullBagSendsWhatIsFoundByMail) {
    constexpr int STAIRS = 10011, FIGHTS = 60;
    player.Change([](GameAccount& account) {
        // 1000 copies of one piece fill the bag for the summoner's equipment and leave the one for
        // pets as it is. The letters are cleared, so that those found at the end come from these
        // fights.
        account.bag.equip.resize(1000, account.bag.equip.front());
        account.mails.clear();
        account.user.action_point = 1000;
    });
    for (int fight = 0; fight < FIGHTS; ++fight) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{STAIRS, BattleType::Labyrinth});
        player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = STAIRS, .battleMode = BattleType::Labyrinth, .battleKey = started.battle_key});
    }
    const GameAccount account = player.Account();
    EXPECT_FALSE(account.bag.pet_item.empty()) << "there is room for those";
    // Without a letter the loop below would pass without having checked anything.
    ASSERT_FALSE(account.mails.empty());
    for (const MailInfo& mail : account.mails)
        EXPECT_EQ(ListTypeOf(mail.itemList.front().sidx), LIST_TYPE::SUMMONER_ITEM);
}

TEST_F(CommandTest, AVisitBegunBeforeMidnightWasYesterdays) {
    constexpr int CHORE = 101;
    Own(20610042, 9);
    // The number of visits is both the switch and the expected count. In the first round midnight
    // passes between start and end, so today has 0. In the second nothing moves and today has 1;
    // the start is accepted because the late victory did not use up the new day.
    for (const int visits : {0, 1}) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{CHORE, BattleType::DailyStage});
        if (visits == 0) sandbox.Game().MoveClock(86400);
        player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = CHORE, .battleMode = BattleType::DailyStage, .battleKey = started.battle_key});
        EXPECT_THAT(player.Account().today.stages, SizeIs(visits));
    }
}

TEST_F(CommandTest, WhoeverIsBehindLearnsMore) {
    constexpr int DEWPATH = 1102, GLADE = 1103, BEE = 300002;
    constexpr int FOUGHT = 60, GIVEN_UP = 15;  // seconds
    constexpr int FIRST_TIME = 4 * 4;          // fights on its path, with four monsters each
    // A bee of level 5 is worth 30 + 10 x 5 = 80, and percent is the part of it that the team
    // gets. Each level that the team comes closer halves it: 800 at level 1, 200 at 3, 100 at 4,
    // 50 at 5, down to 12 for a team far above. Fractions are cut, so level 60 gets 80 x 12 / 100
    // = 9.
    const struct {
        int team, stage;  // its level, and the last stage won before
        BattleType type;
        int percent;
        int defeats = 0, seconds = FOUGHT;  // before the boss of the glade
        int path = GLADE, bee = 5;          // the level of those who live there
    } cases[] = {{1, 1102, BattleType::Capture, 800},
                 {3, 1102, BattleType::Capture, 200},
                 {4, 1102, BattleType::Capture, 100},
                 {5, 1102, BattleType::Capture, 50},
                 {60, 1102, BattleType::Capture, 12},
                 {3, 1102, BattleType::Gate, FIRST_TIME * 200},
                 {3, 1103, BattleType::Gate, 100},  // a boss that is beaten again
                 {4, 1102, BattleType::Capture, 100, 9, GIVEN_UP},
                 {4, 1102, BattleType::Capture, 25, 9, FOUGHT, DEWPATH, 3},
                 {4, 1102, BattleType::Gate, FIRST_TIME * 200, 9}};
    // The last three cases add nine defeats and expect no more experience for them. Fights of 15
    // seconds count as given up; DEWPATH does not lead to the boss who won; and a first victory
    // pays its fixed 16 x 200 percent, which makes 80 x 32 = 2560. On DEWPATH a bee of level 3 is
    // worth 60, and 25 percent of that is 15.
    for (const auto& each : cases) {
        player.Change([&](GameAccount& account) {
            account.user.stage = each.stage;
            account.user.action_point = 100;
            Raise(account.pets.front(), each.team);
            account.defeats = 0;
        });
        // A defeat needs no command of its own: a battle at the gate is started and never ended,
        // and the next start finds it open. The clock moves in between, because the length decides
        // whether it counts.
        for (int lost = 0; lost < each.defeats; ++lost) {
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate});
            sandbox.Game().MoveClock(each.seconds);
        }
        const int key =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{each.path, each.type}).battle_key;
        EXPECT_EQ(player
                      .Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{.stageIdx = each.path,
                                                                       .battleMode = each.type,
                                                                       .battlePets = {{wolf, WOLF, 0}},
                                                                       .killMonster = {{BEE, each.bee}},
                                                                       .battleKey = key})
                      .total_exp,
                  (30 + 10 * each.bee) * each.percent / 100)
            << "a team of level " << each.team << " after " << each.defeats << " defeats";
    }
    player.Change([](GameAccount& account) {
        EXPECT_EQ(account.defeats, 0) << "the boss is beaten";
        account.defeats = 2;  // before the next one
    });
    // The first visit is left open for 60 seconds, which before a new boss would be a defeat, and
    // the second is won. This boss was already beaten in the last case, so neither may change the
    // 2.
    int key = 0;
    for (int visit = 0; visit < 2; ++visit) {
        key = player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate}).battle_key;
        sandbox.Game().MoveClock(FOUGHT);
    }
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = GLADE, .battleMode = BattleType::Gate, .battleKey = key});
    player.Change([](const GameAccount& account) {
        EXPECT_EQ(account.defeats, 2) << "an earlier boss neither teaches nor makes forget";
    });
}

TEST_F(CommandTest, NobodyLearnsPastTheStory) {
    constexpr int PATH = 2101, FLOOR = 10021;  // of level 15 and 32
    constexpr int ALONE = 0, MONSTERS = 5;
    // Monsters are worth 30 + 10 x level: 180 on PATH and 350 on FLOOR. Alone, the summoner gets
    // 12 percent, 21 after cutting, and 5 x 21 = 105. With one friend the sum is halved: 5 x 350 /
    // 2 = 875. The friend of level 1 is held to 2300, and an event of 200 percent raises that
    // bound to 4600.
    const struct {
        int friendly, place;  // the level of the only friend
        int64_t share;
        int event = 100;                                      // percent
    } cases[] = {{ALONE, PATH, MONSTERS * (180 * 12 / 100)},  // as for any team of level 29
                 {1, PATH, 2300},                             // what takes the summoner to the next level
                 {1, PATH, 2 * 2300, 200},                    // the young learn from events, too
                 {21, FLOOR, MONSTERS * 350 / 2}};            // all that its level is worth, and no more
    for (const auto& each : cases) {
        sandbox.Game().SetEvents({{static_cast<int>(Data::EVENT_TYPE::EXP), each.event, 1}});
        player.Change([&](GameAccount& account) {
            account.user.stage = 1203;
            account.user.exp = SampleTables()._ExpTable->exptable.Get(29)->nSummonerAccExp;
            account.user.action_point = 100;
            account.labyrinth[1] = {1001};
            // ALONE is 0, which is no level to look up, so the pet that stays at home is set to 1.
            Raise(account.pets.front(), std::max(each.friendly, 1));
        });
        const auto type = each.place == PATH ? BattleType::Capture : BattleType::Labyrinth;
        P_GAME_BATTLE_END end{.stageIdx = each.place, .battleMode = type};
        if (each.friendly != ALONE) end.battlePets = {{wolf, WOLF, 0}};
        end.battleKey =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{each.place, type}).battle_key;
        EXPECT_EQ(player.Ask<P_GAME_BATTLE_END_RESULT>(end).per_exp, each.share)
            << "with a friend of level " << each.friendly;
    }
}

// Teams on the path to the boss of the glade, who has level 6 and asks for a power of about a thousand.
class Beaten : public CommandTest {
protected:
    // BOSS_LEVEL must agree with the level that the tables give the boss of GLADE, as the tests
    // measure by it how far defeats may lift a team.
    static constexpr int GLADE = 1103, BOSS_LEVEL = 6;

    // Friends of that level, and so many lost fights.
    void Stand(int level, int friends, int defeats) {
        player.Change([&](GameAccount& account) {
            account.user.stage = 1102;
            account.user.exp = 1000;  // a place for everybody
            account.user.action_point = 1000;
            account.defeats = defeats;
            // One pet is kept as the model. Copies are added until the list is longer than
            // friends, then the model is erased: for friends = 1 one copy joins it and remains
            // alone. With four species, four friends are the most. Copies take new numbers from
            // lastIdx, so tests must read the pets from the account and cannot use wolf.
            account.pets.resize(1);
            for (const int species : {WOLF, 100122, 101111, 103011}) {
                if (std::ssize(account.pets) > friends) break;
                account.pets.push_back(account.pets.front());
                account.pets.back().idx = ++account.lastIdx;
                account.pets.back().sidx = species;
            }
            account.pets.erase(account.pets.begin());
            for (P_PET_LIST_INFO& pet : account.pets) Raise(pet, level);
        });
    }
    // Wins on the path, and answers the level that the strongest then has.
    int Fight(int times = 1, bool isTold = true) {
        // The level-up names the same pets as the battle and is sent after each fight if isTold is
        // set. Otherwise the stored levels lag behind the experience until the last fight is over.
        P_GAME_BATTLE_END end{.stageIdx = GLADE,
                              .battleMode = BattleType::Capture,
                              .killMonster = {{300002, 5}, {300001, 5}, {410031, 5}, {300002, 5}}};
        P_GAME_PET_LEVEL_UP raised;
        for (const auto& pet : player.Account().pets) {
            end.battlePets.push_back({pet.idx, pet.sidx, 0});
            raised.pets.push_back({pet.idx, pet.sidx, 1, 3});
        }
        for (int fight = 0; fight < times; ++fight) {
            end.battleKey =
                player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Capture})
                    .battle_key;
            player.Ask<P_GAME_BATTLE_END_RESULT>(end);
            if (isTold) player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(raised);
        }
        // Asked once more in either case, so that the answer is up to date even if isTold is
        // false. The account must hold a pet, since the maximum of an empty range is undefined.
        const auto pets = player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(raised).pets_info;
        return std::ranges::max(pets, {}, &P_PET_LIST_INFO::lv).lv;
    }
};

TEST_F(Beaten, ATeamLearnsFasterAndNeverMuch) {
    // The last number is the level once one fight is won. At level 4 a single defeat is enough for
    // a step to 5; at level 6, the boss's own, it takes two, with one friend or with four. No row
    // gains more than one level.
    const struct {
        int level, friends, defeats, after;
    } cases[] = {{4, 1, 0, 4}, {4, 1, 1, 5}, {6, 1, 0, 6}, {6, 1, 1, 6},
                 {6, 1, 2, 7}, {6, 4, 0, 6}, {6, 4, 2, 7}};
    for (const auto& each : cases) {
        Stand(each.level, each.friends, each.defeats);
        EXPECT_EQ(Fight(), each.after)
            << each.friends << " of level " << each.level << " after " << each.defeats << " defeats";
    }
}

TEST_F(Beaten, NobodyGetsFarAheadByLosing) {
    // Thirty victories after eight defeats must bring level 1 to at least 6 and at most 6 + 4 =
    // 10. If isTold is false, the stored level lags behind all the while, so the gain has to
    // follow the experience; by the stored level the team would be taught as beginners thirty
    // times over.
    for (const bool isTold : {true, false}) {
        Stand(1, 1, 8);
        const int level = Fight(30, isTold);
        EXPECT_GE(level, BOSS_LEVEL) << "defeats teach";
        EXPECT_LE(level, BOSS_LEVEL + 4) << "also when the client tells its levels late";
    }
}

TEST_F(Beaten, WhoeverComesRightBackHasLostOnce) {
    Stand(1, 1, 0);
    // Three visits to the gate follow one another and are given up, yet they add one defeat, not
    // three. Fight then plays on the path and ends the series, so the second round adds one more.
    // A victory on the path does not clear the number.
    for (const int defeats : {1, 2}) {
        for (int visit = 0; visit < 3; ++visit) {
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate});
            sandbox.Game().MoveClock(60);
        }
        Fight();
        EXPECT_EQ(player.Account().defeats, defeats);
    }
}

TEST_F(Beaten, WhoeverHasGrownUpHoldsNobodyBack) {
    constexpr int LAST = 31202, END = 81, YOUNG = 40;  // of the list of levels
    Stand(END, 2, 9);
    player.Change([](GameAccount& account) {
        account.user.stage = 31201;
        // The first pet is one point short of what Raise gave it for END, and the second is set to
        // 40. If what the elder still lacks were the bound for both, the young one would learn
        // next to nothing; it must gain more than two levels from one battle.
        --account.pets.front().exp;
        Raise(account.pets.back(), YOUNG);
    });
    P_GAME_BATTLE_END end{.stageIdx = LAST, .battleMode = BattleType::Capture};
    for (const auto& pet : player.Account().pets) end.battlePets.push_back({pet.idx, pet.sidx, 0});
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{LAST, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    const P_PET_LIST_INFO& young = player.Account().pets.back();
    const auto taught =
        player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(P_GAME_PET_LEVEL_UP{{{young.idx, young.sidx, 1, 3}}});
    EXPECT_GT(taught.pets_info.front().lv, YOUNG + 2);
}

TEST_F(Beaten, AnEventHasNoBossWhoTeaches) {
    Stand(1, 1, 1);
    // The account has a defeat but no stage won, and it plays an event outside the story. No
    // figure is compared: it is enough that both commands are accepted where there is no boss to
    // measure by.
    player.Change([](GameAccount& account) { account.user.stage = 0; });
    Own(20610040, 9);
    const int key =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{11, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = 11, .battleMode = BattleType::Capture, .battleKey = key});
}

TEST_F(CommandTest, TheArenaOffersMostlyEquals) {
    const struct {
        int level, farthest;
    } players[] = {{1, 4}, {4, 2}, {12, 4}, {25, 7}, {45, 9}, {80, 27}};
    for (const auto& [level, farthest] : players) {
        // Clearing the targets brings a new choice for the new level; rivals chosen for the level
        // before would otherwise stay.
        player.Change([&](GameAccount& account) {
            account.user.lv = level;
            account.arena.targets.clear();
        });
        const auto targets = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
        EXPECT_THAT(targets, SizeIs(testing::Le(6u)));
        EXPECT_GE(std::ranges::count_if(
                      targets, [&](const auto& each) { return std::abs(each.info.lv - level) <= farthest; }),
                  4)
            << level;
    }
}

TEST_F(CommandTest, ArenaOpponentsStayUntilTheyAreFoughtOrRenewed) {
    const auto offered = [&] {
        const auto rivals = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
        std::set<int64_t> cidxs;
        for (const ColosseumRankList& rival : rivals) cidxs.insert(rival.cidx);
        return cidxs;
    };
    const auto expectNobodyOf = [&](const std::set<int64_t>& before) {
        const std::set<int64_t> now = offered();
        EXPECT_THAT(now, SizeIs(5));
        for (int64_t cidx : now) EXPECT_FALSE(before.contains(cidx)) << cidx;
    };
    player.Change([](GameAccount& account) { account.user.lv = 12; });
    std::set<int64_t> before = offered();
    player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{0});
    expectNobodyOf(before);
    // After a minute the renewal asked with 0 is not due again, while the one asked with 1 works
    // ten times without a wait. Each must bring five rivals, none of them from the list just
    // before.
    sandbox.Game().MoveClock(60);
    Refused(P_PVP_TARGET_REFRESH{0});
    for (int i = 0; i < 10; ++i) {
        before = offered();
        player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{1});
        expectNobodyOf(before);
    }

    // Noted before the clock moves on, so that a fight which set the time of the next renewal anew
    // would show up as a different value at the end.
    const int64_t nextFree = player.Account().arena.nextTargets;
    sandbox.Game().MoveClock(60);
    for (int i = 0; i < 8; ++i) {
        before = offered();
        const int64_t rival = *before.begin();
        player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival});
        player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, 1});
        const std::set<int64_t> now = offered();
        EXPECT_THAT(now, SizeIs(5));
        EXPECT_FALSE(now.contains(rival));
        // Without the beaten rival four are left, and they must be among the five now offered. The
        // check with includes needs sorted ranges, which the sets provide.
        before.erase(rival);
        EXPECT_TRUE(std::ranges::includes(now, before)) << "the others stay";
    }
    EXPECT_EQ(player.Account().arena.nextTargets, nextFree);
}

TEST_F(CommandTest, ArenaFightsCostTicketsAndMovePoints) {
    const auto targets = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
    EXPECT_EQ(player.Ask<P_PVP_INFO_RESULT>(P_PVP_INFO{501}).target_user_info.cidx, 501);

    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    const auto revealed = player.Ask<P_PVP_INFO_RESULT>(P_PVP_INFO{other.cidx});
    EXPECT_EQ(revealed.user_pets.front().idx, revealed.deck.S2P);
    EXPECT_EQ(revealed.target_user_info.name, "Dalrae");
    // The whole answer is searched as text, so the name would be found in whichever field it
    // appeared.
    EXPECT_THAT(WriteJson(revealed), Not(HasSubstr("guest-2"))) << "its number alone opens the account";
    const int64_t rival = targets.front().cidx;
    Refused(P_PVP_BATTLE_END{rival, 1});
    EXPECT_EQ(player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival}).user_info->pvp_ticket, 9);
    const auto fought = player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, 1});
    EXPECT_EQ(fought.nextLp, fought.preLp + 20);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_att_win_cnt, 1);
    const auto history = player.Ask<P_PVP_HISTORY_RESULT>(P_PVP_HISTORY());
    EXPECT_EQ(history.history->front().cidx, history.rankList->front().cidx);

    const size_t letters = player.Account().mails.size();
    // Both passes win from 119 points and so reach the next league. The first brings a letter and
    // the second none, so letters + 1 holds after each.
    for (int time = 0; time < 2; ++time) {
        player.Change([](GameAccount& account) { account.arena.points = 119; });  // one below the next league
        player.Ask<P_PVP_START_RESULT>(P_PVP_START{501});
        player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{501, 1});
        EXPECT_THAT(player.Account().mails, SizeIs(letters + 1)) << "the first promotion is paid once";
    }

    // Now the other player attacks and loses. The defender has sent nothing for this fight and
    // still finds one defence won and one entry in the history.
    other.Ask<P_PVP_START_RESULT>(P_PVP_START{player.cidx});
    other.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{player.cidx, -1});
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, 1);
    const auto defended = *player.Ask<P_PVP_HISTORY_RESULT>(P_PVP_HISTORY()).history;
    EXPECT_EQ(std::ranges::count(defended, other.cidx, &ColosseumHistory::cidx), 1);

    player.Change([](GameAccount& account) { account.user.pvp_ticket = 0; });
    Refused(P_PVP_START{501}, ERR_NOT_ENOUGH_CASH);
    EXPECT_EQ(player.Ask<P_ITEM_PVP_TICKET_BUY_RESULT>(P_ITEM_PVP_TICKET_BUY()).user_info->pvp_ticket, 10);

    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    EXPECT_EQ(player.Ask<P_REWARD_ARENA_INFO_RESULT>(P_REWARD_ARENA_INFO()).day, 1);
    EXPECT_FALSE(player.Ask<P_REWARD_ARENA_RESULT>(P_REWARD_ARENA{REWARD::DAILY}).rewardList->empty());
    Refused(P_REWARD_ARENA{REWARD::DAILY});
    EXPECT_THAT(*player.Ask<P_PVP_RANK_LIST_RESULT>(P_PVP_RANK_LIST()).rankList, SizeIs(10));

    for (TestPlayer* each : {static_cast<TestPlayer*>(&player), &other})
        each->Change([](GameAccount& account) { account.arena.points = 450; });
    // After 366 days a new season has begun, and 450 points have become 340. The other player
    // sends no command after the change, so the ranking has to work out that score without one.
    sandbox.Game().MoveClock(366 * 86400);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).score, 340) << "a new season";
    const auto ranking = *player.Ask<P_PVP_RANK_LIST_RESULT>(P_PVP_RANK_LIST{2}).rankList;
    const auto absent = std::ranges::find(ranking, other.cidx, &ColosseumRankList::cidx);
    ASSERT_NE(absent, ranking.end());
    EXPECT_EQ(absent->score, 340) << "also for those who stay away";
}

TEST_F(CommandTest, EqualsStandInOneOrderWhoeverAsks) {
    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    const auto rankOf = [](TestPlayer& who) { return who.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).myRank; };
    // Both have just begun and stand equal. If whoever asks were put ahead of equals, both would
    // read the same rank; one fixed order makes them neighbours.
    EXPECT_EQ(rankOf(player) + 1, rankOf(other));
}

TEST_F(CommandTest, ADefenceStaysInTheRecordWhileItsAttackerPlaysOn) {
    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    // The ticket is set before each fight, so that 52 of them can follow one another. The
    // challenger loses each, and the history returned is the challenger's own.
    const auto fight = [&](int64_t rival) {
        other.Change([](GameAccount& account) { account.user.pvp_ticket = 1; });
        other.Ask<P_PVP_START_RESULT>(P_PVP_START{rival});
        other.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, -1});
        return other.Account().arena.history;
    };
    fight(player.cidx);
    // 25 fights against 501 and 502 in turn push the fight with player out of a history that holds
    // 20. The defender's count must still be 1, so it cannot rest on those entries.
    for (int i = 0; i < 25; ++i) EXPECT_EQ(fight(501 + i % 2).front().rival, 501 + i % 2);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, 1);
    for (int i = 0; i < 25; ++i) EXPECT_THAT(fight(player.cidx), SizeIs(20));
    EXPECT_EQ(fight(501).front().rival, 501) << "whoever was fought last is known";
}

TEST_F(CommandTest, ClosingTheGameDuringAnArenaFightLosesItOnce) {
    TestPlayer rival(sandbox, "guest-2");
    rival.Begin("Dalrae");
    player.Change([](GameAccount& account) { account.arena.points = 100; });
    // A defeat costs 10 points here, so the points follow from the count: 90 after one. The open
    // fight must be 0 as well, or the next sign-in could count it again, and the rival must have
    // won as many defences.
    const auto expectDefeats = [&](int count) {
        const ArenaState arena = player.Account().arena;
        EXPECT_EQ(std::tuple(arena.losses, arena.points, arena.openFight),
                  std::tuple(count, 100 - 10 * count, 0));
        EXPECT_EQ(rival.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, count);
    };
    player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival.cidx});
    player.SignIn();
    expectDefeats(1);
    player.SignIn();
    expectDefeats(1);

    // The second start closes the open fight as lost: 90 - 10 = 80 before the win, and 80 + 20 =
    // 100 after it.
    player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival.cidx});
    player.Ask<P_PVP_START_RESULT>(P_PVP_START{501});
    const auto won = player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{501, 1});
    EXPECT_EQ(std::pair(won.preLp, won.nextLp), std::pair(80, 100)) << "the one before is a defeat";
    EXPECT_EQ(player.Account().arena.losses, 2);

    // This state names a rival but no open fight, so signing in must not make a defeat of it. It
    // also replaces the two defeats from before, and the rival's count must fall from 2 to 0 with
    // them: that count comes from the challenger's record.
    ArenaState earlier;  // as builds kept a fight that counted for nobody
    ASSERT_TRUE(ReadJson(R"({"points": 100, "rival": 501})", earlier));
    player.Change([&](GameAccount& account) { account.arena = earlier; });
    player.SignIn();
    expectDefeats(0);
}

}  // namespace
