#include "screens/world/zone/boss_stage_panel.h"

#include "battle/around/entry.h"
#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"

COMPONENT(BossStageList)
COMPONENT(BossStagePanel)

void BossStageList::Init(RowRef<JsonData::BossStage> stage) {
    bossStageData_ = std::move(stage);
    const JsonData::BossStage& row = *bossStageData_;
    _BossIcon->SetPetInfo(PetPortrait::PET, row.m_nstageicon);
    _Title->SetText(row.m_strchaptername);
    if (const auto price = PriceOf(*BattleModeRule::Of(BattleMode::BossStage), row.m_nidx))
        _Energy->ShowEntry(*price);
    const std::string power = Format("{0:n0}", row.m_nbattlescore);
    _Attack->SetText(DisplayText("권장전투력") + " " +
                     NeedText(power, TeamPower() < row.m_nbattlescore, "FFFFFF"));
    const size_t drops = std::min(row.m_nitemidx.size(), row.m_nitemtype.size());
    _ItemGrid->Fill<ItemPortrait>(drops, {this, &BossStageList::SetItemData});
}

void BossStageList::SetItemData(ItemPortrait& cell, int index) {
    const auto place = static_cast<size_t>(index);
    cell.SetItemInfo(static_cast<Data::ITEM_TYPE>(bossStageData_->m_nitemtype[place]),
                     bossStageData_->m_nitemidx[place]);
    cell.HideItemCount();
    cell.SetEnableTooltip(true, true);
}

void BossStageList::OnClickChallenge() {
    const RowRef<JsonData::BossStage> stage = bossStageData_;
    if (auto* panel = Owner().GetAbove<BossStagePanel>()) panel->Close();
    if (stage) ZoneManager::Instance().CheckActionPoint(BattleMode::BossStage, stage);
}

void BossStagePanel::SetStageList(const std::string& title, const std::vector<int>& stages) {
    _Title->SetText(title);
    stages_.clear();
    for (int stage : stages) {
        auto row = FindRow(DataManager::Instance()._StageTable, &JsonData::StageTable::bossstage, stage);
        if (row)
            stages_.push_back(std::move(row));
        else
            Log::Error("Not find BossStage data - ", stage);
    }
}

void BossStagePanel::Opened() {
    _StageGrid->Fill<BossStageList>(stages_.size(), {this, &BossStagePanel::ShowStage});
}

void BossStagePanel::ShowStage(BossStageList& row, int index) {
    row.Init(stages_[static_cast<size_t>(index)]);
}
