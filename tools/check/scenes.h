#pragma once

#include <string>
#include <vector>

#include "data/tables/static_tables.h"

struct ContentPlan;

// Works out what each scene loads before it opens, for every creature, weapon and map of the tables, and
// answers what the content does not have. A single missing asset ends in a restart at play time.
std::vector<std::string> CheckScenes(const ContentPlan& plan, const StaticTables& tables);
