#include "net/commands/item.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, TheSummonerGrowsByExperienceAndPoints) {
    player.Change([](GameAccount& account) {
        account.user.lv = 1;
        account.user.exp = 400;  // level 3
    });
    for (int time = 0; time < 2; ++time) {
        const auto user = *player.Ask<P_USER_LEVEL_UP_RESULT>(P_USER_LEVEL_UP{1, 3}).user_info;
        EXPECT_EQ(user.lv, 3);
        EXPECT_EQ(user.save_states_up, 6) << "paid once";
    }
    Refused(P_USER_SET_STAT{{.STR = 4, .CON = 3}});
    EXPECT_EQ(player.Ask<P_USER_SET_STAT_RESULT>(P_USER_SET_STAT{{.STR = 4, .CON = 2}}).stat->STR,
              FIRST_STAT + 4);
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

}  // namespace
