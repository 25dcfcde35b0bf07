#pragma once

#include <array>
#include <vector>

#include "screens/arena/colosseum_slot.h"

class ChildLayout;
class PetPortrait;

namespace ColosseumUI {

// One of the first three of the ranking on a step of the stand. It says all that a row says, and the team
// itself stands there.
class Winner : public Rival {
public:
    // Nobody: the step is free.
    void Show(const ColosseumRankList* rival);
    // What its front says.
    ChildLayout& Front() const { return *_Front; }

private:
    void ShowTeam(const ColosseumRankList& rival);

    float tallest = 136;  // height of the creature in the middle
    Ref<Object> _Somebody;
    Ref<ChildLayout> _Front;
    Ref<Sprite> _Medal, _Foot, _First;
    std::array<Ref<Sprite>, 2> _Others;
    std::array<Ref<Label>, 3> _Levels;  // in the order of the team
    Ref<Object> _Hidden;                // a fourth, whom others do not see
    Ref<PetPortrait> _Unseen;

    FIELDS_OF(Winner, Rival, tallest, _Somebody, _Front, _Medal, _Foot, _First, _Others, _Levels, _Hidden,
              _Unseen)
};

// Stands above the rows of a ranking that has any of the first three. All steps grow by what the front of one
// of them lacks, where long names need two lines.
class WinnersStand : public Component {
public:
    // Takes them out of the rows.
    void TakeFrom(std::vector<ColosseumSlot::Row>& rows);

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    std::array<Ref<Winner>, 3> _Steps;  // from the left: second, third, first
    std::array<float, 3> heights_{};    // as laid out
    float height_ = 0;

    FIELDS(WinnersStand, _Steps)
};

}  // namespace ColosseumUI
