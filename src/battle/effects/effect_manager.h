#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/effects/effect_point.h"
#include "battle/skills/results.h"
#include "core/singletons.h"

class EffectBase;

// A result on its way to its target.
struct FXStackData {
    double startTime = 0;
    bool isFiring = false;
    EffectPoints basePos{}, targetPos{};  // as they are seen
    float way = 0;                        // from middle to middle, however large both are drawn
    ActionRef skillData;
    ActionList chield;  // those that follow on arrival
    bool isRotate = false;
    Ref<EffectBase> flight;
    double landsAt = 0;  // of a flight that has begun
};
using FXStackRef = std::shared_ptr<FXStackData>;

// Brings every result of a skill to its target, with its effect and at the right moment. They land in the
// order in which they were sent, so that nothing depends on how long frames are. A turn lasts until nothing
// waits or flies here.
class EffectManager : public TSingletonMonoDD<EffectManager> {
public:
    static constexpr int ORDER = -1000;  // before the units

    static FXStackRef PlayEffect(const ActionRef& result, bool isFiring);
    // An effect without a result; null when effects are off or it is missing.
    static EffectBase* PlayEffect(const Vec3& position, std::string_view name);
    static bool isEffectLast() { return effectStack_.empty(); }
    // The battle is over: nothing of it arrives any more, and what flies is gone.
    static void Clear();

    void Frame() override;

private:
    static FXStackRef Entry(const ActionRef& result, bool isFiring);
    static void SendFlights();
    static bool IsThere(const FXStackData& entry);
    // The target feels the result, and what follows from it is sent on.
    static void Land(const FXStackRef& entry);

    static inline std::vector<FXStackRef> effectStack_;
};
