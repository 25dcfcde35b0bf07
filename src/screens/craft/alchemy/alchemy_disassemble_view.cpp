#include "screens/craft/alchemy/alchemy_disassemble_view.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "engine/text/format.h"
#include "net/commands/craft.h"
#include "net/http_manager.h"
#include "screens/craft/alchemy/alchemy_parts.h"
#include "ui/pieces/window/shown.h"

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
    _DisassembleItemListMgr->RemoveItemList.Add({_ItemListMgr.get(), &AlchemyItemListMgr::ReleaseItem});
}

void AlchemyDisassembleView::RefreshDisassembleInfo() {
    // The list comes into sight before it is filled, else its cells would not hear touches.
    ShowPair(_Chosen, _ItemListView->PickedItems().empty());
    _DisassembleItemListView->ListPicked(*_ItemListView);
    std::vector<AlchemyCosts::Piece> pieces;
    for (const auto& picked : _ItemListView->PickedItems())
        pieces.push_back(AlchemyCosts::Piece::Of(*picked.item));
    const auto& tables = DataManager::Instance()._EquipItems;
    Bill bill = tables ? DisassembleYield(*tables, pieces) : Bill();
    ShowHint(bill.materials.empty() ? "분해하면 재료를 얻어요." : "");
    for (size_t i = 0; i < _MaterialClass.size(); ++i) {
        const auto gain = i < bill.materials.size() ? bill.materials[i] : AlchemyCosts::Material();
        _MaterialClass[i]->Show(gain.kind, gain.item, Format("{0:n0}", gain.count));
    }
    bill.materials.clear();  // gained, not paid
    SetBill(std::move(bill));
}

AlchemyDisassembleView::CHECK_CONDITION AlchemyDisassembleView::CheckBtnState() const {
    return _ItemListView->PickedItems().empty() ? CHECK_CONDITION::NEED_ITEM : CheckBill();
}

void AlchemyDisassembleView::Send() {
    P_ITEM_PET_EQUIP_DISASSEMBLE packet;
    for (const auto& [item, count] : _ItemListView->PickedItems())
        packet.disassembleItem.push_back({item->idx, item->sidx, count});
    HttpManager::SendPost(packet, LoadingOption::Full);
}

void AlchemyDisassembleView::Frame() {
    CompleteFlag.Take();  // the answer has removed the pieces already
    if (RefreshItemList.Take()) SetView();
}

}  // namespace EquipAlchemy
