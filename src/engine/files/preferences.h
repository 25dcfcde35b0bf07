#pragma once

#include <string>
#include <string_view>

// Small values that the device keeps between two starts, by name. They are written at the end of a
// frame in which one changed.
namespace Preferences {

std::string GetText(std::string_view name, std::string_view otherwise = "");
int GetInt(std::string_view name, int otherwise = 0);
float GetFloat(std::string_view name, float otherwise = 0);
bool Has(std::string_view name);
void Set(std::string_view name, std::string_view value);
void Set(std::string_view name, int value);
void Set(std::string_view name, float value);
void Remove(std::string_view name);
// Writes changes now.
void Save();

}  // namespace Preferences
