/*
 * Appends groups to load lists and builds entries for single assets by putting a folder before
 * their name.
 */
#include "screens/travel/asset_groups.h"

void AssetGroups::Add(std::vector<AssetData>& list, std::span<const AssetEntry> group) {
    list.insert(list.end(), group.begin(), group.end());
}

// AssetData keeps bundle names in lower case.
AssetData AssetGroups::PetModel(int model) {
    // Model 100122 gives the bundle "pets/100122" and the asset "100122".
    const std::string name = std::to_string(model);
    return {"pets/" + name, name, AssetKind::Template};
}

AssetData AssetGroups::Weapon(const std::string& icon) {
    return {"weapon/" + icon, icon, AssetKind::Template};
}

AssetData AssetGroups::BattleMap(const std::string& name) {
    return {"battlemap/" + name, name, AssetKind::Template};
}
