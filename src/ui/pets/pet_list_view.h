#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class CellGrid;
class PetData;
class PetPortrait;

// A list of pets: those of the player, or any pets and creatures that its screen adds. Each has one cell.
//
//     <Widget> <add.PetListView field="_PetListView"/> <Use layout="CellList" field="_Cells"
//     cell="PetPortrait"/> </Widget>
class PetListView : public Component {
public:
    using Portraits = OrderedMap<int64_t, Ref<PetPortrait>>;
    using Touched = Callback<void(PetPortrait&)>;

    // Without any cell.
    void InitListView();
    // With the player's pets; those that are away on an errand are not among them.
    void InitMyPetListView();
    // No pet adds nothing; one that is there already is shown anew.
    void AddListViewItem(const std::shared_ptr<PetData>& petData);
    // A creature of a table, see PetPortrait.
    void AddListViewItem(int type, int index);

    // Pets by their unique number, creatures of a table by their index there.
    const Portraits& GetPetList() const { return petList_; }
    PetPortrait* GetPortrait(int64_t key) const;
    // Those in sight as they stand on the screen, line by line.
    std::vector<PetPortrait*> InOrder() const;
    CellGrid* Cells() const { return _Cells.get(); }
    void RepositionGrid();
    // Marks those who call the player, and answers the first of them; 0: nobody.
    int64_t MarkCalling(const std::function<bool(const PetData&)>& isCalling);
    // Scrolls to where somebody stands.
    void BringIntoSight(int64_t key);
    void SetItemTouchCallback(Touched callback) { touchCallback_ = std::move(callback); }

    void Created() override;
    void Shown() override;

private:
    PetPortrait* CellOf(int64_t key);
    void ItemTouch(Object& sender);

    Ref<CellGrid> _Cells;
    Portraits petList_;
    Touched touchCallback_;

    FIELDS(PetListView, OPTIONAL(_Cells))
};
