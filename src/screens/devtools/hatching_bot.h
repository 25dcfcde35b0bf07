#pragma once

#include <vector>

#include "core/kinds.h"
#include "core/singletons.h"
#include "engine/record/ordered_map.h"

// Hatches pets without end to see what comes of it, with the player who is signed in: it sells that player's
// pets, so only a developer's start leads here. It tallies all that hatch in its scene, also by hand.
class HatchingBot : public TSingletonMono<HatchingBot> {
public:
    static constexpr float INTERVAL = 0.5f;
    static constexpr size_t ENOUGH_PETS = 50;

    // In the lobby. What the server refuses ends it.
    void StartBot();
    void StopBot() { CancelAllCalls(); }
    // A pet of this species has hatched.
    void PutHatchData(int species);
    const OrderedMap<Data::Grade, std::vector<int>>& HatchData() const { return hatchData_; }

private:
    void Go();
    void SellMyPet();
    void HatchingItem();
    void BuyHatchingItem();
    template <class Packet>
    void Ask(const Packet& packet);

    OrderedMap<Data::Grade, std::vector<int>> hatchData_;  // species by grade
    bool isWaiting_ = false;                               // for the answers to its last step
};
