#include "sandbox/game/rules/goods/equipment.h"

#include <algorithm>

#include "data/model/items/item_kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/visit.h"

namespace {

using Data::ITEM_TYPE;

// Codes of lines, as equipmakerate and petequipmakerate have them.
constexpr int STR = 1, ITL = 2, CON = 3, AGI = 4, DEF = 5, CRI = 12, EFR = 15, HIT = 17, DOG = 18;
constexpr int LINES[] = {STR, ITL, CON, AGI, DEF, CRI, EFR, HIT, DOG};

// What a kind of equipment is made for.
struct Purpose {
    ITEM_TYPE kind;
    int first, second;
};
constexpr Purpose PURPOSES[] = {
    {ITEM_TYPE::SWORD, STR, CON},
    {ITEM_TYPE::STAFF, ITL, EFR},
    {ITEM_TYPE::BOW, STR, CRI},
    {ITEM_TYPE::HAT, DEF, CON},
    {ITEM_TYPE::TOP, CON, DEF},
    {ITEM_TYPE::SHOES, AGI, DOG},
    {ITEM_TYPE::NECKLESS, ITL, HIT},
    {ITEM_TYPE::RING, STR, CRI},
    {ITEM_TYPE::TALISMAN, CON, DEF},
    {ITEM_TYPE::BONE_ACCESSORY, STR, CRI},
    {ITEM_TYPE::TOOTH_ACCESSORY, ITL, CRI},
    {ITEM_TYPE::MAGICPOWER_CIRCLE, ITL, EFR},
    {ITEM_TYPE::WOOD_PAE, AGI, DOG},
    {ITEM_TYPE::STONE_PAE, DEF, CON},
};

// In thousandths: points of a stat, or percent of a rate.
int Value(GameVisit& visit, int code, int tier) {
    const bool isRate = code >= CRI;
    return isRate ? visit.Roll(1000, 2000 + 500 * tier) : visit.Roll(1000 * tier, 1500 * tier + 500);
}

}  // namespace

void RollLines(GameVisit& visit, EquipBase& piece, int tier) {
    const auto kind = static_cast<ITEM_TYPE>(piece.GetItemTypeToSidx());
    const auto purpose = std::ranges::find(PURPOSES, kind, &Purpose::kind);
    if (purpose == std::end(PURPOSES)) Refuse("this is no equipment");
    piece.main1_state = purpose->first;
    constexpr int LEAST = 3000;  // so much that each of the first enchant levels adds a whole point
    piece.main1_value = std::max(2 * Value(visit, purpose->first, tier), LEAST);
    piece.main2_state = purpose->second;
    piece.main2_value = Value(visit, purpose->second, tier);
    int EquipBase::* const further[][2] = {{&EquipBase::sub1_state, &EquipBase::sub1_value},
                                           {&EquipBase::sub2_state, &EquipBase::sub2_value},
                                           {&EquipBase::sub3_state, &EquipBase::sub3_value},
                                           {&EquipBase::sub4_state, &EquipBase::sub4_value},
                                           {&EquipBase::option_state, &EquipBase::option_value}};
    for (const auto& [state, value] : further) piece.*state = piece.*value = 0;
    for (int i = 0; i < std::min(piece.grade - 1, 5); ++i) {
        piece.*further[i][0] = visit.PickOne(LINES);
        piece.*further[i][1] = Value(visit, piece.*further[i][0], tier);
    }
}

namespace {

template <class Piece>
Piece Make(GameVisit& visit, int row, int tier, int grade = 0) {
    Piece piece = visit.NewItem<Piece>(row);
    piece.equip_slot = static_cast<int>(Data::KindOf(Data::ItemTypeOf(row)).slot);
    piece.grade = std::max(grade, 1);
    while (grade == 0 && piece.grade < 6 && visit.Happens(30000)) ++piece.grade;
    RollLines(visit, piece, tier);
    return piece;
}

bool HasRoom(const GameVisit& visit, std::string_view limit, size_t held, int pieces) {
    const auto row =
        FindRow(visit.tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::OperConfig, limit);
    return !row || held + static_cast<size_t>(pieces) <= static_cast<size_t>(row->nValue);
}
bool HasRoom(const GameVisit& visit, int pieces = 1) {
    return HasRoom(visit, "MAX_EQUIP_ITEM", visit.me.bag.equip.size(), pieces);
}
// What pets wear needs none.
bool HasPetRoom(const GameVisit& visit, int pieces = 1) {
    const auto held =
        std::ranges::count_if(visit.me.bag.pet_item, [](const auto& item) { return item.pidx <= 0; });
    return HasRoom(visit, "MAX_PET_EQUIP_ITEM", static_cast<size_t>(held), pieces);
}

}  // namespace

SummonerEquipItem NewEquipment(GameVisit& visit, int row) {
    const auto found =
        Need(FindRow(visit.tables._EquipItems, &JsonData::EquipItems::equip_items, row), "equipment");
    if (!HasRoom(visit)) Refuse("the bag of equipment is full");
    return visit.me.bag.equip.emplace_back(Make<SummonerEquipItem>(visit, row, found->m_bttier));
}

PetEquipItem NewPetEquipment(GameVisit& visit, int row, int grade) {
    const auto found =
        Need(FindRow(visit.tables._EquipItems, &JsonData::EquipItems::equippetitems, row), "pet equipment");
    const bool isFused = grade > 0;  // out of several pieces, whose room is free now
    if (!isFused && !HasPetRoom(visit)) Refuse("the bag of pet equipment is full");
    return visit.me.bag.pet_item.emplace_back(Make<PetEquipItem>(visit, row, found->m_bttier, grade));
}

bool HasRoomForEquipment(const GameVisit& visit, int pieces, int petPieces) {
    return (pieces == 0 || HasRoom(visit, pieces)) && (petPieces == 0 || HasPetRoom(visit, petPieces));
}
