/*
 * Lists what an altar takes with either of two goods and lets the player go on once it is all
 * there. Open stores the recipe and picks the first way; ChooseWay sets way_, which the goods
 * list, both checks and the final callback go by. BtnNext repeats the checks, tells the player
 * what is lacking, and otherwise passes on the item number of the chosen good.
 */
#include "screens/growth/altar/popups/altar_material_popup.h"

#include <algorithm>

#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/popup/money_popups.h"

using Data::UserData;

COMPONENT(AltarMaterial)
COMPONENT(AltarMaterialPopup)

namespace {

void ShowGood(const Ref<ItemPortrait>& portrait, int item) {
    portrait->SetItemInfo(ItemTypeOf(item), item);
    portrait->HideItemCount();
    portrait->SetTouchEnable(false);  // whatever it stands on takes the touch
}

}  // namespace

void AltarMaterial::Show(const AltarRecipe::Good& good) {
    ShowGood(_Portrait, good.item);
    const int owned = UserData::Instance().CountUsingIdx(good.item);
    // With 3 owned of 5 needed it reads "3 / 5" and counts as lacking; 5 of 5 is enough.
    _Count->SetText(NeedText(Format("{0} / {1}", owned, good.count), owned < good.count, "00FF00"));
    const auto look = LookOf(ItemTypeOf(good.item), good.item);
    _Name->SetText(look ? look->name : "");
}

void AltarMaterialPopup::Created() {
    _EvolutionToggle->Open<Way>({this, &AltarMaterialPopup::ChooseWay});
}

void AltarMaterialPopup::Open(const std::string& title, const std::string& commonName, AltarRecipe recipe,
                              Chosen callback) {
    recipe_ = std::move(recipe);
    callback_ = std::move(callback);
    Popup::Open();
    _Title->SetText(title);
    _CommonTicketName->SetText(commonName);
    ShowGood(_PetSoulPiecePortrait, recipe_.either[0].item);
    ShowGood(_CommonSoulPiecePortrait, recipe_.either[1].item);
    _EvolutionMoney->Owner().SetActive(recipe_.price.has_value());
    if (recipe_.price) _EvolutionMoney->ShowPrice(recipe_.price->money, recipe_.price->amount);
    // Comes last, since ChooseWay needs the new recipe to fill the list and set the button.
    _EvolutionToggle->Choose(Way::OWN);
}

void AltarMaterialPopup::ChooseWay(Way way) {
    way_ = static_cast<size_t>(way);
    const auto goods = recipe_.Goods(way_);
    // The goods are captured by copy, so the filler does not depend on this local.
    _Materials->Fill<AltarMaterial>(goods.size(), [goods](AltarMaterial& cell, int index) {
        cell.Show(goods[static_cast<size_t>(index)]);
    });
    _BtnNext->SetOff(!HasGoods() || !HasMoney());
}

bool AltarMaterialPopup::HasGoods() const {
    return std::ranges::all_of(recipe_.Goods(way_), [](const AltarRecipe::Good& good) {
        return UserData::Instance().CountUsingIdx(good.item) >= good.count;
    });
}

bool AltarMaterialPopup::HasMoney() const {
    // On credit, the second way goes on without a look at the player's money, though the price
    // stays on show.
    const bool isOnCredit = recipe_.isSecondOnCredit && way_ == 1;
    return !recipe_.price || isOnCredit ||
           UserData::Instance().MoneyCheck(recipe_.price->money, recipe_.price->amount) > 0;
}

void AltarMaterialPopup::BtnNext() {
    if (!IsOpen()) return;
    if (!HasGoods()) return Refuse("제단에 바칠 재료가 부족해요.");
    // HasMoney fails only when the recipe has a price, so there is a value to read here.
    if (!HasMoney()) {
        DataStringConverter::MoneyCheckPopup(recipe_.price->money, recipe_.price->amount);
        return;
    }
    callback_(recipe_.either[way_].item);
    Close();
}
