/*
 * Fills the card for a thing known by kind and number alone: the material in the requested slot of
 * a recipe, or a guild skill when no recipe is given.
 */
#include "ui/items/tooltip/plain_detail.h"

#include "data/looks/look.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"

COMPONENT(PlainDetail)

using Data::ITEM_TYPE;

void PlainDetail::Answer(const DetailRequest& request) {
    Begin(nullptr, {});
    if (request.recipe) {
        const std::vector<RecipeMaterial> materials = MaterialsOf(*request.recipe);
        const auto slot = static_cast<size_t>(request.slot);
        // A negative slot becomes a huge size_t, so this one test covers both ends.
        if (slot < materials.size()) ShowMaterial(materials[slot]);
    } else {
        ShowThing(ITEM_TYPE::GUILD_SKILL_PASSIVE, request.guildSkill);
    }
    Arrange();
}

void PlainDetail::ShowMaterial(const RecipeMaterial& material) {
    ShowThing(ItemTypeOf(material.item), material.item);
    // Comes after ShowThing, which has put the general explanation there; the recipe's own text
    // replaces it.
    if (_Description) _Description->SetText(DisplayText(material.text));
}

void PlainDetail::ShowThing(ITEM_TYPE kind, int number) {
    if (_ItemPortrait) _ItemPortrait->SetItemInfo(kind, number);
    const Look look = LookOf(kind, number).value_or(Look());
    if (_Name) _Name->SetText(look.name);
    _Kind->SetText(look.grade > 0 ? DataStringConverter::GetGradeString(look.grade) : "");
    if (_Description) _Description->SetText(look.explain);
}
