/*
 * Sends the commands that concern pets and compares the answers and the account with what each
 * should cost and change: equipment, hatching, the altar and skill training. Tests write a state
 * into the account with player.Change, then use Ask for requests that must succeed and Refused for
 * those that must not. Where chance decides, PlanRoll sets the coming roll beforehand. The pet
 * mostly stays the same wolf, found by its idx, even when a test gives it another species.
 */
#include <map>
#include <tuple>

#include "net/commands/craft.h"
#include "net/commands/pet.h"
#include "tests/support/sandbox/commands.h"

using testing::Each;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

TEST_F(CommandTest, PetsWearSellAndPart) {
    // Two of the same kind, told apart by idx alone. Putting on the second destroys the first, so
    // one is left in the bag.
    const int64_t talisman = OwnPetEquipment(32101001, 0), other = OwnPetEquipment(32101001, 0);
    player.Ask<P_PET_EQUIP_ITEM_RESULT>(P_PET_EQUIP_ITEM{wolf, WOLF, talisman, 32101001});
    player.Ask<P_PET_EQUIP_ITEM_RESULT>(P_PET_EQUIP_ITEM{wolf, WOLF, other, 32101001});
    EXPECT_THAT(player.Account().bag.pet_item, ElementsAre(testing::Field(&PetEquipItem::idx, other)))
        << "the first one broke";
    // Taking it off costs 100 gold and leaves it in the bag, where wear finds it again.
    EXPECT_EQ(player.Ask<P_PET_UNEQUIP_ITEM_RESULT>(P_PET_UNEQUIP_ITEM{wolf, WOLF, other, 32101001})
                  .user_info->gold,
              100'000 - 100);
    Refused(P_PET_UNEQUIP_ITEM{wolf, WOLF, other, 32101001});

    player.Ask<P_SET_PET_DECK_RESULT>(P_SET_PET_DECK{{.type = 1, .deck = 2}});  // the first team stays
    Refused(P_PET_SELL{wolf, WOLF}, ERR_INCLUDE_DECK);
    Refused(P_PET_SELL{wolf + 999, WOLF}, ERR_NOT_FOUND_PET);
    // Stores an empty first deck for each of the three types. With the wolf in no team, the
    // refusals that follow can come from the lock and the equipment alone.
    PetDeck deck{.type = 1, .deck = 1};
    for (int field : {1, 2, 3}) {
        deck.type = field;
        player.Ask<P_SET_PET_DECK_RESULT>(P_SET_PET_DECK{deck});
    }
    player.Ask<P_PET_LOCK_RESULT>(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::LOCK});
    Refused(P_SET_PET_DISASSEMBLE{wolf, WOLF}, ERR_LOCKED_PET);
    player.Ask<P_PET_LOCK_RESULT>(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::UNLOCK});
    // Marks the item as worn directly in the account, so that it can be locked while the pet has
    // it on. A locked item prevents both selling and taking apart, an unlocked one does not stop
    // the latter.
    const auto wear = [&](bool isLocked) {
        player.Change([&](GameAccount& account) {
            account.bag.pet_item.front().pidx = wolf;
            account.bag.pet_item.front().isLock = isLocked;
        });
    };
    wear(true);
    Refused(P_SET_PET_DISASSEMBLE{wolf, WOLF}, ERR_EXISTS_EQUIP_ITEM);
    Refused(P_PET_SELL{wolf, WOLF}, ERR_EXISTS_EQUIP_ITEM);
    wear(false);
    const auto pieces = player.Ask<P_SET_PET_DISASSEMBLE_RESULT>(P_SET_PET_DISASSEMBLE{wolf, WOLF}).item;
    ASSERT_THAT(pieces, SizeIs(1));
    EXPECT_EQ(pieces[0].sidx, WOLF_SOUL);
    EXPECT_TRUE(player.Account().pets.empty());
}

