#include "battle/effects/effect_manager.h"

#include <utility>

#include "battle/skills/field/battle_field.h"
#include "battle/units/target_base.h"
#include "engine/log.h"
#include "engine/time/clock.h"

COMPONENT(EffectManager)

namespace {

std::vector<FXStackRef> stack;

void Apply(const ActionRef& result) {
    if (result->target)
        result->target->ApplyAction(result, false);
    else
        Log::Info("EffectManager ApplayAction Error - Target is null");
}

}  // namespace

FXStackRef EffectManager::PlayEffect(const ActionRef& result, bool isFiring) {
    Instance();
    auto entry = std::make_shared<FXStackData>();
    entry->startTime = Time::UnscaledSinceStart() + static_cast<double>(BattleField::hudDelay);
    entry->isFiring = isFiring;
    entry->skillData = result;
    stack.push_back(entry);
    return entry;
}

EffectBase* EffectManager::PlayEffect(const Vec3&, std::string_view) {
    return nullptr;
}

bool EffectManager::isEffectLast() {
    return stack.empty();
}

void EffectManager::Clear() {
    stack.clear();
}

void EffectManager::Frame() {
    const double now = Time::UnscaledSinceStart();
    std::vector<FXStackRef> due;
    for (const FXStackRef& entry : stack)
        if (now > entry->startTime && !std::exchange(entry->isUse, true)) due.push_back(entry);
    for (const FXStackRef& entry : due) {
        if (std::erase(stack, entry) == 0) continue;  // the battle has ended meanwhile
        Apply(entry->skillData);
        for (const ActionRef& follower : entry->chield) Apply(follower);
    }
}
