#pragma once

#include <cstdint>

namespace JsonData {
struct ExpTableData;
}

// The columns of a level for pets of a grade: experience that the level takes, and that all levels before
// it took together. 0 for a grade that does not exist.
int64_t NeedExp(const JsonData::ExpTableData& level, int grade);
int64_t AccExp(const JsonData::ExpTableData& level, int grade);
