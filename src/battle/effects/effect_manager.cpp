#include "battle/effects/effect_manager.h"

#include <algorithm>
#include <utility>

#include "battle/effects/effect_base.h"
#include "battle/ground/battle_field.h"
#include "battle/look/unit_model.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/layout/template.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/text/trim.h"
#include "engine/time/clock.h"

COMPONENT(EffectManager)

namespace {

bool IsSent(const SkillActionData& result) {
    return result.projectile == Skill::Projectile::O;
}

bool HasEffect(std::string_view name) {
    return !name.empty() && name != "0" && Data::GlobalData::Instance()->appData.isEffectShow;
}

// Null, and reported, when it is not loaded.
EffectBase* MakeEffect(std::string_view name) {
    const TemplateRef source = LoadedBundles::FindTemplate(name);
    if (!source) {
        ReportDataError("GetAsset is null -- " + std::string(name));
        return nullptr;
    }
    Object* map = BattleField::current ? BattleField::current->places.map.get() : nullptr;
    return Object::Instantiate(*source, map).Get<EffectBase>();
}

}  // namespace

EffectPoints PointsOf(const TargetBase* unit) {
    if (!unit) return {};
    const UnitModel& body = unit->Model();
    const Vec3 center = body.GetCenter().WorldPosition(), front = body.GetFront().WorldPosition();
    return {body.GetEffectPos().WorldPosition(),
            body.GetHudPos().WorldPosition(),
            center,
            unit->Owner().WorldPosition(),
            front,
            Vec3(front.x, center.y, front.z)};
}

FXStackRef EffectManager::PlayEffect(const ActionRef& result, bool isFiring) {
    Instance();
    auto entry = std::make_shared<FXStackData>();
    entry->startTime = Time::UnscaledSinceStart() + static_cast<double>(BattleField::hudDelay);
    entry->isFiring = isFiring;
    entry->skillData = result;
    const TargetBase* target = result->target.get();
    entry->isRotate = target && target->GetState().controlType == Data::ControlType::Enemy;
    if (HasEffect(result->effect)) {
        entry->basePos = PointsOf(result->caster.get());
        entry->targetPos = PointsOf(target);
    }
    _EffectStack.push_back(entry);
    return entry;
}

EffectBase* EffectManager::PlayEffect(const Vec3& position, std::string_view name) {
    name = Trim(name);
    EffectBase* effect = HasEffect(name) ? MakeEffect(name) : nullptr;
    if (effect) effect->Owner().SetWorldPosition(position);
    return effect;
}

void EffectManager::Clear() {
    for (const FXStackRef& entry : std::exchange(_EffectStack, {}))
        if (entry->flight) entry->flight->Owner().Destroy();
}

void EffectManager::Frame() {
    // Whoever was added in this very moment waits for the next frame. Sums of frames are a little off.
    constexpr double ROUNDING = 0.0001;
    const double now = Time::UnscaledSinceStart();
    std::vector<FXStackRef> due, started;
    for (const FXStackRef& entry : _EffectStack) {
        if (entry->isUse)
            started.push_back(entry);
        else if (now > entry->startTime + ROUNDING)
            due.push_back(entry);
    }
    for (const FXStackRef& entry : due) entry->isUse = true;
    for (const FXStackRef& entry : due)
        // A result can end the battle, and with it all others.
        if (std::ranges::find(_EffectStack, entry) != _EffectStack.end()) Start(entry);
    for (const FXStackRef& entry : started)
        if (!entry->flight) RemoveEffectStack(entry);
}

void EffectManager::Start(const FXStackRef& entry) {
    const std::string& name = entry->skillData->effect;
    EffectBase* effect = HasEffect(name) ? MakeEffect(name) : nullptr;
    if (!effect) {
        Apply(entry->skillData, "EffectManager");
        for (const ActionRef& follower : entry->chield)
            if (follower->target) follower->target->ApplyAction(follower, false);
        RemoveEffectStack(entry);
    } else if (entry->isFiring) {
        entry->flight = effect;
        effect->Firing(entry);
    } else {
        effect->SetPosition(entry);
    }
}

void EffectManager::Arrive(const FXStackRef& entry, const std::string& explosion) {
    const ActionList followers = std::exchange(entry->chield, {});
    if (explosion.empty()) {
        Apply(entry->skillData, "EffectBase");
        RemoveEffectStack(entry);
    } else {
        entry->skillData->effect = explosion;
        entry->isFiring = false;
        Start(entry);
    }
    for (const ActionRef& each : followers) PlayEffect(each, IsSent(*each));
}

void EffectManager::Apply(const ActionRef& result, std::string_view teller) {
    if (result->target)
        result->target->ApplyAction(result, false);
    else
        Log::Info(teller, " ApplayAction Error - Target is null");
}
