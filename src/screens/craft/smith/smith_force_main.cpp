/*
 * Connects the list of equipment with the anvil: a touched piece is laid on it, and an enchantment
 * result taken in Frame starts the hammer. The list is held from then on and rebuilt when the
 * anvil reports that the result is on show.
 */
#include "screens/craft/smith/smith_force_main.h"

#include "screens/craft/smith/smith_force_info.h"
#include "ui/pieces/list/tab_bar.h"

COMPONENT(SmithForceItemListMgr)
COMPONENT(SmithForceMain)

void SmithForceItemListMgr::ItemTouch(const ItemRef& itemData) {
    const auto piece = std::dynamic_pointer_cast<Data::EquipItemData>(itemData);
    if (!piece) return;
    Select(piece);
    _Anvil->SetSmithForceInfo(piece);
}

void SmithForceMain::Created() {
    _SmithForceInfo->finished.Add({this, &SmithForceMain::ResultAniFinish});
}

void SmithForceMain::Refresh() {
    _Tabs->Open<TAB_NAME>({this, &SmithForceMain::OnChangeToggle});
}

void SmithForceMain::OnChangeToggle(TAB_NAME tab) {
    // Same order as TAB_NAME, whose value is the index.
    constexpr ItemTab LISTS[] = {ItemTab::WEAPON, ItemTab::ARMOR, ItemTab::ACCESSORY};
    _ItemListView->InitListView(LISTS[static_cast<size_t>(tab)]);
    _ItemListView->Owner().Get<ListItemMgrBase>()->ClearSelectMark();
    _SmithForceInfo->InitSmithForceInfo();
}

void SmithForceMain::Frame() {
    const int result = RefreshEnchantInfo.Take();
    // Zero or less means no result has arrived.
    if (result <= 0) return;
    _ItemListView->Hold();
    _SmithForceInfo->ShowResultAni(result);
}

// The piece shows its new level in the list, too.
void SmithForceMain::ResultAniFinish() {
    _ItemListView->InitListView(_ItemListView->CurTab);
}
