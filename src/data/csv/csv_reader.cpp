/*
 * Cuts a text into lines and each line into columns, then passes the row to the virtual SetData.
 * There the columns are popped from left to right, and each pop moves the row's index on, so the
 * order of the pops has to match the order of the columns.
 */
#include "data/csv/csv_reader.h"

#include <algorithm>
#include <charconv>

#include "engine/text/trim.h"

namespace CSV {

namespace {

template <class Number>
Number ReadNumber(std::string_view text) {
    text = Trim(text);
    // from_chars takes a minus sign but no plus sign, so without this "+5" would read as 0.
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must fill the whole text: "12a" gives 0, and so does a value too large for the
    // type.
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// Takes a line off the text. A carriage return and a line feed side by side end one line, in either order.
std::string_view TakeLine(std::string_view& text) {
    const size_t end = std::min(text.find_first_of("\r\n"), text.size());
    const std::string_view line = text.substr(0, end);
    const std::string_view ending = text.substr(end, 2);
    // "\r\n" loses both characters, but "\n\n" only the first, so that the second still ends an
    // empty line. At the end of the text there is nothing to take.
    text.remove_prefix(end + (ending == "\r\n" || ending == "\n\r" ? 2 : std::min<size_t>(ending.size(), 1)));
    return line;
}

std::vector<std::string> Split(std::string_view line) {
    std::vector<std::string> columns;
    for (size_t bar; (bar = line.find('|')) != line.npos; line.remove_prefix(bar + 1))
        columns.emplace_back(line.substr(0, bar));
    // The rest after the last bar is a column too, so even an empty line gives one, and Read can
    // rely on front().
    columns.emplace_back(line);
    return columns;
}

}  // namespace

std::string_view CSVData::Pop() {
    const size_t column = index_++;
    return column < data_.size() ? std::string_view(data_[column]) : std::string_view();
}

int CSVData::PopInt() {
    return ReadNumber<int>(Pop());
}
float CSVData::PopFloat() {
    return ReadNumber<float>(Pop());
}

std::string CSVData::PopString() {
    std::string text(Trim(Pop(), "\""));
    std::erase(text, '\\');
    return text;
}

void CSVReader::Read(std::string_view text) {
    while (!text.empty()) {
        std::vector<std::string> columns = Split(TakeLine(text));
        const std::string& first = columns.front();
        if (first.empty() || first[0] == ';' || first[0] == '#') continue;
        CSVData row(std::move(columns));
        SetData(row);
    }
}

}  // namespace CSV
