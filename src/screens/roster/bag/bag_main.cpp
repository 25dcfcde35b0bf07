#include "screens/roster/bag/bag_main.h"

#include "core/global/global_data.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/items/list/sorting_item.h"
#include "ui/items/use/item_use.h"
#include "ui/items/use/item_use_popup.h"
#include "ui/menu/doors.h"
#include "ui/pieces/list/tab_bar.h"

namespace BagUI {

COMPONENT(BagMain)

namespace {

// By TAB_NAME.
constexpr ItemTab LISTS[] = {ItemTab::WEAPON, ItemTab::ARMOR,    ItemTab::ACCESSORY, ItemTab::PET_EQUIP,
                             ItemTab::CONSUM, ItemTab::MATERIAL, ItemTab::CORE};

// The window that sells them, as a door.
std::string_view SellerOf(TAB_NAME tab) {
    return tab == TAB_NAME::PETEQUIP ? "PetInfoMain" : "SummonerInfoMain";
}

}  // namespace

ItemTab ListOf(TAB_NAME tab) {
    return LISTS[static_cast<size_t>(tab)];
}

void BagMain::Created() {
    _ListItemMgr->SetBagShowTooltip({this, &BagMain::CookItemUse});
}

void BagMain::Open() {
    Data::GlobalData::Instance()->HideUiModels();
    Owner().SetActive(true);
    _Tabs->Open<TAB_NAME>({this, &BagMain::OnChangeToggle});
}

void BagMain::Close() {
    Data::GlobalData::Instance()->ShowUiModels();
    Owner().SetActive(false);
}

void BagMain::OnChangeToggle(TAB_NAME tab) {
    if (auto* sorting = Owner().GetBelow<SortingItem>(true)) sorting->InitCheck();
    _SellBtn->SetActive(Doors::LeadsSomewhere(SellerOf(tab)));
    ShowItemList(tab);
}

void BagMain::OnSell() {
    const auto tab = _Tabs->Chosen<TAB_NAME>();
    Doors::Enter(SellerOf(tab), [tab] { SellFrom(ListOf(tab)); });
}

void BagMain::ShowItemList(TAB_NAME tab) {
    RefreshBagItem.Take();
    _ItemListView->InitListView(ListOf(tab));
}

void BagMain::CookItemUse(std::shared_ptr<Data::ItemDataBase> item) {
    _ItemUsePopup->Open(item, std::string(ItemUse::TitleOf(item->GetItemType())), true,
                        {this, &BagMain::UseOK});
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}

void BagMain::UseOK(std::shared_ptr<Data::ItemDataBase> item, int count) {
    ItemUse::Send(*item, count);
}

void BagMain::Frame() {
    if (RefreshBagItem.Get()) ShowItemList(_Tabs->Chosen<TAB_NAME>());
}

}  // namespace BagUI
