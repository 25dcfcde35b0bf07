#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/skills/results.h"
#include "core/singletons.h"
#include "engine/maths.h"

class EffectBase;

// Where an effect can stand at a unit.
enum class PositionType { Basic, Top, Center, Bottom, Front, FrontCenter, Max };

// A result on its way to its target.
struct FXStackData {
    double startTime = 0;
    bool isFiring = false;
    std::array<Vec3, static_cast<size_t>(PositionType::Max)> basePos{}, targetPos{};
    ActionRef skillData;
    ActionList chield;  // those that follow on arrival
    bool isUse = false;
    bool isRotate = false;
};
using FXStackRef = std::shared_ptr<FXStackData>;

// Brings every result of a skill to its target, with its effect and at the right moment. A turn lasts until
// nothing waits here.
class EffectManager : public TSingletonMonoDD<EffectManager> {
public:
    static constexpr int ORDER = -1000;  // before the units

    static FXStackRef PlayEffect(const ActionRef& result, bool isFiring);
    // An effect without a result; null when effects are off or it is missing.
    static EffectBase* PlayEffect(const Vec3& position, std::string_view name);
    static bool isEffectLast();
    // The battle is over: nothing of it arrives any more.
    static void Clear();

    void Frame() override;
};
