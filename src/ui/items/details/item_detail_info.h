#pragma once

#include <array>
#include <span>

#include "signals/roster.h"
#include "ui/items/details/detail_card.h"
#include "ui/items/details/stat_lines.h"

class FactLine;
class PetData;

// The details of an item: food, boxes and materials as well as equipment with its stats and its lock. It
// never uses anything itself: the button hands the item to whoever shows it.
class ItemDetailInfo : public DetailCard, public ItemDetailInfoSignals {
public:
    struct ItemOption {
        uint8_t flag = 0;
        Data::Abilitys key = Data::Abilitys::MAX;  // that: no stat stands here
        Ref<FactLine> line;
    };

    virtual void ShowItemDetailInfo(ItemCallback ok, ItemRef item, std::shared_ptr<PetData> pet = {});
    // The lines of the stats, for those who put something beside them.
    std::span<const ItemOption> GetItemOption() const { return options_; }
    void RefreshLockUI();
    void LockItem() { Lock(true); }
    void UnLockItem() { Lock(false); }
    void BtnOK() override;

    void Created() override;
    void Frame() override;

protected:
    void Answer(const DetailRequest& request) override { ShowItemDetailInfo(request.ok, request.item); }

private:
    std::string_view Hindrance() const override { return "영혼 조각이 부족합니다."; }
    void ShowKind();
    void ShowFood();
    void ShowButton();
    void ShowStats();
    void SetItemValue(const StatLine& stat, ItemOption& option);
    void Lock(bool isLock);

    std::shared_ptr<PetData> _PetData;
    Ref<Label> _Grade;  // and the kind of equipment
    Ref<Label> _Limitlevel;
    Ref<FactLine> _Count;
    Ref<Label> _SellType;
    Ref<Label> _SecondSet;                  // worn there, where no slot shows it
    std::array<Ref<FactLine>, 3> _Ability;  // what food gives
    std::vector<Ref<FactLine>> _ItemOption;
    Ref<Widget> _OptionGroup;
    std::array<Ref<Object>, 2> lockOnOff;  // open, locked
    float room = 0;                        // kept free beside the stats, for a comparison
    std::array<ItemOption, ITEM_OPTION_COUNT_MAX> options_;

    FIELDS_OF(ItemDetailInfo, DetailCard, OPTIONAL(_Grade), OPTIONAL(_Limitlevel), OPTIONAL(_Count),
              OPTIONAL(_SellType), OPTIONAL(_SecondSet), OPTIONAL(_Ability), _ItemOption,
              OPTIONAL(_OptionGroup), OPTIONAL(lockOnOff), room)
    ACTIONS_OF(ItemDetailInfo, DetailCard, LockItem, UnLockItem)
};
