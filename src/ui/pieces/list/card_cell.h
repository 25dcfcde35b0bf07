#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/shown.h"

class Atlas;
class Label;
class Sprite;
using AtlasRef = std::shared_ptr<const Atlas>;

// The cut-out card of a thing or creature in a frame of its grade, with a place for each mark:
// <Use layout="ThingCell"/> or "CreatureCell". It knows nothing of items and pets; whoever fills it does.
// What is not said stays as it is; Empty takes everything away and leaves the bare place.
class CardCell : public Component, public GridCell {
public:
    enum class Mark {
        Selected,  // the one whose details are shown
        Ticked,    // one of several that were picked
        Disabled,
        Worn,
        Locked,
        New,
        ToFill,  // an empty place where something can go in
    };

    void SetPicture(std::string_view atlas, const std::string& sprite);
    // Without an atlas the sprite is looked for in the present one.
    void SetPicture(AtlasRef atlas, const std::string& sprite);
    void HidePicture();
    void SetGrade(int grade);  // 1 to 6
    // Sprites of the cells' atlas, for things whose kind chooses them. Without a ground it keeps its own.
    void SetFrame(const std::string& frame, const std::string& ground = "");
    // The sprite in the upper left corner, in the place of the mark of worn things; empty: that one.
    void SetCorner(const std::string& sprite);
    void Set(Mark mark, bool on);
    bool Has(Mark mark) const;

    void SetEnhancement(int level) {
        SetTextIfAny(_Enhancement, level > 0 ? "+" + std::to_string(level) : "");
    }
    // Not to be seen beside a count that needs the whole width.
    void SetTier(int tier);
    void SetCount(int64_t count);
    void HideCount();
    // How many there are is what counts here.
    void StressCount(bool isStressed);
    void SetLevel(int level) { SetTextIfAny(_Level, level > 0 ? "Lv." + std::to_string(level) : ""); }
    // Its place in the team; an empty text hides it.
    void SetTeam(const std::string& place);
    // Sprites of the cells' atlas, such as "Chapro_fire"; up to two, or none.
    void SetElements(const std::string& first, const std::string& second = "");
    // A small cell shows only the first, or the creature could not be seen.
    void ShowTwoElements(bool areShown);

    void Empty() override;
    void Reuse() override;
    void Created() override;

private:
    void ShowFace(bool isShown);
    Object* ObjectOf(Mark mark) const;
    void FitTier();
    void ShowSecondElement();

    std::string frames = "equipframe_";  // names of sprites, without the grade
    std::string grounds = "equipbg_";
    bool hasTwoElements = true;
    float elementSize = 30;      // larger in a small cell, or nobody could read it; 0: it has no room for one
    bool hasLargeLevel = false;  // likewise
    bool hasSeal = true;         // false where something else stands on the upper edge of a selected cell
    std::string second_;         // element, shown or not
    Ref<Sprite> _Ground, _Frame, _Picture;
    Ref<Object> _Face;   // all that an empty place lacks
    std::string place_;  // the sprite of that place, which is not painted below a face
    Ref<Object> _Team;
    TemplateRef marks;   // its parts are named like the marks
    Ref<Object> marks_;  // made with the first one
    std::string corner_;
    Ref<Label> _Enhancement, _Tier, _Count, _Level, _TeamText;
    Ref<Sprite> _Element, _SecondElement;

    FIELDS(CardCell, frames, grounds, hasTwoElements, elementSize, hasLargeLevel, hasSeal, _Ground, _Frame,
           _Picture, _Face, OPTIONAL(_Team), marks, OPTIONAL(_Enhancement), OPTIONAL(_Tier), OPTIONAL(_Count),
           OPTIONAL(_Level), OPTIONAL(_TeamText), OPTIONAL(_Element), OPTIONAL(_SecondElement))
};
ENUM_NAMES(CardCell::Mark, Selected, Ticked, Disabled, Worn, Locked, New, ToFill)
