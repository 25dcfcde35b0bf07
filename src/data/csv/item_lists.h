#pragma once

#include <string>
#include <string_view>

#include "data/csv/csv_reader.h"
#include "engine/record/ordered_map.h"

// A text in both languages.
struct LocalizeString {
    std::string KO, EN;
};

namespace CSV {

// Columns in the order of the fields; the description is no column.
struct C_ConsumableItem {
    int idx = 0;
    std::string name;
    int tier = 0, classify = 0, properties = 0, type = 0, buyType = 0, sellType = 0, price = 0, point = 0,
        satiety = 0, satisfaction = 0, actingPowerUp = 0;
    std::string description;
};

struct C_EquipItem {
    int idx = 0;
    std::string name;
    int tier = 0, classify = 0, limitLevel = 0, lowRarity = 0, highRarity = 0, uniqueItemNo = 0;
    std::string description;
};

// Of two rows with one number the last one holds.
class ConsumableItemCSV : public CSVReader {
public:
    explicit ConsumableItemCSV(std::string_view text) { Read(text); }
    OrderedMap<int, C_ConsumableItem> _Dic;

protected:
    void SetData(CSVData& row) override;
};

class EquipItemCSV : public CSVReader {
public:
    explicit EquipItemCSV(std::string_view text) { Read(text); }
    OrderedMap<int, C_EquipItem> _Dic;

protected:
    void SetData(CSVData& row) override;
};

// Keeps no rows: no list of texts has been kept in this form yet.
class LocalizeCSV : public CSVReader {
public:
    explicit LocalizeCSV(std::string_view text) { Read(text); }
    OrderedMap<std::string, LocalizeString> _Dic;
};

}  // namespace CSV
