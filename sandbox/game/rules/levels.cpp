#include "sandbox/game/rules/levels.h"

#include <algorithm>
#include <functional>

#include "data/model/pets/experience.h"
#include "data/tables/rows/config.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/visit.h"

namespace {

using JsonData::ExpTableData;
using Column = std::function<int64_t(const ExpTableData&)>;

int64_t Summoner(const ExpTableData& row) {
    return row.nSummonerAccExp;
}
Column Pet(const P_PET_LIST_INFO& pet) {
    return [grade = pet.grade](const ExpTableData& row) { return AccExp(row, grade); };
}

int Level(const GameVisit& visit, int64_t exp, const Column& column) {
    int level = 1;
    const auto& rows = visit.tables._ExpTable->exptable;
    for (auto row = rows.begin(); row != rows.end() && std::next(row) != rows.end(); ++row)
        if (column(row->second) <= exp) level = row->first;
    return level;
}
int64_t Most(const GameVisit& visit, const Column& column) {
    return column(std::prev(visit.tables._ExpTable->exptable.end())->second) - 1;
}

}  // namespace

int SummonerLevel(const GameVisit& visit, int64_t exp) {
    return Level(visit, exp, Summoner);
}
int PetLevel(const GameVisit& visit, const P_PET_LIST_INFO& pet) {
    return Level(visit, pet.exp, Pet(pet));
}
int64_t ExpOfLevel(const GameVisit& visit) {
    const int level = SummonerLevel(visit, visit.me.user.exp);
    return visit.tables._ExpTable->exptable.Get(level)->m_nsummonerneedexp;
}
bool IsGrown(const GameVisit& visit, const P_PET_LIST_INFO& pet) {
    const int end = std::prev(visit.tables._ExpTable->exptable.end())->first;
    return PetLevel(visit, pet) == end - 1;
}
int64_t ExpUntil(const GameVisit& visit, const P_PET_LIST_INFO& pet, int level) {
    const auto& rows = visit.tables._ExpTable->exptable;
    const ExpTableData* row = rows.Get(level);
    return (row ? Pet(pet)(*row) : Most(visit, Pet(pet)) + 1) - pet.exp;
}

void EarnExp(GameVisit& visit, int64_t amount) {
    visit.me.user.exp = std::min(visit.me.user.exp + amount, Most(visit, Summoner));
}
void EarnPetExp(GameVisit& visit, P_PET_LIST_INFO& pet, int64_t amount) {
    pet.exp = std::min(pet.exp + amount, Most(visit, Pet(pet)));
}
