#include "tools/check/scenes.h"

#include <set>

#include "battle/around/zone_manager.h"
#include "core/kinds.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/stages.h"
#include "screens/travel/asset_groups.h"
#include "tools/pack/plan.h"

namespace {

class SceneCheck {
public:
    explicit SceneCheck(const ContentPlan& plan) : plan_(plan) {}

    void Need(const AssetData& asset) {
        if (!needed_.insert(asset.assetName).second) return;
        if (plan_.Find(PartOf(asset.assetType), asset.assetName) &&
            plan_.Holding(asset.assetName) == asset.assetBundleName)
            return;
        faults_.push_back("bundles: the bundle " + asset.assetBundleName + " must hold " + asset.assetName +
                          ", which scenes load");
    }
    void Need(std::span<const AssetEntry> group) {
        for (const AssetEntry& entry : group) Need(entry);
    }
    std::vector<std::string> Take() { return std::move(faults_); }

private:
    static BundlePart PartOf(AssetKind kind) {
        switch (kind) {
            case AssetKind::None:
                return BundlePart::Scene;
            case AssetKind::Text:
                return BundlePart::Text;
            case AssetKind::Atlas:
            case AssetKind::AtlasComponent:
                return BundlePart::Atlas;
            case AssetKind::Sound:
                return BundlePart::Sound;
            case AssetKind::Texture:
                return BundlePart::Texture;
            case AssetKind::Template:
                break;
        }
        return BundlePart::Template;
    }

    const ContentPlan& plan_;
    std::set<std::string> needed_;
    std::vector<std::string> faults_;
};

void NeedFixedAssets(SceneCheck& check) {
    using namespace AssetGroups;
    for (std::span<const AssetEntry> group :
         {std::span<const AssetEntry>(START), std::span<const AssetEntry>(PET_FACES),
          std::span<const AssetEntry>(TUTORIAL_IMAGES), std::span<const AssetEntry>(SUMMONERS),
          std::span<const AssetEntry>(BATTLE_INTERFACE), std::span<const AssetEntry>(BATTLE_SOUNDS),
          std::span<const AssetEntry>(BATTLE_ATLASES), std::span<const AssetEntry>(ZONE_ATLASES),
          std::span<const AssetEntry>(LOBBY_INTERFACE), std::span<const AssetEntry>(LOBBY_ATLASES),
          std::span<const AssetEntry>(LOBBY_MODELS), std::span<const AssetEntry>(LOBBY_END)})
        check.Need(group);
    check.Need(ZONE_SUMMONER_INFO);
    check.Need(MAP_MARKER);
    check.Need(BattleMap("Colosseum"));
    for (const AssetData& scene :
         {AssetData("scene/title", "Title"), AssetData("scene/lobby", "Lobby"),
          AssetData("scene/battlebridge", "BattleBridge"), AssetData("zinclude/loading", "Loading"),
          AssetData("zinclude/alldownload", "AllDownload"), AssetData("zinclude/tutorial", "Tutorial")})
        check.Need(scene);
}

}  // namespace

std::vector<std::string> CheckScenes(const ContentPlan& plan, const StaticTables& tables) {
    SceneCheck check(plan);
    NeedFixedAssets(check);
    if (tables._EquipItems)
        for (const auto& [key, item] : tables._EquipItems->equip_items)
            if (item.m_btitemtype >= int(Data::ITEM_TYPE::SWORD) &&
                item.m_btitemtype <= int(Data::ITEM_TYPE::BOW))
                check.Need(AssetGroups::Weapon(item.m_strIcon));
    if (tables._StageTable) {
        for (const auto& [key, stage] : tables._StageTable->stage)
            check.Need(AssetGroups::BattleMap(stage.m_strchellengmap));
        for (const auto& [key, stage] : tables._StageTable->bossstage)
            check.Need(AssetGroups::BattleMap(stage.m_strchellengmap));
        for (const auto& [key, field] : tables._StageTable->capturefieldconfig)
            check.Need(ZoneManager::SceneOf(field.m_strmapidx));
    }
    if (tables._AbyssLabyrinth)
        for (const auto& [key, stage] : tables._AbyssLabyrinth->LabyStage) {
            check.Need(ZoneManager::SceneOf(stage.strMapIdx));
            check.Need(AssetGroups::BattleMap(stage.strBattleMapIdx));
        }
    if (tables._DailyStage)
        for (const auto& [key, stage] : tables._DailyStage->DailyStage)
            check.Need(AssetGroups::BattleMap(stage.strBattleMapIdx));
    if (tables._EffectList)
        for (const auto& [key, effect] : tables._EffectList->effect_list)
            check.Need({effect.bundle, effect.asset, AssetKind::Template});
    return check.Take();
}
