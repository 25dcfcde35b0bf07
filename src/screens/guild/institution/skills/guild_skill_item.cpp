#include "screens/guild/institution/skills/guild_skill_item.h"

#include "data/model/progress/social_data.h"
#include "data/tables/rows/quests.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"

namespace GuildUI {

COMPONENT(GuildSkillItem)

void GuildSkillItem::SetSkillItem(SkillRef data) {
    SkillData = std::move(data);
    _Portrait->SetItemInfo(Data::ITEM_TYPE::GUILD_SKILL_ACTIVE, SkillData->SkillTableData->GetIndex());
    SetEnable(false);
}

void GuildSkillItem::SetEnable(bool flag) {
    _Portrait->SetEnable(flag);
    const JsonData::GuildSkillPassiveData& row = *SkillData->SkillTableData;
    const char* colour = flag ? "[FFFFFF]" : "[999999]";
    _SkillName->SetText(colour + row.GetName() + "[-]");
    const int most = std::max(row.mn_bmaxskilllv, 0);
    _Level->SetText(colour + Format("{0}/{1}Lv", most > 0 ? SkillData->Level : 0, most) + "[-]");
}

void GuildSkillItem::OnPress(bool pressed) {
    ItemTooltip::ShowPress(pressed);
}

void GuildSkillItem::OnLongPress() {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (!tooltip) return;
    const TooltipPlace beside = PlaceBeside(Owner());
    tooltip->ShowGuildSkillTooltip(SkillData->SkillTableData->GetIndex(), SkillData->Level, beside.position,
                                   beside.pivot);
}

}  // namespace GuildUI
