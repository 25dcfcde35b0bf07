/*
 * Fits a creature's parts to its card when it is created, and relies on the card, shadow, collider
 * and named children being there by then.
 */
#include "battle/look/creature.h"

#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/shadow.h"
#include "engine/stage/world/collider.h"

COMPONENT(Creature)

void Creature::Created() {
    const Vec2 size = Owner().Get<Card>()->Size();
    // The card stands on its origin: one 3 high has its middle at 1.5 and its gauges at 3.23.
    const Vec3 middle(0, size.y / 2, 0);
    Owner().Get<Shadow>()->SetWidth(size.x * 1.05f);
    Owner().Get<Collider>()->SetBox(middle, {size, 0.67f});
    Owner().Find("HUD")->SetPosition({0, size.y + 0.23f, 0});
    Owner().Find("Center")->SetPosition(middle);
    Owner().Find("Front")->SetPosition(middle + Vec3(0, 0, size.x * 0.55f));
    Owner().Find("Effect")->SetPosition(middle);
}
