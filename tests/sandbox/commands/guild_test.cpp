#include "tests/support/sandbox/commands.h"

namespace {

TEST_F(CommandTest, TheGuildSellsPointsAndTeaches) {
    const auto price = [&] {
        return player.Ask<P_GET_DONATE_POINT_INFO_RESULT>(P_GET_DONATE_POINT_INFO{2}).price;
    };
    EXPECT_EQ(price(), 3500);
    const auto donated = player.Ask<P_BUY_DONATE_POINT_RESULT>(P_BUY_DONATE_POINT{2});
    EXPECT_EQ(donated.user_info->gold, 100'000 - 3500);
    EXPECT_EQ(donated.user_info->contribute_point, 5000);
    EXPECT_EQ(price(), 4200) << "a fifth more each time";

    Refused(P_GUILD_SKILLUP{5100101, 1}, ERR_NOT_ENOUGH_CASH);
    Refused(P_BUY_SKILL_POINT{3, 1});  // not the price
    player.Change([](GameAccount& account) { account.user.guild_skill_point = 3; });
    const auto raised = player.Ask<P_GUILD_SKILLUP_RESULT>(P_GUILD_SKILLUP{5100101, 2});
    EXPECT_EQ(raised.skill_info->lv, 2);
    EXPECT_EQ(raised.user_info->guild_skill_point, 0) << "1 + 2";
    EXPECT_EQ(player.Ask<P_GUILD_RESET_SKILL_RESULT>(P_GUILD_RESET_SKILL()).user_info->guild_skill_point, 3);
}

TEST_F(CommandTest, PointsOfASkillThatIsGoneComeBack) {
    constexpr int GONE = 5199999;
    player.Change([](GameAccount& account) {
        account.user.guild_skill_point = 4;
        account.user.guild_skill_point_used = 3 + 5;
        account.guildSkills = {{.skill_sidx = 5100101, .lv = 2}, {.skill_sidx = GONE, .lv = 1}};
    });
    for (int login = 0; login < 2; ++login) {
        EXPECT_EQ(player.SignIn().guild_skill_point, 4 + 5);
        EXPECT_EQ(User().guild_skill_point_used, 3);
    }
}

}  // namespace
