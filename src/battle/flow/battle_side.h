#pragma once

#include <memory>

#include "battle/ground/board.h"
#include "battle/ground/loadout.h"

class PetBase;
class PetData;
class SummonerBase;

// How units of a side stand: towards the other one.
Quat Facing(Data::ControlType side);

// A side of the battle: its board, and what all its units do together.
class BattleSide : public Board {
public:
    explicit BattleSide(Data::ControlType side) : Board(side) {}

    Loadout loadout;
    Ref<SummonerBase> _Summoner;  // none for monsters

    // A pet's body on one of the side's cells, not summoned yet. Null, and reported unless said otherwise,
    // when its model is not loaded.
    static PetBase* StandUp(std::shared_ptr<PetData> pet, BoardCell& cell, float scale = 1,
                            bool isReported = true);

    virtual void Update();              // gauges, while no turn runs
    virtual void TurnEndprocess();      // first every death, then what each unit does at the end of a turn
    virtual void Forget() { Clear(); }  // the battle is over, and its units leave with it
};
