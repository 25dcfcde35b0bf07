#include "screens/battlescene/hud/battle_ui_panel.h"

#include "engine/scene/object.h"
#include "screens/battlescene/capture/battle_ui_capture.h"
#include "screens/battlescene/end/battle_result_panel.h"

COMPONENT(BattleUIPanel)
