#include "data/model/items/equip_item_data.h"

#include "data/model/items/item_kinds.h"
#include "data/model/items/row_item.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "engine/number.h"

namespace Data {

namespace json = JsonData;

template <>
struct RowSource<json::EquipItemsData> : RowOf<&StaticTables::_EquipItems, &json::EquipItems::equip_items> {
    static constexpr std::string_view name = "_EquipItems";
};
template <>
struct RowSource<json::EquipPetItemsData>
    : RowOf<&StaticTables::_EquipItems, &json::EquipItems::equippetitems> {
    static constexpr std::string_view name = "_EquipItems";
};

namespace {

// The lines of a piece and the set that each goes into. Both main lines share one.
struct LineColumns {
    int EquipColumns::* code;
    int EquipColumns::* value;
    common_states EquipItemData::* set;
};
constexpr LineColumns LINES[] = {
    {&EquipColumns::main1_state, &EquipColumns::main1_value, &EquipItemData::main},
    {&EquipColumns::main2_state, &EquipColumns::main2_value, &EquipItemData::main},
    {&EquipColumns::option_state, &EquipColumns::option_value, &EquipItemData::option},
    {&EquipColumns::sub1_state, &EquipColumns::sub1_value, &EquipItemData::sub1},
    {&EquipColumns::sub2_state, &EquipColumns::sub2_value, &EquipItemData::sub2},
    {&EquipColumns::sub3_state, &EquipColumns::sub3_value, &EquipItemData::sub3},
    {&EquipColumns::sub4_state, &EquipColumns::sub4_value, &EquipItemData::sub4},
};

struct EnchantedSet {
    common_states EquipItemData::* made;
    common_states EquipItemData::* enchanted;
};
constexpr EnchantedSet SETS[] = {
    {&EquipItemData::main, &EquipItemData::realMain}, {&EquipItemData::option, &EquipItemData::realOption},
    {&EquipItemData::sub1, &EquipItemData::realSub1}, {&EquipItemData::sub2, &EquipItemData::realSub2},
    {&EquipItemData::sub3, &EquipItemData::realSub3}, {&EquipItemData::sub4, &EquipItemData::realSub4},
};

// What a line code stands for in one of the two lists.
template <auto Member, class Line>
Line FindLine(int code) {
    const auto row = FindRow(DataManager::Instance()._EquipmakeRateTable, Member, code);
    return row ? Line{row->m_strStates, row->m_bFlag} : Line{};
}

}  // namespace

EquipItemData::EquipItemData(const ItemBase& record, LIST_TYPE list) : ItemDataBase(record, list) {
    reg_date = record.reg_date;
}
EquipItemData::EquipItemData(const EquipBase& record, LIST_TYPE list)
    : ItemDataBase(record, list), EquipColumns(record) {
    isLock = record.isLock;
    reg_date = record.reg_date;
}
EquipItemData::EquipItemData(const EquipItemData& other) : ItemDataBase(other), EquipColumns(other) {
    isLock = other.isLock;
    reg_date = other.reg_date;
}

SummonerInfoUI::ITEM_SLOT EquipItemData::GetEquipSlot() const {
    return KindOf(GetItemType()).slot;
}

void EquipItemData::FillStates(Line (*find)(int code)) {
    for (const LineColumns& columns : LINES) {
        const Line line = find(this->*columns.code);
        if (line.stat.empty()) continue;
        if (auto stat = EnumValue<Abilitys>(line.stat))
            (this->*columns.set).SetData(*stat, static_cast<float>(this->*columns.value), line.flag);
        else
            Log::Error("No stat: ", line.stat);
    }
    const auto row = FindRow(DataManager::Instance()._BlackSmithTable,
                             &json::BlackSmithTable::blacksmithreinforce, enchant);
    if (!row) return;
    for (const EnchantedSet& set : SETS) {
        const float factor = set.made == &EquipItemData::main ? row->m_fstatesinc : row->m_fallstatesinc;
        (this->*set.made).ForEach([&](Abilitys stat, float value, uint8_t flag) {
            (this->*set.enchanted).SetData(stat, static_cast<float>(ToInt(value * factor)), flag);
        });
    }
}

EquipSummonerItemData::EquipSummonerItemData(const ItemBase& record)
    : RowItemData(record, LIST_TYPE::SUMMONER_ITEM) {}
EquipSummonerItemData::EquipSummonerItemData(const SummonerEquipItem& record)
    : RowItemData(static_cast<const EquipBase&>(record), LIST_TYPE::SUMMONER_ITEM) {
    EquipSummonerItemData::RefreshEquipItemStates();
}
EquipSummonerItemData::EquipSummonerItemData(const EquipSummonerItemData& other) : RowItemData(other) {
    EquipSummonerItemData::RefreshEquipItemStates();
}
int EquipSummonerItemData::GetLimitLevel() const {
    return tableData->m_nlimitLV;
}
bool EquipSummonerItemData::IsTooHigh() const {
    return GetLimitLevel() > UserData::Instance().summonerData->level;
}
void EquipSummonerItemData::RefreshEquipItemStates() {
    FillStates(&FindLine<&json::EquipMakeRateTable::equipmakerate, Line>);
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
void EquipPetItemData::RefreshEquipItemStates() {
    FillStates(&FindLine<&json::EquipMakeRateTable::petequipmakerate, Line>);
}

template class RowItemData<EquipSummonerItemData, json::EquipItemsData, EquipItemData>;
template class RowItemData<EquipPetItemData, json::EquipPetItemsData, EquipItemData>;

}  // namespace Data
