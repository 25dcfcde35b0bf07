// Pets and the altar.
#include "signals/growth.h"
#include "net/commands/craft.h"
#include "signals/roster.h"
#include "tests/support/journey/model_journey.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// One pet goes through locking, dressing and parting. The refusals come first, while the pet is
// locked or still in a deck, because afterwards it is gone.
TEST_F(Journey, PetsAreLockedDressedAndParted) {
    const int64_t talisman = OwnPetEquipment(32101001, 0), other = OwnPetEquipment(32101001, 0);
    Enter();
    Ask(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::LOCK});
    EXPECT_TRUE(PetStatusSignals::RefreshPetLockInfo.Take());
    Refused(P_SET_PET_DISASSEMBLE{wolf, WOLF}, ERR_LOCKED_PET);
    Ask(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::UNLOCK});

    Ask(P_PET_EQUIP_ITEM{wolf, WOLF, talisman, 32101001});
    Ask(P_PET_EQUIP_ITEM{wolf, WOLF, other, 32101001});  // the first one breaks
    // Looks the pet up at each call instead of keeping a pointer, since P_PET_LIST may put new
    // data in its place.
    const auto worn = [&] {
        return User().GetPetData(wolf)->GetEquipItem(SummonerInfoUI::ITEM_SLOT::TALISMAN);
    };
    EXPECT_EQ(worn()->idx, other);
    Ask(P_PET_LIST());
    EXPECT_EQ(worn()->idx, other) << "a pet that arrives again keeps what it wears";
    EXPECT_TRUE(User().GetPetData(wolf)->isEntry());
    Ask(P_PET_UNEQUIP_ITEM{wolf, WOLF, other, 32101001});
    EXPECT_EQ(worn()->UIdx(), 0);
    EXPECT_TRUE(EquipItemListMgrSignals::SendPetEquipChange.Take());

    Refused(P_PET_SELL{wolf, WOLF}, ERR_INCLUDE_DECK);
    // Clearing the decks lifts the reason for the refusal above. The level is set before the pet
    // is copied, so the twin differs from the wolf in nothing but its idx, and a client that
    // looked for the species would remove the wrong one.
    player.Change([](GameAccount& account) {
        account.decks.clear();
        account.pets.front().lv = 10;
        account.pets.push_back(account.pets.front());
        account.pets.back().idx = ++account.lastIdx;
    });
    Ask(P_PET_LIST());
    const int64_t twin = player.Account().pets.back().idx;
    std::vector<int64_t> gone;
    // Collects the removed pets in order, so that the checks below see both which pet went and
    // that no other went with it.
    PetInfoBottomSignals::DeletePetInfo.Add([&](int64_t uid) { gone.push_back(uid); });
    Ask(P_SET_PET_DISASSEMBLE{twin, WOLF});
    EXPECT_THAT(gone, ElementsAre(twin)) << "not the other one of the same species";
    // Price and gold have to be read before the sale, as the pet can no longer be asked
    // afterwards.
    const int64_t price = User().GetPetData(wolf)->GetSellPrice(), gold = global.gold;
    EXPECT_EQ(price, 550);
    Ask(P_PET_SELL{wolf, WOLF});
    EXPECT_THAT(gone, ElementsAre(twin, wolf));
    EXPECT_EQ(global.gold, gold + price);
}

