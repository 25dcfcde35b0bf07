/*
 * Gives a creature its life in the wild. StandWild places it with a random turn and adds the
 * component, Started makes it a walker with a box around it, and Action then calls itself again
 * after some seconds, to show a skill or to stroll.
 */
#include "screens/world/walk/monster_fms.h"

#include "battle/look/unit_model.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/trigger.h"
#include "screens/world/walk/sight.h"

COMPONENT(MonsterFMS)

void MonsterFMS::Started() {
    pet_ = &UnitModel::Of(Owner());
    Agent& agent = MakeWalker(*pet_, pace_);
    agent.priority = 0;
    agent.radius = 0.6f;
    Trigger& near = Owner().Add<Trigger>();
    near.center = {0, 1, 0};
    near.size = {1.5f, 2, 1.5f};
    Action();
}

void MonsterFMS::Action() {
    constexpr int WHIMS = 6;
    if (Random::Range(0, WHIMS) == WHIMS - 1)
        Stroll();
    else
        pet_->Play("skill01");
    CallAfter<&MonsterFMS::Action>(static_cast<float>(Random::Range(7, 12)));
}

void MonsterFMS::Stroll() {
    constexpr float FAR = 1;
    const Ground* ground = Ground::Current();
    const auto place = ground ? ground->RandomPoint(Owner().WorldPosition(), FAR) : std::nullopt;
    std::vector<const UnitModel*> others = Owner().Parent()->GetAllBelow<const UnitModel>();
    // The creature itself must not count, or its present picture would block most places so near
    // to it.
    std::erase(others, pet_.get());
    // Without a free place it just stands until the next whim.
    if (place && IsFreeSight(*place, others)) WalkTo(*pet_, *place);
}

void MonsterFMS::Frame() {
    if (pet_) Arrive(*pet_);
}

void StandWild(UnitModel& creature, const Vec3& place, const WalkPace& pace) {
    StandInLight(creature, "wild");
    Object& body = creature.Owner();
    body.SetWorldPosition(place);
    body.SetRotation(glm::angleAxis(Random::Range(0.0f, glm::radians(360.0f)), Vec3(0, 1, 0)));
    // The pace has to be there before Started hands it to the walker.
    body.Add<MonsterFMS>().SetNMA(pace);
}
