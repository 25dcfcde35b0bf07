#pragma once

#include "screens/world/stages/entry_row.h"

namespace StageUI {

// The player wants to go there: past full bags, locks and the price to the choice of the team, whose main
// button then sets out. Whatever stands in the way is said.
void Enter(const EntryRow& row, Way way);

}  // namespace StageUI
