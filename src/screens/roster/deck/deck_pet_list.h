#pragma once

#include <cstdint>
#include <memory>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class Label;
class PetData;
class PetListView;
class PetPortrait;
class Widget;
namespace Data {
struct sentry_slots;
}
namespace SummonerInfoUI {
class SortingPet;
}

namespace DeckUI {

// The player's pets beside the team's board. One that is not in the team can be picked, to be placed next, or
// dragged to its place.
class DeckPetList : public Component {
public:
    Event<> picked;   // another one, or none any more; the finger may still hold it
    Event<> dropped;  // the picked one, under the finger

    // All pets as they are now; none is picked.
    void SetPetList();
    // Those of this tab bear their entry number and cannot be picked.
    void ShowEntries(const Data::sentry_slots& tab);

    const std::shared_ptr<PetData>& SelectedPet() const { return selectedPet_; }
    void ClearSelectMark() { Select(nullptr); }

    void Created() override;

private:
    void TouchPet(PetPortrait& portrait);
    // Is not in the team, and has chosen its skill.
    bool IsFree(const PetData& pet) const;
    // For the guided tour.
    void FrameFreePets(const Data::sentry_slots& tab);
    void Select(std::shared_ptr<PetData> pet);
    void Lift(Object& cell);
    // The list stays where it is from then on.
    void Carry(PetPortrait& portrait);
    bool IsFingerBesideList() const;
    void Follow(Object& cell, Vec2 way);
    void Drop(Object& cell);

    Ref<PetListView> _PetListView;
    Ref<SummonerInfoUI::SortingPet> _Sorting;
    Ref<Label> _Count;
    Ref<Widget> _FreePets;      // lies around all in sight who can still come along
    Ref<PetPortrait> _Carried;  // below the finger
    std::shared_ptr<PetData> selectedPet_;
    OrderedMap<int64_t, int> entries_;  // entry numbers by pet

    FIELDS(DeckPetList, _PetListView, _Sorting, _Count, _FreePets, _Carried)
};

}  // namespace DeckUI
