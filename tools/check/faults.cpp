/*
 * Turns faults in the tables into texts with document and line. The line is looked up from a path
 * within the JSON text.
 */
#include "tools/check/faults.h"

namespace {

std::string FileOf(std::string_view asset) {
    return "tables/" + std::string(asset) + ".json";
}

}  // namespace

void TableFaultList::Add(std::string_view asset, const std::string& reason, std::string_view path) {
    auto places = places_.find(asset);
    // The places of a document are worked out at its first fault and kept for the following ones.
    if (places == places_.end()) places = places_.emplace(asset, TextOf(asset)).first;
    faults_.emplace_back(ContentFault(FileOf(asset), places->second.LineOf(path), reason).what());
}

void TableFaultList::Add(const RowsView::Map& map, const std::string& key, const std::string& reason) {
    // "c_pettable.pettable" becomes asset and member, and key 100111 then gives the path
    // "pettable.100111".
    const std::string asset = map.name.substr(0, map.name.find('.')),
                      member = map.name.substr(asset.size() + 1);
    Add(asset, member + " " + key + ": " + reason, member + "." + key);
}

void TableFaultList::AddError(std::string_view asset, const std::string& error) {
    faults_.emplace_back(JsonFault(FileOf(asset), TextOf(asset), error).what());
}

const std::string& TableFaultList::TextOf(std::string_view asset) const {
    // Outlives the call, since a reference to it is returned when there is no document.
    static const std::string none;
    const auto document = documents_.find(std::string(asset));
    return document == documents_.end() ? none : document->second;
}
