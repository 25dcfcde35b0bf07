#pragma once

#include <string>

#include "engine/scene/callback.h"

enum class AssetKind {
    None,  // a scene, or a bundle that only another one needs
    Template,
    Text,
    Atlas,
    AtlasComponent,  // the same as Atlas under its older name
    Sound,
    Texture,
};

// One asset to load: where it lies and what it is.
struct AssetData {
    AssetData() = default;
    // The bundle name is kept in lower case; a number that is no kind counts as a template.
    AssetData(std::string assetBundleName, std::string assetName, AssetKind assetType = AssetKind::None);

    std::string assetBundleName;
    std::string assetName;
    AssetKind assetType = AssetKind::None;
};

// Called when a list of assets is done; true when one of them did not load.
using AssetResult = Callback<void(bool)>;
