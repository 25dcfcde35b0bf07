#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, TrainingNeverMakesWorse) {
    constexpr int BITE = 11310001, CLAW = 11310002;  // that use one talent and both
    using Pair = std::pair<int, int>;
    const struct {
        int skill;
        Pair before, rolled, after;
        const char* what;
    } cases[] = {
        {BITE, {1000, 1240}, {1100, 800}, {1100, 800}, "the second talent does nothing"},
        {BITE, {1000, 800}, {990, 1240}, {1000, 800}, "nor does it make up for the first"},
        {BITE, {1004, 900}, {1009, 900}, {1004, 900}, "a difference that no battle makes"},
        {CLAW, {1000, 1000}, {1000, 1240}, {1000, 1240}, "one is better, none worse"},
        {CLAW, {1000, 1000}, {900, 1240}, {1000, 1000}, "one is worse, and it is never one of each"},
    };
    Own(WOLF_SOUL, 100);
    for (const auto& each : cases) {
        player.Change([&](GameAccount& account) {
            P_PET_LIST_INFO& pet = account.pets.front();
            pet.SKILL1 = each.skill;
            std::tie(pet.NSV1, pet.NSV2) = each.before;
        });
        sandbox.Game().PlanRoll(each.rolled.first);
        sandbox.Game().PlanRoll(each.rolled.second);
        const auto trained = player.Ask<P_SET_PET_SKILL_TRAINING_RESULT>(
            P_SET_PET_SKILL_TRAINING{wolf, WOLF, each.skill, 1, WOLF_SOUL});
        EXPECT_EQ(Pair(trained.pet_info.NSV1, trained.pet_info.NSV2), each.after) << each.what;
    }
    EXPECT_EQ(DoneAtOpening(100063), 3) << "nobody has to train three times more";

    const struct {
        int skill;
        Pair talents;  // 1300 is the most of its grade
        bool isFull;
    } trained[] = {{BITE, {1290, 800}, true},
                   {BITE, {1289, 1300}, false},
                   {CLAW, {1300, 1249}, false},
                   {CLAW, {1250, 1300}, true}};
    for (const auto& each : trained) {
        player.Change([&](GameAccount& account) {
            P_PET_LIST_INFO& pet = account.pets.front();
            pet.SKILL1 = each.skill;
            std::tie(pet.NSV1, pet.NSV2) = each.talents;
        });
        const P_SET_PET_SKILL_TRAINING train{wolf, WOLF, each.skill, 1, WOLF_SOUL};
        if (each.isFull)
            Refused(train);
        else
            player.Ask<P_SET_PET_SKILL_TRAINING_RESULT>(train);
    }
}

TEST_F(CommandTest, TheTrainingHallTakesItsPrice) {
    const P_PET_LIST_INFO before = player.Account().pets.front();
    Refused(P_SET_PET_SKILL_ENCHANT{wolf, WOLF, 2, WOLF_SOUL}, ERR_NOT_ENOUGH_CASH);
    Own(WOLF_SOUL, 100);
    const struct {
        int roll, success, great, level;
    } outcomes[] = {{1, 1, 1, 2}, {11, 1, 0, 3}, {95, 0, 0, 3}, {96, 0, 1, 3}};
    for (const auto& each : outcomes) {
        sandbox.Game().PlanRoll(each.roll);
        const auto reinforced =
            player.Ask<P_SET_PET_SKILL_ENCHANT_RESULT>(P_SET_PET_SKILL_ENCHANT{wolf, WOLF, 2, WOLF_SOUL});
        EXPECT_EQ(reinforced.success, each.success) << each.roll;
        EXPECT_EQ(reinforced.great, each.great) << each.roll;
        EXPECT_EQ(reinforced.pet_info.SKILL2_ENCHANT, each.level) << each.roll;
    }
    EXPECT_EQ(Count(WOLF_SOUL), 100 - 4 * 3);

    const int64_t sealed = Own(11210001, 1);
    auto cores =
        player.Ask<P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT>(P_ITEM_PET_SKILL_CORE_UNLOCK{sealed, 11210001, 1});
    ASSERT_THAT(cores.skills, SizeIs(1));
    player.Change(
        [](GameAccount& account) { account.bag.pet_skill_core.front().ps_condition = "{\"nPetLv\":50}"; });
    const P_SET_EQUIP_SKILL_CORE fit{wolf, WOLF, cores.skills[0].idx, cores.skills[0].sidx};
    Refused(fit);
    player.Change([](GameAccount& account) { account.bag.pet_skill_core.front().ps_condition = "{}"; });
    const auto fitted = player.Ask<P_SET_EQUIP_SKILL_CORE_RESULT>(fit);
    EXPECT_NE(fitted.pet_info->SKILL1, before.SKILL1);
    EXPECT_TRUE(player.Account().bag.pet_skill_core.empty());
    Refused(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, 0, 1});
    constexpr int CHARGE = 11320010;
    const auto changed =
        player.Ask<P_SET_SKILL_TRAIN_CHANGE_RESULT>(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, 1, CHARGE});
    EXPECT_EQ(changed.pet_info->SKILL2, CHARGE);
    EXPECT_EQ(changed.pet_info->SKILL2_ENCHANT, 3) << "how often it is used was trained for the place";
}

}  // namespace
