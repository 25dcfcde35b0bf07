#pragma once

#include <array>

#include "screens/craft/alchemy/alchemy_view.h"
#include "signals/craft.h"

class EquipExchangePopup;
class Table;

namespace EquipAlchemy {

// One piece gets new lines; three others, none of a lower make, are used up for that.
class AlchemyDuctilityView : public AlchemyView, public AlchemyDuctilityViewSignals {
public:
    AlchemyDuctilityView();

    void Frame() override;

private:
    void AddItemList(const ItemRef& item) override;
    void RemoveMainItem();
    void RemoveItemList(int place);
    std::vector<AlchemySlot*> Slots() const override;
    void Refresh() override { RefreshDuctilityInfo(); }
    void RefreshDuctilityInfo();
    CHECK_CONDITION CheckBtnState() const override;
    void Send() override;

    Ref<AlchemySlot> _TargetItem;
    std::array<Ref<AlchemySlot>, 3> _DuctilityItemList;
    Ref<Label> _DuctilityTier, _DuctilityGrade;  // asked of the three
    Ref<Table> _Condition;                       // both below their heading
    std::array<Ref<MaterialClass>, 2> _MaterialClass;
    Ref<EquipExchangePopup> _SuccessPopup;
    bool canBeSoftened_ = false;  // the target

    FIELDS_OF(AlchemyDuctilityView, AlchemyView, _TargetItem, _DuctilityItemList, _DuctilityTier,
              _DuctilityGrade, _Condition, _MaterialClass, _SuccessPopup)
    ACTIONS_OF(AlchemyDuctilityView, AlchemyView, RemoveMainItem, RemoveItemList)
};

}  // namespace EquipAlchemy
