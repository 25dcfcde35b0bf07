#pragma once

#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/toolkit/list/grid.h"

class Follow;
class Sprite;
class TargetBase;
class UnitModel;
struct BuffIconStr;

// The small mark of a condition on its coloured ground.
class BuffIcon : public Component {
public:
    void Show(const BuffIconStr& look);
    // It has just come: it shrinks to its size in a ring of light.
    void Flash();
    void Hidden() override;

private:
    Ref<Sprite> bg, icon, _Glow;

    FIELDS(BuffIcon, bg, icon, _Glow)
};

// The conditions on a unit, one below the other behind its head. From the fourth on they overlap, the newest
// in front. Those of a creature next to a summoner would stand beside her face, so they lie side by side over
// its life bar: <Use layout="Conditions" field="_BuffIcon"/>
class BattleBuffIcon : public ChildLayout {
public:
    // Whose they are, at the place where it stands.
    void Init(const TargetBase& unit);
    void SetBuffIcon(const TargetBase& target);
    // The upper end of its life bar, in layout pixels from its place.
    void SetBar(Vec2 top);

    void AfterFrame() override;

    static constexpr float SIZE = 28, HEIGHT = 90;
    Vec2 LargestCell() const override { return Vec2(SIZE); }

protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    TemplateRef icon;
    Ref<Follow> _Place;
    Ref<UnitModel> body_;
    Vec3 foot_{0};
    Vec2 way_{0};  // from there, as it is seen
    bool isOverBar_ = false;
    std::vector<Ref<BuffIcon>> icons_;  // kept when they are not needed
    std::vector<std::string> shown_;    // their names
    bool isNew_ = true;                 // what a unit brings along does not flash

    FIELDS_OF(BattleBuffIcon, ChildLayout, icon, _Place)
};
