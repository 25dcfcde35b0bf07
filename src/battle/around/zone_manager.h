#pragma once

#include "core/singletons.h"

// What the player does with young monsters that are met on a field.
enum class CaptureOption {
    None,   // is asked
    True,   // feeds and captures them
    False,  // lets them go
};

// One visit to a map where the summoner walks. It outlives the battles on the way.
class ZoneManager : public TSingleton<ZoneManager> {
public:
    bool isAuto = false;  // walks from battle to battle by itself
    CaptureOption captureOption = CaptureOption::None;
};

// The map itself, as far as battles need it. Null while there is none.
class FieldScreen {
public:
    static inline FieldScreen* current = nullptr;
    virtual ~FieldScreen() = default;

    // A battle in its place is over: the map is back.
    virtual void ActiveField() = 0;
};
