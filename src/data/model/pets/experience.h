#pragma once

#include <cstdint>
#include <optional>

namespace JsonData {
struct ExpTableData;
}

// The columns of a level for pets of a grade: experience that the level takes, and that all levels before
// it took together. 0 for a grade that does not exist.
int64_t NeedExp(const JsonData::ExpTableData& level, int grade);
int64_t AccExp(const JsonData::ExpTableData& level, int grade);

// How far experience has brought somebody.
struct LevelProgress {
    int level = 1;
    int64_t exp = 0;   // within the level
    int64_t need = 0;  // from this level to the next; 0 at the highest

    // Of the bar. At the highest level it is full.
    float Fill() const;
};
LevelProgress SummonerProgress(int64_t totalExp);
// None for a grade that does not exist.
std::optional<LevelProgress> PetProgress(int grade, int64_t totalExp);
// That anybody reaches. The tables have one row more, where it ends.
int HighestLevel();
