#pragma once

#include "battle/ground/well512.h"
#include "core/kinds.h"

// The battle's formulas. All amounts are single precision, calculated in the order in which they stand, and
// cut toward zero.
namespace Formulas {

// How the elements of two units stand to each other.
enum Counter { NONE, ADVANTAGE, DISADVANTAGE };

int CheckElemental(Data::Elemental my, Data::Elemental target);
// The damage of an attack against a defence, of which `pic` percent are pierced; at least 1.
int GetDamage(int atk, int df, int pic, int isCounter);

// Chances in percent.
int CriticalChance(int rate, int isCounter);
int HitChance(int mySPD, int myHit, int tSPD, int tDOG);
int ResistChance(int myREP, int tEFR, int isCounter);
inline bool CheckCritical(int rate, int isCounter) {
    return Well512::Roll(CriticalChance(rate, isCounter));
}
inline bool CheckHit(int mySPD, int myHit, int tSPD, int tDOG) {
    return Well512::Roll(HitChance(mySPD, myHit, tSPD, tDOG));
}
// Whether the target resists.
inline bool CheckDebuffMiss(int myREP, int tEFR, int isCounter) {
    return Well512::Roll(ResistChance(myREP, tEFR, isCounter));
}

}  // namespace Formulas
