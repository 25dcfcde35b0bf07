#include "screens/battlescene/hud/status/s_status_base.h"

#include "battle/ground/battle_field.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/arena/colosseum_manager.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/window/shown.h"

COMPONENT(SStatusBase)

void SStatusBase::Init(const SummonerBase& summoner) {
    if (_Name) _Name->SetText(summoner.GetState().GetName());
    if (_Level) _Level->SetText("Lv." + std::to_string(summoner.GetState().GetLevel()));
    SetFace();
    if (_BuffIcon) _BuffIcon->Init(summoner);
    UpdateState(summoner, true);
    UpdateTimeBar(summoner);
}

void SStatusBase::SetFace() {
    const bool isArena = BattleField::current && BattleField::current->IsColosseum();
    SetShown(_PlayerFace, !isArena);
    SetShown(_Mark, isArena);
    const auto& arena = Colosseum::ColosseumManager::Instance();
    if (_Mark && isArena)
        _Mark->SetSpriteName(controlType == Data::ControlType::Enemy ? arena.enemyRankMarkIco
                                                                     : arena.playerLpData.rankIcon);
}

void SStatusBase::UpdateState(const SummonerBase& summoner, bool refreashBuff) {
    const StateBase& state = summoner.GetState();
    auto show = [](const Ref<GaugeBar>& bar, int value, float most) {
        if (bar) bar->Follow(value, most, Format("{0:n0}", value));
    };
    show(_Hp, state.NOW_HP, state.Get(Skill::Refer::HPP));
    show(_Mp, summoner.GetMp(), state.Get(Skill::Refer::MPP));
    if (_Shield) {
        _Shield->Owner().SetActive(state.shield > 0);
        _Shield->Set(UnitGauges::Of(summoner).shield);
    }
    if (refreashBuff && _BuffIcon) _BuffIcon->SetBuffIcon(summoner);
}

void SStatusBase::UpdateTimeBar(const SummonerBase& summoner) {
    const UnitGauges gauges = UnitGauges::Of(summoner);
    if (_AttackTimebar) _AttackTimebar->Set(gauges.normal);
    if (_ActiveTimebar) _ActiveTimebar->Set(gauges.active);
}
