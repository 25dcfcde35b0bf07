#pragma once

#include <string>
#include <vector>

struct ContentPlan;
struct StaticTables;

// What is wrong in the static tables: ids, icons, models and texts that point nowhere. Each fault as
// "tables/c_pettable.json:12: reason". The packer refuses content with any. What could be read is
// in `tables` afterwards.
std::vector<std::string> CheckTables(const ContentPlan& plan, StaticTables& tables);
