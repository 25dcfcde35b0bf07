#pragma once

#include <set>

#include "engine/layout/template.h"
#include "engine/record/ordered_map.h"
#include "screens/guild/institution/skills/guild_skill_item.h"

class Widget;

namespace GuildUI {

// The tree of guild skills: a column for each level of the summoner, and a line from each skill to the one
// that comes before it.
class GuildSkillList : public Component {
public:
    static constexpr float WIDTH = 30, HEIGHT = 60;  // of a column and a row

    // Shows the player's skills as they are now.
    void RefreshSkillList();
    Callback<void(GuildSkillItem::SkillRef)> touched;

    static Vec2 ConvertIndexToPosition(int column, int row) {
        return {static_cast<float>(column) * WIDTH + 50, static_cast<float>(row) * HEIGHT - 180};
    }

private:
    GuildSkillItem* InitSkillIcon(int index);
    void LinkSkillIcon(int from, int to);

    TemplateRef icon, line;
    Ref<Object> skillParent, lineParent;
    Ref<Widget> _Area;  // as wide as the tree, for the finger that moves it
    OrderedMap<int, Ref<GuildSkillItem>> _SkillList;
    std::set<int> linked_;

    FIELDS(GuildSkillList, icon, line, skillParent, lineParent, _Area)
};

}  // namespace GuildUI
