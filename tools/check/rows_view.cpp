/*
 * Makes the typed static tables readable by name, with values as texts. The constructor has
 * AddTable make one map per table member, loaded or not, and then indexes the maps; rules get a
 * map with Find and read its rows with Values. Rows keep pointers to the data of the tables, which
 * therefore have to outlive the view.
 */
#include "tools/check/rows_view.h"

#include <stdexcept>

#include "engine/record/json.h"

namespace {

// Texts go in without quotes and numbers as JSON writes them, so 12 becomes "12" and can be
// compared with a row's key. Lists are flattened, nested ones too, and an empty list adds nothing.
void AddValues(const ValueType& type, const void* value, std::vector<std::string>& to) {
    if (type.kind == ValueType::TEXT) {
        to.push_back(*static_cast<const std::string*>(value));
    } else if (type.kind == ValueType::LIST) {
        size_t count = 0;
        const char* elements = static_cast<const char*>(type.list.elements(value, count));
        // The element type is known only at run time, so the address is counted in bytes: element
        // 2 lies 2 * stride behind the first.
        for (size_t i = 0; i < count; ++i) AddValues(*type.element, elements + i * type.list.stride, to);
    } else {
        to.push_back(WriteJsonValue(type, value, JsonStyle::Compact));
    }
}

}  // namespace

RowsView::RowsView(const StaticTables& tables) {
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list) AddTable(table, table.get(tables));
    // Only once all maps are there: the index holds pointers to them and views of their names,
    // which a growing maps_ would leave dangling.
    for (const Map& map : maps_) byName_[map.name] = &map;
}

// The members of a table that is not loaded still have names.
void RowsView::AddTable(const TableAsset& table, const void* container) {
    for (const Field& member : table.record()->fields) {
        Map& map = maps_.emplace_back();
        map.name = std::string(table.asset) + "." + std::string(member.name);
        map.isLoaded = container != nullptr;
        // Stays null for rows that are no records; then only "*" can be read from them.
        if (member.type->element->record) map.record = member.type->element->record();
        if (!container) continue;
        auto add = [](void* rows, std::string_view key, const void* row) {
            static_cast<std::vector<Row>*>(rows)->push_back({std::string(key), row});
        };
        member.type->map.each(member.In(container), add, &map.rows);
        for (const Row& row : map.rows) map.keys.insert(row.key);
    }
}

const RowsView::Map* RowsView::Find(std::string_view name) const {
    auto found = byName_.find(name);
    if (found == byName_.end()) throw std::invalid_argument("No table has the rows " + std::string(name));
    return found->second->isLoaded ? found->second : nullptr;
}

const Field* RowsView::Map::FindColumn(std::string_view column) const {
    const Field* field = record ? record->FindField(column) : nullptr;
    // Compared again so that a field which the search returns for another spelling does not count.
    return field && field->name == column ? field : nullptr;
}

std::vector<std::string> RowsView::Map::Values(const Row& row, std::string_view column) const {
    // Before the search for a column, so that keys can be read even from rows without a record.
    if (column == "*") return {row.key};
    const Field* field = FindColumn(column);
    if (!field) throw std::invalid_argument(name + " has no column " + std::string(column));
    std::vector<std::string> values;
    AddValues(*field->type, field->In(row.data), values);
    return values;
}

std::vector<std::string_view> Words(std::string_view text, char separator) {
    std::vector<std::string_view> words;
    while (!text.empty()) {
        // Without a further separator the word ends with the text, and the cut below is limited in
        // the same way. Empty words are dropped: "a  b" gives two, and ":b" only "b".
        const size_t end = std::min(text.find(separator), text.size());
        if (end > 0) words.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}
