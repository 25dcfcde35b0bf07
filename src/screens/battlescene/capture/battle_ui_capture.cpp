#include "screens/battlescene/capture/battle_ui_capture.h"

COMPONENT(BattleUICapture)
