#pragma once

#include "data/model/items/item_data.h"
#include "data/model/items/line_states.h"

namespace JsonData {
struct EquipItemsData;
struct EquipPetItemsData;
}  // namespace JsonData

namespace Data {

// Equipment of the summoner or of a pet. Its lines become sets of stats when the item is made; a new
// enchant level or line arrives as a new item.
class EquipItemData : public ItemDataBase, public EquipColumns, public LineStates {
public:
    int64_t pIdx = 0;  // the pet that wears it; 0 for none. Copies are not worn.

    int GetGrade() const override { return grade; }
    bool IsEquip() const override { return isEquip > 0; }
    SummonerInfoUI::ITEM_SLOT GetEquipSlot() const;

    virtual int GetLimitLevel() const = 0;
    virtual bool IsTooHigh() const = 0;  // nobody of the player's has come so far
    virtual int GetUpgradeValue() const = 0;
    virtual void RefreshEquipItemStates() = 0;

protected:
    EquipItemData() = default;
    EquipItemData(const ItemBase& record, LIST_TYPE list);
    EquipItemData(const EquipBase& record, LIST_TYPE list);
    EquipItemData(const EquipItemData& other);
};

class EquipSummonerItemData
    : public RowItemData<EquipSummonerItemData, JsonData::EquipItemsData, EquipItemData> {
public:
    EquipSummonerItemData() = default;
    explicit EquipSummonerItemData(const ItemBase& record);
    explicit EquipSummonerItemData(const SummonerEquipItem& record);
    EquipSummonerItemData(const EquipSummonerItemData& other);

    int GetGrade() const override { return grade; }
    int GetLimitLevel() const override;
    bool IsTooHigh() const override;
    int GetUpgradeValue() const override { return enchant; }
    void RefreshEquipItemStates() override;
};

class EquipPetItemData : public RowItemData<EquipPetItemData, JsonData::EquipPetItemsData, EquipItemData> {
public:
    EquipPetItemData() = default;
    explicit EquipPetItemData(const ItemBase& record);
    explicit EquipPetItemData(const PetEquipItem& record);
    EquipPetItemData(const EquipPetItemData& other);

    int GetGrade() const override { return grade; }
    bool IsEquip() const override { return pIdx > 0; }
    int GetLimitLevel() const override;
    bool IsTooHigh() const override;
    int GetUpgradeValue() const override { return 0; }
    void RefreshEquipItemStates() override;
};

}  // namespace Data
