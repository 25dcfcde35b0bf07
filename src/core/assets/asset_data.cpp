#include "core/assets/asset_data.h"

#include <algorithm>

AssetData::AssetData(std::string bundle, std::string asset, AssetKind kind)
    : assetBundleName(std::move(bundle)), assetName(std::move(asset)), assetType(kind) {
    std::transform(assetBundleName.begin(), assetBundleName.end(), assetBundleName.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; });
    if (kind < AssetKind::None || kind > AssetKind::Texture) assetType = AssetKind::Template;
}
