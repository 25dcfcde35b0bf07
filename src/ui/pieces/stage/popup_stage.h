#pragma once

#include <string>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;
class Widget;

// On a popup that tells how something has ended: it brings the evening along to a battle or a field, too. On
// a camera: all popups over what it shows do.
class InEvening : public Component {
    FIELDS(InEvening)
};

// On a popup in which one decides about what the page shows, or works on it: the page stays in sight.
class OnPage : public Component {
    FIELDS(OnPage)
};

// On a popup in which one chooses among creatures: nobody stands beside its sheet who cannot be chosen.
class NobodyBeside : public Component {
    FIELDS(NobodyBeside)
};

// The stage that a popup stands on (PopupFrame). A popup over another one, or right after it, has the same
// stage, and hides the sheet below.
//
// A battle or a field that no window covers is a stage already: it stays in sight, only darker, and so does
// the page that a small question is about (OnPage). Everywhere else the page gives way to an evening. There,
// beside the sheet, stand two out of the player's companion and team, or whoever is known before there is an
// account, as large as the sheet leaves room. They stay the same as long as popups follow one another; for
// one who is on the sheet himself another friend stands in.
class PopupStage : public Component {
public:
    ~PopupStage() override { PopupStage::Hidden(); }
    void Shown() override;
    void Hidden() override;
    void AfterFrame() override;

    // How much of the same stage is to be seen already when this popup opens.
    static float PresenceBefore(const Object& popup);
    // Another popup that is not closing has one.
    static bool IsOtherOpen(const Object& popup);
    // Another popup is open above this one, and the same page lies behind both.
    bool IsBelowAnother() const;
    // The page stays in sight beside the sheet, only darker.
    bool ShowsPage() const { return isOnPage_; }
    // What the popup itself takes at the height of the actors, in the pixels of this stage.
    Rect Sheet() const;
    // How far it has faded in, popup and all.
    float Presence() const;

private:
    static void ShareDusk();
    void PlaceActors();
    void Settle(const Rect& sheet);

    Ref<Widget> dusk;                 // before the page
    Ref<Object> evening;              // in place of the page
    std::vector<Ref<Sprite>> actors;  // at the left, at the right
    std::vector<Ref<Sprite>> feet;    // on which they stand
    Ref<Sprite> moon;
    Rect sheet_;
    float width_ = 0;
    bool isCast_ = false;
    bool isOnPage_ = false;

    FIELDS(PopupStage, dusk, evening, actors, feet, moon)
};
