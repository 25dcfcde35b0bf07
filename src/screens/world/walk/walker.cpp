#include "screens/world/walk/walker.h"

#include "battle/effects/effect_manager.h"
#include "battle/look/summoner/summoner_look.h"
#include "battle/look/unit_model.h"
#include "engine/scene/object.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/model/foot.h"
#include "engine/tween/animation.h"

Agent& MakeWalker(UnitModel& body, const WalkPace& pace) {
    Agent* own = body.Owner().Get<Agent>();
    Agent& agent = own ? *own : body.Owner().Add<Agent>();
    agent.speed = pace.speed;
    agent.acceleration = pace.acceleration;
    agent.angularSpeed = pace.angularSpeed;
    return agent;
}

UnitModel* MakeSummoner(int gender, Object* parent, const WalkPace& pace) {
    UnitModel* body = UnitModel::Make(SummonerLook::Body(gender), parent);
    if (body) MakeWalker(*body, {pace.speed, pace.acceleration * 2, pace.angularSpeed});
    return body;
}

void StandInLight(UnitModel& body, const std::string& foot, MapRank rank) {
    body.StandOn(foot);
    body.Owner().Get<Foot>()->SetLit(true);
    body.Owner().Add<Standing>().SetRank(rank, &body);
}

void Keep(UnitModel& body, std::string_view state) {
    const Animator* animator = body.GetAnimator();
    if (!animator) return;
    const std::string& next = animator->Waiting();
    if ((next.empty() ? animator->Current() : next) != state) body.Play(state);
}

bool WalkTo(UnitModel& body, const Vec3& place) {
    Agent* agent = body.Owner().Get<Agent>();
    if (!agent || !agent->SetDestination(place)) return false;
    agent->Resume();
    Keep(body, "run");
    return true;
}

void WalkWhereTouched(UnitModel& body, const Vec3& place) {
    // A finger beyond the last trees means: that way.
    constexpr float SIGHT = 60;
    const Ground* ground = Ground::Current();
    const Vec3 goal = ground ? ground->Nearest(place, SIGHT).value_or(place) : place;
    if (WalkTo(body, goal)) EffectManager::PlayEffect(goal, "fx_MapMarker");
}

void StandStill(UnitModel& body) {
    if (Agent* agent = body.Owner().Get<Agent>()) {
        agent->Stop();
        agent->ClearPath();
    }
    Keep(body, "idle");
}

bool Arrive(UnitModel& body) {
    constexpr float NEAR = 0.05f;
    const Agent* agent = body.Owner().Get<Agent>();
    const float left = agent ? agent->RemainingDistance() : 0;
    if (left > 0) body.EndWayIn(agent->SecondsUntil(NEAR));
    if (left <= 0 || left >= NEAR) return false;
    body.Owner().SetWorldPosition(agent->Destination());
    StandStill(body);
    return true;
}
