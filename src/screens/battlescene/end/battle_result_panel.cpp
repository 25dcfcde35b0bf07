#include "screens/battlescene/end/battle_result_panel.h"

namespace BattleUI {
COMPONENT(BattleResultPanel)
}  // namespace BattleUI
