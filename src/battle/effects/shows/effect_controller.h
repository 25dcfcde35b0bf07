#pragma once

#include <vector>

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// One effect of a sequence: what, when and where.
class EffectData : public Component {
public:
    float m_fTimeSec = 0;  // after the sequence began
    TemplateRef m_goEffect;
    Vec3 m_goPos{0};  // in the world
    Vec3 m_goRotation{0};
    Vec3 m_goScale{1};
    int m_SortingOrder = 0;
    FIELDS(EffectData, m_fTimeSec, m_goEffect, m_goPos, m_goRotation, m_goScale, m_SortingOrder)
};

// Makes effects one after the other, each once:
//
//     <EffectController>
//         <EffectData field="m_kEffectGenList" m_fTimeSec="0.2" m_goEffect="fx_Burst" m_goPos="1,0,0"/>
//     </EffectController>
class EffectController : public Component {
public:
    void Created() override;

private:
    void GenEffect();

    std::vector<Ref<EffectData>> m_kEffectGenList;
    size_t nowIndex_ = 0;

    FIELDS(EffectController, m_kEffectGenList)
};
