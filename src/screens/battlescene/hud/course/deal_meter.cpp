#include "screens/battlescene/hud/course/deal_meter.h"

#include <vector>

#include "battle/flow/player_mgr_base.h"
#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(DealMeta)
COMPONENT(DealMeter)

void DealMeta::Init(std::shared_ptr<const StateBase> unit) {
    _StateBase = std::move(unit);
    _Name->SetText(_StateBase->GetName());
    shown_ = {-1};
    UpdateValue();
}

void DealMeta::UpdateValue() {
    if (!_StateBase) return;
    const std::array values{_StateBase->attackValue, _StateBase->damageValue, _StateBase->healValue};
    if (values == shown_) return;
    shown_ = values;
    _Value->SetText(Format("[FD3538]A: {0:N0}[-]  [E5E5E5]D: {1:N0}[-]  [1EDD38]H: {2:N0}[-]", values[0],
                           values[1], values[2]));
    // The name has what the numbers leave.
    constexpr float ROW = 430, GAP = 16;
    _Name->SetWidth(ROW - GAP - _Value->Size().x);
}

void DealMeter::Fill() {
    constexpr float ROW = 30, EDGES = 28;
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (!side || !Owner().ActiveSelf()) return;
    std::vector<std::shared_ptr<const StateBase>> units{side->loadout.summoner};
    for (const auto& [uid, pet] : side->loadout.petDatas) units.push_back(pet);
    _DealMetaGrid->Fill<DealMeta>(
        units.size(), [units](DealMeta& row, int index) { row.Init(units[static_cast<size_t>(index)]); });
    _Plate->SetHeight(ROW * static_cast<float>(units.size()) + EDGES);
}

void DealMeter::SetOpen(bool isOpen) {
    Owner().SetActive(isOpen);
    Fill();
}
