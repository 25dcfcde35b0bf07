#pragma once

#include "data/tables/find_row.h"
#include "data/tables/rows/quests.h"
#include "net/commands/tutorial.h"

// A creature of the first evening, with what it was born with: by how many half percents each stat is better
// than usual for its kind.
struct CaptureData {
    int index = -1;  // its place among the kept ones; below 0: just captured
    RowRef<JsonData::TutoPetData> petData;
    int STR_P = 0, INT_P = 0, CON_P = 0, AGI_P = 0, DEF_P = 0;

    CaptureData() = default;
    CaptureData(int idx, RowRef<JsonData::TutoPetData> data, const TutoPetInfo& info)
        : index(idx),
          petData(std::move(data)),
          STR_P(info.STRJ),
          INT_P(info.ITLJ),
          CON_P(info.CONJ),
          AGI_P(info.AGIJ),
          DEF_P(info.DEFJ) {}
};