// Slots are numbered from 1 in the requests but from 0 in the client's list, so slot 1 is
// _HatchSlotList[0]. The three stones cover exactly the three hatchings that succeed below, so the
// refused one must not use up any.
TEST_F(Journey, StonesHatchInTheirSlots) {
    Own(20490001, 3);
    Own(20510001, 1);
    player.Change([](GameAccount& account) { account.hatches.clear(); });
    Enter();
    using START = P_SET_HATCHER::HATCH_TYPE;
    using FINISH = P_SET_HATCHER_COMPLETE::HATCH_TYPE;
    Ask(P_SET_HATCHER{1, 20490001, START::NORMAL});
    EXPECT_EQ(User()._HatchSlotList[0]->SlotState, SLOT_STATE::HATCHING);
    EXPECT_EQ(HatchAltarViewSignals::NewHatchSlot.Take(), 1);
    Refused(P_SET_HATCHER{1, 20490001, START::NORMAL});

    // Opening the second slot renews the client's slots, and the hatching that already runs in the
    // first must survive that.
    Ask(P_USER_HATCH_UNLOCK{.cur_cnt = 1});
    EXPECT_EQ(User()._HatchSlotList[0]->SlotState, SLOT_STATE::HATCHING) << "it goes on";
    EXPECT_EQ(User()._HatchSlotList[1]->SlotState, SLOT_STATE::ON);

    Ask(P_SET_HATCHER_COMPLETE{1, FINISH::CRYSTAL});
    EXPECT_EQ(HatchAltarViewSignals::CompleteSlot.Take(), 1);
    EXPECT_EQ(User()._PetList.size(), 2u);
    // With a ticket the pet is there at once. No slot is reported as complete, hence the 0, and
    // the pet itself is handed over by the other signal.
    Ask(P_SET_HATCHER{1, 20490001, START::TICKET});
    EXPECT_EQ(HatchAltarViewSignals::CompleteSlot.Take(), 0);
    EXPECT_NE(HatchAltarViewSignals::CompletePetData.Take(), nullptr);
    EXPECT_EQ(Progress(500002), 2);

    // One reward costs 10 points: 12 leave 2, which is too little for another, so the second
    // request is refused.
    player.Change([](GameAccount& account) { account.hatchPoints.front().hr_point = 12; });
    Ask(P_GET_HATCHER_POINTS_INFO());
    // The reference is held across the next request, so its last check also shows that the points
    // change in the object that the client already has.
    const HatchEventData& event = **User()._HatchEventList.Get(1);
    EXPECT_TRUE(event.canRecvReward());
    Ask(P_HATCHER_POINTS_REWARD{1});
    EXPECT_EQ(event.CurPoint, 2);
    EXPECT_THAT(Shown(), HasSubstr("이벤트 상품을 메일함에서 수령 해 주세요."));
    Refused(P_HATCHER_POINTS_REWARD{1});

    // The slots follow from the user's incubator count. Eight of them let the last index be tried,
    // where a count that is off by one would show.
    player.Change([](GameAccount& account) { account.user.incubator = 8; });
    Ask(P_USER_GET_USER_INFO());
    ASSERT_EQ(User()._HatchSlotList.size(), 8u);
    Ask(P_SET_HATCHER{8, 20490001, START::NORMAL});
    EXPECT_EQ(User()._HatchSlotList.back()->SlotState, SLOT_STATE::HATCHING) << "the last one, too";
}

// Evolution, rebirth and variation each report to a popup of their own. The handlers write one
// line per popup into a common list, so a single comparison at the end covers content, order and
// number.
TEST_F(Journey, TheAltarShowsWhatBecameOfAPet) {
    constexpr int PUPPY = 100111, PUPPY_SOUL = 20200111;
    for (int material : {WOLF_SOUL, PUPPY_SOUL, 20610001, 20610002, 20610003, 20610004, 20610011, 20610012})
        Own(material, 100);
    player.Change([](GameAccount& account) {
        account.user.gold = 1'000'000;
        account.decks.clear();
        account.pets.front().lv = 40;
        // The wolf starts as the species before it, so that evolving leads to WOLF, the 100112 in
        // the expected text. Requests name the species the pet has at that moment, hence PUPPY in
        // the first and WOLF in the later ones.
        account.pets.front().sidx = PUPPY;
        account.pets.front().Revise = 50;  // it will succeed
    });
    Enter();
    std::vector<std::string> outcomes;
    EvolutionAltarViewSignals::ShowCompletePopup.Raise([&](const auto& pet, int lost, bool success) {
        outcomes.push_back("evolved " + std::to_string(pet->idx()) + " " + std::to_string(lost) +
                           (success ? " yes" : " no"));
    });
    RebirthAltarViewSignals::ShowCompletePopup.Raise([&](const auto& pet, int lost) {
        outcomes.push_back("reborn, lost " + std::to_string(lost) + "%, level " +
                           std::to_string(pet->level()));
    });
    VariationAltarViewSignals::ShowCompletePopup.Raise(
        [&](const auto& pet) { outcomes.push_back("varied " + std::to_string(pet->status())); });

    Ask(P_SET_PET_EVOLUTION{wolf, PUPPY, PUPPY_SOUL, 1500});
    EXPECT_EQ(Progress(500003), 1);
    Ask(P_SET_PET_SKILL{wolf, WOLF, {2}});
    // Rebirth demands a high level, so it is set again on the server. The list has to be fetched
    // after that, or the client would go on with the old values.
    player.Change([](GameAccount& account) {
        account.pets.front().sidx = WOLF;
        account.pets.front().lv = 40;
    });
    Ask(P_PET_LIST());
    Ask(P_PET_REFILL_GHOST{wolf, WOLF});
    Ask(P_SET_PET_REBIRTH{wolf, WOLF, WOLF_SOUL});
    // The rebirth just before has lowered the level, so the same request now fails for that
    // reason.
    Refused(P_SET_PET_REBIRTH{wolf, WOLF, WOLF_SOUL}, ERR_PET_NOT_ENOUGH_LEVEL);
    Ask(P_PET_VARIATION{wolf, WOLF, WOLF_SOUL, 2});
    // The loss in a rebirth is not fixed, so only the beginning of that line is compared.
    EXPECT_THAT(outcomes, ElementsAre("evolved 100112 0 yes", HasSubstr("reborn, lost "), "varied 4"));
}

