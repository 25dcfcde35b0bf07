#pragma once

#include "battle/ground/battle_screen.h"
#include "screens/battlescene/hud/status/s_status_base.h"

// Keeps the panel of a side's summoner up to date.
class SummonerDisplay : public UnitDisplay {
public:
    SummonerDisplay(SStatusBase& panel, const SummonerBase& summoner);

    void UpdateState(bool refreashBuff) override;
    void UpdateTimeBar() override;

private:
    Ref<SStatusBase> panel_;
    const SummonerBase& summoner_;  // owns this
};
