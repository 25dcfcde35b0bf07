#pragma once

#include <array>
#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"

class Label;
class Sprite;
struct GuildSkillData;

namespace GuildUI {

// A skill on the tree. A touch raises it, a long press tells what it does and whom it is open to.
class GuildSkillItem : public Component {
public:
    using SkillRef = std::shared_ptr<GuildSkillData>;
    static constexpr float FILLS = 0.2f;  // seconds in which the marks of new levels fill

    void SetSkillItem(SkillRef data);
    // Lit when it can be raised; paper when nothing is left to learn.
    void SetEnable(bool flag);

    SkillRef SkillData;
    Callback<void(SkillRef)> touched;

private:
    void OnClick() { touched(SkillData); }
    void OnPress(bool pressed);
    void OnLongPress();
    void ShowMarks(float share);
    void Cheer();

    Ref<Label> _SkillName, _Level;
    Ref<Sprite> _Picture;
    std::array<Ref<Sprite>, 5> _Marks;  // filled as far as the skill has been learned
    float learned_ = -1;                // share that they show
    Tween filling_;

    FIELDS(GuildSkillItem, _SkillName, _Level, _Picture, OPTIONAL(_Marks))
    ACTIONS(GuildSkillItem, OnClick, OnPress, OnLongPress)
};

}  // namespace GuildUI
