/*
 * Writes the battle time to the label on its own object, and only when the second has changed,
 * although it looks on each frame.
 */
#include "screens/battlescene/hud/course/battle_clock.h"

#include "battle/flow/battle_mgr_base.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(BattleClock)

std::string BattleClock::Text(int seconds) {
    // 3725 seconds are 62 minutes and 5 seconds; 62 % 60 leaves 02:05.
    return Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60);
}

void BattleClock::Show() {
    const int now = BattleMgrBase::Instance ? BattleMgrBase::Instance->GetBattleTime() : 0;
    if (now == shown_) return;
    shown_ = now;
    if (auto* label = Owner().Get<Label>()) label->SetText(Text(now));
}