TEST_F(CommandTest, StonesHatchInTimeOrForMoney) {
    // From here on time passes only through MoveClock, so the 300 seconds of the stone can be met
    // exactly.
    sandbox.Game().StopClock(sandbox.Game().Now());
    const auto knocking =
        player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(P_SET_HATCHER_COMPLETE{1});  // from the first evening on
    EXPECT_EQ(knocking.pet_info->sidx, 102011);
    // Three stones for three ways: waiting, crystals and the one ticket.
    Own(20490001, 3);
    Own(20510001, 1);
    const auto started =
        player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});
    EXPECT_EQ(started.hatch->total_time, 300);
    EXPECT_EQ(started.hatch_stone_info->cnt, 2);
    // Two points in each running event: one for the pet that knocked and one for the stone just
    // started.
    for (const HatcherPointsInfo& event : *started.hatcher_points)
        EXPECT_EQ(event.hr_point, event.hr_group == 3 ? 0 : 2)
            << "with the one that knocked; the third event is over";
    Refused(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});  // busy
    Refused(P_USER_HATCH_UNLOCK{3});                                         // the client missed something
    Refused(P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    // 298 of 300 seconds have to be enough, while the same request was refused at the start.
    sandbox.Game().MoveClock(298);  // a client's clock may be ahead a little
    const auto hatched = player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    EXPECT_EQ(hatched.pet_info->grade, 1);
    EXPECT_EQ(hatched.hatcher->hatchstone_item_idx, 0);

    player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::NORMAL});
    player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::CRYSTAL});
    // 300 seconds are five minutes, and with the one on top that makes 6.
    EXPECT_EQ(User().cristal1 + User().cristal2, 1000 - 6) << "one for each minute, and one more";
    // A ticket skips the waiting: the answer already has the pet and no running hatch.
    const auto atOnce =
        player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{1, 20490001, P_SET_HATCHER::HATCH_TYPE::TICKET});
    EXPECT_TRUE(atOnce.pet_info && !atOnce.hatch);
    EXPECT_EQ(atOnce.hatch_ticket_info->cnt, 0);
    // The wolf, the one that knocked, and one each for time, crystals and ticket.
    EXPECT_THAT(player.Account().pets, SizeIs(5));
}

TEST_F(CommandTest, NobodyHatchesTwiceBeforeTheOthersHave) {
    constexpr int COMMON = 8;  // species
    Own(20490001, 2 * COMMON);
    Own(20510001, 2 * COMMON);
    const P_SET_HATCHER atOnce{1, 20490001, P_SET_HATCHER::HATCH_TYPE::TICKET};
    std::map<int, int> hatched;
    // 16 stones for 8 species: if none comes again before the others have, each comes exactly
    // twice. The order within a round is not checked, just the totals.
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
    // The pet goes back from level 40 to 1 for 30,000 ghost points, 5 souls and 2500 gold.
    const auto reborn = player.Ask<P_SET_PET_REBIRTH_RESULT>(P_SET_PET_REBIRTH{wolf, WOLF, WOLF_SOUL});
    EXPECT_EQ(reborn.pet_info->lv, 1);
    EXPECT_EQ(reborn.pet_info->nGhostPoint, 100'000 - 30'000);
    EXPECT_EQ(reborn.marterial_item->cnt, 100 - 5);
    EXPECT_EQ(reborn.user_info->gold, 100'000 - 2500);

    constexpr int PUPPY = 100111, PUPPY_SOUL = 20200111;  // can evolve
    Own(PUPPY_SOUL, 100);
    // The wolf is turned into another species in place and keeps its idx. 100 ghost points are too
    // few, so this refusal comes before any materials are needed.
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = PUPPY;
        account.pets.front().lv = 40;
        account.pets.front().nGhostPoint = 100;
    });
    Refused(P_SET_PET_EVOLUTION{wolf, PUPPY, PUPPY_SOUL, 1500}, ERR_NOT_ENOUGH_GHOSTPOINT);
    // Without this refill the evolution further down would still lack ghost points. The item is
    // used up by it.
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
    // Back to a pet that can evolve. The five J values stay at zero, which did not do for the pet
    // of grade 2 but is no hindrance here. The 7 is a mark to recognise later, when the skill in
    // this place changes.
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = PUPPY;
        account.pets.front().grade = 1;
        account.pets.front().SKILL2_ENCHANT = 7;
    });
    const P_SET_PET_EVOLUTION evolve{wolf, PUPPY, PUPPY_SOUL, 1500};
    const auto tryOnce = [&] {
        // The same roll is planned for both attempts, so the second can succeed only because the
        // failure raised the chance.
        sandbox.Game().PlanRoll(90'001);  // the first time one too many
        return player.Ask<P_SET_PET_EVOLUTION_RESULT>(evolve);
    };
    EXPECT_EQ(tryOnce().success, 0);
    const auto evolved = tryOnce();
    EXPECT_EQ(evolved.success, 1) << "a failure makes the next attempt likelier";
    EXPECT_EQ(DoneAtOpening(100006), 1) << "nobody has to evolve another one";
    EXPECT_EQ(evolved.pet_info->sidx, 100112);
    EXPECT_EQ(evolved.pet_info->status, 1);
    // Evolution leaves new skills waiting in the T_ fields, with status 1, until the player
    // chooses. SKILL1 is noted to see that a place not chosen stays as it is.
    const int offered = evolved.pet_info->T_SKILL2, kept = evolved.pet_info->SKILL1;
    const P_PET_VARIATION vary{wolf, WOLF, WOLF_SOUL, 2};
    // The species and the points now suit the variation, so the refusal can only come from the
    // skills still waiting.
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = WOLF;
        account.pets.front().nGhostPoint = 100'000;
    });
    Refused(vary);  // the skills that it is offered would be lost
    // Takes the offer for the second place alone. The choice also empties the T_ fields and sets
    // the status to 0, which opens the altar again.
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
    // Everything that evolve asks of the pet is restored, so what stands in its way is the offer
    // left by the variation.
    player.Change([](GameAccount& account) {
        P_PET_LIST_INFO& pet = account.pets.front();
        pet.sidx = PUPPY;
        pet.grade = 1;
        pet.lv = 40;
        pet.nGhostPoint = 100'000;
    });
    Refused(evolve);  // nor does the other altar take them
    // An empty list turns down all that is offered and so ends the waiting as well.
    player.Ask<P_SET_PET_SKILL_RESULT>(P_SET_PET_SKILL{wolf, PUPPY, {}});
    // No roll is planned, so whether it succeeds is left open. It has to be accepted, and the pet
    // must still have its old idx.
    player.Ask<P_SET_PET_EVOLUTION_RESULT>(evolve);
    EXPECT_EQ(wolfNow().idx, wolf);
}

