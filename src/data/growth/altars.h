#pragma once

#include <vector>

#include "data/tables/find_row.h"

class PetData;
namespace JsonData {
struct Altartable;
struct PetVariationIdxData;
}  // namespace JsonData

// Soul power, which every altar uses up, in whole percent.
int SoulPercent(int ghostPoint);
constexpr int RECOVERY_ITEM_INDEX = 20610001;  // Soul Water, which fills it up

// By level and soul power, as its grade asks for. A grade without a row is not born again.
bool CanBeReborn(const PetData& pet, const JsonData::Altartable& rules);

// Whether a pet can turn into another species. The numbers are those that screens have always used.
enum class VariationState { Ready, SoulTooWeak, Never };
VariationState VariationStateOf(const PetData& pet, const JsonData::Altartable& rules);
// What a species can turn into, in the order shown.
std::vector<RowRef<JsonData::PetVariationIdxData>> VariantsOf(
    const std::shared_ptr<const JsonData::Altartable>& rules, int species);
