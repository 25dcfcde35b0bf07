#include "core/assets/table_assets.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "core/notices.h"
#include "engine/log.h"

std::shared_ptr<const std::string> FindTableAsset(std::string_view asset, TableFault onFault) {
    AssetBundleManager* cache = AssetBundleManager::Instance();
    if (!cache) return nullptr;
    return cache->GetAsset<std::string>(std::string(asset), true, onFault == TableFault::Report);
}

bool DecipherTable(std::string_view asset, std::string_view source, std::string& text, std::string& reason) {
    if (FileSaveLoad::Decrypt(source, NameKey(asset), text)) return true;
    reason = "it does not decipher";
    return false;
}

void ReportDamagedTable(std::string_view asset, std::string_view reason, TableFault onFault) {
    const std::string message = "Table " + std::string(asset) + " is damaged: " + std::string(reason);
    if (onFault == TableFault::Report)
        ReportDataError(message);
    else
        Log::Error(message);
}
