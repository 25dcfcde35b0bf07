#pragma once

#include "engine/record/enum_names.h"

// The colours of battle texts, by name. The interface's colour set says how they look.
enum class BattleColor { White, Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA };
ENUM_NAMES(BattleColor, White, Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA)
