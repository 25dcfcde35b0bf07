/*
 * Each popup takes its content from the quest first and calls Popup::Open last, so it opens with
 * this quest's texts and rewards.
 */
#include "screens/guild/institution/quests/guild_quest_popups.h"

#include "data/model/progress/quest_data.h"
#include "data/tables/rows/bases.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/screen_hooks.h"

namespace GuildUI {

COMPONENT(GuildQuestDetail)
COMPONENT(GuildQuestRewardPopup)

void GuildQuestDetail::Open(const std::shared_ptr<QuestData>& quest) {
    _Quest->SetQuestInfo(quest);
    _NPCText->SetText(quest->QuestTableData->GetBoardText());
    Popup::Open();
}

void GuildQuestRewardPopup::Open(const QuestData& quest) {
    _Title->SetText(quest.QuestTableData->GetQuestTitle());
    ShowQuestRewards(*_GuildQuestReward, quest);
    Popup::Open();
}

void GuildQuestRewardPopup::Hidden() {
    // Reached from Hidden and not from the button, so the tour is not tied to one way of closing.
    ScreenHooks::ReachMoment(TourMoment::QuestRewardSeen);
}

}  // namespace GuildUI
