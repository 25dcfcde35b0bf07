// What a column may hold, whatever row it stands in.

#include <algorithm>

#include "core/kinds.h"
#include "engine/text/format.h"
#include "tools/check/faults.h"

namespace {

// Rules add and multiply what tables say; near the ends of an int that would run over.
constexpr int LARGEST = 1'000'000'000;

// What numbers columns have, where that is not anything from 0 on.
struct Scale {
    std::string_view columns;
    int least = 0, most = LARGEST;
};
constexpr Scale SCALES[] = {
    {"m_nbuylimit nRepeatCnt nIconLocaX nIconLocaY", -1},  // no limit, no place
    {"m_ndialogpos nBuffMin referAValue referBValue", -LARGEST},
    {"m_bpetgrade m_btitemgrade m_btgrade nPetGrade nItemGrade", 1, static_cast<int>(Data::Grade::MYTHOLOGY)},
    {"m_brace", 1, static_cast<int>(Data::PetRace::DEMON)},
    {"m_bpetelemental1 m_bpetelemental2", 0, static_cast<int>(Data::Elemental::Abyss)},
};

// Columns that may stay empty. Elsewhere a thing would have no name, a recipe no material.
constexpr std::string_view MAY_BE_EMPTY =
    "clientSecret effectName m_nsellrefresh strDialogImage strValue child nGroupNext nNextQuestIdx "
    "m_nmaterialsicon2 m_nmaterialsicon3 m_strlong2 m_strlong3 m_nmaterialcheck6 m_nmaterialcheck9 "
    "m_btyoungmonsterchance m_nyoungmonsterid nYoungMonsterChance nYoungMonsterIdx m_ncapturebattleidx "
    "m_nbossstageidx m_ngetpetidx nPrevStageIdx nNextStageIdx m_ndialogpos m_nposlefttop m_nposrightbottom";

Scale ScaleOf(std::string_view column) {
    for (const Scale& scale : SCALES)
        if (std::ranges::count(Words(scale.columns), column) > 0) return scale;
    return {column};
}

// Empty when nothing is wrong.
std::string FaultOfNumber(double number, const Scale& scale) {
    if (number < scale.least) return Format(" is below {0:n0}", scale.least);
    if (number > scale.most) return Format(" is beyond {0:n0}", scale.most);
    return "";
}

std::string FaultOfValue(const ValueType& type, const void* value, const Scale& scale, bool mayBeEmpty) {
    constexpr const char* EMPTY = " is empty";
    if (type.kind == ValueType::TEXT)
        return mayBeEmpty || !static_cast<const std::string*>(value)->empty() ? "" : EMPTY;
    if (type.kind == ValueType::FLOAT) return FaultOfNumber(*static_cast<const float*>(value), scale);
    if (type.kind == ValueType::INT && type.size == sizeof(int32_t))
        return FaultOfNumber(*static_cast<const int32_t*>(value), scale);
    if (type.kind != ValueType::LIST) return "";
    size_t count = 0;
    const char* elements = static_cast<const char*>(type.list.elements(value, count));
    if (count == 0 && !mayBeEmpty) return EMPTY;
    for (size_t i = 0; i < count; ++i)
        if (std::string fault =
                FaultOfValue(*type.element, elements + i * type.list.stride, scale, mayBeEmpty);
            !fault.empty())
            return fault;
    return "";
}

}  // namespace

void CheckValues(const RowsView& rows, TableFaultList& faults) {
    for (const RowsView::Map& map : rows.Maps())
        if (map.record)
            for (const Field& column : map.record->fields) {
                const Scale scale = ScaleOf(column.name);
                const bool mayBeEmpty = std::ranges::count(Words(MAY_BE_EMPTY), column.name) > 0;
                for (const RowsView::Row& row : map.rows) {
                    const std::string fault =
                        FaultOfValue(*column.type, column.In(row.data), scale, mayBeEmpty);
                    if (!fault.empty()) faults.Add(map, row.key, std::string(column.name) + fault);
                }
            }
}
