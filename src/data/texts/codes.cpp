/*
 * Looks up what the interface shows for a code: currencies in Data::Currency, elements and colours
 * in the small arrays here, growth ranks, chat words and string rows in DataManager. The names in
 * the arrays are Korean source texts, which go through DisplayText on every call and so follow the
 * language at once, without Init.
 */
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"

namespace {

// What every currency should have: where it is missing, that is logged.
std::string Needed(std::string_view text, std::string_view asker) {
    if (text.empty()) Log::Error(asker, " ERROR!!");
    return std::string(text);
}

const Data::Currency& Money(int type) {
    return Data::Currency::Of(static_cast<Data::ITEM_TYPE>(type));
}

struct Element {
    std::string_view name, icon;
};
// The code is the index, so the order is fixed: 1 is the first real element and 7 the last.
constexpr Element ELEMENTS[] = {
    {"", ""},
    {"대지", "Chapro_Earth"},
    {"물", "Chapro_water"},
    {"불", "Chapro_fire"},
    {"바람", "Chapro_wind"},
    {"빛", "Chapro_light"},
    {"어둠", "Chapro_dark"},
    {"어비스", "Chapro_Abyss"},
};

constexpr std::string_view GRADE_COLORS[] = {"[ffffff]", "[ABBBC4]", "[72A137]", "[166AD7]",
                                             "[9C0CBD]", "[E12222]", "[E3CA15]"};

// Ranks that share a colour. A row with three leaves its fourth view empty, which is why an empty
// rank must be kept from matching.
struct RankColor {
    std::string_view ranks[4];
    std::string_view color;
};
constexpr RankColor RANK_COLORS[] = {
    {{"S-", "S", "S+", "SS"}, "[d6bc45]"},
    {{"A-", "A", "A+"}, "[a775bc]"},
    {{"B-", "B", "B+"}, "[60a4cb]"},
    {{"C-", "C", "C+"}, "[7b9646]"},
};

// The entry of a code, or the first for codes out of range.
template <class Entry, size_t N>
const Entry& EntryOf(const Entry (&entries)[N], int code) {
    // With the eight elements, 7 finds the last, while 8 and -1 both fall back to entry 0.
    return entries[code > 0 && code < static_cast<int>(N) ? code : 0];
}

}  // namespace

namespace DataStringConverter {

std::string GetPayIconName(int moneyType, int index) {
    std::string icon = Needed(Money(moneyType).icon, "GetPayIconName");
    // Index 2 appends "_2" to the sprite's name; 0 and below leave it plain.
    return index >= 1 ? icon + "_" + std::to_string(index) : icon;
}

std::string GetPayString(int moneyType) {
    // The texts may give a currency the name of another thing, which has its own in each language.
    return DisplayText(DisplayText(Needed(Money(moneyType).name, "GetPayString")));
}

std::string GetElementalString(int element) {
    const std::string_view name = EntryOf(ELEMENTS, element).name;
    return name.empty() ? std::string() : DisplayText(name);
}
std::string GetElementalIconName(int element) {
    return std::string(EntryOf(ELEMENTS, element).icon);
}

std::string GetGradeColor(int grade) {
    // A grade out of range gets the white of grade 0, not an empty text.
    return std::string(EntryOf(GRADE_COLORS, grade));
}

std::string GetGrowRankColor(std::string_view rank) {
    for (const RankColor& entry : RANK_COLORS)
        for (std::string_view each : entry.ranks)
            if (!rank.empty() && rank == each) return std::string(entry.color);
    return "[ffffff]";
}
std::string GetGrowRankString(int value) {
    return DataManager::Instance().GrowthRank(value);
}

std::string FilterChange(const std::string& text) {
    return DataManager::Instance().HideTaboo(text);
}

std::string GetUIString(std::string_view idx) {
    auto row = FindRow(DataManager::Instance()._ZStringTable, &JsonData::ZStringTable::uistring, idx);
    // The row holds both languages itself, so this text does not pass through DisplayText.
    return row ? ByLanguage(row->m_strdesckr, row->m_strdescus) : std::string();
}

}  // namespace DataStringConverter
