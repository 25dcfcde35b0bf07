#include "screens/battlescene/hud/status/s_status_base.h"

#include <algorithm>

#include "battle/ground/battle_field.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/arena/colosseum_manager.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(SStatusBase)

void SStatusBase::Init(const SummonerBase& summoner) {
    _Name->SetText(summoner.GetState().GetName());
    _Level->SetText("Lv." + std::to_string(summoner.GetState().GetLevel()));
    SetFace();
    _BuffIcon->Init(summoner);
    mana_.reset();
    UpdateState(summoner, true);
    UpdateTimeBar(summoner);
}

void SStatusBase::SetFace() {
    const bool isArena = BattleField::current && BattleField::current->IsColosseum();
    _PlayerFace->SetActive(!isArena);
    _Mark->Owner().SetActive(isArena);
    const auto& arena = Colosseum::ColosseumManager::Instance();
    if (isArena)
        _Mark->SetSpriteName(controlType == Data::ControlType::Enemy ? arena.enemyRankMarkIco
                                                                     : arena.playerLpData.rankIcon);
}

void SStatusBase::UpdateState(const SummonerBase& summoner, bool refreshBuff) {
    const StateBase& state = summoner.GetState();
    auto show = [](GaugeBar& bar, int value, float most) {
        const int left = std::max(value, 0);  // a last blow may take more than there is
        bar.Follow(left, most, Format("{0:n0}", left));
    };
    show(*_Hp, state.NOW_HP, state.Get(Skill::Refer::HPP));
    // Whose maximum is lowered has lost mana, and the bar is no fuller for it.
    const float most = state.Get(Skill::Refer::MPP);
    const int mana = std::min(summoner.GetMp(), ToInt(most));
    show(*_Mp, mana, std::max(most, state.GetOri(Skill::Refer::MPP)));
    _Focus->SetActive(summoner.HasFocused());
    ShowManaChange(mana);
    _Shield->Owner().SetActive(state.shield > 0);
    _Shield->Set(UnitGauges::Of(summoner).shield);
    if (refreshBuff) _BuffIcon->SetBuffIcon(summoner);
}

// What has come, and what a skill or friend has cost, stands on the bar for a moment.
void SStatusBase::ShowManaChange(int now) {
    const int change = now - mana_.value_or(now);
    mana_ = now;
    if (change == 0) return;
    // Friends who come together are paid one by one.
    constexpr double TOGETHER = 0.2;
    const bool isTogether = Time::SinceStart() - manaChangedAt_ < TOGETHER;
    manaChange_ = isTogether ? manaChange_ + change : change;
    manaChangedAt_ = Time::SinceStart();
    Label& label = manaChange_ > 0 ? *_MpGain : *_MpLoss;
    label.SetText(Format(manaChange_ > 0 ? "+{0:n0}" : "{0:n0}", manaChange_));
    // Both have the same place: the last change takes it.
    _MpGain->Owner().SetActive(false);
    _MpLoss->Owner().SetActive(false);
    label.Owner().SetActive(manaChange_ != 0);
}

void SStatusBase::UpdateTimeBar(const SummonerBase& summoner) {
    const UnitGauges gauges = UnitGauges::Of(summoner);
    _AttackTimebar->Set(gauges.normal);
    _ActiveTimebar->Set(gauges.active);
}

void SStatusBase::ShowConditions(const SummonerBase&, bool isShown) {
    _BuffIcon->Owner().SetActive(isShown);
}
