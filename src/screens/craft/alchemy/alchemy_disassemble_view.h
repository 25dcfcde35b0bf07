#pragma once

#include <array>

#include "screens/craft/alchemy/alchemy_view.h"
#include "signals/craft.h"

namespace EquipAlchemy {

// Any number of pieces turn into materials.
class AlchemyDisassembleView : public AlchemyView, public AlchemyDisassembleViewSignals {
public:
    AlchemyDisassembleView();

    void Created() override;
    void Frame() override;

private:
    // The list itself knows what is picked.
    void AddItemList(const ItemRef&) override {}
    void Refresh() override { RefreshDisassembleInfo(); }
    void RefreshDisassembleInfo();
    CHECK_CONDITION CheckBtnState() const override;
    void Send() override;

    std::array<Ref<Object>, 2> _Chosen;  // the bench while nothing is, the list of what is
    Ref<ItemListView> _DisassembleItemListView;
    Ref<DisassembleListMgr> _DisassembleItemListMgr;
    std::array<Ref<MaterialClass>, 4> _MaterialClass;

    FIELDS_OF(AlchemyDisassembleView, AlchemyView, _Chosen, _DisassembleItemListView, _DisassembleItemListMgr,
              _MaterialClass)
};

}  // namespace EquipAlchemy
