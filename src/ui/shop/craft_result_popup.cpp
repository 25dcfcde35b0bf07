/*
 * Shows the player what has just been made, with its picture, its name and a sentence about it.
 * Open looks the product up among the player's items, so these must already contain it when the
 * popup is called for.
 */
#include "ui/shop/craft_result_popup.h"

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/progress/material_choice.h"
#include "data/model/user_data.h"
#include "data/tables/rows/shops.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/jump_in.h"
#include "ui/screen_hooks.h"

COMPONENT(CraftResultPopup)

namespace {

// The Korean sentence says what was done; in other languages it would only repeat the name.
std::string WordsFor(const CookLabData& recipe, const std::string& sentence) {
    // Gives null both for a recipe without a product row and for a product that is not a dish;
    // either way the sentence stays as it is.
    const auto* dish = dynamic_cast<const JsonData::CookItemData*>(recipe.itemTableData.get());
    if (!dish) return sentence;
    return ByLanguage(
        sentence, Format("{0} {1:n0}, {2} {3:n0}, {4} {5:n0}", DisplayText("포만감"), dish->m_nfoodfull,
                         DisplayText("만족감"), dish->m_nlike, DisplayText("행동력"), dish->m_nactionpoint));
}

}  // namespace

void CraftResultPopup::Open(const CookLabData& recipe, int makeCount, std::string_view title,
                            std::string_view done) {
    const Data::UserData& user = Data::UserData::Instance();
    const auto product =
        recipe.itemTableData ? user.GetItemUsingIdx(recipe.itemTableData->GetIndex()) : nullptr;
    // Leaves before anything is written, so a popup that is already there keeps its texts.
    if (!product) return;
    _Title->SetText(std::string(title));
    _Name->SetText(Format("{0} x{1:n0}", product->GetName(), makeCount));
    _Done->SetText(WordsFor(recipe, product->GetName() + DisplayText(done)));
    // A product without a look leaves the sprite as it was.
    if (const auto look = LookOf(product->GetItemType(), product->sidx))
        _Product->SetSprite(look->atlas, look->icon);
    Popup::Open();
    JumpIn(*_Product->Owner().Parent());
    ScreenHooks::ReachMoment(TourMoment::DishMade);
}
