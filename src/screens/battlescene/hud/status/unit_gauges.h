#pragma once

class TargetBase;

// What every display of a unit shows: its share of life and shield, and how soon it strikes and uses its
// skill. From 0 to 1.
struct UnitGauges {
    float life = 0, shield = 0, normal = 0, active = 0;
    static UnitGauges Of(const TargetBase& unit);
};
