#pragma once

// How item models find and read their rows; for the sources of the models only.

#include <string_view>

#include "data/model/items/item_data.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"

namespace Data {

// The table of a row type: `Find` answers the row of an id, `name` is what the log calls it.
template <class Row>
struct RowSource;

template <auto Table, auto Member>
struct RowOf {
    static auto Find(int id) { return FindRow(DataManager::Instance().*Table, Member, id); }
    static constexpr bool isSold = true;
};

// The row, or none with a log line that names `shown`.
template <class Row>
RowRef<Row> FindOrLog(int id, int shown) {
    RowRef<Row> row = RowSource<Row>::Find(id);
    if (!row) Log::Error(RowSource<Row>::name, " 아이템 데이터를 찾을수 없습니다 - ", shown);
    return row;
}

template <class Self, class Row, class Base>
RowItemData<Self, Row, Base>::RowItemData() : tableData(EmptyRow<Row>()) {}

template <class Self, class Row, class Base>
template <class Record>
RowItemData<Self, Row, Base>::RowItemData(const Record& record, LIST_TYPE list)
    : Base(record, list), tableData(OrEmpty(FindOrLog<Row>(record.sidx, record.sidx))) {}

template <class Self, class Row, class Base>
bool RowItemData<Self, Row, Base>::HasRow() const {
    return tableData != EmptyRow<Row>();
}

template <class Self, class Row, class Base>
std::shared_ptr<ItemDataBase> RowItemData<Self, Row, Base>::Clone() const {
    return std::make_shared<Self>(static_cast<const Self&>(*this));
}
template <class Self, class Row, class Base>
std::string RowItemData<Self, Row, Base>::GetName() const {
    return tableData->GetName();
}
template <class Self, class Row, class Base>
ITEM_TYPE RowItemData<Self, Row, Base>::GetItemType() const {
    return tableData->GetItemType();
}
template <class Self, class Row, class Base>
std::string RowItemData<Self, Row, Base>::GetIcon() const {
    return tableData->m_strIcon;  // the row itself may choose another one by language
}
template <class Self, class Row, class Base>
std::string RowItemData<Self, Row, Base>::GetDescription() const {
    return tableData->GetExplain();
}
template <class Self, class Row, class Base>
int RowItemData<Self, Row, Base>::GetDonatePoint() const {
    return tableData->m_ncontributepoint;
}
template <class Self, class Row, class Base>
int RowItemData<Self, Row, Base>::GetSellMoney() const {
    return RowSource<Row>::isSold ? tableData->nSellMoney : 0;
}
template <class Self, class Row, class Base>
SELL_TYPE RowItemData<Self, Row, Base>::GetSellType() const {
    return RowSource<Row>::isSold ? static_cast<SELL_TYPE>(tableData->nSellType) : SELL_TYPE::NO;
}
template <class Self, class Row, class Base>
int RowItemData<Self, Row, Base>::GetTier() const {
    return tableData->GetTier();
}
template <class Self, class Row, class Base>
int RowItemData<Self, Row, Base>::GetGrade() const {
    return tableData->GetGrade();
}

}  // namespace Data
