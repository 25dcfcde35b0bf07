/*
 * Fills the card that explains one guild skill: its needs, its effect at the given level and the
 * effect one level higher. The texts come from the skill's table row, while the player's own level
 * and skills decide whether a need counts as unmet. Everything is set between Begin and Arrange,
 * and without a row the card is arranged with nothing filled in.
 */
#include "screens/guild/institution/skills/guild_skill_tooltip.h"

#include "core/texts/text.h"
#include "data/model/progress/guild_skill_rules.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/text/format.h"
#include "missions/guild_quest_manager.h"
#include "ui/pieces/values/stat_text.h"

namespace GuildUI {

COMPONENT(GuildSkillTooltip)

void GuildSkillTooltip::ShowTooltip(int index, int level) {
    Begin(nullptr, {});
    const auto& table = DataManager::Instance()._GuildSkillTable;
    if (const auto row = FindRow(table, &JsonData::GuildSkillTable::guildskillpassive, index)) {
        if (_ItemPortrait) _ItemPortrait->SetItemInfo(Data::ITEM_TYPE::GUILD_SKILL_ACTIVE, index);
        if (_Name) _Name->SetText(row->GetName());
        const Data::UserData& user = Data::UserData::Instance();
        // The second argument is true while the need is unmet, as with level 12 where 15 is asked.
        _Level->SetText(NeedText(Format(DisplayText("{0:n0} Lv (소환술사)"), row->mn_bneedsmlevel),
                                 user.summonerData->level < row->mn_bneedsmlevel));
        // Null when the player's data holds no such skill; the line is then hidden.
        const auto* before = user._GUildSkillData.Get(row->mn_nneedskillidx);
        _Before->Owner().SetActive(before != nullptr);
        if (before)
            _Before->SetText(NeedText(Format(DisplayText("먼저 {0} Lv.{1}"),
                                             (*before)->SkillTableData->GetName(), row->mn_bneedskilllv),
                                      (*before)->Level < row->mn_bneedskilllv));
        if (_Description) _Description->SetText(row->GetSkillContent1());
        // Where EffectAt has nothing for a level, the other text stands in. A skill whose maximum
        // is 0 hides both lines.
        auto show = [&](const Ref<Label>& label, const char* title, int at, const char* otherwise) {
            if (!label) return;
            label->Owner().SetActive(row->mn_bmaxskilllv > 0);
            label->SetText(DisplayText(title) + " " +
                           GuildSkillRules::EffectAt(*table, *row, at).value_or(DisplayText(otherwise)));
        };
        show(_CurLevel, "[현재 레벨]", level, "아직 습득하지 못한 스킬입니다.");
        show(_NextLevel, "[다음 레벨]", level + 1, "최대 레벨 입니다.");
        GuildQuestManager::GuildSkillViewCheck(index);
    }
    Arrange();
}

}  // namespace GuildUI
