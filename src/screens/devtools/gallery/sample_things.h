#pragma once

#include "ui/pieces/list/card_cell.h"

// Fills a cell with some thing of a kind: 0 weapons, 1 food, 2 materials.
void ShowSampleThing(CardCell& cell, int kind, int number);
void ShowSampleCreature(CardCell& cell, int number);
