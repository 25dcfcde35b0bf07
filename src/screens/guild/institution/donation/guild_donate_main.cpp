#include "screens/guild/institution/donation/guild_donate_main.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "screens/guild/institution/donation/donate_item_list_mgr.h"
#include "screens/guild/institution/donation/donate_popups.h"
#include "ui/items/use/item_use_popup.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/popup/popup_panel.h"
#include "ui/sorting/sorting_item.h"

namespace GuildUI {

COMPONENT(GuildDonateMain)

using Data::GlobalData;

void GuildDonateMain::Created() {
    _ItemListMgr->_GuildDonateMain = _DonateListMgr->_GuildDonateMain = this;
    _DonateListView->SetMaxCount(GlobalData::Instance()->MAX_DONATE_COUNT);
}

void GuildDonateMain::Refresh() {
    InitGuildDonateMain();
    _Tabs->Open<TAP_NAME>({this, &GuildDonateMain::OnChangeToggle}, _ActiveTab);
}

void GuildDonateMain::InitGuildDonateMain() {
    _DonateListView->InitListView();
    _DonateListMgr->SetListState(ListItemMgrBase::STATE::DONATE_REMOVE);
    RefreshDonatePoint();
}

void GuildDonateMain::OnChangeToggle(TAP_NAME tab) {
    _ActiveTab = tab;
    if (auto* sorting = _ItemListView->Owner().GetBelow<SortingItem>(true)) sorting->InitCheck();
    ShowItemList();
}

void GuildDonateMain::ShowItemList() {
    _ItemListView->InitListView(BagUI::ListOf(_ActiveTab));
    _ItemListMgr->SetShowTooltip(true, ItemTooltip::TYPE::SIMPLE, false, false);
    MarkDonated();
}

void GuildDonateMain::MarkDonated() {
    _ItemListMgr->SetListState(ListItemMgrBase::STATE::DONATE_ADD);
    for (const auto& [key, entry] : _DonateListView->GetItemList())
        if (ItemPortrait* cell = _ItemListView->GetItemPortraitInfo(key)) cell->SetSellCheck(true);
}

void GuildDonateMain::ChooseItem(const ItemRef& item) {
    if (!_DonateListView->IsAvailableCount(1))
        Notices::ShowRefusal(Format(DisplayText("최대 {0:n0}종류까지 기부 가능합니다."),
                                    GlobalData::Instance()->MAX_DONATE_COUNT));
    else if (!item->isStackable())
        AddDonateItem(item, 1);
    else if (_ItemUsePopup)
        _ItemUsePopup->Open(item, "기부 하기", false, {this, &GuildDonateMain::AddDonateItem});
}

void GuildDonateMain::AddDonateItem(ItemRef item, int count) {
    ItemRef entry = item->Clone();
    entry->cnt = count;
    _DonateListView->AddListViewItem(entry);
    MarkDonated();
    RefreshDonatePoint();
}

void GuildDonateMain::RemoveDonateItem(const ItemRef& item) {
    _DonateListView->RemoveListViewItemData(item);
    MarkDonated();
    RefreshDonatePoint();
}

void GuildDonateMain::RefreshDonatePoint() {
    int64_t points = 0;
    for (const auto& [key, entry] : _DonateListView->GetItemList())
        points += int64_t{entry->ItemData->cnt} * entry->ItemData->GetDonatePoint();
    if (_DonatePoint) _DonatePoint->SetText(Format("{0:n0} P", points));
    if (_Donate) _Donate->SetOff(_DonateListView->GetItemList().empty());
}

void GuildDonateMain::BtnDonate() {
    if (_DonateListView->GetItemList().empty() || !PopupPanel::current) return;
    PopupPanel::current->Show(PopupPanel::PopupType::OkCancel, DisplayText("기부 확인"),
                              DisplayText("선택하신 아이템을 기부 하시겠습니까?"),
                              {this, &GuildDonateMain::DonateOK});
}

void GuildDonateMain::DonateOK() {
    Log::Info("SEND_DONATE_PACKET");
    P_ITEM_CONTRIBUTE_GUILD packet;
    for (const auto& [key, entry] : _DonateListView->GetItemList())
        packet.contributeItem.push_back({entry->ItemData->idx, entry->ItemData->sidx, entry->ItemData->cnt});
    HttpManager::SendPost(packet, LoadingOption::Full, {this, &GuildDonateMain::Donated});
}

void GuildDonateMain::Donated(const std::string&) {
    InitGuildDonateMain();
    ShowItemList();
}

void GuildDonateMain::Frame() {
    const int64_t points = ShowDonateItemPoint.Take();
    if (points > 0 && _DonateResultPopup) _DonateResultPopup->Open(points);
}

}  // namespace GuildUI
