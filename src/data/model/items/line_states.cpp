/*
 * Turns the coded stat lines of a piece of equipment into sets of stats, first as made and then as
 * enchanted. Fill resolves each code with the lookup it is given, SummonerLine or PetLine, and the
 * two differ only in the list they search. The second pass reads the sets that the first has
 * filled, so their order matters.
 */
#include "data/model/items/line_states.h"

#include "core/kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "engine/log.h"
#include "engine/number.h"
#include "net/packets/items.h"

namespace Data {

namespace {

// The lines of a piece and the set that each goes into.
struct LineColumns {
    int EquipColumns::* code;
    int EquipColumns::* value;
    common_states LineStates::* set;
};
constexpr LineColumns LINES[] = {
    {&EquipColumns::main1_state, &EquipColumns::main1_value, &LineStates::main},
    {&EquipColumns::main2_state, &EquipColumns::main2_value, &LineStates::main},
    {&EquipColumns::option_state, &EquipColumns::option_value, &LineStates::option},
    {&EquipColumns::sub1_state, &EquipColumns::sub1_value, &LineStates::sub1},
    {&EquipColumns::sub2_state, &EquipColumns::sub2_value, &LineStates::sub2},
    {&EquipColumns::sub3_state, &EquipColumns::sub3_value, &LineStates::sub3},
    {&EquipColumns::sub4_state, &EquipColumns::sub4_value, &LineStates::sub4},
};

struct EnchantedSet {
    common_states LineStates::* made;
    common_states LineStates::* enchanted;
};
constexpr EnchantedSet SETS[] = {
    {&LineStates::main, &LineStates::realMain}, {&LineStates::option, &LineStates::realOption},
    {&LineStates::sub1, &LineStates::realSub1}, {&LineStates::sub2, &LineStates::realSub2},
    {&LineStates::sub3, &LineStates::realSub3}, {&LineStates::sub4, &LineStates::realSub4},
};

// An unknown code gives an empty stat, which Fill takes as no line. LineCode holds only a view of
// the text and does not keep it alive.
template <auto Member>
LineCode FindLine(const StaticTables& tables, int code) {
    const auto row = FindRow(tables._EquipmakeRateTable, Member, code);
    return row ? LineCode{row->m_strStates, row->m_bFlag} : LineCode{};
}

}  // namespace

LineCode SummonerLine(const StaticTables& tables, int code) {
    return FindLine<&JsonData::EquipMakeRateTable::equipmakerate>(tables, code);
}
LineCode PetLine(const StaticTables& tables, int code) {
    return FindLine<&JsonData::EquipMakeRateTable::petequipmakerate>(tables, code);
}

// Clears none of the sets, so it expects a fresh LineStates; values from an earlier call could
// otherwise remain.
void LineStates::Fill(const EquipColumns& piece, const StaticTables& tables,
                      LineCode (*find)(const StaticTables& tables, int code)) {
    for (const LineColumns& columns : LINES) {
        const LineCode line = find(tables, piece.*columns.code);
        if (line.stat.empty()) continue;
        // A stat name that Abilitys does not know costs only its own line; the loop goes on with
        // the others.
        if (auto stat = EnumValue<Abilitys>(line.stat))
            (this->*columns.set).SetData(*stat, static_cast<float>(piece.*columns.value), line.flag);
        else
            Log::Error("No stat: ", line.stat);
    }
    const auto row =
        FindRow(tables._BlackSmithTable, &JsonData::BlackSmithTable::blacksmithreinforce, piece.enchant);
    // Without a row for this enchant level the real sets are left untouched, and in a fresh object
    // that means empty, not equal to the made ones.
    if (!row) return;
    for (const EnchantedSet& set : SETS) {
        // Main lines have a factor of their own, the other five sets share one. It multiplies the
        // whole value and is not an added share: 100 with 1.5 gives 150, and 0.5 would give 50.
        // ToInt then makes the result a whole number.
        const float factor = set.made == &LineStates::main ? row->m_fstatesinc : row->m_fallstatesinc;
        (this->*set.made).ForEach([&](Abilitys stat, float value, uint8_t flag) {
            (this->*set.enchanted).SetData(stat, static_cast<float>(ToInt(value * factor)), flag);
        });
    }
}

}  // namespace Data