TEST_F(Journey, SkillsAreTrainedAndExchanged) {
    Own(WOLF_SOUL, 100);
    Own(11210001, 2);
    player.Change([](GameAccount& account) { account.user.gold = 1'000'000; });
    Enter();
    const int skill = User().GetPetData(wolf)->skillList()[0]->skill_idx;
    Ask(P_SET_PET_SKILL_ENCHANT{wolf, WOLF, 2, WOLF_SOUL});
    const int enchant = User().GetPetData(wolf)->skillList()[1]->enchant;
    // The outcome is left to chance, so the expected signal is derived from the enchant level that
    // was reached: 0 gives 3, 1 gives 2 and anything higher gives 1. Slot 2 of the request is
    // entry 1 of the list.
    EXPECT_EQ(PetSkillReinforceResultSignals::EnchantResult.Take(), enchant == 0 ? 3 : enchant == 1 ? 2 : 1);
    Ask(P_SET_PET_SKILL_TRAINING{wolf, WOLF, skill, 1, WOLF_SOUL});

    // PASSIVE serves both as the place in the request and as the index in skillList. This request
    // counts from 0, unlike the one for enchanting above.
    constexpr int PASSIVE = 2, LEARNED = 11330006;
    Refused(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, PASSIVE, 1});
    // Without this the exchange could pass without having changed anything.
    ASSERT_NE(User().GetPetData(wolf)->skillList()[PASSIVE]->skill_idx, LEARNED);
    Ask(P_SET_SKILL_TRAIN_CHANGE{wolf, WOLF, PASSIVE, LEARNED});
    EXPECT_EQ(User().GetPetData(wolf)->skillList()[PASSIVE]->skill_idx, LEARNED);
    EXPECT_TRUE(PetSkillChangeSignals::RefreshPetSkillChange.Take());
    EXPECT_THAT(Shown(), HasSubstr("스킬교체가 완료 되었습니다."));

    const int64_t sealed = User().GetItemUsingIdx(11210001)->idx;
    Ask(P_ITEM_PET_SKILL_CORE_UNLOCK{sealed, 11210001, 2});
    EXPECT_THAT(Shown(), HasSubstr("아이템 획득완료 114"));
    ASSERT_EQ(User()._PetSkillCoreItemList.size(), 2u);
    // Chance decides which cores come out, and their conditions with them. Emptied on the server,
    // they no longer affect whether the wolf may take one.
    player.Change([](GameAccount& account) {
        for (auto& core : account.bag.pet_skill_core) core.ps_condition = "{}";
    });
    const auto& core = *User()._PetSkillCoreItemList.begin()->second;
    Refused(P_SET_EQUIP_SKILL_CORE{wolf, WOLF, core.idx + 999, core.sidx});
    Ask(P_SET_EQUIP_SKILL_CORE{wolf, WOLF, core.idx, core.sidx});
    EXPECT_THAT(Shown(), HasSubstr("스킬교체가 완료 되었습니다."));
    EXPECT_TRUE(PetSkillChangeSignals::RefreshPetSkillChange.Take());
    // The list is read again because equipping used up the first core. The earlier reference must
    // not be used from here on.
    const auto& last = *User()._PetSkillCoreItemList.begin()->second;
    Ask(P_ITEM_PET_SKILL_CORE_DISMANTLE{last.idx, last.sidx});
    EXPECT_THAT(Shown(), HasSubstr("분해 완료 코어 파편 "));
}

}  // namespace
