#include "core/assets/asset_data.h"

#include <algorithm>

#include "engine/text/ascii.h"

AssetData::AssetData(std::string bundle, std::string asset, AssetKind kind)
    : assetBundleName(std::move(bundle)), assetName(std::move(asset)), assetType(kind) {
    std::transform(assetBundleName.begin(), assetBundleName.end(), assetBundleName.begin(), LowerAscii);
    if (kind < AssetKind::None || kind > AssetKind::Texture) assetType = AssetKind::Template;
}
