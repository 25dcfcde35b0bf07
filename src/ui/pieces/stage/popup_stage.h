#pragma once

#include <string>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;

// On a popup in which one chooses among creatures: nobody stands beside its sheet who cannot be chosen.
class NobodyBeside : public Component {
    FIELDS(NobodyBeside)
};

// The stage that a popup stands on (PopupFrame). Nothing of the page is to be seen any more, and a popup over
// another one, or right after it, has the same stage.
//
// Beside the sheet stand two out of the player's companion and team, or whoever is known before there is an
// account, as large as the sheet leaves room. They stay the same as long as popups follow one another; who is
// on the sheet himself steps aside.
class PopupStage : public Component {
public:
    ~PopupStage() override { PopupStage::Hidden(); }
    void Shown() override;
    void Hidden() override;
    void AfterFrame() override;

    // How much of a stage is to be seen already when this popup opens.
    static float PresenceBefore(const Object& popup);
    // Another popup that is not closing has one.
    static bool IsOtherOpen(const Object& popup);

private:
    // How far it has faded in, popup and all.
    float Presence() const;
    // What the popup itself takes at the height of the actors, in the pixels of this stage.
    Rect Sheet() const;
    void PlaceActors();
    void Settle(const Rect& sheet);

    std::vector<Ref<Sprite>> actors;  // at the left, at the right
    std::vector<Ref<Sprite>> feet;    // on which they stand
    Ref<Sprite> moon;
    Rect sheet_;
    float width_ = 0;
    bool isCast_ = false;

    FIELDS(PopupStage, actors, feet, moon)
};
