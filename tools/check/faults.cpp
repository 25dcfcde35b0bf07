#include "tools/check/faults.h"

#include "tools/pack/fault.h"

void TableFaultList::Add(std::string_view asset, const std::string& reason, int line) {
    faults_.push_back("tables/" + std::string(asset) + ".json:" + std::to_string(line) + ": " + reason);
}

void TableFaultList::Add(const RowsView::Map& map, const std::string& key, const std::string& reason) {
    const std::string_view name = map.name;
    const std::string asset(name.substr(0, name.find('.')));
    const std::string member(name.substr(name.find('.') + 1));
    int line = 1;
    if (auto document = documents_.find(asset); document != documents_.end()) {
        const std::string& text = document->second;
        const size_t place = text.find("\"" + key + "\":", text.find("\"" + member + "\""));
        if (place != text.npos) line = LineOf(text, place);
    }
    Add(asset, member + " " + key + ": " + reason, line);
}
