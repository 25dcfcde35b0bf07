/*
 * Hands each update to the panel together with the summoner it was made for, and does nothing
 * without a panel.
 */
#include "screens/battlescene/hud/status/summoner_display.h"

SummonerDisplay::SummonerDisplay(SStatusBase& panel, const SummonerBase& summoner)
    : panel_(&panel), summoner_(summoner) {
    panel.Init(summoner);
}

void SummonerDisplay::UpdateState(bool refreashBuff) {
    if (panel_) panel_->UpdateState(summoner_, refreashBuff);
}

void SummonerDisplay::UpdateTimeBar() {
    if (panel_) panel_->UpdateTimeBar(summoner_);
}
