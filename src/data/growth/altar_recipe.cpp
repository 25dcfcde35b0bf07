/*
 * Builds recipes for three altar services from table rows. The goods come from the row of the
 * species or of the variation, the price from a separate config row. If that config row is
 * missing, the recipe still stands, but its price stays empty.
 */
#include "data/growth/altar_recipe.h"

#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"

namespace {

AltarRecipe::Price PriceOf(int money, int amount) {
    return {static_cast<Data::ITEM_TYPE>(money), amount};
}

}  // namespace

// `choice` is used as an index without a check and must be 0 or 1. The chosen good comes first,
// then those that are always needed.
std::vector<AltarRecipe::Good> AltarRecipe::Goods(size_t choice) const {
    std::vector<Good> goods = {either[choice]};
    goods.insert(goods.end(), always.begin(), always.end());
    // Table columns without a good hold 0 or less. They drop out here, so the list can be shorter
    // than the columns, or empty.
    std::erase_if(goods, [](const Good& good) { return good.item <= 0; });
    return goods;
}

std::optional<AltarRecipe> RecipeOfEvolution(const PetData& pet, const JsonData::Altartable& rules) {
    const JsonData::PetEvolutionTableData* row = rules.petevolutiontable.Get(pet.idx());
    if (!row) return std::nullopt;
    AltarRecipe recipe{.either = {{{row->m_npointtoidx1_1, row->m_npointcnt1_1},
                                   {row->m_npointtoidx1_2, row->m_npointcnt1_2}}},
                       .always = {{row->m_npointtoidx2_1, row->m_npointcnt2_1}}};
    // The goods go by species, but the money goes by the pet's grade.
    if (const auto* cost = rules.evolutionconfig.Get(pet.grade))
        recipe.price = PriceOf(cost->m_btitemtype, cost->m_nneedmoney);
    return recipe;
}

// Nothing is put into `always`, so Goods gives one good at most: the chosen one.
std::optional<AltarRecipe> RecipeOfRebirth(const PetData& pet, const JsonData::Altartable& rules) {
    const JsonData::PetRebirthTableData* row = rules.petrebirthtable.Get(pet.idx());
    if (!row) return std::nullopt;
    AltarRecipe recipe{
        .either = {{{row->m_npointtoidx1, row->m_npointcnt1}, {row->m_npointtoidx2, row->m_npointcnt2}}},
        .isSecondOnCredit = true};
    if (const auto* cost = rules.rebirthconfig.Get(pet.grade))
        recipe.price = PriceOf(cost->m_btitemtype, cost->m_nneedmoney);
    return recipe;
}

// The caller already holds the row, so unlike the other two this has no empty result. Its price is
// the same for each pet, from the config row with key 1.
AltarRecipe RecipeOfVariation(const JsonData::PetVariationIdxData& form, const JsonData::Altartable& rules) {
    AltarRecipe recipe{
        .either = {{{form.nMaterialIdx1, form.nItemCnt1}, {form.nMaterialIdx2, form.nItemCnt2}}},
        .always = {{form.nNeedMaterial1, form.nNeedItemCnt1}, {form.nNeedMaterial2, form.nNeedItemCnt2}}};
    if (const auto* cost = rules.PetVariationConfig.Get(1))
        recipe.price = PriceOf(cost->nItemType, cost->nBuyMoney);
    return recipe;
}
