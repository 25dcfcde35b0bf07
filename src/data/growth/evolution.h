#pragma once

#include <vector>

class PetData;
namespace JsonData {
struct Altartable;
struct PetEvolutionTableData;
}  // namespace JsonData

// How near a pet is to its next form. The numbers are those that screens have always used.
enum class EvolutionState { Ready, NotYet, FinalForm };

// By level, soul power and potential, as its grade asks for. Without a row for the grade nothing is asked;
// a species without a row does not evolve.
EvolutionState EvolutionStateOf(const PetData& pet, const JsonData::Altartable& rules);

// The species that may come out, in their order.
std::vector<int> FormsOf(const JsonData::PetEvolutionTableData& evolution);

// The chance of an attempt in percent, and what earlier failures add to it.
struct EvolutionOdds {
    float chance = 0, bonus = 0;
};
// `failure` out of GlobalData::MAX_RATE. Each failure makes the next attempt a fifth more likely.
EvolutionOdds OddsOfEvolution(int failure, int failures);
