#include "battle/around/defeat.h"

#include "battle/flow/player_mgr_base.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/texts/text.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "engine/text/format.h"

using JsonData::StageTable;

namespace {

int AdvisedPower() {
    const auto& table = DataManager::Instance()._StageTable;
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    if (!mode) return 0;
    if (mode->priced == BattleModeRule::Priced::Stage)
        return OrEmpty(FindRow(table, &StageTable::stage, comingBattle.stageIdx))->m_nbattlescore;
    if (mode->priced == BattleModeRule::Priced::BossStage)
        return OrEmpty(FindRow(table, &StageTable::bossstage, comingBattle.stageIdx))->m_nbattlescore;
    return 0;
}

}  // namespace

Defeat Defeat::Last() {
    const Data::UserData& user = Data::UserData::Instance();
    Defeat defeat{.advised = AdvisedPower()};
    if (user._BattleDeck) defeat.power = Decks::PowerOf(*user._BattleDeck, user._PetList);
    if (const PlayerMgrBase* side = PlayerMgrBase::OfPlayer()) {
        for (const auto& [uid, pet] : side->loadout.petDatas)
            ++(pet->summonState == SummonState::Summon ? defeat.called : defeat.waiting);
        defeat.hasMana = side->CanSummon();
    }
    return defeat;
}

std::string Defeat::Advice() const {
    constexpr double FAR_BELOW = 0.7;
    if (called == 0 && waiting > 0 && hasMana)
        return DisplayText("아무도 부르지 않았어요. 자기 차례에 소환을 누르면 친구들이 함께 싸워요.");
    if (static_cast<double>(power) < FAR_BELOW * static_cast<double>(advised))
        return Format(DisplayText("권장전투력 {0:n0}, 우리 팀 {1:n0}. 소환수를 키우고 장비를 입혀 보세요."),
                      advised, power);
    if (waiting > 0 && !hasMana)
        return DisplayText("소환마력이 모자라 모두 부르지는 못했어요. 정신력을 올리면 소환마력이 늘어요.");
    return DisplayText("이번에는 졌어요. 소환수를 키우거나 팀을 바꿔 다시 도전해 보세요.");
}
