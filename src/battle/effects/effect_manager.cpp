/*
 * Holds the results of skills in one shared queue and hands them to their targets from the front.
 * PlayEffect adds an entry; each frame first starts the flights that are due, then lands entries
 * until the front one is not ready. Landing shows the effect, applies the result and puts the
 * results that follow from it at the front. An entry further back waits even when its own time has
 * come or its flight has arrived.
 */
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

// Whoever was added in this very moment waits for the next frame. Sums of frames are a little off.
bool IsDue(double time) {
    constexpr double ROUNDING = 0.0001;
    return Time::UnscaledSinceStart() > time + ROUNDING;
}

bool HasEffect(std::string_view name) {
    return !name.empty() && name != "0" && Data::GlobalData::Instance()->appData.isEffectShow;
}

// Null without a name and where effects are switched off. One that is not loaded is reported.
EffectBase* MakeEffect(std::string_view name) {
    if (!HasEffect(name)) return nullptr;
    const TemplateRef source = LoadedBundles::FindTemplate(name);
    if (!source) {
        ReportDataError("GetAsset is null -- " + std::string(name));
        return nullptr;
    }
    Object* map = BattleField::current ? BattleField::current->places.map.get() : nullptr;
    return Object::Instantiate(*source, map).Get<EffectBase>();
}

EffectPoints AsSeen(EffectPoints points, const TargetBase* unit) {
    if (unit)
        for (Vec3& point : points) point = unit->Model().AsSeen(point);
    return points;
}

}  // namespace

EffectPoints PointsOf(const TargetBase* unit) {
    if (!unit) return {};
    const UnitModel& body = unit->Model();
    const Vec3 center = body.GetCenter().WorldPosition(), front = body.GetFront().WorldPosition();
    // The order has to match PositionType, since effects index this array with it. The last point
    // has the height of the center and is otherwise the front.
    return {body.GetEffectPos().WorldPosition(),
            body.GetHudPos().WorldPosition(),
            center,
            unit->Owner().WorldPosition(),
            front,
            Vec3(front.x, center.y, front.z)};
}

FXStackRef EffectManager::Entry(const ActionRef& result, bool isFiring) {
    auto entry = std::make_shared<FXStackData>();
    entry->startTime = Time::UnscaledSinceStart() + static_cast<double>(BattleField::hudDelay);
    entry->isFiring = isFiring;
    entry->skillData = result;
    const TargetBase* target = result->target.get();
    entry->isRotate = target && target->GetState().controlType == Data::ControlType::Enemy;
    // Without an effect to show, the points and the way stay 0, but the result still waits its
    // turn and lands.
    if (HasEffect(result->effect)) {
        constexpr auto CENTER = static_cast<size_t>(PositionType::Center);
        const TargetBase* caster = result->caster.get();
        const EffectPoints from = PointsOf(caster), to = PointsOf(target);
        entry->way = glm::length(to[CENTER] - from[CENTER]);
        entry->basePos = AsSeen(from, caster);
        entry->targetPos = AsSeen(to, target);
    }
    return entry;
}

FXStackRef EffectManager::PlayEffect(const ActionRef& result, bool isFiring) {
    Instance();
    // The caller shares the entry, so results put into its chield before it lands are still sent
    // on.
    return effectStack_.emplace_back(Entry(result, isFiring));
}

EffectBase* EffectManager::PlayEffect(const Vec3& position, std::string_view name) {
    name = Trim(name);
    EffectBase* effect = MakeEffect(name);
    if (effect) effect->Owner().SetWorldPosition(position);
    return effect;
}

void EffectManager::Clear() {
    for (const FXStackRef& entry : std::exchange(effectStack_, {}))
        if (entry->flight) entry->flight->Owner().Destroy();
}

void EffectManager::Frame() {
    SendFlights();
    // A result can end the battle, and with it all others.
    while (!effectStack_.empty() && IsThere(*effectStack_.front())) {
        // The copy keeps the entry alive once it is out of the queue. It has to be out before
        // Land, which inserts the followers at the front.
        const FXStackRef entry = effectStack_.front();
        effectStack_.erase(effectStack_.begin());
        Land(entry);
    }
}

void EffectManager::SendFlights() {
    double earlier = 0;  // when the one before it lands
    for (const FXStackRef& entry : effectStack_) {
        if (entry->isFiring && entry->landsAt == 0 && IsDue(entry->startTime)) {
            if (EffectBase* effect = MakeEffect(entry->skillData->effect)) {
                const double now = Time::UnscaledSinceStart();
                entry->flight = effect;
                // If the one before lands at 10.8 and it is 10.0 now, a flight that needs 0.5
                // seconds is stretched to 0.8 and does not overtake. With none before it the
                // minimum is negative and changes nothing.
                entry->landsAt = now + effect->Firing(*entry, static_cast<float>(earlier - now));
            } else {
                // A flight whose landsAt stays 0 would never count as there and would hold up the
                // queue. As a plain result it is already due.
                entry->isFiring = false;
            }
        }
        earlier = std::max(earlier, entry->landsAt);
    }
}

bool EffectManager::IsThere(const FXStackData& entry) {
    return entry.isFiring ? entry.landsAt > 0 && (!entry.flight || entry.flight->HasArrived())
                          : IsDue(entry.startTime);
}

void EffectManager::Land(const FXStackRef& entry) {
    std::string name = entry->skillData->effect;
    if (entry->flight) {
        name = entry->flight->GetExplosion();
        entry->flight->Owner().Destroy();
    }
    if (EffectBase* effect = MakeEffect(name)) effect->SetPosition(*entry);
    // The list is emptied before it runs, so a second landing of the same result would not repeat
    // it.
    for (const auto& show : std::exchange(entry->skillData->whenItLands, {})) show();
    if (entry->skillData->target)
        entry->skillData->target->ApplyAction(entry->skillData, false);
    else
        Log::Info("ApplayAction Error - Target is null");
    std::vector<FXStackRef> followers;
    // Made only after the result was applied, so the points are those where the units stand now.
    for (const ActionRef& each : entry->chield) followers.push_back(Entry(each, IsSent(*each)));
    // If A lands while B waits, and C and D follow A, the queue becomes C, D, B.
    effectStack_.insert(effectStack_.begin(), followers.begin(), followers.end());
}