TEST_F(CommandTest, TrainingNeverMakesWorse) {
    constexpr int BITE = 11310001, CLAW = 11310002;  // that use one talent and both
    using Pair = std::pair<int, int>;
    // Each row gives the talents before, the two rolls, and what must remain. The pair is replaced
    // or kept as a whole: 900 and 1240 against 1000 and 1000 never become 1000 and 1240.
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
        // The first roll becomes NSV1 and the second NSV2, so they must be planned in this order.
        sandbox.Game().PlanRoll(each.rolled.first);
        sandbox.Game().PlanRoll(each.rolled.second);
        const auto trained = player.Ask<P_SET_PET_SKILL_TRAINING_RESULT>(
            P_SET_PET_SKILL_TRAINING{wolf, WOLF, each.skill, 1, WOLF_SOUL});
        EXPECT_EQ(Pair(trained.pet_info.NSV1, trained.pet_info.NSV2), each.after) << each.what;
    }
    EXPECT_EQ(DoneAtOpening(100063), 3) << "nobody has to train three times more";

    // Training is refused once nothing is left to gain. BITE is full at 1290 whatever the second
    // talent is, but not at 1289 even with 1300 beside it. CLAW needs both: 1249 is still too low
    // next to 1300, while 1250 is enough.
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
    // One roll decides both success and great. A great success gives two levels and a plain one
    // gives one, so the level goes from 0 to 2 to 3. Failures leave it there, great or not.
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
    // Three souls for each of the four attempts, the two failed ones included.
    EXPECT_EQ(Count(WOLF_SOUL), 100 - 4 * 3);

    const int64_t sealed = Own(11210001, 1);
    auto cores =
        player.Ask<P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT>(P_ITEM_PET_SKILL_CORE_UNLOCK{sealed, 11210001, 1});
    ASSERT_THAT(cores.skills, SizeIs(1));
    // The condition is the one thing that differs between the refused request and the accepted one
    // below.
    player.Change(
        [](GameAccount& account) { account.bag.pet_skill_core.front().ps_condition = "{\"nPetLv\":50}"; });
    const P_SET_EQUIP_SKILL_CORE fit{wolf, WOLF, cores.skills[0].idx, cores.skills[0].sidx};
    Refused(fit);
    player.Change([](GameAccount& account) { account.bag.pet_skill_core.front().ps_condition = "{}"; });
    const auto fitted = player.Ask<P_SET_EQUIP_SKILL_CORE_RESULT>(fit);
    // The core changes the first skill and is used up by it.
    EXPECT_NE(fitted.pet_info->SKILL1, before.SKILL1);
    EXPECT_TRUE(player.Account().bag.pet_skill_core.empty());
    Refused(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, 0, 1});
    constexpr int CHARGE = 11320010;
    const auto changed =
        player.Ask<P_SET_SKILL_TRAIN_CHANGE_RESULT>(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, 1, CHARGE});
    EXPECT_EQ(changed.pet_info->SKILL2, CHARGE);
    // The 3 comes from the four rolls above.
    EXPECT_EQ(changed.pet_info->SKILL2_ENCHANT, 3) << "how often it is used was trained for the place";
}

}  // namespace
