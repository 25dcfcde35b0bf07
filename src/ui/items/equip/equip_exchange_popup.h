#pragma once

#include "ui/pieces/laid_out.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ItemDetailInfo;
class Widget;
namespace Data {
class EquipItemData;
class ItemDataBase;
}  // namespace Data

// Answers with the piece of equipment that was chosen.
using ExchangeCallback = PopupCallbackObj<std::shared_ptr<Data::ItemDataBase>>;

// Two pieces for the same place, side by side: wear the new one, keep the old one, or, for a pet, destroy the
// old one.
class EquipExchangePopup : public Popup {
public:
    using EquipRef = std::shared_ptr<Data::EquipItemData>;

    // Without a way to destroy the worn one there is no button for it.
    void Open(EquipRef worn, EquipRef chosen, ExchangeCallback change, ExchangeCallback destroy);

private:
    void BtnChange() { Answer(changeCallback_); }
    void BtnDestroy() { Answer(destroyCallback_); }
    void BtnCancle() { Close(); }
    void Answer(ExchangeCallback callback);
    // As high as the piece with more to say needs.
    void Fit();

    Ref<ItemDetailInfo> equipedItemInfo, newItemInfo;
    Ref<Object> _BtnDestroy;
    Ref<Widget> _Sheet;
    LaidOut most_, others_;  // of its height: for the pieces, and for all else
    EquipRef equipItem_, newItem_;
    ExchangeCallback changeCallback_, destroyCallback_;

    FIELDS_OF(EquipExchangePopup, Popup, equipedItemInfo, newItemInfo, _Sheet, OPTIONAL(_BtnDestroy))
    ACTIONS_OF(EquipExchangePopup, Popup, BtnChange, BtnDestroy, BtnCancle)
};
