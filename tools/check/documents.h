#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "data/tables/static_tables.h"

struct ContentPlan;

// The static tables as they are written: the JSON text of each asset.
using TableDocuments = std::map<std::string, std::string>;

// All ASSET.json of a folder, or those that a bundle takes.
TableDocuments ReadTableDocuments(const std::filesystem::path& folder);
TableDocuments ReadTableDocuments(const ContentPlan& plan);

// Finds what is wrong before a player does: documents that do not read, columns that do not exist, keys that
// name no row, numbers that make no sense, texts without translation. Each fault as
// "tables/c_pettable.json:12: reason". What could be read is in `tables` afterwards. Links into tables that
// are not among the documents are not checked.
std::vector<std::string> CheckDocuments(const TableDocuments& documents, StaticTables& tables);
