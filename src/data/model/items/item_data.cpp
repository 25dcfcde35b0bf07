/*
 * Builds the models of stacked items and currencies from server records. CreateItemData derives a
 * type from the record, looks it up with KindOf and lets that kind's make function construct the
 * model. A stacked model then finds its row by sidx through RowSource, which ties a row type to
 * one member of one static table. Money has no row and takes its currency straight from sidx.
 */
#include "data/model/items/item_data.h"

#include "data/model/items/item_kinds.h"
#include "data/model/items/row_item.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"

namespace Data {

namespace json = JsonData;

template <>
struct RowSource<json::CookItemData>
    : RowOf<&StaticTables::_CookItemTable, &json::CookItemTable::cookitemtable> {
    static constexpr std::string_view name = "_CookItemTable";
};
template <>
struct RowSource<json::UnidentifiedSkillBookData>
    : RowOf<&StaticTables::_SkillBookTable, &json::SkillBookTable::unidentified_skill_book> {
    static constexpr std::string_view name = "_SkillBookTable";
};
template <>
struct RowSource<json::UnidentifiedSkillCoreData>
    : RowOf<&StaticTables::_SkillBookTable, &json::SkillBookTable::UnidentifiedSkillCore> {
    static constexpr std::string_view name = "_SkillBookTable";
};
template <>
struct RowSource<json::GachaItemData>
    : RowOf<&StaticTables::_GachaItemTable, &json::GachaItemTable::gachaitem> {
    static constexpr std::string_view name = "_GachaItemTable";
};
template <>
struct RowSource<json::GachaMoneyData>
    : RowOf<&StaticTables::_GachaMoneyTable, &json::GachaMoneyTable::GachaMoney> {
    static constexpr std::string_view name = "_GachaItemTable";
};
template <>
struct RowSource<json::SelectBoxData>
    : RowOf<&StaticTables::_SelectBoxTable, &json::SelectBoxTable::SelectBox> {
    static constexpr std::string_view name = "_SelectBoxTable";
};
template <>
struct RowSource<json::GhostpieceItemData>
    : RowOf<&StaticTables::_MaterialTable, &json::MaterialTable::ghostpieceitem> {
    static constexpr std::string_view name = "_MaterialTable";
    // Hides the true inherited from RowOf, so GetSellMoney answers 0 and GetSellType NO. Both pick
    // with a plain conditional expression, so the row type still needs nSellMoney and nSellType to
    // compile.
    static constexpr bool isSold = false;
};
template <>
struct RowSource<json::MaterialItemData>
    : RowOf<&StaticTables::_MaterialTable, &json::MaterialTable::materialitem> {
    static constexpr std::string_view name = "_MaterialTable";
    static constexpr bool isSold = false;
};
template <>
struct RowSource<json::HatchingStoneItemData>
    : RowOf<&StaticTables::_HatchTable, &json::HatchTable::hatchingstoneitem> {
    static constexpr std::string_view name = "_HatchTable";
    static constexpr bool isSold = false;
};

ItemDataBase::ItemDataBase(const ItemBase& record, LIST_TYPE list) : listType(list) {
    idx = record.idx;
    cidx = record.cidx;
    sidx = record.sidx;
    status = record.status;
    // A record with cnt 5 stays 5 in STACK_ITEM; in another list it becomes 1, as such an item is
    // a single piece.
    cnt = list == LIST_TYPE::STACK_ITEM ? record.cnt : 1;
}

// The ItemBase part is copied whole, so the date has to be emptied afterwards; isLock is left out
// of the list and starts again at 0.
ItemDataBase::ItemDataBase(const ItemDataBase& other) : ItemBase(other), listType(other.listType) {
    reg_date.clear();
}

bool ItemDataBase::isStackable() const {
    return KindOf(GetItemType()).isStackable;
}

std::shared_ptr<ItemDataBase> ItemDataBase::CreateItemData(const ItemBase& record) {
    const int type = record.GetItemTypeToSidx();
    const ItemKind& kind = KindOf(type);
    // isShown decides, not make: MONEY_POUCH has a make function and still ends in null here, so
    // callers must be ready for null.
    if (kind.isShown) return kind.make(record);
    // Skill books give null without a log line: their model is built from a SkillItem, which a
    // plain record is not.
    if (type != static_cast<int>(ITEM_TYPE::SKILL_BOOK)) Log::Info("ITEM_TYPE :", KindName(type));
    return nullptr;
}

template <class Row>
StackItemData<Row>::StackItemData() = default;
template <class Row>
StackItemData<Row>::StackItemData(const ItemBase& record)
    : RowItemData<StackItemData<Row>, Row>(record, LIST_TYPE::STACK_ITEM) {}

// The header only declares the constructors, so each stacked row type must be instantiated here or
// other sources fail to link.
template class StackItemData<json::CookItemData>;
template class StackItemData<json::UnidentifiedSkillBookData>;
template class StackItemData<json::GachaItemData>;
template class StackItemData<json::GachaMoneyData>;
template class StackItemData<json::SelectBoxData>;
template class StackItemData<json::UnidentifiedSkillCoreData>;
template class StackItemData<json::GhostpieceItemData>;
template class StackItemData<json::HatchingStoneItemData>;
template class StackItemData<json::MaterialItemData>;

// The base constructor has already set sidx when moneyType is worked out. A negative sidx, or one
// from MONEY_TYPE_MAX up, becomes MONEY_TYPE_MAX, so the cast never yields a value outside that
// range.
MoneyItemData::MoneyItemData(const ItemBase& record)
    : ItemDataBase(record, LIST_TYPE::STACK_ITEM),
      moneyType(sidx >= 0 && sidx < static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX) ? static_cast<ITEM_TYPE>(sidx)
                                                                                : ITEM_TYPE::MONEY_TYPE_MAX) {
}

std::string MoneyItemData::GetName() const {
    return DataStringConverter::GetPayString(static_cast<int>(moneyType));
}
std::string MoneyItemData::GetIcon() const {
    return DataStringConverter::GetPayIconName(static_cast<int>(moneyType), 0);
}

}  // namespace Data
