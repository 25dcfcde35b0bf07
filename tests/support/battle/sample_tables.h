#pragma once

#include <fstream>
#include <iterator>
#include <string>

#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "data/tables/data_manager.h"

// The sample world's tables, as the client reads them. Loaded once for the whole program.
inline DataManager& SampleTables() {
    DataManager& tables = DataManager::Instance();
    if (tables.isInit) return tables;
    DataManager::TextMap assets;
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list) {
            const std::string asset(table.asset);
            std::ifstream file(SOURCE_DIR "/content/tables/" + asset + ".json");
            const std::string json(std::istreambuf_iterator<char>(file), {});
            assets[asset] = FileSaveLoad::Encrypt(json, NameKey(asset));
        }
    tables.InitStrTable(&assets);
    DataManager::Language = "KO";
    tables.Init(&assets);
    return tables;
}
