#include "screens/craft/alchemy/alchemy_disassemble_view.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "engine/text/format.h"
#include "net/commands/craft.h"
#include "net/http_manager.h"
#include "screens/craft/alchemy/alchemy_parts.h"

namespace EquipAlchemy {

COMPONENT(AlchemyDisassembleView)

AlchemyDisassembleView::AlchemyDisassembleView()
    : AlchemyView(ItemTab::UNLOCK_PET_EQUIP, {.question = "분해 시작 메시지 좀 정해주세요!!",
                                              .needMaterial = {},
                                              .needItem = "장비를 추가 해 주세요.",
                                              .needMainItem = {},
                                              .unknown = {}}) {}

void AlchemyDisassembleView::Created() {
    AlchemyView::Created();
    if (_DisassembleItemListMgr)
        _DisassembleItemListMgr->RemoveItemList.Add({this, &AlchemyDisassembleView::RemoveItemList});
}

void AlchemyDisassembleView::Clear() {
    chosen_.clear();
    if (_DisassembleItemListView) _DisassembleItemListView->InitListView();
}

void AlchemyDisassembleView::AddItemList(const ItemRef& item) {
    chosen_.push_back(item);
    if (_DisassembleItemListView) _DisassembleItemListView->AddListViewItem(item);
    RefreshDisassembleInfo();
}

void AlchemyDisassembleView::RemoveItemList(const ItemRef& item) {
    const ItemRef given = item;  // its cell goes now
    if (_ItemListMgr) _ItemListMgr->ReleaseItem(given);
    std::erase(chosen_, given);
    if (_DisassembleItemListView) _DisassembleItemListView->RemoveListViewItem(given);
    RefreshDisassembleInfo();
}

void AlchemyDisassembleView::RefreshDisassembleInfo() {
    std::vector<AlchemyCosts::Piece> pieces;
    for (const ItemRef& item : chosen_) pieces.push_back(AlchemyCosts::Piece::Of(*item));
    const auto& tables = DataManager::Instance()._EquipItems;
    Bill bill = tables ? DisassembleYield(*tables, pieces) : Bill();
    for (size_t i = 0; i < _MaterialClass.size(); ++i) {
        const auto gain = i < bill.materials.size() ? bill.materials[i] : AlchemyCosts::Material();
        if (_MaterialClass[i]) _MaterialClass[i]->Show(gain.kind, gain.item, Format("{0:n0}", gain.count));
    }
    bill.materials.clear();  // gained, not paid
    SetBill(std::move(bill));
}

AlchemyDisassembleView::CHECK_CONDITION AlchemyDisassembleView::CheckBtnState() const {
    return chosen_.empty() ? CHECK_CONDITION::NEED_ITEM : CheckBill();
}

void AlchemyDisassembleView::Send() {
    P_ITEM_PET_EQUIP_DISASSEMBLE packet;
    for (const ItemRef& item : chosen_) packet.disassembleItem.push_back({item->idx, item->sidx, 1});
    HttpManager::SendPost(packet, LoadingOption::Full);
}

void AlchemyDisassembleView::Frame() {
    CompleteFlag.Take();  // the answer has removed the pieces already
    if (RefreshItemList.Take()) SetView();
}

}  // namespace EquipAlchemy
