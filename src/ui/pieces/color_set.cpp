#include "ui/pieces/color_set.h"

#include "battle/ground/battle_color.h"
#include "core/at_restart.h"

COMPONENT(ColorSet)

const AtRestart forgetColors(&ColorSet::Dispose);

void ColorSet::Started() {
    instance = this;  // also when nobody has asked for it, so that the restart finds it
    Owner().SetName("ColorSet");
    Owner().MakePersistent();
    BattleColors::colors = {Basic, SKILL, DAMAGE, CRITICAL, MISS, HEAL, DOT, HOT, BUFF, DEBUFF, EXTRA};
    BattleColors::hairColor = hairColor;
}
