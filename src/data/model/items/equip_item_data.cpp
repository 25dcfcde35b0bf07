/*
 * Makes equipment items of the summoner and of pets from records, and ties each class to its rows.
 * A full equipment record passes its columns to EquipItemData, after which the constructor calls
 * RefreshEquipItemStates to turn the lines into stats with Fill. An item made from a plain
 * ItemBase skips that step. Copies work out their stats anew.
 */
#include "data/model/items/equip_item_data.h"

#include <algorithm>

#include "data/model/items/item_kinds.h"
#include "data/model/items/row_item.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"

namespace Data {

namespace json = JsonData;

// A specialisation has to be declared before anything instantiates it, so both stand above the
// constructors and the instantiations at the end.
template <>
struct RowSource<json::EquipItemsData> : RowOf<&StaticTables::_EquipItems, &json::EquipItems::equip_items> {
    static constexpr std::string_view name = "_EquipItems";
};
template <>
struct RowSource<json::EquipPetItemsData>
    : RowOf<&StaticTables::_EquipItems, &json::EquipItems::equippetitems> {
    static constexpr std::string_view name = "_EquipItems";
};

// The plain record is not passed to EquipColumns, which therefore keeps its defaults.
EquipItemData::EquipItemData(const ItemBase& record, LIST_TYPE list) : ItemDataBase(record, list) {
    reg_date = record.reg_date;
}
EquipItemData::EquipItemData(const EquipBase& record, LIST_TYPE list)
    : ItemDataBase(record, list), EquipColumns(record) {
    isLock = record.isLock;
    reg_date = record.reg_date;
}
// pIdx and LineStates are left out and start from their defaults. That is why a copy is worn by no
// pet, and why the derived copy constructors have to refresh the states.
EquipItemData::EquipItemData(const EquipItemData& other) : ItemDataBase(other), EquipColumns(other) {
    isLock = other.isLock;
    reg_date = other.reg_date;
}

SummonerInfoUI::ITEM_SLOT EquipItemData::GetEquipSlot() const {
    return KindOf(GetItemType()).slot;
}

EquipSummonerItemData::EquipSummonerItemData(const ItemBase& record)
    : RowItemData(record, LIST_TYPE::SUMMONER_ITEM) {}
EquipSummonerItemData::EquipSummonerItemData(const SummonerEquipItem& record)
    : RowItemData(static_cast<const EquipBase&>(record), LIST_TYPE::SUMMONER_ITEM) {
    // Runs after the base has taken over the columns, which Fill reads through the item. The class
    // is named because a virtual call would not reach a further derived class during construction
    // anyway.
    EquipSummonerItemData::RefreshEquipItemStates();
}
EquipSummonerItemData::EquipSummonerItemData(const EquipSummonerItemData& other) : RowItemData(other) {
    EquipSummonerItemData::RefreshEquipItemStates();
}
int EquipSummonerItemData::GetLimitLevel() const {
    return tableData->m_nlimitLV;
}
bool EquipSummonerItemData::IsTooHigh() const {
    // A level equal to the limit is enough. The summoner's data must be loaded before this is
    // asked.
    return GetLimitLevel() > UserData::Instance().summonerData->level;
}
void EquipSummonerItemData::RefreshEquipItemStates() {
    Fill(*this, DataManager::Instance(), &SummonerLine);
}

EquipPetItemData::EquipPetItemData(const ItemBase& record) : RowItemData(record, LIST_TYPE::PET_ITEM) {}
EquipPetItemData::EquipPetItemData(const PetEquipItem& record)
    : RowItemData(static_cast<const EquipBase&>(record), LIST_TYPE::PET_ITEM) {
    pIdx = record.pidx;
    EquipPetItemData::RefreshEquipItemStates();
}
EquipPetItemData::EquipPetItemData(const EquipPetItemData& other) : RowItemData(other) {
    EquipPetItemData::RefreshEquipItemStates();
}
int EquipPetItemData::GetLimitLevel() const {
    return tableData->m_nlimitLV;
}
bool EquipPetItemData::IsTooHigh() const {
    // One pet at the limit or above is enough. Without pets none_of is true, so everything counts
    // as too high.
    return std::ranges::none_of(UserData::Instance()._PetList, [this](const auto& entry) {
        return entry.second->level() >= GetLimitLevel();
    });
}
void EquipPetItemData::RefreshEquipItemStates() {
    Fill(*this, DataManager::Instance(), &PetLine);
}

// Creates the members of the template here, where the row types and their RowSource are known.
// Another class built on RowItemData needs an instantiation of its own.
template class RowItemData<EquipSummonerItemData, json::EquipItemsData, EquipItemData>;
template class RowItemData<EquipPetItemData, json::EquipPetItemsData, EquipItemData>;

}  // namespace Data
