#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"

class ItemPortrait;
class Label;
struct GuildSkillData;

namespace GuildUI {

// A skill on the tree. A touch raises it, a long press tells what it does.
class GuildSkillItem : public Component {
public:
    using SkillRef = std::shared_ptr<GuildSkillData>;

    void SetSkillItem(SkillRef data);
    // Bright when it can be raised.
    void SetEnable(bool flag);

    SkillRef SkillData;
    Callback<void(SkillRef)> touched;

private:
    void OnClick() { touched(SkillData); }
    void OnPress(bool pressed);
    void OnLongPress();

    Ref<Label> _SkillName, _Level;
    Ref<ItemPortrait> _Portrait;

    FIELDS(GuildSkillItem, _SkillName, _Level, _Portrait)
    ACTIONS(GuildSkillItem, OnClick, OnPress, OnLongPress)
};

}  // namespace GuildUI
