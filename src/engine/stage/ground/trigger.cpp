/*
 * Keeps for each trigger a list of the visitors in its box, and tells the listener on the
 * trigger's object when one comes or goes. Shown and Hidden keep up the lists that CompareAll
 * walks in the world's Waiting step. A change is written down before it is told.
 */
#include "engine/stage/ground/trigger.h"

#include <algorithm>

#include "engine/all_of.h"
#include "engine/scene/object.h"
#include "engine/scene/world/world_step.h"
#include "engine/time/clock.h"

COMPONENT(Visitor)
COMPONENT(Trigger)

void Visitor::Shown() {
    AllOf<Visitor>().push_back(this);
}

void Visitor::Hidden() {
    std::erase(AllOf<Visitor>(), this);
    for (Trigger* trigger : AllOf<Trigger>())
        std::erase_if(trigger->inside_, [this](const Ref<Visitor>& visitor) { return visitor == this; });
}

void Trigger::Shown() {
    static WorldStep step(World::Step::Waiting, &Trigger::CompareAll);
    step.Join();
    AllOf<Trigger>().push_back(this);
}

void Trigger::Hidden() {
    std::erase(AllOf<Trigger>(), this);
    inside_.clear();
}

bool Trigger::Holds(const Visitor& visitor) const {
    const Vec3 place = visitor.Owner().WorldPosition();
    // Seen in the box's own axes, so that a turned box needs no other sums.
    const Vec3 seen = glm::inverse(Owner().WorldRotation()) * (place - Owner().WorldPosition()) - center;
    const Vec3 beside = glm::max(glm::abs(seen) - size / 2.0f, Vec3(0));
    // A circle against a rectangle: with size 2 and radius 0.4, a visitor at 1.3 on one axis is
    // inside (0.09 < 0.16), at 1.3 on both it is not (0.18).
    return beside.x * beside.x + beside.z * beside.z < visitor.radius * visitor.radius;
}

// What is told may hide, destroy or make triggers and visitors.
void Trigger::CompareAll() {
    if (Time::Delta() <= 0 || AllOf<Visitor>().empty()) return;
    // Goes by index and asks for the size each time, as a listener may change the list.
    for (size_t i = 0; i < AllOf<Trigger>().size(); ++i) AllOf<Trigger>()[i]->Compare();
}

void Trigger::Compare() {
    for (size_t i = 0; i < AllOf<Visitor>().size(); ++i) {
        Visitor* visitor = AllOf<Visitor>()[i];
        const auto known = std::find(inside_.begin(), inside_.end(), visitor);
        const bool isInside = Holds(*visitor);
        if (isInside == (known != inside_.end())) continue;
        if (isInside)
            inside_.emplace_back(visitor);
        else
            inside_.erase(known);
        World::Current().Guard("a trigger", [&] {
            auto* listener = Owner().Get<TriggerListener>();
            if (!listener) return;
            isInside ? listener->OnTriggerEnter(visitor->Owner())
                     : listener->OnTriggerLeave(visitor->Owner());
        });
        if (!IsRunning()) return;
    }
}
