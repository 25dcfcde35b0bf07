/*
 * Lists the player's summoner and pets with their attack, damage and heal values, and a bar that
 * measures each attack against the best. Fill gathers the units and fits the plate to them; Frame
 * then finds the best attack and passes it to each row, which redraws only on a change. SetOpen
 * and StandBelow set the place and tell the battle camera how much room the meter takes.
 */
#include "screens/battlescene/hud/course/deal_meter.h"

#include <algorithm>

#include "battle/flow/player_mgr_base.h"
#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "ui/notices/line_text.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(DealMeta)
COMPONENT(DealMeter)

void DealMeta::Init(std::shared_ptr<const StateBase> unit) {
    stateBase_ = std::move(unit);
    _Name->SetText(stateBase_->GetName());
    if (const auto* pet = dynamic_cast<const PetData*>(stateBase_.get()))
        _Face->SetPetInfo(PetPortrait::PET, pet->idx());
    else if (const auto* summoner = dynamic_cast<const SummonerData*>(stateBase_.get()))
        _Face->SetSummonerInfo(*summoner);
    _Face->SetPortraitLevel(0);
    // Matches no attack value of 0 or more, so the next update draws the row even if all its
    // numbers are 0.
    shown_ = {-1};
}

void DealMeta::UpdateValue(int best) {
    if (!stateBase_) return;
    // best is compared too: a row whose own numbers stand still must redraw its bar when another
    // unit pulls ahead.
    const std::array values{stateBase_->attackValue, stateBase_->damageValue, stateBase_->healValue, best};
    if (values == shown_) return;
    shown_ = values;
    _Value->SetText(Format("[FD3538]A: {0:N0}[-]  [E5E5E5]D: {1:N0}[-]  [1EDD38]H: {2:N0}[-]", values[0],
                           values[1], values[2]));
    // Before the first hit best is 0; the 1 keeps the bar from being measured against nothing.
    _Share->Show(values[0], std::max(best, 1));
    // Where the numbers leave no room for a name, the face says it alone.
    constexpr float GAP = 6;
    // Measured after the new text is set, since its width counts. With 200 between the two
    // positions and numbers 120 wide, a name of up to 200 - 6 - 120 = 74 stays.
    const float line = _Value->Owner().Position().x - _Name->Owner().Position().x;
    _Name->Owner().SetActive(_Name->Size().x <= line - GAP - _Value->Size().x);
}

float DealMeta::LineHeight() const {
    constexpr float GAUGE = 11;
    return _Name->FontSize() + GAUGE;
}

void DealMeter::Fill() {
    constexpr float OTHERS = 34;
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (!side || !Owner().ActiveSelf()) return;
    // The summoner comes first, so there is a cell 0 to measure below even without pets.
    units_ = {side->loadout.summoner};
    for (const auto& [uid, pet] : side->loadout.petDatas) units_.push_back(pet);
    _DealMetaGrid->Fill<DealMeta>(
        units_.size(), [this](DealMeta& row, int index) { row.Init(units_[static_cast<size_t>(index)]); });
    const float line = _DealMetaGrid->Cell(0)->Get<DealMeta>()->LineHeight();
    auto* grid = _DealMetaGrid->Owner().Get<Grid>();
    grid->SetCellSize({grid->CellSize().x, line});
    // Rounds up: 5 units at 2 per line give (5 + 1) / 2 = 3 lines, 4 units give 2.
    const int lines = (static_cast<int>(units_.size()) + grid->PerLine() - 1) / grid->PerLine();
    _Plate->SetHeight(line * static_cast<float>(lines) + OTHERS);
    // Puts numbers into the new rows at once.
    Frame();
}

void DealMeter::Frame() {
    int best = 0;
    for (const auto& unit : units_) best = std::max(best, unit->attackValue);
    for (int i = 0; i < static_cast<int>(units_.size()); ++i)
        if (const Object* row = _DealMetaGrid->Cell(i)) row->Get<DealMeta>()->UpdateValue(best);
}

void DealMeter::StandBelow(const Widget& plate) {
    constexpr float GAP = 6;
    // Both objects need Edges with a top that is set, as both are read without a check.
    Owner().Get<Edges>()->SetTop(*plate.Owner().Get<Edges>()->Top() + plate.Height() + GAP);
    // An open meter has moved, so the camera needs its new lower edge.
    if (Owner().ActiveSelf()) SetOpen(true);
}

// The order matters: Fill does nothing on an inactive object, and the height is right only after
// Fill. When closed, the camera gets 0 and the lines are left alone.
void DealMeter::SetOpen(bool isOpen) {
    Owner().SetActive(isOpen);
    Fill();
    const float lowerEdge = *Owner().Get<Edges>()->Top() + _Plate->Height();
    if (BattleCamera::current) BattleCamera::current->LeaveRoomForMeter(isOpen ? lowerEdge : 0);
    if (LinePlace* lines = isOpen ? LinePlace::Current() : nullptr) lines->Clear();
}
