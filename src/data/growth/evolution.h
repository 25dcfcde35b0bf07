#pragma once

class PetData;
namespace JsonData {
struct Altartable;
}

// How near a pet is to its next form. The numbers are those that screens have always used.
enum class EvolutionState { Ready, NotYet, FinalForm };

// By level, soul power and potential, as its grade asks for. Without a row for the grade nothing is asked;
// a species without a row does not evolve.
EvolutionState EvolutionStateOf(const PetData& pet, const JsonData::Altartable& rules);
