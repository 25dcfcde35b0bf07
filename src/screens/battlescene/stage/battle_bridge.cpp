#include "screens/battlescene/stage/battle_bridge.h"

#include "core/assets/asset_bundle_manager.h"
#include "data/battle/coming_battle.h"
#include "engine/scene/object.h"
#include "signals/battle.h"

COMPONENT(BattleBridge)

void BattleBridge::Created() {
    if (const TemplateRef map = AssetBundleManager::Instance()->GetAsset<Template>(comingBattle.mapName))
        Object::Instantiate(*map);
}

void BattleBridge::Started() {
    BattleMapMainSignals::startBattle.Raise();
}
