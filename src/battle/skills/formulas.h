#pragma once

#include "core/kinds.h"

// The battle's formulas. All amounts are single precision, calculated in the order in which they stand, and
// cut toward zero. The rolls draw from Well512.
namespace Formulas {

// How the elements of two units stand to each other.
enum Counter { NONE, ADVANTAGE, DISADVANTAGE };

int CheckElemental(Data::Elemental my, Data::Elemental target);
bool CheckCritical(int rate, int isCounter);
bool CheckHit(int mySPD, int myHit, int tSPD, int tDOG);
// The damage of an attack against a defence, of which `pic` percent are pierced; at least 1.
int GetDamage(int atk, int df, int pic, int isCounter);
// Whether the target resists.
bool CheckDebuffMiss(int myREP, int tEFR, int isCounter);

}  // namespace Formulas
