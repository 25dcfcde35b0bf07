/*
 * Gathers what scenes load from three sides: fixed groups and scenes that code asks for, table
 * columns whose value leads to a map, and rows that name a weapon or an effect. Each demand
 * becomes an AssetData and ends in the same comparison with the content plan. Faults go to one
 * shared list, with the row's key where a row asked and as a general fault where code did.
 */
#include "tools/check/scenes.h"

#include <optional>

#include "battle/around/zone_manager.h"
#include "core/kinds.h"
#include "screens/travel/asset_groups.h"
#include "tools/check/faults.h"
#include "tools/pack/plan.h"

namespace {

// Columns that name what a scene loads.
struct SceneColumn {
    // One entry is one column, so a table with two such columns, like c_AbyssLabyrinth.LabyStage,
    // stands here twice.
    std::string_view map, column;
    // Turns the text of the column into the bundle and asset that the game would load for it.
    AssetData (*assetOf)(const std::string& value);
};
constexpr SceneColumn COLUMNS[] = {
    {"c_stagetable.stage", "m_strchellengmap", &AssetGroups::BattleMap},
    {"c_stagetable.bossstage", "m_strchellengmap", &AssetGroups::BattleMap},
    {"c_stagetable.capturefieldconfig", "m_strmapidx", &ZoneManager::SceneOf},
    {"c_AbyssLabyrinth.LabyStage", "strMapIdx", &ZoneManager::SceneOf},
    {"c_AbyssLabyrinth.LabyStage", "strBattleMapIdx", &AssetGroups::BattleMap},
    {"c_DailyStage.DailyStage", "strBattleMapIdx", &AssetGroups::BattleMap},
};

class SceneCheck {
public:
    SceneCheck(const ContentPlan& plan, const RowsView& rows, TableFaultList& faults)
        : plan_(plan), rows_(rows), faults_(faults) {}

    // What code asks for.
    void Need(const AssetData& asset) {
        // No row stands behind this demand, so the fault goes in without a table or key.
        const std::string fault = FaultOf(asset);
        if (!fault.empty()) faults_.AddOther("bundles: " + fault + ", which scenes load");
    }
    void Need(std::span<const AssetEntry> group) {
        for (const AssetEntry& entry : group) Need(entry);
    }
    // What each row of a table asks for.
    template <class F>
    void NeedOfRows(std::string_view name, F assetOf) {
        // A table that is not found is passed over without a fault here.
        const RowsView::Map* map = rows_.Find(name);
        if (!map) return;
        for (const RowsView::Row& row : map->rows) {
            // The callback gets a reader instead of one value, so that it can combine several
            // columns of the same row. Of a column with several values only the first is read.
            auto read = [&](std::string_view column) { return map->Values(row, column).at(0); };
            // An empty optional means that this row loads nothing and cannot be at fault.
            const std::optional<AssetData> asset = assetOf(read);
            const std::string fault = asset ? FaultOf(*asset) : "";
            if (!fault.empty()) faults_.Add(*map, row.key, fault);
        }
    }

private:
    // Translates the kind a loader asks for into the part under which the plan lists it. Both
    // atlas kinds share one part, and an asset of kind None is looked up as a scene.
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

    std::string FaultOf(const AssetData& asset) const {
        // Both must hold: the plan knows the asset as this part, and the bundle that holds it is
        // the one the loader will open. An asset in the wrong bundle is reported just like one
        // that does not exist.
        if (plan_.Find(PartOf(asset.assetType), asset.assetName) &&
            plan_.Holding(asset.assetName) == asset.assetBundleName)
            return "";
        return "the bundle " + asset.assetBundleName + " must hold " + asset.assetName;
    }

    const ContentPlan& plan_;
    const RowsView& rows_;
    TableFaultList& faults_;
};

void NeedFixedAssets(SceneCheck& check) {
    using namespace AssetGroups;
    // Spans give all these groups one type, so that a single list can hold them whatever their
    // lengths.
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

void CheckScenes(const ContentPlan& plan, const RowsView& rows, TableFaultList& faults) {
    SceneCheck check(plan, rows, faults);
    NeedFixedAssets(check);
    // The optional is filled for each row, so even an empty column is turned into an asset and
    // looked up.
    for (const SceneColumn& each : COLUMNS)
        check.NeedOfRows(each.map, [&](auto read) { return std::optional(each.assetOf(read(each.column))); });
    check.NeedOfRows("c_equip_items.equip_items", [](auto read) {
        using enum Data::ITEM_TYPE;
        // The reader gives text; std::stoi throws if it does not begin with a number.
        const auto kind = static_cast<Data::ITEM_TYPE>(std::stoi(read("m_btitemtype")));
        // Weapons are recognised by their range in the enum, both ends included. A kind put
        // between SWORD and BOW would need a weapon asset too; kinds outside load none here.
        return SWORD <= kind && kind <= BOW ? std::optional(AssetGroups::Weapon(read("m_strIcon")))
                                            : std::nullopt;
    });
    check.NeedOfRows("c_effect_list.effect_list", [](auto read) {
        // These rows spell out bundle and asset themselves, so nothing has to be derived from a
        // name.
        return std::optional(AssetData(read("bundle"), read("asset"), AssetKind::Template));
    });
}
