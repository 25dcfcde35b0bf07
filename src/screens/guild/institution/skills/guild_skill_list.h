#pragma once

#include "engine/layout/template.h"
#include "engine/record/ordered_map.h"
#include "engine/tween/tween.h"
#include "screens/guild/institution/skills/guild_skill_item.h"

class Widget;

namespace GuildUI {

class SkillChains;

// The tree of guild skills. It grows to the right from the skill that everybody learns first, and chains show
// where each skill leads.
class GuildSkillList : public Component {
public:
    // Shows the player's skills as they are now. What has just opened lights up after the gold has reached
    // it.
    void RefreshSkillList();
    Callback<void(GuildSkillItem::SkillRef)> touched;

    // From the start of the tree.
    void Shown() override { Resized(); }
    void Resized() override;
    void Hidden() override;

private:
    static constexpr size_t NONE = -1;
    struct Place {
        Ref<GuildSkillItem> item;
        size_t chain = NONE;  // that leads to it
        bool isOpen = false;
        Tween opening;
    };
    Place* InitSkillIcon(int index, int column);
    void LinkSkills();
    void Open(Place& place);

    TemplateRef icon, root;
    Ref<Object> skillParent;
    Ref<SkillChains> _Chains;
    Ref<Widget> _Area;  // as wide as the tree, for the finger that moves it
    OrderedMap<int, Place> skillList_;
    bool isShown_ = false;  // since the window has opened

    FIELDS(GuildSkillList, icon, root, skillParent, _Chains, _Area)
};

}  // namespace GuildUI
