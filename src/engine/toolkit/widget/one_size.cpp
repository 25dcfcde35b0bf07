/*
 * Two passes over the shrinking labels below: the first finds the smallest size per type, the
 * second sets it as their limit.
 */
#include "engine/toolkit/widget/one_size.h"

#include <algorithm>
#include <map>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(OneSize)

void OneSize::Resized() {
    const std::vector<Label*> labels = Owner().GetAllBelow<Label>();
    std::map<Label::Type, float> sizes;
    for (const Label* label : labels)
        if (label->CanShrink()) {
            // A type's first label supplies the starting size; others only lower it.
            float& size = sizes.try_emplace(label->GetType(), label->FontSize()).first->second;
            size = std::min(size, label->FittingSize());
        }
    for (Label* label : labels)
        if (label->CanShrink()) label->SetLargestSize(sizes[label->GetType()]);
}
