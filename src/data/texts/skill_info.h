#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "data/tables/rows/skills.h"

// The description of a skill with its values filled in. The text holds places such as [1001,1,%]: a role,
// which of the two talents scales its value (thousandths), and what follows the number. With `areMost` the
// talents are the best that the skill can get, and the values say so.
// Behind each value stands the mark of its talent.
using TalentMarks = std::array<std::string, 2>;
std::string GetSkillInfo(const SkillData& data, int jam1, int jam2, bool areMost, const SkillRoles* roles,
                         const TalentMarks& marks = {});
// The number at such a place, before any talent: that of the role's first value which the selector names.
std::optional<float> ShownValue(const SkillRoleData& role, std::string_view selector);
// Whether a talent is better now, worse or the same, for that place.
std::string TalentMark(int before, int now);
// With the loaded tables.
std::string GetSkillInfo(const SkillData& data, int jam1, int jam2, bool areMost,
                         const TalentMarks& marks = {});
