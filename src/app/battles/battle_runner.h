#pragma once

#include <string_view>
#include <vector>

struct BattleTrial;

// The program's other face: "--battle STAGE [--seed N] [--level N]" plays a stage battle to its end without a
// picture, with "--show" in a window, and "--battle list" names the stages. "--battle arena" is a fight
// between two players of a server, see ArenaVisit.
namespace BattleRunner {

bool IsAsked(int count, char** arguments);
bool HasValue(std::string_view option);  // one of these options
// The result of the program.
int Run(int count, char** arguments);

// Whether the battle shall be seen; then Open begins it in the present world, with all bundles loaded.
bool IsShown(int count, char** arguments);
void Open();
void Open(const BattleTrial& trial);
// Summoners and bosses stay; around them somebody stands on each of these places, by their numbers on the
// boards. To see that nobody covers another.
struct Lineup {
    std::vector<int> own, enemies;
};
void LineUp(const Lineup& lineup);
// On every place.
void FillBoards();
// Battles as they are fought: from one against one on.
const std::vector<Lineup>& SomeLineups();

}  // namespace BattleRunner
