#include "screens/roster/summoner/summoner_info_tap.h"

#include "screens/roster/summoner/summoner_info_status.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/window/on_off.h"

namespace SummonerInfoUI {

COMPONENT(SummonerInfoTap)

namespace {

// By TAP_NAME.
constexpr ItemTab LISTS[] = {ItemTab::TAB_MAX, ItemTab::WEAPON,   ItemTab::ARMOR, ItemTab::ACCESSORY,
                             ItemTab::CONSUM,  ItemTab::MATERIAL, ItemTab::CORE};

}  // namespace

void SummonerInfoTap::ShowToggleTab(TAP_NAME tab) {
    _ToggleTab->Open<TAP_NAME>({this, &SummonerInfoTap::OnChangeToggle}, tab);
}

void SummonerInfoTap::OnChangeToggle(TAP_NAME tab) {
    // Also between two tabs of one page: what was going on in the list ends.
    SetShown(_Status, false);
    SetShown(_Equipment, false);
    SetShown(_Goods, false);
    if (tab == TAP_NAME::STATUS)
        SetShown(_Status, true);
    else
        SetShown(tab < TAP_NAME::ITEM ? _Equipment : _Goods, true);
    InitSummonerInfo(tab);
}

void SummonerInfoTap::InitSummonerInfo(TAP_NAME tab) {
    if (tab == TAP_NAME::STATUS) return _Status->InitSummonerInfoStatus();
    const Ref<Object>& page = tab < TAP_NAME::ITEM ? _Equipment : _Goods;
    if (!page) return;
    page->Get<ItemListView>()->InitListView(LISTS[static_cast<size_t>(tab)]);
    page->Get<ListItemMgrBase>()->SetShowTooltip(true, ItemTooltip::TYPE::NORMAL, true, true);
}

void SummonerInfoTap::Frame() {
    if (!RefreshListView.Take()) return;
    InitSummonerInfo(_ToggleTab->Chosen<TAP_NAME>());
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->RefreshTooltip();
}

}  // namespace SummonerInfoUI
