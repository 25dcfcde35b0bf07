#include "net/commands/craft.h"
#include "net/commands/progress.h"
#include "tests/support/sandbox/commands.h"

using testing::Each;

namespace {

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
    Refused(order(3, 2));
    Refused(order(2, 4), ERR_DB);
    const int before = Count(10110001);
    const auto cooked = player.Ask<P_ITEM_COMBINE_LAB_RESULT>(order(4, 2));
    EXPECT_EQ(cooked.target_item_info.cnt, before + 2);
    EXPECT_THAT(cooked.mat_item_info_list, Each(testing::Field(&StackItem::cnt, 0)));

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

}  // namespace
