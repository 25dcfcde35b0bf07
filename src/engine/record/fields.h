#pragma once

// One description per record. A class lists its fields once, as the last thing in its body:
//
//     struct PetRow : TableRow {
//         int m_nidx = 0;
//         std::string m_strname;
//         FIELDS_OF(PetRow, TableRow, m_nidx, m_strname)      // FIELDS(PetRow, ...) without a base
//     };
//
// Components do the same for what layouts may set or bind, and list the operations that layouts may
// name: ACTIONS(Shop, OnBuy, OnClose). From these lists come JSON in and out, layout binding and the
// checks of the content packer.
struct Record;

#define FIELDS(T, ...)
#define FIELDS_OF(T, Base, ...)
#define ACTIONS(T, ...)

// The description of a class, or null when it has none.
template <class T>
const Record* RecordOf() {
    return nullptr;
}
