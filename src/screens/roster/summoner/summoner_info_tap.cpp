/*
 * Switches between three pages by tab and keeps their lists and marks up to date. A tab change
 * runs through OnChangeToggle, which hides the pages, then shows one and fills it, either with
 * InitSummonerInfoStatus or with the list that LISTS gives for the tab. Signals from elsewhere ask
 * for a sale, a chosen item or a reload; the last two wait for Frame. Red dots are worked out anew
 * when belongings change, when the component is shown and when ShowToggleTab runs.
 */
#include "screens/roster/summoner/summoner_info_tap.h"

#include <algorithm>

#include "core/global/belongings.h"
#include "data/model/items/unused_items.h"
#include "data/model/user_data.h"
#include "screens/roster/items/skill_slots.h"
#include "screens/roster/summoner/item_page.h"
#include "screens/roster/summoner/summoner_info_status.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/window/shown.h"

namespace SummonerInfoUI {

COMPONENT(SummonerInfoTap)

namespace {

// By TAP_NAME.
constexpr ItemTab LISTS[] = {ItemTab::SKILL,  ItemTab::WEAPON,   ItemTab::ARMOR, ItemTab::ACCESSORY,
                             ItemTab::CONSUM, ItemTab::MATERIAL, ItemTab::CORE};

bool IsUnused(const std::shared_ptr<Data::ItemDataBase>& item) {
    return Data::IsUnused(*item, Data::UserData::Instance());
}

}  // namespace

void SummonerInfoTap::Created() {
    BagMainSignals::SellFrom.Add({this, &SummonerInfoTap::Sell});
    Belongings::changed.Add({this, &SummonerInfoTap::ShowNews});
    // The lists are looked up once, and each marks its unused items whenever its filled event
    // fires.
    for (ItemListView* list : Owner().GetAllBelow<ItemListView>(true))
        list->filled.Add({this, [list] {
                              for (const auto& [key, cell] : list->GetItemList())
                                  cell->SetNewMark(IsUnused(cell->ItemData));
                          }});
}

void SummonerInfoTap::ShowNews() {
    // While hidden nothing is worked out; Shown calls this again.
    if (!Owner().IsShown()) return;
    const auto& user = Data::UserData::Instance();
    for (const TAP_NAME tab : EnumValues<TAP_NAME>())
        _ToggleTab->SetDot(tab,
                           std::ranges::any_of(ItemsOf(LISTS[static_cast<size_t>(tab)], user), &IsUnused));
    _Status->Owner().Get<SkillSlotView>()->ShowNews();
}

void SummonerInfoTap::ShowToggleTab(TAP_NAME tab) {
    _ToggleTab->Open<TAP_NAME>({this, &SummonerInfoTap::OnChangeToggle}, tab);
    ShowNews();  // the first time there were no tabs before
}

void SummonerInfoTap::ShowSkills() {
    ShowToggleTab(TAP_NAME::STATUS);
    // Opening the tab hides the status page and shows it again, so the skill list has to be opened
    // after that.
    _Status->OnBtnSkillListOpen();
}

void SummonerInfoTap::ShowPoints() {
    // Those that are being spent already stay so.
    _Status->Owner().ActiveSelf() ? _Status->ShowPoints() : ShowToggleTab(TAP_NAME::STATUS);
}

bool SummonerInfoTap::HasUnspentPoints() const {
    // Points left in the preview of an inactive page do not count, since opening that page begins
    // anew.
    return _Status->Owner().ActiveSelf() && _Status->HasUnspentPoints();
}

Subjects SummonerInfoTap::Growth() const {
    return _Status->Growth();
}

void SummonerInfoTap::OnChangeToggle(TAP_NAME tab) {
    // Also between two tabs of one page: what was going on in the list ends.
    _Status->Owner().SetActive(false);
    _Equipment->Owner().SetActive(false);
    _Goods->Owner().SetActive(false);
    if (tab == TAP_NAME::STATUS) {
        _Status->Owner().SetActive(true);
        _Status->InitSummonerInfoStatus();
    } else {
        SetShown(PageOf(tab), true);
        InitSummonerInfo(tab);
    }
}

const Ref<ItemPage>& SummonerInfoTap::PageOf(TAP_NAME tab) const {
    // Relies on the order of TAP_NAME: WEAPON, ARMOR and ACCESSORIES stand before ITEM, while
    // ITEM, MATERIAL and CORE share the goods page.
    return tab < TAP_NAME::ITEM ? _Equipment : _Goods;
}

void SummonerInfoTap::InitSummonerInfo(TAP_NAME tab) {
    if (tab != TAP_NAME::STATUS) PageOf(tab)->Show(LISTS[static_cast<size_t>(tab)]);
}

void SummonerInfoTap::Sell(ItemTab list) {
    const auto* found = std::ranges::find(LISTS, list);
    if (!Owner().IsShown() || found == std::end(LISTS)) return;
    // The position in LISTS is the tab's number: CONSUM stands at 4, and TAP_NAME 4 is ITEM.
    const auto tab = static_cast<TAP_NAME>(found - LISTS);
    ShowToggleTab(tab);
    PageOf(tab)->Owner().Get<ListItemMgrBase>()->ShowSellPopup();
}

void SummonerInfoTap::Choose(int64_t key) {
    ItemPortrait* cell = _Goods->Owner().Get<ItemListView>()->GetItemPortraitInfo(key);
    if (!cell || !_Goods->Owner().IsShown()) return;
    _Goods->Owner().Get<ListItemMgrBase>()->ItemTouch(cell->ItemData);
    cell->ShowTooltip();
}

void SummonerInfoTap::Frame() {
    // A key of 0 means that nothing was chosen.
    if (const int64_t key = ChooseItem.Take()) Choose(key);
    if (!RefreshListView.Take()) return;
    InitSummonerInfo(_ToggleTab->Chosen<TAP_NAME>());
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->RefreshTooltip();
}

}  // namespace SummonerInfoUI
