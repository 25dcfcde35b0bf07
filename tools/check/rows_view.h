#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "data/tables/static_tables.h"
#include "engine/record/fields.h"

// All tables as maps of rows whose columns are read by name. A map is called "asset.member", such as
// "c_pettable.youngmonster".
class RowsView {
public:
    explicit RowsView(const StaticTables& tables);

    struct Row {
        std::string key;
        const void* data;
    };
    struct Map {
        std::string name;
        const Record* record = nullptr;  // of the rows; null when their values are not read
        bool isLoaded = false;
        std::vector<Row> rows;
        std::unordered_set<std::string> keys;

        // Null when the rows have no column of exactly this name.
        const Field* FindColumn(std::string_view column) const;
        // The entries of a column as texts: one, or all of a list. "*" is the key.
        std::vector<std::string> Values(const Row& row, std::string_view column) const;
    };
    // Null when its table is not loaded. Throws for a name that no table has.
    const Map* Find(std::string_view name) const;
    const std::vector<Map>& Maps() const { return maps_; }

private:
    void AddTable(const TableAsset& table, const void* container);

    std::vector<Map> maps_;
    std::unordered_map<std::string_view, const Map*> byName_;
};

// "a b c" in its parts.
std::vector<std::string_view> Words(std::string_view text, char separator = ' ');
