/*
 * Schedules one call for each listed effect and lets every call make the next one in order of
 * time.
 */
#include "battle/effects/shows/effect_controller.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/stage/model/visual.h"

COMPONENT(EffectController)
COMPONENT(EffectData)

void EffectController::Created() {
    for (const Ref<EffectData>& each : m_kEffectGenList)
        CallAfter<&EffectController::GenEffect>(each->m_fTimeSec);
    // The calls carry no index, so the list has to stand in the order in which they fire: with 0.5
    // and 0.2 listed, the first call must find 0.2.
    std::ranges::stable_sort(m_kEffectGenList, {},
                             [](const Ref<EffectData>& each) { return each->m_fTimeSec; });
}

void EffectController::GenEffect() {
    const size_t index = nowIndex_++;
    const EffectData& entry = *m_kEffectGenList[index];
    if (!entry.m_goEffect) return;
    Object& effect = Object::Instantiate(*entry.m_goEffect, &Owner());
    effect.SetName(std::to_string(index));
    effect.SetWorldPosition(entry.m_goPos);
    effect.SetRotation(Quat(glm::radians(entry.m_goRotation)));
    effect.SetScale(entry.m_goScale);
    for (Visual* visual : effect.GetAllBelow<Visual>(true)) visual->SetDepth(entry.m_SortingOrder);
}
