/*
 * Finds the units that a role reaches, in two steps: first the base targets, either the picked
 * unit or those that the role aims at, then the units around them according to its range. Bases
 * notes the side it looked on, and Around needs that note when no base target was found, so Bases
 * has to come first. Choosing a unit from a board passes over hidden ones, while spreading reaches
 * them too. Reaches answers the question of range for two bare cells, from the same tables of
 * ways.
 */
#include <algorithm>
#include <array>
#include <numeric>
#include <span>
#include <stdexcept>

#include "battle/ground/battle_field.h"
#include "battle/ground/well512.h"
#include "battle/skills/role_run.h"
#include "battle/units/target_base.h"
#include "data/tables/skill_rules.h"

using Data::ControlType;
using Skill::Refer, Skill::SkillTarget, Skill::TargetFilter, Skill::TargetRange;

namespace {

using Units = std::vector<TargetBase*>;

// Steps in x and y from the base's cell. A higher y lies further back, and Nearest starts with y 0
// as the first row.
constexpr CellPos AROUND[]{{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}};
constexpr CellPos CROSS[]{{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
constexpr CellPos BACK[]{{0, 1}};

// The ways from the base target to the others that a range reaches; empty for those of other shapes.
constexpr std::span<const CellPos> WaysOf(TargetRange range) {
    switch (range) {
        case TargetRange::Around:
        case TargetRange::AroundExcept:
            return AROUND;
        case TargetRange::Cross:
        case TargetRange::CrossExcept:
            return CROSS;
        case TargetRange::Back:
        case TargetRange::BackExcept:
            return BACK;
        default:
            return {};
    }
}

constexpr std::pair<TargetFilter, bool (TargetBase::*)() const> STATES[]{
    {TargetFilter::THS, &TargetBase::IsStun},       {TargetFilter::TJS, &TargetBase::IsDOT},
    {TargetFilter::TMS, &TargetBase::IsInvincible}, {TargetFilter::SILENCE, &TargetBase::IsSilence},
    {TargetFilter::SHIELD, &TargetBase::IsShield},  {TargetFilter::DBT, &TargetBase::IsDebuff},
    {TargetFilter::BFT, &TargetBase::IsBuff}};

template <size_t N>
std::array<int, N> Shuffled() {
    std::array<int, N> order;
    std::iota(order.begin(), order.end(), 0);
    Well512::Shuffle(order);
    return order;
}

class Search {
public:
    Search(TargetBase& my, const RoleRule& role, const ActionList& causes)
        : battle_(*BattleField::current), my_(my), role_(role), causes_(causes) {}

    // Whom the role aims at.
    Units Bases() {
        const ControlType mine = my_.GetState().controlType;
        const ControlType other = mine == ControlType::Enemy ? ControlType::Player : ControlType::Enemy;
        switch (role_.target) {
            case SkillTarget::NONE:
                return {};
            case SkillTarget::Enemy:
                // Noted before the choice, so that a range over the whole side works even if
                // nobody can be aimed at: with every enemy in hiding, One gives an empty list and
                // Around still reaches them through side_.
                side_ = other;
                return One(Preferred(Board(other)));
            case SkillTarget::EnemyRandom:
                side_ = other;
                return One(Any(Board(other)));
            case SkillTarget::Ally:
                side_ = mine;
                return One(Preferred(Board(mine)));
            case SkillTarget::AllyRandom:
                side_ = mine;
                return One(Any(Board(mine)));
            case SkillTarget::My:
                side_ = mine;
                return {&my_};
            case SkillTarget::Target:
                return Struck();
            case SkillTarget::Attacker:
                return One(Attacker());
        }
        return {};
    }

    // Whom it reaches around them.
    Units Around(const Units& bases) const {
        Units found;
        // Every second range leaves the base target itself out.
        const bool isWith = static_cast<int>(role_.targetRange) % 2 == 1;
        // Each base target comes first, then the others around it, base by base. Nothing is
        // merged: of two neighbours that are both bases, a Cross range lists each twice, once as
        // base and once as the other's neighbour. A base that is dead or filtered out is left out
        // itself, but its surroundings are still reached.
        auto spread = [&](const auto& others) {
            for (TargetBase* base : bases) {
                if (isWith) Reach(found, base);
                others(*base);
            }
            return found;
        };
        switch (role_.targetRange) {
            // Handed back without Reach, so a picked target is neither filtered nor checked for
            // being alive.
            case TargetRange::NONE:
                return bases;
            case TargetRange::Line:
            case TargetRange::LineExcept:
                return spread([&](const TargetBase& base) {
                    const CellPos at = Place(base);
                    for (int x = 0; x < MapData::tileCountW; ++x)
                        if (x != at.x) Reach(found, BoardOf(base).At({x, at.y}));
                });
            case TargetRange::Row:
            case TargetRange::RowExcept:
                return spread([&](const TargetBase& base) {
                    const CellPos at = Place(base);
                    for (int y = 0; y < MapData::tileCountH; ++y)
                        if (y != at.y) Reach(found, BoardOf(base).At({at.x, y}));
                });
            case TargetRange::Around:
            case TargetRange::AroundExcept:
            case TargetRange::Cross:
            case TargetRange::CrossExcept:
            case TargetRange::Back:
            case TargetRange::BackExcept:
                return spread([&](const TargetBase& base) {
                    const CellPos at = battle_.GetPetPos(base);
                    for (CellPos way : WaysOf(role_.targetRange))
                        Reach(found, BoardOf(base).At({at.x + way.x, at.y + way.y}));
                });
            case TargetRange::All:
            case TargetRange::AllExcept:
                break;
        }
        if (bases.empty() && side_ != ControlType::None)
            Board(side_).ForEach([&](TargetBase& unit) { Reach(found, &unit); });
        // Goes over the board once for each base. With A and B as bases on a side of A, B and C,
        // All yields each of the three twice, AllExcept A and B once and C twice.
        for (TargetBase* base : bases)
            BoardOf(*base).ForEach([&](TargetBase& unit) {
                if (isWith || &unit != base) Reach(found, &unit);
            });
        return found;
    }

private:
    static Units One(TargetBase* unit) { return unit ? Units{unit} : Units(); }
    ::Board& Board(ControlType side) const { return battle_.GetTargetBase(side, true); }
    ::Board& BoardOf(const TargetBase& unit) const { return Board(unit.GetState().controlType); }
    // Line and Row keep one coordinate of the base and run along the other, so they need a real
    // cell; off the board the search ends with an exception.
    CellPos Place(const TargetBase& unit) const {
        const CellPos place = battle_.GetPetPos(unit);
        if (!place.IsOnBoard()) throw std::out_of_range("a target stands on no cell");
        return place;
    }

    void Reach(Units& found, TargetBase* unit) const {
        if (unit && !unit->IsDead() && IsFilter(*unit)) found.push_back(unit);
    }
    // Stricter than Reach: a unit in hiding cannot be chosen from a board, though a range may
    // still reach it.
    bool CanBeAimedAt(const TargetBase* unit) const {
        return unit && !unit->IsDead() && !unit->IsHiding() && IsFilter(*unit);
    }

    // The unit with the highest or lowest stats or, without a preference, the weakest one of the first row
    // that has any.
    TargetBase* Preferred(const ::Board& board) const {
        const bool isRanked = (role_.targetConA != Refer::NONE || role_.targetConB != Refer::NONE) &&
                              role_.targetConValue != Skill::TargetConValue::NONE;
        return isRanked ? Ranked(board) : Nearest(board);
    }
    // Compares the sum of the two stats, a missing one counting 0. On a tie the unit met first
    // stays: with DES and sums of 50, 80 and 80 the second is taken. Testing best first lets any
    // sum open the search, negative ones included.
    TargetBase* Ranked(const ::Board& board) const {
        const bool isHighest = role_.targetConValue == Skill::TargetConValue::DES;
        TargetBase* best = nullptr;
        float bestKey = 0;
        board.ForEach([&](TargetBase& unit) {
            if (!CanBeAimedAt(&unit)) return;
            const float key = Base(unit, role_.targetConA) + Base(unit, role_.targetConB);
            if (best && (isHighest ? key <= bestKey : key >= bestKey)) return;
            best = &unit;
            bestKey = key;
        });
        return best;
    }
    static float Base(const TargetBase& unit, Refer stat) {
        return stat == Refer::NONE ? 0 : unit.GetState().GetOri(stat);
    }
    // A further row counts only if the nearer ones hold nobody to aim at: 70 percent of health in
    // row 0 is chosen before 10 percent in row 1. The shuffled columns make equal health a matter
    // of chance, as the comparison keeps the first.
    TargetBase* Nearest(const ::Board& board) const {
        for (int y = 0; y < MapData::tileCountH; ++y) {
            TargetBase* weakest = nullptr;
            for (int x : Shuffled<MapData::tileCountW>()) {
                TargetBase* unit = board.At({x, y});
                if (CanBeAimedAt(unit) && (!weakest || unit->GetHpPercent() < weakest->GetHpPercent()))
                    weakest = unit;
            }
            if (weakest) return weakest;
        }
        return nullptr;
    }
    TargetBase* Any(const ::Board& board) const {
        for (int cell : Shuffled<static_cast<size_t>(::Board::COUNT)>())
            if (TargetBase* unit = board.At(CellPos::Of(cell)); CanBeAimedAt(unit)) return unit;
        return nullptr;
    }
    // Each unit once, however many causes name it. The dead and the hidden stay in; with a range,
    // Reach drops the dead later.
    Units Struck() const {
        Units found;
        for (const ActionRef& cause : causes_)
            if (TargetBase* unit = cause->target.get();
                unit && !std::ranges::count(found, unit) && IsFilter(*unit))
                found.push_back(unit);
        return found;
    }
    // Takes the caster of the first cause. Its side is noted before the filter, so a range over
    // the whole side works even if the attacker itself does not pass.
    TargetBase* Attacker() {
        TargetBase* unit = causes_.empty() ? nullptr : causes_[0]->caster.get();
        if (!unit) return nullptr;
        side_ = unit->GetState().controlType;
        return IsFilter(*unit) ? unit : nullptr;
    }

    bool IsFilter(const TargetBase& unit) const {
        switch (role_.targetFilter) {
            case TargetFilter::NONE:
                return true;
            // These three read the same whatever the role says.
            case TargetFilter::EPT:
                return std::ranges::any_of(causes_, [&](auto& each) { return each->target != &unit; });
            case TargetFilter::ENT:
                return std::ranges::any_of(causes_, [&](auto& each) { return each->target == &unit; });
            case TargetFilter::TND:
                return !unit.GetState().isTempDead;
            default:
                // With FALSE the test is turned round and lets through whoever is not of the kind.
                return IsOfKind(unit) != (role_.targetFilterValue == Skill::TargetFilterValue::FALSE);
        }
    }
    // Tries elements first, where the main or the second one may match, then states. What is in
    // neither table is compared with the race by name, so the spelling of both enums must stay in
    // step.
    bool IsOfKind(const TargetBase& unit) const {
        const StateBase& state = unit.GetState();
        for (const auto& [filter, element] : ELEMENTS<TargetFilter>)
            if (filter == role_.targetFilter)
                return state.GetElementalMain() == element || state.GetElementalSub() == element;
        for (const auto& [filter, holds] : STATES)
            if (filter == role_.targetFilter) return (unit.*holds)();
        // The others are races, which have the same names and other numbers.
        return EnumName(state.GetRace()) == EnumName(role_.targetFilter);
    }

    BattleField& battle_;
    TargetBase& my_;
    const RoleRule& role_;
    const ActionList& causes_;
    ControlType side_ = ControlType::None;  // where the base targets are looked for
};

}  // namespace

// A picked target takes the place of Bases. Then side_ stays None, which does no harm, as Around
// asks for it only when it has no base targets.
std::vector<TargetBase*> SkillManager::FindTargets(TargetBase& my, TargetBase* selectTarget,
                                                   const RoleRule& role, const ActionList& causes) {
    if (!BattleField::current) return {};
    Search search(my, role, causes);
    return search.Around(selectTarget ? Units{selectTarget} : search.Bases());
}

// Looks from base to other, and the direction matters for Back: base (1, 0) with other (1, 1)
// gives the way (0, 1) and true, the reverse gives (0, -1) and false.
bool SkillManager::Reaches(TargetRange range, CellPos base, CellPos other) {
    const CellPos way{other.x - base.x, other.y - base.y};
    switch (range) {
        case TargetRange::Line:
        case TargetRange::LineExcept:
            return way.y == 0;
        case TargetRange::Row:
        case TargetRange::RowExcept:
            return way.x == 0;
        case TargetRange::All:
        case TargetRange::AllExcept:
            return true;
        default:
            return std::ranges::count(WaysOf(range), way) > 0;
    }
}
