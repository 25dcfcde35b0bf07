/*
 * Picks the next step from the fields alone and changes nothing; a worn piece is handled before
 * any level is compared.
 */
#include "screens/roster/items/equip_flow.h"

EquipFlow::Step EquipFlow::Next(Choice choice) const {
    switch (choice) {
        case Choice::Touch:
            if (isWorn) return isForPet ? Step::ConfirmKeeping : Step::TakeOff;
            // Level 10 is enough for a neededLevel of 10.
            if (level < neededLevel) return Step::RefuseLevel;
            return isPlaceTaken ? Step::Compare : Step::PutOn;
        case Choice::Change:
            return isForPet && isPlaceTaken ? Step::ConfirmKeeping : Step::PutOn;
        case Choice::Destroy:
            if (!isForPet || !isPlaceTaken) return Step::Nothing;
            return isTakenLocked ? Step::RefuseLocked : Step::ConfirmDestroying;
    }
    return Step::Nothing;
}
