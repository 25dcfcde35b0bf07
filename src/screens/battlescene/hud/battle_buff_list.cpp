#include "screens/battlescene/hud/battle_buff_list.h"

COMPONENT(BattleBuffList)
