#include "screens/guild/institution/skills/guild_skill_list.h"

#include "data/model/progress/guild_skill_rules.h"
#include "data/model/user_data.h"
#include "data/tables/rows/quests.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/link_line.h"
#include "ui/tutorial_object.h"

namespace GuildUI {

COMPONENT(GuildSkillList)

namespace {
constexpr int FIRST_SKILL = 5100101;  // that everybody learns
}

void GuildSkillList::RefreshSkillList() {
    const Data::UserData& user = Data::UserData::Instance();
    const auto& skills = user._GUildSkillData;
    float width = 0;
    for (const auto& [index, skill] : skills) {
        GuildSkillItem* item = InitSkillIcon(index);
        if (!item) return;
        item->SetSkillItem(skill);
        skill->isEnable = GuildSkillRules::CanRaise(*skill, user.summonerData->level, skills);
        item->SetEnable(skill->isEnable);
        width = std::max(width, item->Owner().Position().x);
    }
    for (const auto& [index, skill] : skills) LinkSkillIcon(index, skill->SkillTableData->mn_nneedskillidx);
    _Area->SetWidth(width + WIDTH);
}

GuildSkillItem* GuildSkillList::InitSkillIcon(int index) {
    if (const auto* made = _SkillList.Get(index)) return made->get();
    if (!icon) return nullptr;
    const JsonData::GuildSkillPassiveData& row =
        *(*Data::UserData::Instance()._GUildSkillData.Get(index))->SkillTableData;
    Object& made = Object::Instantiate(*icon, skillParent.get());
    made.SetName(std::to_string(index));
    if (index == FIRST_SKILL) TutorialObject::Mark(made, TutorialObject::GUILD_SKILL);
    made.SetPosition(Vec3(ConvertIndexToPosition(row.mn_bneedsmlevel, row.m_biconloca), 0));
    auto* item = made.Get<GuildSkillItem>();
    item->touched = {this, [this](GuildSkillItem::SkillRef skill) { touched(skill); }};
    _SkillList[index] = item;
    return item;
}

// Along the column of the skill that comes first, then sideways: a slanting line would hide behind its
// neighbours.
void GuildSkillList::LinkSkillIcon(int from, int to) {
    const auto* skill = _SkillList.Get(from);
    const auto* before = _SkillList.Get(to);
    if (!skill || !before || !line || !linked_.insert(from).second) return;
    const Vec2 start((*before)->Owner().Position()), end((*skill)->Owner().Position());
    const Vec2 corner(start.x, end.y);
    for (const auto& [a, b] : {std::pair(start, corner), {corner, end}})
        if (a != b) Object::Instantiate(*line, lineParent.get()).Get<LinkLine>()->Join(a, b);
}

}  // namespace GuildUI
