#pragma once

#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class NavMesh;

// Walks its object over the ground of the scene, around obstacles and others. An object that somebody else
// moves stays on the ground as long as its agent is enabled; walking by hand is best done with Move.
// Orders to one that is hidden or disabled are ignored.
class Agent : public Component {
public:
    float speed = 3.5f;        // units per second
    float acceleration = 8;    // units per second, each second
    float angularSpeed = 120;  // degrees per second
    float radius = 0.5f;
    int priority = 50;  // it makes way for those with the same number or a lower one

    // Starts walking there, or as near as one can get. False when there is no way at all, or nobody to order.
    bool SetDestination(const Vec3& place);
    // Where the way ends.
    const Vec3& Destination() const { return destination_; }
    // Along the way; 0 without one. It stays a little above 0 at the end of the way until somebody clears it,
    // so that nobody misses the arrival.
    float RemainingDistance() const;
    // Until so much of the way is left.
    float SecondsUntil(float distance) const;
    bool HasPath() const { return !corners_.empty(); }

    // Halts at once; the way stays.
    void Stop();
    void Resume() { isStopped_ = false; }
    void ClearPath();

    // One step by hand, as far as the ground goes; slides along its edges.
    void Move(const Vec3& way);

    void Shown() override;
    void Hidden() override;

private:
    friend class Ground;
    static std::vector<Agent*>& Walking();  // all that are shown and enabled
    void Walk(const NavMesh& mesh, float seconds);
    // The direction, turned a little where others stand in the way.
    Vec3 MakeWay(const Vec3& direction, const Vec3& place) const;
    void FindWay(const NavMesh& mesh);
    void StayOn(const NavMesh& mesh);
    void Place(const Vec3& place);

    std::vector<Vec3> corners_;  // of the way, the next one first
    Vec3 destination_{0};
    Vec3 place_{0};  // where it was seen last
    uint32_t placeVersion_ = 0;
    float pace_ = 0;
    bool isStopped_ = false;

public:
    FIELDS(Agent, speed, acceleration, angularSpeed, radius, priority)
};
