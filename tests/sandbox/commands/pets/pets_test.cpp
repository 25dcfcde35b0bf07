#include "net/commands/pet.h"
#include "tests/support/sandbox/commands.h"

using testing::ElementsAre;
using testing::SizeIs;

namespace {

TEST_F(CommandTest, PetsWearSellAndPart) {
    const int64_t talisman = OwnPetEquipment(32101001, 0), other = OwnPetEquipment(32101001, 0);
    player.Ask<P_PET_EQUIP_ITEM_RESULT>(P_PET_EQUIP_ITEM{wolf, WOLF, talisman, 32101001});
    player.Ask<P_PET_EQUIP_ITEM_RESULT>(P_PET_EQUIP_ITEM{wolf, WOLF, other, 32101001});
    EXPECT_THAT(player.Account().bag.pet_item, ElementsAre(testing::Field(&PetEquipItem::idx, other)))
        << "the first one broke";
    EXPECT_EQ(player.Ask<P_PET_UNEQUIP_ITEM_RESULT>(P_PET_UNEQUIP_ITEM{wolf, WOLF, other, 32101001})
                  .user_info->gold,
              100'000 - 100);
    Refused(P_PET_UNEQUIP_ITEM{wolf, WOLF, other, 32101001});

    player.Ask<P_SET_PET_DECK_RESULT>(P_SET_PET_DECK{{.type = 1, .deck = 2}});  // the first team stays
    Refused(P_PET_SELL{wolf, WOLF}, ERR_INCLUDE_DECK);
    Refused(P_PET_SELL{wolf + 999, WOLF}, ERR_NOT_FOUND_PET);
    PetDeck deck{.type = 1, .deck = 1};
    for (int field : {1, 2, 3}) {
        deck.type = field;
        player.Ask<P_SET_PET_DECK_RESULT>(P_SET_PET_DECK{deck});
    }
    player.Ask<P_PET_LOCK_RESULT>(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::LOCK});
    Refused(P_SET_PET_DISASSEMBLE{wolf, WOLF}, ERR_LOCKED_PET);
    player.Ask<P_PET_LOCK_RESULT>(P_PET_LOCK{wolf, WOLF, LOCK_TYPE::UNLOCK});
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

}  // namespace
