/*
 * Compares the JSON text of each table with the members and columns that its records declare. It
 * reads the documents because loaded rows no longer show which names were absent or repeated. The
 * view of the rows supplies the expected names: CheckColumns goes through members and keys, and
 * CheckRow through the columns of one row.
 */
#include <algorithm>
#include <set>

#include "engine/record/json.h"
#include "tools/check/faults.h"

namespace {

// When the game reads a table, a column that is missing or misspelt is 0 or empty, and of two of one name the
// last counts, all without a word.
void CheckRow(const RowsView::Map& map, const std::string& key, JsonValue row, TableFaultList& faults) {
    const std::vector<Field>& columns = map.record->fields;
    if (row.GetKind() != JsonValue::OBJECT) return faults.Add(map, key, "a row names its columns");
    std::vector<int> count(columns.size());
    for (const auto& [name, value] : row.Members()) {
        const Field* column = map.FindColumn(name);
        // The position in the record is the index of the counter, so FindColumn has to return a
        // pointer into this very vector. Testing for exactly 2 reports a column once, even if it
        // stands there three times.
        if (!column)
            faults.Add(map, key, "there is no column " + std::string(name));
        else if (++count[static_cast<size_t>(column - columns.data())] == 2)
            faults.Add(map, key, "the column " + std::string(name) + " stands there twice");
    }
    // A misspelt column therefore gives two faults: the unknown name above and the right one
    // missing here.
    for (size_t i = 0; i < columns.size(); ++i)
        if (count[i] == 0) faults.Add(map, key, "the column " + std::string(columns[i].name) + " is missing");
}

}  // namespace

void CheckColumns(const RowsView& rows, const TableDocuments& documents, TableFaultList& faults) {
    for (const auto& [asset, text] : documents) {
        const JsonDocument document(text);
        std::set<std::string_view> members;
        for (const auto& [member, entries] : document.Root().Members()) {
            const std::string name = asset + "." + std::string(member);
            const auto map = std::ranges::find(rows.Maps(), name, &RowsView::Map::name);
            if (map == rows.Maps().end()) {
                faults.Add(asset, "there are no rows called " + std::string(member), member);
                continue;
            }
            if (!members.insert(member).second)
                faults.Add(asset, std::string(member) + " stands there twice", member);
            // Begins anew for each member, since different members may use the same keys.
            std::set<std::string_view> keys;
            for (const auto& [key, row] : entries.Members()) {
                if (!keys.insert(key).second)
                    faults.Add(*map, std::string(key), "this row stands there twice");
                if (map->record) CheckRow(*map, std::string(key), row, faults);
            }
        }
        // The dot in the prefix keeps assets apart: "c_skill." does not match
        // "c_skill_role.skillRole". Maps that are not loaded are not expected in the document.
        for (const RowsView::Map& map : rows.Maps())
            if (map.isLoaded && map.name.starts_with(asset + ".") &&
                !members.contains(std::string_view(map.name).substr(asset.size() + 1)))
                faults.Add(asset, "the rows " + map.name.substr(asset.size() + 1) + " are missing");
    }
}
