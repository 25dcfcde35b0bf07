#pragma once

// What follows when the player touches a piece of equipment, and when a question about it is answered. A
// pet's piece that has to make room is kept for a fee or destroyed; the summoner's comes off at once and
// free.
struct EquipFlow {
    enum class Choice { Touch, Change, Destroy };
    enum class Step {
        Nothing,
        RefuseLevel,   // the wearer's is too low
        RefuseLocked,  // the worn piece cannot be destroyed
        Compare,       // with the worn piece
        ConfirmKeeping,
        ConfirmDestroying,
        PutOn,
        TakeOff,
    };

    bool isForPet = false;
    bool isWorn = false;  // the piece itself
    int level = 0, neededLevel = 0;
    bool isPlaceTaken = false;  // by another piece,
    bool isTakenLocked = false;

    Step Next(Choice choice) const;
};
