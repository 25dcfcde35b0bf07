#pragma once

#include <set>
#include <string>
#include <vector>

#include "tools/pack/plan.h"

// Looks through all layouts and scenes: answers what they name that does not exist, and enters in each
// bundle the others that it needs.
std::vector<std::string> CheckLayouts(ContentPlan& plan);
