#pragma once

#include <array>

#include "signals/roster.h"
#include "ui/items/details/detail_card.h"
#include "ui/items/details/stat_lines.h"

class CompareItem;
class FactLine;
class PetData;
class UILabelLocalize;

// The details of an item: food, boxes and materials as well as equipment with its stats and its lock. What
// the player could wear is compared with what is worn there now. It never uses anything itself: the button
// hands the item to whoever shows it.
class ItemDetailInfo : public DetailCard, public ItemDetailInfoSignals {
public:
    using GearRef = std::shared_ptr<Data::EquipItemData>;

    // The pet is the one that a piece of equipment is for; without it that is the summoner.
    virtual void ShowItemDetailInfo(ItemCallback ok, ItemRef item, std::shared_ptr<PetData> pet = {});
    // Compares it with another piece, which stands beside it.
    void ShowBeside(ItemRef item, const GearRef& other);
    void RefreshLockUI();
    void LockItem() { Lock(true); }
    void UnLockItem() { Lock(false); }
    void BtnOK() override;

    void Frame() override;

protected:
    void Answer(const DetailRequest& request) override;

private:
    std::string_view Hindrance() const override { return "영혼 조각이 부족합니다."; }
    void ShowItem(ItemCallback ok, ItemRef item, const PetData* pet = nullptr);
    void ShowKind(const PetData* pet);
    void ShowFood();
    void ShowButton();
    void ShowStats();
    // Whether all of it can be read there.
    bool PlaceStat(const StatLine& stat, FactLine& line) const;
    void Lock(bool isLock);

    bool isCompared_ = false;
    GearRef other_;     // null: nothing is worn there
    Ref<Label> _Grade;  // and the kind of equipment
    Ref<Label> _Limitlevel;
    Ref<FactLine> _Count;
    Ref<Label> _SellType;
    std::array<Ref<FactLine>, 3> _Ability;       // what food gives
    std::vector<Ref<FactLine>> _ItemOption;      // the stats, and what would be lost
    std::vector<Ref<CompareItem>> compareValue;  // beside them
    Ref<Object> _Worn;                           // says what it is compared with
    Ref<UILabelLocalize> _WornText;
    Ref<ItemPortrait> _WornPiece;
    Ref<Widget> _OptionGroup;
    std::array<Ref<Object>, 2> lockOnOff;  // open, locked

    FIELDS_OF(ItemDetailInfo, DetailCard, OPTIONAL(_Grade), OPTIONAL(_Limitlevel), OPTIONAL(_Count),
              OPTIONAL(_SellType), OPTIONAL(_Ability), _ItemOption, OPTIONAL(compareValue), OPTIONAL(_Worn),
              OPTIONAL(_WornText), OPTIONAL(_WornPiece), OPTIONAL(_OptionGroup), OPTIONAL(lockOnOff))
    ACTIONS_OF(ItemDetailInfo, DetailCard, LockItem, UnLockItem)
};
