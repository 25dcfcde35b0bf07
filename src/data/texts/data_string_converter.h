#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "core/kinds.h"
#include "core/texts/timestamps.h"
#include "data/tables/data_manager.h"
#include "data/tables/item_row.h"
#include "engine/scene/ref.h"

class Label;
class Task;

// Turns codes into words, icons and colours. A code without an entry gives an empty text.
namespace DataStringConverter {

// Makes the labels below in the language that is set now; until then they are all empty.
void Init();
std::string GetSummonerStatString(std::string_view ability);  // by stat key, such as "STR"
std::string GetPetStatString(std::string_view ability);
std::string GetGradeString(int grade);    // with its colour
std::string GetItemTypeString(int type);  // equipment only
std::string GetPetRaceString(int race);
std::string GetUseWeaponType(int type);
std::string GetSkillType(int type);

// The sprite of a currency; index 1 and above choose its variants.
std::string GetPayIconName(int moneyType, int index);
std::string GetPayString(int moneyType);

// "2시간 40분", "10분": hours and minutes, only what there is.
std::string GetLengthString(int seconds);

std::string GetElementalString(int element);
std::string GetElementalIconName(int element);

// Mark-up that starts the colour of a grade, or of a growth rank.
std::string GetGradeColor(int grade);
std::string GetGrowRankColor(std::string_view rank);
std::string GetGrowRankString(int value);

// A line of chat with its forbidden words hidden.
std::string FilterChange(const std::string& text);
// A text of the string tables by its key.
std::string GetUIString(std::string_view idx);

// Counts a label up from 0 within half a second.
Task RollingCount(Ref<Label> label, std::string viewStr, int number);

using ::ConvertTimestampToDateTime;

// The row of an item by its kind and table id if it is a T; see FindItemRow.
template <class T>
RowRef<T> GetTableData(Data::ITEM_TYPE type, int itemIdx) {
    return std::dynamic_pointer_cast<const T>(FindItemRow(DataManager::Instance(), type, itemIdx));
}

}  // namespace DataStringConverter
