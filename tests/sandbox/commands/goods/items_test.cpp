#include "net/commands/item.h"
#include "tests/support/sandbox/commands.h"

namespace {

TEST_F(CommandTest, ItemsAreWornEnchantedSoldAndDonated) {
    const int64_t sword = player.Account().bag.equip.front().idx;
    player.Ask<P_ITEM_EQUIP_RESULT>(P_ITEM_EQUIP{sword, 30101001, 2});
    EXPECT_EQ(player.Account().bag.equip.front().isEquip, 2);
    Own(20610026, 50);
    const P_ITEM_ENCHANT hit{sword, 30101001, 20610026};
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
    EXPECT_EQ(sandbox.Game().Journal().back().reason, "it is worn");
    player.Ask<P_ITEM_UNEQUIP_RESULT>(P_ITEM_UNEQUIP{sword, 30101001});
    Refused(P_ITEM_SELL{{{sword, 30106001, 1}}}, KEPT);  // another sword would bring more
    Refused(P_ITEM_SELL{{{sword, 30101001, 9}}}, KEPT);  // and there is only one
    Refused(P_ITEM_SELL{{{food, 10110001, 2}, {food, 10110001, 4}}}, KEPT);
    Refused(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 0}}}, KEPT);
    EXPECT_EQ(player.Ask<P_ITEM_SELL_RESULT>(P_ITEM_SELL{{{food, 10110001, 2}}}).user_info->gold,
              100'000 + 2 * 20);
    EXPECT_EQ(player.Ask<P_ITEM_CONTRIBUTE_GUILD_RESULT>(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 3}}})
                  .user_info->contribute_point,
              3 * 6);
    EXPECT_EQ(Count(10110001), 0);
}

}  // namespace
