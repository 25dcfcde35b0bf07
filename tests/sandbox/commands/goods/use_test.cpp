#include "net/commands/item.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, ThingsAreEatenOpenedAndPutTogether) {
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
    for (const StackItem& stack : loot.stack_items) EXPECT_EQ(stack.cnt, Count(stack.sidx)) << "totals";
    sandbox.Game().PlanRoll(800);
    EXPECT_EQ(player.Ask<P_ITEM_GACHA_MONEY_RESULT>(P_ITEM_GACHA_MONEY{pouch, 11010001, 1}).user_info->gold,
              100'800);
    Refused(P_ITEM_BUY_ITEM{basket, 11110001, 20490006, 1});  // not among the choices
    const auto friends = player.Ask<P_ITEM_BUY_ITEM_RESULT>(P_ITEM_BUY_ITEM{basket, 11110001, 20400133, 2});
    EXPECT_EQ(friends.itemList->stack_items.front().cnt, 2);

    Own(20110002, 1000);
    const auto combined = *player.Ask<P_ITEM_COMBINE_RESULT>(P_ITEM_COMBINE{20110002}).stack_item_list;
    EXPECT_THAT(combined, SizeIs(2));
    EXPECT_EQ(combined[0].cnt, 1000 - 60);
}

TEST_F(CommandTest, ASealedBookBringsASkillThatIsNotThereYet) {
    constexpr int SEALED = 10210001, CIRCLE = 10310004, SONG = 10310006;
    ASSERT_THAT(player.Account().bag.skill_book, testing::Contains(testing::Field(&SkillItem::sidx, CIRCLE)));
    sandbox.Game().PlanRoll(0);
    const auto opened =
        player.Ask<P_SKILL_BOOK_UNLOCK_RESULT>(P_SKILL_BOOK_UNLOCK{Own(SEALED, 1), SEALED, 1});
    EXPECT_EQ(opened.skills.front().sidx, SONG);
}

}  // namespace
