#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/log.h"
#include "engine/record/enum_names.h"

// Tables as plain text: one row a line, columns separated by "|". The game's own tables are JSON documents;
// this form is for lists that were kept by hand.
namespace CSV {

// One row, read column by column. A column that is missing or does not read gives 0 or an empty text.
class CSVData {
public:
    explicit CSVData(std::vector<std::string> data) : data_(std::move(data)) {}

    int PopInt();
    float PopFloat();
    std::string PopString();  // without quotes around it and without backslashes
    // By name, ignoring letter case.
    template <class T>
    T PopEnum() {
        const std::string_view name = Pop();
        if (name.empty()) return T(0);
        if (auto value = EnumValue<T>(name)) return *value;
        Log::Error("Enum을 찾을수 없습니다 - ", name);
        return T(0);
    }

private:
    std::string_view Pop();

    std::vector<std::string> data_;
    size_t index_ = 0;
};

class CSVReader {
public:
    virtual ~CSVReader() = default;
    // Hands over every row but comments, which begin with ";" or "#", and rows whose first column is empty.
    void Read(std::string_view text);

protected:
    virtual void SetData(CSVData&) {}
};

}  // namespace CSV
