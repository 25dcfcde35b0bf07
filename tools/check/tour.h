#pragma once

#include <string>
#include <vector>

#include "data/tables/static_tables.h"

struct ContentPlan;

// The guided tour and the help pages: what steps point at must be marked by a layout or by code, what they
// show must be loaded, and whoever leaves in the middle must be able to go on later.
std::vector<std::string> CheckTour(const ContentPlan& plan, const StaticTables& tables);
