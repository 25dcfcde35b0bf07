#pragma once

#include <memory>

#include "engine/record/ordered_map.h"

// A row that goes on to live when its table is loaded anew.
template <class Row>
using RowRef = std::shared_ptr<const Row>;

// The one way to look a row up: none when the table is not loaded or has no such key.
//
//     FindRow(tables._PetTable, &JsonData::PetTable::pettable, id)
template <class Table, class Key, class Row>
RowRef<Row> FindRow(const std::shared_ptr<const Table>& table, OrderedMap<Key, Row> Table::* member,
                    typename OrderedMap<Key, Row>::Key key) {
    const Row* row = table ? (table.get()->*member).Get(key) : nullptr;
    return row ? RowRef<Row>(table, row) : nullptr;
}

// The row of those that have none: every number 0, every text empty.
template <class Row>
const RowRef<Row>& EmptyRow() {
    static const RowRef<Row> row = std::make_shared<Row>();
    return row;
}
template <class Row>
RowRef<Row> OrEmpty(RowRef<Row> row) {
    if (!row) row = EmptyRow<Row>();
    return row;
}
