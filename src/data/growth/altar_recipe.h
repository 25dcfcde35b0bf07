#pragma once

#include <array>
#include <optional>
#include <vector>

#include "core/kinds.h"

class PetData;
namespace JsonData {
struct Altartable;
struct PetVariationIdxData;
}  // namespace JsonData

// What an altar takes for its service: one of two goods, as the player chooses, all others in any case, and
// money.
struct AltarRecipe {
    struct Good {
        int item = 0;  // its table number
        int count = 0;
    };
    struct Price {
        Data::ITEM_TYPE money = Data::ITEM_TYPE::GOLD;
        int amount = 0;
    };
    std::array<Good, 2> either;
    std::vector<Good> always = {};
    std::optional<Price> price = {};
    // With the second of the two goods the money is asked for only when it is to be paid.
    bool isSecondOnCredit = false;

    std::vector<Good> Goods(size_t choice) const;
};

// None for a species that does not do it.
std::optional<AltarRecipe> RecipeOfEvolution(const PetData& pet, const JsonData::Altartable& rules);
std::optional<AltarRecipe> RecipeOfRebirth(const PetData& pet, const JsonData::Altartable& rules);
AltarRecipe RecipeOfVariation(const JsonData::PetVariationIdxData& form, const JsonData::Altartable& rules);
