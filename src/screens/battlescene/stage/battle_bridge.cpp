/*
 * Stands up the map that the coming battle names, or reports a data error if no bundle has it, and
 * raises the signal to start in either case.
 */
#include "screens/battlescene/stage/battle_bridge.h"

#include "core/notices.h"
#include "data/battle/coming_battle.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "signals/battle.h"

COMPONENT(BattleBridge)

void BattleBridge::Created() {
    if (const TemplateRef map = LoadedBundles::FindTemplate(comingBattle.mapName))
        Object::Instantiate(*map);
    else
        ReportDataError("GetAsset is null -- " + comingBattle.mapName);
}

void BattleBridge::Started() {
    BattleMapMainSignals::startBattle.Raise();
}
