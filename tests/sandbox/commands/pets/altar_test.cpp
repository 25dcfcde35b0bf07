#include <map>

#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

using testing::Each;
using testing::SizeIs;

namespace {

TEST_F(CommandTest, StonesHatchInTimeOrForMoney) {
    sandbox.Game().StopClock(sandbox.Game().Now());
    const auto knocking =
        player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(P_SET_HATCHER_COMPLETE{1});  // from the first evening on
    EXPECT_EQ(knocking.pet_info->sidx, 102011);
    Own(20490001, 3);
    Own(20510001, 1);
    const auto started =
        player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});
    EXPECT_EQ(started.hatch->total_time, 300);
    EXPECT_EQ(started.hatch_stone_info->cnt, 2);
    for (const HatcherPointsInfo& event : *started.hatcher_points)
        EXPECT_EQ(event.hr_point, event.hr_group == 3 ? 0 : 2)
            << "with the one that knocked; the third event is over";
    Refused(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});  // busy
    Refused(P_USER_HATCH_UNLOCK{3});                                         // the client missed something
    Refused(P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    sandbox.Game().MoveClock(298);  // a client's clock may be ahead a little
    const auto hatched = player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    EXPECT_EQ(hatched.pet_info->grade, 1);
    EXPECT_EQ(hatched.hatcher->hatchstone_item_idx, 0);

    player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});
    player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::CRYSTAL});
    EXPECT_EQ(User().cristal1 + User().cristal2, 1000 - 6) << "one for each minute, and one more";
    const auto atOnce =
        player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::TICKET});
    EXPECT_TRUE(atOnce.pet_info && !atOnce.hatch);
    EXPECT_EQ(atOnce.hatch_ticket_info->cnt, 0);
    EXPECT_THAT(player.Account().pets, SizeIs(5));
}

TEST_F(CommandTest, NobodyHatchesTwiceBeforeTheOthersHave) {
    constexpr int COMMON = 8;  // species
    Own(20490001, 2 * COMMON);
    Own(20510001, 2 * COMMON);
    const P_SET_HATCHER atOnce{1, 20490001, P_SET_HATCHER::HATCH_TYPE::TICKET};
    std::map<int, int> hatched;
    for (int i = 0; i < 2 * COMMON; ++i) ++hatched[player.Ask<P_SET_HATCHER_RESULT>(atOnce).pet_info->sidx];
    EXPECT_THAT(hatched, SizeIs(COMMON));
    EXPECT_THAT(hatched, Each(testing::Pair(testing::_, 2)));
}

TEST_F(CommandTest, TheAltarChangesPetsForSoulAndMaterials) {
    auto wolfNow = [&] { return player.Account().pets.front(); };
    Own(WOLF_SOUL, 100);
    player.Change([](GameAccount& account) { account.pets.front().lv = 40; });
    Refused(P_SET_PET_REBIRTH{wolf, WOLF, WOLF_SOUL}, ERR_INCLUDE_DECK);
    player.Change([](GameAccount& account) { account.decks.clear(); });
    const auto reborn = player.Ask<P_SET_PET_REBIRTH_RESULT>(P_SET_PET_REBIRTH{wolf, WOLF, WOLF_SOUL});
    EXPECT_EQ(reborn.pet_info->lv, 1);
    EXPECT_EQ(reborn.pet_info->nGhostPoint, 100'000 - 30'000);
    EXPECT_EQ(reborn.marterial_item->cnt, 100 - 5);
    EXPECT_EQ(reborn.user_info->gold, 100'000 - 2500);

    constexpr int PUPPY = 100111, PUPPY_SOUL = 20200111;  // can evolve
    Own(PUPPY_SOUL, 100);
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = PUPPY;
        account.pets.front().lv = 40;
        account.pets.front().nGhostPoint = 100;
    });
    Refused(P_SET_PET_EVOLUTION{wolf, PUPPY, PUPPY_SOUL, 1500}, ERR_NOT_ENOUGH_GHOSTPOINT);
    Own(20610001, 1);
    EXPECT_EQ(player.Ask<P_PET_REFILL_GHOST_RESULT>(P_PET_REFILL_GHOST{wolf, WOLF}).stack_item->cnt, 0);
    for (int material : {20610002, 20610003, 20610004, 20610011, 20610012}) Own(material, 100);
    player.Change([](GameAccount& account) { account.user.gold = 1'000'000; });
    player.Change([](GameAccount& account) {
        P_PET_LIST_INFO& pet = account.pets.front();
        pet.STRJ = pet.AGIJ = pet.ITLJ = pet.DEFJ = pet.CONJ = 0;
        pet.sidx = 102011;
        pet.grade = 2;
    });
    Refused(P_SET_PET_EVOLUTION{wolf, 102011, 20202011, 1500}, ERR_PET_NOT_ENOUGH_JAM);  // whatever it says
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = PUPPY;
        account.pets.front().grade = 1;
        account.pets.front().SKILL2_ENCHANT = 7;
    });
    const P_SET_PET_EVOLUTION evolve{wolf, PUPPY, PUPPY_SOUL, 1500};
    const auto tryOnce = [&] {
        sandbox.Game().PlanRoll(90'001);  // the first time one too many
        return player.Ask<P_SET_PET_EVOLUTION_RESULT>(evolve);
    };
    EXPECT_EQ(tryOnce().success, 0);
    const auto evolved = tryOnce();
    EXPECT_EQ(evolved.success, 1) << "a failure makes the next attempt likelier";
    EXPECT_EQ(DoneAtOpening(100006), 1) << "nobody has to evolve another one";
    EXPECT_EQ(evolved.pet_info->sidx, 100112);
    EXPECT_EQ(evolved.pet_info->status, 1);
    const int offered = evolved.pet_info->T_SKILL2, kept = evolved.pet_info->SKILL1;
    const P_PET_VARIATION vary{wolf, WOLF, WOLF_SOUL, 2};
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = WOLF;
        account.pets.front().nGhostPoint = 100'000;
    });
    Refused(vary);  // the skills that it is offered would be lost
    const auto chosen = player.Ask<P_SET_PET_SKILL_RESULT>(P_SET_PET_SKILL{wolf, WOLF, {2}}).pet_info;
    EXPECT_EQ(chosen->SKILL2, offered);
    EXPECT_EQ(chosen->SKILL2_ENCHANT, 7) << "how often it is used was trained for the place";
    EXPECT_EQ(chosen->SKILL1, kept);
    EXPECT_EQ(chosen->status, 0);
    EXPECT_EQ(chosen->T_SKILL2, 0);

    const auto varied = player.Ask<P_PET_VARIATION_RESULT>(vary);
    EXPECT_EQ(varied.pet_info->status, 4);
    EXPECT_THAT(*varied.marterial_items, SizeIs(3));
    Refused(P_PET_VARIATION{wolf, WOLF, WOLF_SOUL, 999});
    player.Change([](GameAccount& account) {
        P_PET_LIST_INFO& pet = account.pets.front();
        pet.sidx = PUPPY;
        pet.grade = 1;
        pet.lv = 40;
        pet.nGhostPoint = 100'000;
    });
    Refused(evolve);  // nor does the other altar take them
    player.Ask<P_SET_PET_SKILL_RESULT>(P_SET_PET_SKILL{wolf, PUPPY, {}});
    player.Ask<P_SET_PET_EVOLUTION_RESULT>(evolve);
    EXPECT_EQ(wolfNow().idx, wolf);
}

}  // namespace
