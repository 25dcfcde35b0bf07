#pragma once

#include <cstdint>
#include <memory>

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/list/card_cell.h"

class PetData;
class SummonerData;
namespace JsonData {
class PetTableBase;
}

// The one cell of pets and monsters: <Use layout="PetPortrait"/>. It shows a pet of the player, a creature of
// a table, or the summoner. Cells are used again, so every operation changes only what it names.
class PetPortrait : public Component, public GridCell {
public:
    enum Type { PET, STAGE_MONSTER, LABYRINTH_MONSTER };  // the table that a creature stands in

    std::shared_ptr<::PetData> PetData;        // null for a creature of a table
    RowRef<JsonData::PetTableBase> TableData;  // of either
    bool isSellChecked = false;
    bool isSelected = false;

    int64_t PetUID() const;  // 0 without a pet

    void SetPetInfo(std::shared_ptr<::PetData> petData);
    // One that its table lacks is looked for among the species. Without any row the cell stays as it was.
    void SetPetInfo(int type, int petIdx);
    void SetSummonerInfo(const SummonerData& summoner);

    void SetPortraitLevel(int level);
    void SetEntryMark(bool entry);  // stands in a deck
    void SetSelected(bool select);
    void SetSellCheck(bool isSell);
    void SetLockMark(bool isLock);
    void SetEnable(bool flag);  // false: darkened
    void SetNewMark(bool isNew);
    void SetTouchEnable(bool flag);

    void Empty() override;
    std::string Name() const override;

private:
    void Mark(CardCell::Mark mark, bool on);
    void ShowCreature(const std::string& icon, int grade, int main, int sub);
    void ShowSummoner(bool on);

    Ref<Object> _SummonerFace;

    FIELDS(PetPortrait, OPTIONAL(_SummonerFace))
};
