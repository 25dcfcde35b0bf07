/*
 * Builds the statistics of a finished fight from the battle manager's loadouts. For each side,
 * SetData first sums the summoner and all pets into BattleTotals, then hands the finished totals
 * to every row. A row needs them twice: the sum is the full length of its bars, and the highest
 * single value decides which number is written large. The win and lose marks come from the
 * manager's result state.
 */
#include "screens/arena/fight/colosseum_battle_data.h"

#include <algorithm>
#include <vector>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/gauge_bar.h"

using Data::ControlType;

namespace ColosseumUI {

COMPONENT(ColosseumSummonerMeta)
COMPONENT(ColosseumPetMeta)
COMPONENT(ColosseumBattleData)

void BattleTotals::Column::Add(int value) {
    total += value;
    // The type is spelled out because value is an int and most is 64 bits wide, which std::max
    // would not accept together.
    most = std::max<int64_t>(most, value);
}

void BattleTotals::Add(const StateBase& unit) {
    attack.Add(unit.attackValue);
    damage.Add(unit.damageValue);
    heal.Add(unit.healValue);
}

void ColosseumMeta::Show(const StateBase& unit, const BattleTotals& totals) {
    auto show = [](GaugeBar& bar, int value, const BattleTotals::Column& all) {
        constexpr float NOTHING = 0.6f;
        constexpr double LEAST = 0.06;  // of the bar: less is only a speck
        const auto total = static_cast<double>(all.total);
        // Small shares are lifted to 6 percent of the bar: of a total of 1000, a value of 20 is
        // drawn as 60, while 0 stays empty. The number beside it remains the true 20.
        bar.Show(value ? std::max<double>(value, LEAST * total) : 0, total);
        Label& number = *bar.Owner().GetBelow<Label>();
        number.SetText(Format("{0:N0}", value));
        number.SetAlpha(value ? 1 : NOTHING);
        // Zero is tested first, since in a column where nobody did anything it would also equal
        // the most. Fighters who tie for the most are both written large.
        number.SetType(value == 0          ? Label::Type::Small
                       : value == all.most ? Label::Type::Title
                                           : Label::Type::Note);
    };
    show(*_Attack, unit.attackValue, totals.attack);
    show(*_Damage, unit.damageValue, totals.damage);
    show(*_Heal, unit.healValue, totals.heal);
}

void ColosseumSummonerMeta::SetSummoner(const std::string& name, const std::string& league) {
    _Name->SetText(name);
    _Mark->SetSpriteName(league);
}

void ColosseumPetMeta::SetPortrait(int idx, int level) {
    _PetPortraitObj->SetPetInfo(PetPortrait::PET, idx);
    _Level->SetText(std::to_string(level));
}

void ColosseumBattleData::Opened() {
    SetData(ControlType::Player, _Player.get(), _PlayerPetGrid.get(), *_PlayerBest);
    SetData(ControlType::Enemy, _Enemy.get(), _EnemyPetGrid.get(), *_EnemyBest);
    const GameState result =
        BattleMgrBase::Instance ? BattleMgrBase::Instance->battleResultState : GameState::None;
    // Each side passes the result that would be its victory. After a Win the player's test is true
    // == true and the enemy's true == false; after a Lose the two swap. None counts as not won, so
    // it reads like a Lose.
    auto mark = [result](GameState won) {
        return result == GameState::Draw                               ? "dual_result_draw"
               : (result == GameState::Win) == (won == GameState::Win) ? "dual_result_win"
                                                                       : "dual_result_lose";
    };
    _PlayerWinLose->SetSpriteName(mark(GameState::Win));
    _EnemyWinLose->SetSpriteName(mark(GameState::Lose));
}

void ColosseumBattleData::SetData(ControlType side, ColosseumSummonerMeta* summoner, CellGrid* pets,
                                  Sprite& best) const {
    const PlayerMgrBase* fighters =
        BattleMgrBase::Instance ? BattleMgrBase::Instance->GetPlayerMgr(side) : nullptr;
    // A side without a summoner is left as it stands, pets included.
    if (!fighters || !fighters->loadout.summoner) return;
    const StateBase& leader = *fighters->loadout.summoner;
    std::vector<std::shared_ptr<const PetData>> team;
    BattleTotals totals;
    // The summoner counts towards the totals, so the pets' bars alone need not add up to a full
    // one.
    totals.Add(leader);
    for (const auto& [uid, pet] : fighters->loadout.petDatas) {
        team.push_back(pet);
        totals.Add(*pet);
    }
    const auto dealt = [](const auto& pet) { return pet->attackValue; };
    // An empty team has no best pet, and max_element would return the end, which must not be
    // dereferenced. Among equals the first one is taken.
    best.Owner().SetActive(!team.empty());
    if (!team.empty())
        best.SetSpriteName(std::to_string((*std::ranges::max_element(team, {}, dealt))->model_idx));
    const auto& arena = Colosseum::ColosseumManager::Instance();
    if (summoner) {
        summoner->SetSummoner(leader.GetName(), side == ControlType::Enemy ? arena.enemyRankMarkIco
                                                                           : arena.playerLpData.rankIcon);
        summoner->Show(leader, totals);
    }
    if (!pets) return;
    // Team and totals are captured by value, so the callback doesn't depend on this function's
    // locals; the shared pointers keep the pets alive with it.
    pets->Fill<ColosseumPetMeta>(team.size(), [team, totals](ColosseumPetMeta& row, int index) {
        const PetData& pet = *team[static_cast<size_t>(index)];
        row.SetPortrait(pet.idx(), pet.level());
        row.Show(pet, totals);
    });
}

}  // namespace ColosseumUI
