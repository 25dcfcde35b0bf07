#pragma once

#include <vector>

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

class ItemPortrait;
class Label;
class PetPortrait;
class PriceLabel;
class UILabelLocalize;
namespace JsonData {
struct BossStage;
}

// A boss that can be challenged: what it costs, how strong one should be, and what there is to win.
class BossStageList : public Component, public GridCell {
public:
    void Init(RowRef<JsonData::BossStage> stage);
    void Empty() override { bossStageData_ = nullptr; }

private:
    void SetItemData(ItemPortrait& cell, int index);
    void OnClickChallenge();

    RowRef<JsonData::BossStage> bossStageData_;
    Ref<PetPortrait> _BossIcon;
    Ref<UILabelLocalize> _Title;
    Ref<PriceLabel> _Energy;
    Ref<Label> _Attack;
    Ref<CellGrid> _ItemGrid;

    FIELDS(BossStageList, _BossIcon, _Title, _Energy, _Attack, _ItemGrid)
    ACTIONS(BossStageList, OnClickChallenge)
};

// The bosses behind the entrance of a field.
class BossStagePanel : public Popup {
public:
    void SetStageList(const std::string& title, const std::vector<int>& stages);

private:
    void Opened() override;
    void ShowStage(BossStageList& row, int index);

    Ref<UILabelLocalize> _Title;
    Ref<CellGrid> _StageGrid;
    std::vector<RowRef<JsonData::BossStage>> stages_;

    FIELDS_OF(BossStagePanel, Popup, _Title, _StageGrid)
};
