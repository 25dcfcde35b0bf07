#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "data/tables/static_tables.h"

// Korean texts in the client's code and layouts that players of other languages would see as they are, since
// the string tables do not translate them, each as "src/ui/popup.cpp:12: text". What nobody sees is written
// to the log, or has the comment "not shown" behind it in its line.
std::vector<std::string> ListUntranslated(const std::filesystem::path& root, const StaticTables& tables);
