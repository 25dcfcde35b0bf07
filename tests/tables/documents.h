#pragma once

#include <map>
#include <string>

#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "data/tables/data_manager.h"

// All tables as the asset cache would hold them: enciphered, and empty but for the documents given.
inline DataManager::TextMap Enciphered(const std::map<std::string, std::string>& documents) {
    DataManager::TextMap assets;
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list) {
            const std::string asset(table.asset);
            const auto document = documents.find(asset);
            assets[asset] =
                FileSaveLoad::Encrypt(document == documents.end() ? "{}" : document->second, NameKey(asset));
        }
    return assets;
}

// The data manager with these tables, in a language. A fresh one for each test.
inline DataManager& LoadTables(const std::map<std::string, std::string>& documents,
                               const std::string& language = "KO") {
    DataManager::Delete();
    DataManager::uistring.clear();
    DataManager& tables = DataManager::Instance();
    const DataManager::TextMap assets = Enciphered(documents);
    tables.InitStrTable(&assets);
    DataManager::Language = language;
    tables.Init(&assets);
    return tables;
}
