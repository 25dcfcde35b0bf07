#include <algorithm>

#include "engine/record/json.h"
#include "tools/check/faults.h"

namespace {

// Members that no field takes are ignored when the game reads a table, so a misspelt column would be
// silently 0.
void CheckRow(const RowsView::Map& map, const std::string& key, JsonValue row, TableFaultList& faults) {
    for (const auto& [name, value] : row.Members())
        if (!map.record->FindField(name)) faults.Add(map, key, "there is no column " + std::string(name));
}

}  // namespace

void CheckColumns(const RowsView& rows, const TableDocuments& documents, TableFaultList& faults) {
    for (const auto& [asset, text] : documents) {
        const JsonDocument document(text);
        for (const auto& [member, entries] : document.Root().Members()) {
            const std::string name = asset + "." + std::string(member);
            const auto map = std::ranges::find(rows.Maps(), name, &RowsView::Map::name);
            if (map == rows.Maps().end())
                faults.Add(asset, "there are no rows called " + std::string(member));
            else if (map->record)
                for (const auto& [key, row] : entries.Members())
                    CheckRow(*map, std::string(key), row, faults);
        }
    }
}
