/*
 * Checks what reaches a player by mail and how it is taken out again. Both tests drive one player
 * through commands, with the sandbox clock moved between them where time has to pass, and read the
 * stored account back. The first gathers letters from attendance, time online and a coupon, then
 * empties the box; the second writes two letters itself and takes them with too little room.
 */
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, ComingAndStayingBringsMail) {
    using ATTEND = P_USER_ATTEND_REWARD::ATTEND_TYPE;
    player.Ask<P_USER_ATTEND_REWARD_RESULT>(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    Refused(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    sandbox.Game().MoveClock(86400);
    player.Ask<P_USER_ATTEND_REWARD_RESULT>(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    const auto series = player.Ask<P_USER_ATTEND_REWARD_INFO_RESULT>(P_USER_ATTEND_REWARD_INFO());
    EXPECT_EQ(series.attends->front().attend_num, 2);

    player.Ask<P_ACC_CONNECT_INFO_RESULT>(P_ACC_CONNECT_INFO());
    Refused(P_REWARD_ACC_CONNECT());
    // Two polls 300 seconds apart bring the 600 seconds after which the refused reward is granted.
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
    player.Ask<P_MAIL_RECEIVE_RESULT>(P_MAIL_RECEIVE{0});
    EXPECT_TRUE(player.Ask<P_MAIL_LIST_RESULT>(P_MAIL_LIST{0}).mail_list.empty());
}

TEST_F(CommandTest, MailThatFindsNoRoomWaitsAndHoldsNothingUp) {
    player.Change([](GameAccount& account) {
        // The letter that cannot fit lies first, so the 50 gold behind it show that it is passed
        // over: 100000 + 50.
        account.mails = {account.mails.front(), account.mails.front()};
        account.mails[0].itemList = {{.sidx = 30101001, .cnt = 1000}};
        account.mails[1].itemList = {{.sidx = 2, .cnt = 50}};
    });
    EXPECT_EQ(player.Ask<P_MAIL_RECEIVE_RESULT>(P_MAIL_RECEIVE{0}).user_info->gold, 100'050);
    EXPECT_THAT(player.Account().mails, SizeIs(1));
    EXPECT_EQ(player.Try(P_MAIL_RECEIVE{0}), 0) << "the client says which bag is full";
    EXPECT_THAT(player.Account().mails, SizeIs(1));
    Refused(P_MAIL_RECEIVE{player.Account().mails.front().m_idx});
}

}  // namespace
