#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/skills/results.h"

class StateBase;

// All that changes one stat of a unit, or all that puts it into one state, as a single entry.
struct BuffIconData {
    std::string_view key;  // name of the stat or of the kind of condition: "PTK", "STUN"
    Skill::Type type{};
    Skill::Refer stat{};  // none for a state
    float value = 0;      // the sum, with debuffs below 0

    bool IsShowValue() const { return stat != Skill::Refer::NONE; }
};
// In the order in which they came.
using BuffIcons = std::vector<BuffIconData>;

// How an entry is drawn. Without an icon it is not shown.
struct BuffIconStr {
    std::string icon;
    std::string_view bg;
    float alpha = 1;  // of the ground: how much of the stat is changed
};

// What players see of the conditions on a unit.
namespace BuffLooks {

// Merges conditions into the entries. Bonuses of guild skills are listed by themselves.
void AddBuffCondition(BuffIcons& entries, const std::vector<ConditionRef>& conditions, bool isGuild);

BuffIconStr GetBuffIconStr(const BuffIconData& entry, const StateBase& unit);
// All that there can be.
std::vector<std::string> Icons();

// "Attack(15.0%)" or "Stunned". Passing changes end at what the battle allows, lasting ones do not.
std::string GetBuffText(const BuffIconData& entry, const StateBase& unit, bool isPassive);
// What a state does to its bearer. Nothing for a stat: its name and size say that.
std::string WhatItDoes(const BuffIconData& entry);

}  // namespace BuffLooks
