#pragma once

#include "core/kinds.h"
#include "data/tables/find_row.h"

class TableDataBase;
struct StaticTables;

// The row of an item by its kind and table id; none, with a log line, for kinds without a table of their own.
RowRef<TableDataBase> FindItemRow(const StaticTables& tables, Data::ITEM_TYPE type, int itemIdx);
