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
    EffectPoints basePos{}, targetPos{};
    ActionRef skillData;
    ActionList chield;  // those that follow on arrival
    bool isUse = false;
    bool isRotate = false;
    Ref<EffectBase> flight;
};
using FXStackRef = std::shared_ptr<FXStackData>;

// Brings every result of a skill to its target, with its effect and at the right moment. A turn lasts until
// nothing waits or flies here.
class EffectManager : public TSingletonMonoDD<EffectManager> {
public:
    static constexpr int ORDER = -1000;  // before the units

    static FXStackRef PlayEffect(const ActionRef& result, bool isFiring);
    // An effect without a result; null when effects are off or it is missing.
    static EffectBase* PlayEffect(const Vec3& position, std::string_view name);
    static bool isEffectLast() { return _EffectStack.empty(); }
    // The battle is over: nothing of it arrives any more, and what flies is gone.
    static void Clear();

    void Frame() override;

private:
    friend class EffectBase;

    // Shows the entry's effect; without one the target feels the result, and all that follows, at once.
    static void Start(const FXStackRef& entry);
    // A flight is over: the result lands, with an explosion if there is one, and what follows is sent on.
    static void Arrive(const FXStackRef& entry, const std::string& explosion);
    static void Apply(const ActionRef& result, std::string_view teller);
    static void RemoveEffectStack(const FXStackRef& entry) { std::erase(_EffectStack, entry); }

    static inline std::vector<FXStackRef> _EffectStack;  // in the order of scheduling; flights until they arrive
};
