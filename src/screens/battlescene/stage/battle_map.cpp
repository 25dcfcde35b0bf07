/*
 * Lays a footboard on each cell of both sides when the map is created, and lights or hides them
 * while a place or a target is chosen. A footboard keeps just its side and number and looks up the
 * cell of the rules whenever it needs it, so it holds no pointer into a battle that may be gone.
 * Taps go from there to BattleMgrBase. Each frame the map fits the cells to the camera's framing
 * and tells the GPU which effect pages to expect.
 */
#include "screens/battlescene/stage/battle_map.h"

#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/units/target_base.h"
#include "engine/draw/gpu/gpu.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/world/collider.h"
#include "screens/battlescene/stage/battle_camera.h"

COMPONENT(BattleMap)
COMPONENT(PetFootboard)

namespace {
constexpr float AROUND_THE_FOOT = 1.28f;
}

using Data::ControlType;

// The number is the index into the side's cells. A board that was never given one keeps -1, for
// which GetCell gives null.
void PetFootboard::Init(ControlType controlType, int number) {
    controlType_ = controlType;
    number_ = number;
    Hide();
}

BoardCell* PetFootboard::GetCell() const {
    BattleMgrBase* battle = BattleMgrBase::Instance;
    return battle && number_ >= 0 ? &battle->Side(controlType_).cells[static_cast<size_t>(number_)] : nullptr;
}

void PetFootboard::SetVisible(bool isVisible) {
    Owner().SetActive(isVisible);
}

void PetFootboard::SetLook(const char* sprite, float scale) {
    _Background->SetSprite(sprite);
    _Background->Owner().SetScale(Vec3(scale));
}

void PetFootboard::ShowSummon(bool isShown) {
    const BoardCell* cell = GetCell();
    // Enemy cells are never tapped for a summon. ShowSelect turns the collider off, so it has to
    // be set again here.
    _Collider->SetEnabled(controlType_ != ControlType::Enemy);
    // A ring of gold lies around who has been placed and waits to be summoned.
    const bool isPlaced = cell && cell->isOnboardPet && !cell->unit;
    SetLook(isPlaced ? "cell_target" : "cell_waiting", isPlaced ? AROUND_THE_FOOT : 1);
    PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    // A pickedPet of 0 means that no pet is picked.
    const bool isPicked = cell && side && side->pickedPet != 0;
    _Glow->Owner().SetActive(isPicked && !cell->isOnboardPet);
    _Glow->SetSprite(isPicked && side->TeamPlace(side->pickedPet) == cell ? "cell_own" : "cell_free");
    if (cell) Owner().SetWorldPosition(cell->position);
    // An occupied cell stays hidden even when the free ones are shown, and so does each one
    // without a battle.
    SetVisible(isShown && cell && !cell->unit);
}

void PetFootboard::ShowSelect() {
    const BoardCell* cell = GetCell();
    _Collider->SetEnabled(false);  // the finger is for who stands there
    SetLook("cell_target", AROUND_THE_FOOT);
    _Glow->Owner().SetActive(false);
    // The mark lies where the unit has its base, which need not be the place of the cell.
    if (cell && cell->unit) Owner().SetWorldPosition(cell->unit->_BasePos);
    // The player's own summoner cannot be chosen, while the enemy's can.
    SetVisible(cell && cell->unit && !(controlType_ == ControlType::Player && cell->unit->IsSummoner()));
}

void PetFootboard::OnTouchClick() {
    BoardCell* cell = GetCell();
    // A cell is only found while there is a battle, so Instance needs no check of its own. A cell
    // with a pet on board ignores the tap.
    if (cell && !cell->isOnboardPet) BattleMgrBase::Instance->OnClickFootboard(*cell);
}

void BattleMap::Created() {
    playerPetFootboardList_ = Build(ControlType::Player, *_PlayerArea);
    enemyPetFootboardList_ = Build(ControlType::Enemy, *_EnemyArea);
    effects_ = Atlas::Named("Effects");
}

// An effect lasts for a moment: its pictures are there all through the fight.
// The marks around feet grow with them.
void BattleMap::Frame() {
    const float growth = BattleCamera::current ? BattleCamera::current->GetFraming().growth : 1;
    // Scales are set only when the growth differs from the last frame; without a camera it is 1.
    if (std::exchange(growth_, growth) != growth)
        for (const auto* list : {&playerPetFootboardList_, &enemyPetFootboardList_})
            for (const auto& cell : *list) cell->Owner().SetScale(Vec3(growth));
    Gpu* gpu = Gpu::Current();
    if (!gpu || !effects_) return;
    for (const TextureRef& page : effects_->Pages()) gpu->Expect(page);
}

std::vector<Ref<PetFootboard>> BattleMap::Build(ControlType side, Object& area) const {
    std::vector<Ref<PetFootboard>> list;
    // Without a template the side has no boards, and showing or hiding them does nothing.
    if (!_PetFootboard) return list;
    const BattlePlaces places = Places();
    const auto& cells = side == ControlType::Player ? places.player : places.enemy;
    for (int number = 0; number < Board::COUNT; ++number) {
        Object& object = Object::Instantiate(*_PetFootboard, &area);
        object.SetName("PetFootBoard" + std::to_string(number));
        object.SetWorldPosition(cells[static_cast<size_t>(number)]);
        auto* board = object.Get<PetFootboard>();
        // What has no footboard stays out of the list, so the lists hold no null and the loops
        // over them need no check.
        if (!board) continue;
        board->Init(side, number);
        list.push_back(board);
    }
    return list;
}

BattlePlaces BattleMap::Places() const {
    return BattlePlaces::Around(Owner());
}

void BattleMap::ShowSummon(bool isShown) {
    for (const auto& cell : playerPetFootboardList_) cell->ShowSummon(isShown);
}

void BattleMap::ShowSelect(ControlType side) {
    if (side == ControlType::None) return;
    // None has been sorted out above; whatever is not Player means the enemy's cells.
    for (const auto& cell : side == ControlType::Player ? playerPetFootboardList_ : enemyPetFootboardList_)
        cell->ShowSelect();
}

void BattleMap::HideAllBoard() {
    for (const auto* list : {&playerPetFootboardList_, &enemyPetFootboardList_})
        for (const auto& cell : *list) cell->Hide();
}
