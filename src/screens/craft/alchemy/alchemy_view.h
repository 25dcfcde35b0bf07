#pragma once

#include <string_view>
#include <vector>

#include "data/model/items/alchemy_costs.h"
#include "engine/toolkit/widget/label.h"
#include "screens/craft/alchemy/alchemy_lists.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/price_label.h"

namespace EquipAlchemy {

class AlchemySlot;
class MaterialClass;

// One kind of alchemy: pieces are picked from a list, it says what that takes, and a button asks the last
// question before the request goes out. A view adds where its pieces stand and what they cost.
class AlchemyView : public Component {
public:
    using ItemRef = ListItemMgrBase::ItemRef;
    using Bill = AlchemyCosts::Bill;

    // Shows the view with nothing picked.
    void SetView();

    void Created() override;

protected:
    // The first reason why it cannot start.
    enum class CHECK_CONDITION { UNKNOWN, NONE, NEED_MATERIAL, NEED_MONEY, NEED_ITEM, NEED_MAIN_ITEM };

    // Source texts: the question, and why it does not start.
    struct Words {
        std::string_view question, needMaterial, needItem, needMainItem, unknown;
    };
    AlchemyView(ItemTab source, const Words& words) : words_(words), source_(source) {}

    virtual void AddItemList(const ItemRef& item) = 0;
    virtual void Clear() {}
    // After something was picked or released.
    virtual void Refresh() = 0;
    virtual CHECK_CONDITION CheckBtnState() const = 0;
    virtual void Send() = 0;

    // A source text in place of what it will take or bring; empty when that is known.
    void ShowHint(std::string_view hint);
    // The price, the button's look and what is asked for later follow from it.
    void SetBill(Bill bill);
    CHECK_CONDITION CheckBill() const;
    // "120 / 4": what there is and what is needed, the first one red when it is not enough.
    static std::string CountText(const AlchemyCosts::Material& material);

    // The places where picked pieces stand.
    virtual std::vector<AlchemySlot*> Slots() const { return {}; }
    // A piece goes back to the list.
    void Release(const AlchemySlot& slot);
    void RefusePiece(const ItemRef& item, std::string_view reason);
    // Of the places that are taken.
    template <class Slots>
    static std::vector<AlchemyCosts::Piece> PiecesIn(const Slots& slots) {
        std::vector<AlchemyCosts::Piece> pieces;
        for (const auto& slot : slots)
            if (slot && slot->Item()) pieces.push_back(AlchemyCosts::Piece::Of(*slot->Item()));
        return pieces;
    }

    Ref<ItemListView> _ItemListView;
    Ref<AlchemyItemListMgr> _ItemListMgr;
    Words words_;

private:
    void PickChanged();
    static int64_t Owned(const AlchemyCosts::Material& material);
    void BtnStart();
    void BtnCheckFail(CHECK_CONDITION reason);
    void Confirmed();

    ItemTab source_;
    Bill bill_;
    Ref<PriceLabel> _Price;
    Ref<ButtonFace> _Start;
    Ref<Label> _Hint;
    Ref<Object> _Known;

    FIELDS(AlchemyView, _ItemListView, _ItemListMgr, _Price, _Start, _Hint, _Known)
    ACTIONS(AlchemyView, BtnStart)
};

}  // namespace EquipAlchemy
