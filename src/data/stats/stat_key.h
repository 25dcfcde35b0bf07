#pragma once

#include <string_view>

#include "core/kinds.h"
#include "data/skills/refer.h"

// What can be asked of a unit: its stats, and what only battles know (gauges, present life, shield ...).
// Made from either enumeration or, at the edges, from a name; an unknown name is logged and reads as NONE.
class StatKey {
public:
    constexpr StatKey(Skill::Refer refer) : refer_(refer) {}
    constexpr StatKey(Data::Abilitys stat) : refer_(ReferOf(stat)) {}
    StatKey(std::string_view name);
    StatKey(const char* name) : StatKey(std::string_view(name)) {}

    constexpr operator Skill::Refer() const { return refer_; }
    std::string_view Name() const { return EnumName(refer_); }
    // The stat that holds its value, MAX when none does.
    constexpr Data::Abilitys Stored() const {
        using enum Skill::Refer;
        const int place = static_cast<int>(refer_);
        if (refer_ == ASP) return Data::Abilitys::SPD;
        if (refer_ == SRS) return Data::Abilitys::SRS;
        if (refer_ >= STR && refer_ <= SAR) return static_cast<Data::Abilitys>(place - 1);
        if (refer_ >= CAM && refer_ <= SCB) return static_cast<Data::Abilitys>(place - 4);
        return Data::Abilitys::MAX;
    }

private:
    static constexpr Skill::Refer ReferOf(Data::Abilitys stat) {
        using enum Data::Abilitys;
        const int place = static_cast<int>(stat);
        if (stat >= STR && stat <= SAR) return static_cast<Skill::Refer>(place + 1);
        if (stat >= CAM && stat <= SCB) return static_cast<Skill::Refer>(place + 4);
        return stat == SRS ? Skill::Refer::SRS : Skill::Refer::NONE;
    }

    Skill::Refer refer_;
};
