#include "screens/world/lobby/challenge_list.h"

#include <algorithm>

#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"

COMPONENT(ChallengeRow)
COMPONENT(ChallengeList)
COMPONENT(ChallengeDoor)

namespace {

constexpr int STORY = 1;

// A story stage is cleared on its field before it can be challenged. Others ask for tickets, which this list
// does not show.
bool IsOpen(const JsonData::Stage& stage) {
    return stage.nStageType == STORY && Data::UserData::Instance().clearStageIdx >= stage.m_nidx;
}

// The player's first team for adventures; false when nobody is in it.
bool ChooseTeam() {
    constexpr const char* TAB = "deck1";
    Data::UserData& user = Data::UserData::Instance();
    const auto team = Decks::Find(user._DeckFields, EnumName(DeckUI::DeckFT::adventure), TAB);
    if (!team || Decks::Filled(*team).empty()) return false;
    user.SetBattleDeck(TAB, std::make_shared<Data::DeckSlots>(team->slots));
    user.selectAreaSkill = team->areaSkillIdx;
    return true;
}

}  // namespace

void ChallengeRow::Show(std::shared_ptr<const JsonData::Stage> shown) {
    stage_ = std::move(shown);
    const JsonData::Stage& stage = *stage_;
    if (_Name) _Name->SetText(stage.m_strstagename);
    if (_Explain) _Explain->SetText(stage.m_strstageexplain);
    if (_Score) _Score->SetText(Format("{0:n0}", stage.m_nbattlescore));
    if (_Price) _Price->ShowAmount(Data::ITEM_TYPE::ACTION_POINT, stage.m_btuseapchelleng);
}

void ChallengeRow::OnStart() {
    if (!stage_) return;
    const JsonData::Stage& stage = *stage_;
    const auto price = PriceOf(*BattleModeRule::Of(BattleMode::Chellenge), stage.m_nidx);
    if (!HasRoomForRewards() || !price || !CanPay(*price)) return;
    if (!ChooseTeam()) return Notices::ShowRefusal(DisplayText("덱에 소환수가 없어요."));
    StartStageBattle({.stageIdx = stage.m_nidx,
                      .battleID = stage.m_nchellengbattleidx,
                      .stageName = stage.m_strstagename,
                      .mapName = stage.m_strchellengmap,
                      .battleMode = BattleMode::Chellenge,
                      .useActionCoin = stage.m_btuseapchelleng});
}

void ChallengeList::Refresh() {
    stages_.clear();
    if (const auto& table = DataManager::Instance()._StageTable)
        for (const auto& [index, stage] : table->stage)
            if (IsOpen(stage)) stages_.emplace_back(table, &stage);
    std::ranges::reverse(stages_);
    if (_Rows) _Rows->Fill<ChallengeRow>(stages_.size(), {this, &ChallengeList::ShowStage});
}

void ChallengeList::ShowStage(ChallengeRow& row, int index) {
    row.Show(stages_[static_cast<size_t>(index)]);
}

void ChallengeDoor::OnClickChallenge() {
    if (_Challenges) _Challenges->Open(true);
}
