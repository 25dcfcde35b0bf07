#pragma once

#include <algorithm>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

// All that is known of a player, one line for each thing, in order.
class KnownThings {
public:
    template <class... Values>
    void Add(const std::string& name, const Values&... values) {
        std::ostringstream line;
        line << name;
        ((line << ' ' << values), ...);
        lines_.push_back(line.str());
    }
    // Of the client or of the server.
    template <class Record>
    void Pet(const Record& pet) {
        Add("pet", pet.idx, pet.sidx, "lv", pet.lv, "exp", pet.exp, "soul", pet.nGhostPoint, "lock",
            pet.isLock, "skills", pet.SKILL1, pet.SKILL2, pet.SKILL3, pet.SKILL1_ENCHANT, pet.SKILL2_ENCHANT,
            pet.SKILL3_ENCHANT, pet.NSV1, pet.NSV2, "offered", pet.T_SKILL1, pet.T_SKILL2, pet.T_SKILL3);
    }
    std::vector<std::string> Take() {
        std::ranges::sort(lines_);
        return std::move(lines_);
    }

private:
    std::vector<std::string> lines_;
};

// What the client knows of its player.
std::vector<std::string> KnownToClient();
// Its teams, which are saved only when the player leaves them.
std::vector<std::string> TeamsKnownToClient();
