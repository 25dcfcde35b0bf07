/*
 * Shows one quest with its progress and rewards, and keeps it for the touch and go actions.
 * SetQuestInfo has to run before Go, which dereferences the stored quest. Within it the rewards
 * are filled in before LeaveRoom, which measures them to set the margin of the text beside them.
 */
#include "screens/guild/institution/quests/guild_quest_slot.h"

#include "data/model/progress/quest_data.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/bases.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/guild/institution/quests/quest_way.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/window/shown.h"

namespace GuildUI {

COMPONENT(GuildQuestSlot)

void GuildQuestSlot::SetQuestInfo(QuestRef quest) {
    quest_ = std::move(quest);
    const JsonData::QuestDataBase& row = *quest_->QuestTableData;
    if (_QuestIcon) _QuestIcon->SetSpriteName(row.GetQuestIcon());
    _Title->SetText(row.GetQuestTitle());
    _Content->SetText(row.GetQuestContent());
    _ProgressValue->SetText(Format("{0:n0}/{1:n0}", quest_->CheckValue, quest_->CheckValueMax));
    _ProgressBar->Show(quest_->CheckValue, quest_->CheckValueMax);
    ShowQuestRewards(*_QuestReward, *quest_);
    if (_Words) LeaveRoom();
    const bool isDone = quest_->CheckValue >= quest_->CheckValueMax;
    SetShown(_CompleteMark, isDone);
    SetShown(_OpenMark, !isDone);
    // A finished quest offers no way: at 3 of 3 the complete mark shows alone, at 1 of 3 the open
    // mark does, joined by the way mark if a door is known.
    const bool hasWay = !isDone && !WayTo(row).empty();
    SetShown(_WayMark, hasWay);
    hasButton_ = isDone || hasWay;
}

void GuildQuestSlot::LeaveRoom() {
    constexpr float GAP = 6;
    ChildLayout& rewards = *_QuestReward->Layout();
    const float start = PlaceBelow(rewards.Owner(), Owner())(rewards.Bounds().min).x;
    // Both edges are in this widget's own space. With its right edge at 200 and the rewards
    // starting at 120, the inset is 200 - 120 + 6 = 86.
    _Words->SetRight(Owner().Get<Widget>()->LocalRect().max.x - start + GAP);
}

void GuildQuestSlot::Go() {
    GoTo(*quest_->QuestTableData);
}

void ShowQuestRewards(CellGrid& strip, const QuestData& quest) {
    strip.Clear();
    for (const QuestReward& reward : RewardsOf(*quest.QuestTableData)) {
        auto* cell = strip.Add<ItemPortrait>();
        if (!cell) return;
        cell->SetItemInfo(reward.type, reward.index);
        cell->SetCount(reward.count);
        cell->ExplainAtTouch();
    }
    strip.Tidy();  // who measures it finds the room that these take, not those before them
}

}  // namespace GuildUI
