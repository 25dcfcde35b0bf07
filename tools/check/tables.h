#pragma once

#include <string>
#include <vector>

struct ContentPlan;

// What is wrong in the static tables: ids, icons, models and texts that point nowhere. Each fault as
// "tables/c_pettable.json:12: reason". The packer refuses content with any.
std::vector<std::string> CheckTables(const ContentPlan& plan);
