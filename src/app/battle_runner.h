#pragma once

// The program's other face: "--battle STAGE [--seed N] [--level N]" plays a stage battle to its end without a
// picture, and "--battle list" names the stages.
namespace BattleRunner {

bool IsAsked(int count, char** arguments);
// The result of the program.
int Run(int count, char** arguments);

}  // namespace BattleRunner
