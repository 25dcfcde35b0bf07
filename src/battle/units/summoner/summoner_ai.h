#pragma once

#include <vector>

#include "net/packets/pets.h"

class PlayerMgrBase;
class SummonerBase;

// Plays a summoner: it brings in the next pets of the deck that it can pay for, else uses its skill, else
// gathers mana. It acts through what the player's buttons do.
class SummonerAI {
public:
    SummonerAI(SummonerBase& summoner, PlayerMgrBase& side);

    void TurnAction(bool isSilence);
    void TurnSummon();

private:
    enum class Summoned { Nothing, Pets, TooExpensive };
    Summoned Summon();
    Summoned AddPet();
    void UseActiveSkill();

    SummonerBase& summonerBase_;  // owns this
    PlayerMgrBase& manager_;
    std::vector<Data::sentry_slot> deckList_;  // not summoned yet, in entry order
};
