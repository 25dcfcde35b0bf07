/*
 * Checks the tables of skills and roles: the words in their cells, amounts, children,
 * descriptions, effects and the skills of each species. CheckSkills is the way in. It passes the
 * roles on to the check of the skills as well, since descriptions quote values of roles. For each
 * row of these two tables a Report is made that knows map and key, so the checks of single cells
 * only give a reason.
 */
#include <functional>
#include <unordered_map>

#include "data/skills/kinds.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"
#include "data/texts/skill_info.h"
#include "engine/text/trim.h"
#include "tools/check/faults.h"

namespace {

using namespace Skill;
using Report = std::function<void(const std::string& reason)>;

// E decides which words a column may hold, so a wrong enum in a call below would refuse good
// cells.
template <class E>
void CheckCell(const std::string& cell, std::string_view column, const Report& report) {
    if (!EnumFromText<E>(cell)) report(std::string(column) + " cannot be \"" + cell + "\"");
}

void CheckCells(const SkillRoleData& role, const Report& report) {
    CheckCell<Use>(role.use, "use", report);
    CheckCell<InvokeTarget>(role.invoke_target, "invoke_target", report);
    CheckCell<Invoke>(role.invoke, "invoke", report);
    CheckCell<Variety>(role.variety, "variety", report);
    CheckCell<InvokeRate>(role.invokeRate, "invokeRate", report);
    CheckCell<Type>(role.type, "type", report);
    CheckCell<ReferCondition>(role.referCondition, "referCondition", report);
    CheckCell<Refer>(role.referA, "referA", report);
    CheckCell<Refer>(role.referB, "referB", report);
    CheckCell<InvokeRate>(role.referARate, "referARate", report);
    CheckCell<InvokeRate>(role.referBRate, "referBRate", report);
    CheckCell<ReferFormal>(role.referFormal, "referFormal", report);
    CheckCell<TargetFilter>(role.targetFilter, "targetFilter", report);
    CheckCell<TargetFilterValue>(role.targetFilterValue, "targetFilterValue", report);
    CheckCell<Refer>(role.targetConA, "targetConA", report);
    CheckCell<Refer>(role.targetConB, "targetConB", report);
    CheckCell<TargetConValue>(role.targetConValue, "targetConValue", report);
    CheckCell<SkillTarget>(role.target, "target", report);
    CheckCell<TargetRange>(role.targetRange, "targetRange", report);
    CheckCell<TimeDelay>(role.timeDelay, "timeDelay", report);
    CheckCell<Projectile>(role.projectile, "projectile", report);
}

// What the two amounts of a role mean depends on what it does.
void CheckAmounts(const SkillRoleData& role, const Report& report) {
    // The entries are counted first because referBValue[0] is read below. One fault stands for all
    // three lists, and the amounts of the row are then checked no further.
    for (const auto* list : {&role.rateValue, &role.referAValue, &role.referBValue})
        if (list->size() != 2) return report("rateValue, referAValue and referBValue need two entries each");
    // A word that cannot be read becomes NONE. For the type this ends the matter, as CheckCells
    // reports it; for referB the last rule below may add a second fault.
    const Type type = EnumFromText<Type>(role.type).value_or(Type::NONE);
    const Refer changed = EnumFromText<Refer>(role.referB).value_or(Refer::NONE);
    const bool isForThisTurn = role.referBValue[0] == -1;
    // The order of the cases matters: each group falls through to the rules of those under it. A
    // shield is held to all four rules, DOT and HOT to three, buffs and debuffs to two, RECOVERY
    // and MINUS to the last. A shield that names nothing in referB thus gets two faults.
    switch (type) {
        case Type::SHIELD:
        case Type::SHIELD_UPDATE:
            if (changed != Refer::SHIELD) report("referB of a shield must be \"보호막\"");
            [[fallthrough]];
        case Type::DOT:
        case Type::HOT:
            if (isForThisTurn) report("an effect of this kind cannot last for this turn alone");
            [[fallthrough]];
        case Type::BUFF:
        case Type::BUFF_UPDATE:
        case Type::DEBUFF:
        case Type::DEBUFF_UPDATE:
        case Type::DEBUFF_REP:
            if (role.referFormal != "None") report("referFormal would add the duration to the amount");
            [[fallthrough]];
        case Type::RECOVERY:
        case Type::MINUS:
            if (changed == Refer::NONE) report("referB must name what changes");
            break;
        default:
            break;
    }
}

// Answers whether a role reaches itself through its children.
class RingFinder {
public:
    explicit RingFinder(const SkillRoles& roles) : roles_(roles) {}
    // Goes down through the children; meeting a role that is still OPEN closes a ring. If A has
    // the child B and B the child A, asking for A opens both and answers true. B is DONE by then
    // and answers false, so this ring is reported once, at the role that was asked first.
    bool IsInRing(const std::string& id) {
        State& state = states_[id];
        if (state != UNKNOWN) return state == OPEN;
        // Must be set before the children are asked, or a ring would never end.
        state = OPEN;
        bool found = false;
        // An id without a row has no children. Each child is asked even after a ring was found,
        // because the call stands before the ||.
        if (const SkillRoleData* role = roles_.skillRole.Get(id))
            for (const std::string& child : role->child) found = IsInRing(child) || found;
        states_[id] = DONE;
        return found;
    }

private:
    // UNKNOWN must stay first: states_[id] makes a new entry with the value 0.
    enum State { UNKNOWN, OPEN, DONE };
    const SkillRoles& roles_;
    std::unordered_map<std::string, State> states_;
};

void CheckRoles(const SkillRoles& roles, const RowsView::Map& map, TableFaultList& faults) {
    RingFinder rings(roles);
    for (const auto& [key, role] : roles.skillRole) {
        const Report report = [&, &id = key](const std::string& reason) { faults.Add(map, id, reason); };
        // CheckDescription trims the ids it looks for, so it would not find a key with blanks at
        // its ends.
        if (key.find_first_of(" \t") != key.npos) report("an id holds no blanks");
        CheckCells(role, report);
        CheckAmounts(role, report);
        if (rings.IsInRing(key)) report("this role starts itself again through its children");
    }
}

// Places for values in a description: [role,selector,suffix].
void CheckDescription(const SkillData& skill, const SkillRoles& roles, const Report& report) {
    const std::string& text = skill.info;
    for (size_t open = 0; (open = text.find('[', open)) != text.npos; ++open) {
        // In "Hits [r1,2,%] hard" the bracket opens at 5 and closes at 12, which leaves the 6
        // letters r1,2,% and three parts. If none closes, the length is far too large and substr
        // stops at the end of the text.
        const std::vector<std::string_view> parts =
            Words(std::string_view(text).substr(open + 1, text.find(']', open) - open - 1), ',');
        if (parts.size() < 2) continue;
        const SkillRoleData* role = roles.skillRole.Get(Trim(parts[0]));
        const std::string place =
            "info shows the value " + std::string(parts[1]) + " of role " + std::string(parts[0]);
        if (!role)
            report(place + ", which does not exist");
        else if (!ShownValue(*role, parts[1]))
            report(place + ", which has none of that number");
    }
}

void CheckSkillRows(const Skills& skills, const SkillRoles* roles, const RowsView::Map& map,
                    TableFaultList& faults) {
    for (const auto& [key, skill] : skills.skill) {
        const Report report = [&, id = std::to_string(key)](const std::string& reason) {
            faults.Add(map, id, reason);
        };
        CheckCell<SkillUseTypes>(skill.useType, "useType", report);
        CheckCell<SkillTypes>(skill.type, "type", report);
        CheckCell<SkillMoveTypes>(skill.moveType, "moveType", report);
        CheckCell<TargetTypes>(skill.targetType, "targetType", report);
        CheckCell<SkillEffectPos>(skill.effectPos, "effectPos", report);
        // Without the roles each place would look like a fault, so descriptions are then skipped.
        if (roles) CheckDescription(skill, *roles, report);
    }
}

// Only effects of the list are loaded before a battle.
void CheckEffects(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    if (!tables._EffectList) return;
    // These three pass without a row in the list. Other names must match an asset of it, not its
    // key.
    std::unordered_set<std::string> loaded{"", "0", "None"};
    for (const auto& [key, effect] : tables._EffectList->effect_list) loaded.insert(effect.asset);
    for (std::string_view name : {"c_skill.skill", "c_skill_role.skillRole"})
        if (const RowsView::Map* map = rows.Find(name))
            for (const RowsView::Row& row : map->rows)
                if (const std::string effect = map->Values(row, "effectName").at(0); !loaded.contains(effect))
                    faults.Add(*map, row.key, "effectName " + effect + " is not in c_effect_list");
}

// A species has a normal, an active and a passive skill, in this order.
void CheckSkillSlots(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    if (!tables._PetTable || !tables._SkillBookTable) return;
    for (const auto& [key, pet] : tables._PetTable->pettable) {
        int slot = 0;
        // The place gives the kind, counted from 0: a book with m_nskilltype 2 at m_npetskill2 is
        // at slot 1 and is reported as skill 2. An id without a book passes.
        for (int id : {pet.m_npetskill1, pet.m_npetskill2, pet.m_npetskill3}) {
            const auto* book = tables._SkillBookTable->petskillbook.Get(id);
            if (book && book->m_nskilltype != slot)
                faults.Add(*rows.Find("c_pettable.pettable"), std::to_string(key),
                           "skill " + std::to_string(slot + 1) + " is of the wrong kind");
            // Counts on even when no book was found, so the next skill keeps its place.
            ++slot;
        }
    }
}

}  // namespace

void CheckSkills(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    if (tables._SkillRoles) CheckRoles(*tables._SkillRoles, *rows.Find("c_skill_role.skillRole"), faults);
    if (tables._Skills)
        CheckSkillRows(*tables._Skills, tables._SkillRoles.get(), *rows.Find("c_skill.skill"), faults);
    CheckEffects(rows, tables, faults);
    CheckSkillSlots(rows, tables, faults);
}
