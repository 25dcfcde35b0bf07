/*
 * Lets the player pick items, shows the picks with their worth in points, and sends them after a
 * question. The pick of _ItemListView is the one record of what is to be donated: choosing and
 * removing only change it, and its changed callback runs ShowDonated, which renews the second
 * list, the sum and the button. BtnDonate and DonateOK read the same pick, and Donated sets up the
 * lists anew after the answer. The points earned come separately, through ShowDonateItemPoint,
 * which Frame takes.
 */
#include "screens/guild/institution/donation/guild_donate_main.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "screens/guild/institution/donation/donate_item_list_mgr.h"
#include "screens/guild/institution/donation/donate_popups.h"
#include "ui/items/list/sorting_item.h"
#include "ui/items/use/item_use_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/popup/asked_about.h"

namespace GuildUI {

COMPONENT(GuildDonateMain)

using Data::GlobalData;

void GuildDonateMain::Created() {
    // Both managers need this pointer: without it a touch gets no further than the base class.
    _ItemListMgr->_GuildDonateMain = _DonateListMgr->_GuildDonateMain = this;
    _DonateListView->SetMaxCount(GlobalData::Instance()->MAX_DONATE_COUNT);
    _ItemListView->pick.changed.Add({this, &GuildDonateMain::ShowDonated});
    _ItemListMgr->SetShowTooltip(true, ItemTooltip::TYPE::SIMPLE, false, false);
}

void GuildDonateMain::Refresh() {
    InitGuildDonateMain();
    // activeTab_ outlives a closing, so the window comes back to the tab last used.
    _Tabs->Open<TAP_NAME>({this, &GuildDonateMain::OnChangeToggle}, activeTab_);
}

void GuildDonateMain::InitGuildDonateMain() {
    _ItemListMgr->SetListState(ListItemMgrBase::STATE::DONATE_ADD);
    _DonateListMgr->SetListState(ListItemMgrBase::STATE::DONATE_REMOVE);
    ShowDonated();
}

void GuildDonateMain::OnChangeToggle(TAP_NAME tab) {
    activeTab_ = tab;
    if (auto* sorting = _ItemListView->Owner().GetBelow<SortingItem>(true)) sorting->InitCheck();
    ShowItemList();
}

void GuildDonateMain::ShowItemList() {
    _ItemListView->InitListView(BagUI::ListOf(activeTab_));
}

void GuildDonateMain::ChooseItem(const ItemRef& item) {
    // Room is checked before the popup asks for a number, so nobody chooses an amount that is then
    // refused. A single item skips the popup and counts as 1.
    if (!_DonateListView->IsAvailableCount(1))
        Notices::ShowRefusal(Format(DisplayText("최대 {0:n0}종류까지 기부 가능합니다."),
                                    GlobalData::Instance()->MAX_DONATE_COUNT));
    else if (!item->isStackable())
        AddDonateItem(item, 1);
    else
        _ItemUsePopup->Open(item, "기부 하기", false, {this, &GuildDonateMain::AddDonateItem});
}

void GuildDonateMain::AddDonateItem(ItemRef item, int count) {
    _ItemListView->pick.Set(item->UIdx(), count);
}

void GuildDonateMain::RemoveDonateItem(const ItemRef& item) {
    // A count of 0 stands for removal.
    _ItemListView->pick.Set(item->UIdx(), 0);
}

void GuildDonateMain::ShowDonated() {
    _DonateListView->ListPicked(*_ItemListView);
    const auto picked = _ItemListView->PickedItems();
    int64_t points = 0;
    // The count is widened first, so the product is formed in 64 bits. Three pieces of 20 points
    // and one of 50 make 110 P.
    for (const auto& [item, count] : picked) points += int64_t{count} * item->GetDonatePoint();
    _DonatePoint->SetText(Format("{0:n0} P", points));
    _Donate->SetOff(picked.empty());
}

void GuildDonateMain::BtnDonate() {
    Subjects picked;
    for (const auto& [item, count] : _ItemListView->PickedItems()) {
        Subject& line = picked.emplace_back(*item);
        // Three pieces of 20 points get " x3" after their name and "60 P" as their figure; a
        // single piece has its name alone.
        line.name = item->GetName() + (count > 1 ? Format(" x{0:n0}", count) : "");
        line.figure = Format("{0:n0} P", int64_t{count} * item->GetDonatePoint());
    }
    if (picked.empty()) return Refuse("기부할 물건을 골라 주세요.");
    AskAbout(picked, "기부 확인", "선택하신 아이템을 기부 하시겠습니까?", {this, &GuildDonateMain::DonateOK});
}

void GuildDonateMain::DonateOK() {
    Log::Info("SEND_DONATE_PACKET");
    // The question hands no items to its callback, so the packet is built from the pick as it is
    // now.
    P_ITEM_CONTRIBUTE_GUILD packet;
    for (const auto& [item, count] : _ItemListView->PickedItems())
        packet.contributeItem.push_back({item->idx, item->sidx, count});
    HttpManager::SendPost(packet, LoadingOption::Full, {this, &GuildDonateMain::Donated});
}

void GuildDonateMain::Donated(const std::string&) {
    InitGuildDonateMain();
    ShowItemList();
}

void GuildDonateMain::Frame() {
    const int64_t points = ShowDonateItemPoint.Take();
    if (points > 0) _DonateResultPopup->Open(points);
}

}  // namespace GuildUI
