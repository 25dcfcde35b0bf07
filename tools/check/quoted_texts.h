#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "data/tables/static_tables.h"

// Korean texts in the client's code and layouts that the string tables do not translate yet, each as
// "src/ui/popup.cpp:12: text". Some are meant for the log alone, so these are hints and no faults.
std::vector<std::string> ListUntranslated(const std::filesystem::path& root, const StaticTables& tables);
