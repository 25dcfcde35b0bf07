/*
 * Packs who stands on both boards into a bit mask and compares it with two remembered ones: seen_
 * is the mask of the last look, noted_ the one that the picture was last made for. HasChanged
 * waits until a change has settled, and Note then takes over the mask and gathers the members
 * anew. The battle field itself is read at every call, so there is nothing to keep in step with
 * the units.
 */
#include "screens/battlescene/stage/cast.h"

#include <algorithm>

#include "battle/ground/battle_field.h"
#include "battle/units/target_base.h"
#include "battle/units/young_pet.h"
#include "data/model/pets/pet_data.h"
#include "engine/time/clock.h"

namespace {

// Each place has two bits: the player's board fills the low 2 * COUNT bits, the enemies' board as
// many above them, and YOUNG is the next one. ForEachCell's order decides which bits a cell gets.
constexpr uint64_t ONE_SIDE = (1u << 2 * Board::COUNT) - 1;
constexpr uint64_t YOUNG = uint64_t{1} << 4 * Board::COUNT;

// Visits the cells of both boards, the player's first.
template <class Visit>
void ForEachCell(const Visit& visit) {
    if (!BattleField::current) return;
    for (const bool isOwn : {true, false})
        for (const BoardCell& cell :
             BattleField::current->GetTargetBase(Data::ControlType::Player, isOwn).cells)
            visit(cell);
}

// Also by a pet that is about to come.
bool IsTaken(const BoardCell& cell) {
    return cell.unit ? !cell.unit->IsDead() : cell.isOnboardPet;
}

// The young monster is no enemy here, so its bit is masked out.
bool HasBothSides(uint64_t taken) {
    return (taken & ONE_SIDE) && (taken & ~(ONE_SIDE | YOUNG));
}

CastMember Standing(const BoardCell& cell) {
    const TargetBase* unit = cell.unit.get();
    if (!unit) return {cell.position};
    if (unit->IsSummoner()) return {cell.position + BattlePlaces::NEARER, CastMember::Kind::Summoner};
    return {unit->_BasePos, Cast::KindOf(*unit)};
}

const YoungPet* Guest() {
    return BattleField::current ? BattleField::current->GetYoungPet() : nullptr;
}

// The young monster that can be captured afterwards stands among the enemies, on no place of its own.
void AddYoung(std::vector<CastMember>& all) {
    if (const YoungPet* young = Guest()) all.push_back({.place = young->_BasePos, .isGuest = true});
}

}  // namespace

CastMember::Kind Cast::KindOf(const TargetBase& unit) {
    if (unit.IsSummoner()) return CastMember::Kind::Summoner;
    const auto* pet = dynamic_cast<const PetData*>(&unit.GetState());
    return pet && pet->IsBoss() ? CastMember::Kind::Boss : CastMember::Kind::Pet;
}

uint64_t Cast::Taken() {
    uint64_t taken = 0, bit = 1;
    ForEachCell([&](const BoardCell& cell) {
        if (IsTaken(cell)) taken |= bit;
        if (cell.unit && KindOf(*cell.unit) == CastMember::Kind::Boss) taken |= bit << 1;
        bit <<= 2;
    });
    if (Guest()) taken |= YOUNG;
    return taken;
}

bool Cast::HasChanged() {
    constexpr double COMES = 0.1, FALLS = 1.2;  // seconds
    const uint64_t taken = Taken();
    const double now = Time::SinceStart();
    // Any new change starts the wait again. Who comes at 5.0 s is due at 5.1, who falls at 6.2; if
    // both happen between two looks, the short wait holds.
    if (taken != seen_) {
        const bool hasCome = taken & ~seen_;
        due_ = now + (hasCome ? COMES : FALLS);
        seen_ = taken;
    }
    return taken != noted_ && HasBothSides(taken) && Time::HasCome(due_);
}

void Cast::Note() {
    const uint64_t taken = Taken();
    // Also while one side is empty, so that the next wave differs from what was noted.
    noted_ = seen_ = taken;
    if (!HasBothSides(taken)) return;
    members_.clear();
    ForEachCell([this](const BoardCell& cell) {
        if (IsTaken(cell)) members_.push_back(Standing(cell));
    });
    AddYoung(members_);
}

std::vector<CastMember> Cast::WithWhoeverMayCome() {
    const bool hasEnemies = HasBothSides(Taken());
    std::vector<CastMember> all;
    int number = 0;
    ForEachCell([&](const BoardCell& cell) {
        const bool isOwn = number++ < Board::COUNT;
        // While both sides are there, the enemies' empty places are left out; the player's own
        // stay in, as awaited.
        if (!isOwn && hasEnemies && !IsTaken(cell)) return;
        all.push_back(Standing(cell));
        all.back().isAwaited = !IsTaken(cell);
    });
    AddYoung(all);
    return all;
}

bool Cast::MaySomebodyCome() {
    return std::ranges::any_of(WithWhoeverMayCome(), &CastMember::isAwaited);
}
