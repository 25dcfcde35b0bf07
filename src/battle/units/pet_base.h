#pragma once

#include "battle/units/target_base.h"
#include "data/model/pet_data.h"

struct BoardCell;

// A pet or monster in a battle.
class PetBase : public TargetBase {
public:
    // Stands on the cell like a ghost until it is summoned or taken back.
    void TempSummon(std::shared_ptr<PetData> data, BoardCell& cell);
    void RemoveSummon();
    void Summon();

    PetData& GetPetData() const { return *_PetData; }
    BoardCell* GetPetFootboard() const { return _Footboard; }

protected:
    std::shared_ptr<PetData> _PetData;
    BoardCell* _Footboard = nullptr;
};
