#pragma once

#include "engine/scene/component.h"
#include "signals/battle.h"

namespace BattleUI {

// How a battle against monsters has ended, and what comes next: a retry, the field or the lobby.
class BattleResultPanel : public Component, public BattleResultPanelSignals {
public:
    void Open(const BattleReward* /*reward*/) {}  // null: lost
    void Close() {}
};

}  // namespace BattleUI
