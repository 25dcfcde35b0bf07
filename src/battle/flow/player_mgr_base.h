#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/flow/battle_side.h"

class PetBase;

// A side that summons. In a summon step pets are placed like ghosts, each paid for at once, and then enter
// the battle together.
class PlayerMgrBase : public BattleSide {
public:
    using BattleSide::BattleSide;

    // The player's own one; null while there is no battle.
    static PlayerMgrBase* OfPlayer();

    std::vector<Ref<PetBase>> _TempSummonPet;  // placed, in this order
    int64_t pickedPet = 0;                     // the portrait that waits for a cell; 0: none

    // Null for a pet that is not in the deck.
    std::shared_ptr<PetData> GetBattlePetData(int64_t idx) const;
    bool IsEnoughMP(int cost) const;
    // What the next pet of this step costs beyond its own price.
    int GetSummonPlusMp() const;
    bool IsEnoughSummonMP(int cost) const { return IsEnoughMP(cost + GetSummonPlusMp()); }
    // Somebody of the team who does not fight yet can be paid for.
    bool CanSummon() const;
    // Those of the team who wait and can all be paid for now, in its order, and what they cost together.
    struct Coming {
        std::vector<std::shared_ptr<PetData>> pets;
        int price = 0;
    };
    Coming WholeTeam() const;
    // The place that the team has for a pet; null while it is taken.
    BoardCell* TeamPlace(int64_t pet);
    // That one, else the first free one; null when there is none.
    BoardCell* FreePlaceFor(int64_t pet);

    // The side comes with all that it brings. Its summoner appears only where somebody watches.
    void Enter(Loadout all);

    // False, and nothing paid, for a pet that is placed or fights already or has no model.
    bool TempAddPet(const std::shared_ptr<PetData>& data, BoardCell& cell);
    void RemoveTempAddPet(PetData& data);
    void RemoveTempAddPetAll();
    // All placed pets enter, and the summoner's turn ends.
    void SummonPet();

    void TurnEndprocess() override;
    void Forget() override;

private:
    int PlusMpBehind(size_t placed) const;
    void EnterSummoner();
    void TakeBack(PetBase& pet);
};
