#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/record/json.h"

// Static tables are text assets that hold one enciphered JSON document each; the key follows from the
// asset's name.

// What happens when a table is missing or damaged. A damaged one is logged in any case.
enum class TableFault {
    Report,  // the player is told, and offered the restart
    PassOver
};

// The text of a loaded asset, still enciphered, or none.
std::shared_ptr<const std::string> FindTableAsset(std::string_view asset, TableFault onFault);
bool DecipherTable(std::string_view asset, std::string_view source, std::string& text, std::string& reason);
void ReportDamagedTable(std::string_view asset, std::string_view reason, TableFault onFault);

// A table from the asset cache. None when the asset is missing, does not decipher or does not fit T.
template <class T>
std::shared_ptr<const T> ReadEncipheredTable(std::string_view asset,
                                             TableFault onFault = TableFault::Report) {
    const std::shared_ptr<const std::string> source = FindTableAsset(asset, onFault);
    if (!source) return nullptr;
    std::string text, reason;
    auto table = std::make_shared<T>();
    if (DecipherTable(asset, *source, text, reason) && ReadJson(text, *table, &reason)) return table;
    ReportDamagedTable(asset, reason, onFault);
    return nullptr;
}
