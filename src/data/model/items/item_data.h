#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/kinds.h"
#include "data/tables/find_row.h"
#include "net/packets/items.h"

namespace JsonData {
struct CookItemData;
struct UnidentifiedSkillBookData;
struct GachaItemData;
struct GachaMoneyData;
struct SelectBoxData;
struct UnidentifiedSkillCoreData;
struct GhostpieceItemData;
struct HatchingStoneItemData;
struct MaterialItemData;
}  // namespace JsonData

namespace Data {

enum class SELL_TYPE { NO, YES };

// An item that the player owns or is shown: the server's record joined to its table row. A copy is
// neither locked nor dated unless it is equipment.
class ItemDataBase : public ItemBase {
public:
    virtual ~ItemDataBase() = default;

    int isLock = 0;

    // The key under which the whole client knows an owned item; 0 for an empty place.
    int64_t UIdx() const { return ItemKey(idx, listType); }
    bool isStackable() const;

    virtual std::shared_ptr<ItemDataBase> Clone() const = 0;
    virtual std::string GetName() const = 0;
    virtual ITEM_TYPE GetItemType() const = 0;
    virtual std::string GetIcon() const = 0;
    virtual std::string GetDescription() const = 0;
    virtual int GetDonatePoint() const = 0;
    virtual Elemental GetElement() const { return Elemental::None; }
    virtual int GetSellMoney() const { return 0; }
    virtual SELL_TYPE GetSellType() const { return SELL_TYPE::NO; }
    virtual int GetTier() const { return 0; }
    virtual int GetGrade() const { return 0; }
    virtual bool IsEquip() const { return false; }

    // An item to show for a record; none for kinds that need more than that.
    static std::shared_ptr<ItemDataBase> CreateItemData(const ItemBase& record);

protected:
    ItemDataBase() = default;
    ItemDataBase(const ItemBase& record, LIST_TYPE list);
    ItemDataBase(const ItemDataBase& other);
    ItemDataBase& operator=(const ItemDataBase&) = delete;

    LIST_TYPE listType = LIST_TYPE::NONE;
};

// Most answers follow from the row. Without one the item has an empty row and stays usable.
template <class Self, class Row, class Base = ItemDataBase>
class RowItemData : public Base {
public:
    RowRef<Row> tableData;

    std::shared_ptr<ItemDataBase> Clone() const override;
    std::string GetName() const override;
    ITEM_TYPE GetItemType() const override;
    std::string GetIcon() const override;
    std::string GetDescription() const override;
    int GetDonatePoint() const override;
    int GetSellMoney() const override;
    SELL_TYPE GetSellType() const override;
    int GetTier() const override;
    int GetGrade() const override;

protected:
    RowItemData();
    template <class Record>
    RowItemData(const Record& record, LIST_TYPE list);
    RowItemData(const RowItemData&) = default;

    bool HasRow() const;
};

// Whatever is counted in stacks.
template <class Row>
class StackItemData : public RowItemData<StackItemData<Row>, Row> {
public:
    StackItemData();
    explicit StackItemData(const ItemBase& record);
};
using CookItemData = StackItemData<JsonData::CookItemData>;
using UnidentifiedSkillBookItemData = StackItemData<JsonData::UnidentifiedSkillBookData>;
using GachaItemData = StackItemData<JsonData::GachaItemData>;
using GachaMoneyData = StackItemData<JsonData::GachaMoneyData>;
using SelectBoxItemData = StackItemData<JsonData::SelectBoxData>;
using UnidentifiedSkillCoreItemData = StackItemData<JsonData::UnidentifiedSkillCoreData>;
using GhostPieceItemData = StackItemData<JsonData::GhostpieceItemData>;
using HatchingStoneItemData = StackItemData<JsonData::HatchingStoneItemData>;
using MaterialItemData = StackItemData<JsonData::MaterialItemData>;

// An amount of a currency; its table id is the currency itself.
class MoneyItemData : public ItemDataBase {
public:
    MoneyItemData() = default;
    explicit MoneyItemData(const ItemBase& record);

    ITEM_TYPE moneyType = ITEM_TYPE::DIAMOND;

    std::shared_ptr<ItemDataBase> Clone() const override { return std::make_shared<MoneyItemData>(*this); }
    std::string GetName() const override;
    ITEM_TYPE GetItemType() const override { return moneyType; }
    std::string GetIcon() const override;
    std::string GetDescription() const override { return {}; }
    int GetDonatePoint() const override { return 0; }
};

// Stands in every free place of equipment and skills, so that no place is ever null. Never changed.
template <class Item>
const std::shared_ptr<Item>& EmptyItem() {
    static const std::shared_ptr<Item> item = std::make_shared<Item>();
    return item;
}

}  // namespace Data
