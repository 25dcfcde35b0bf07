#pragma once

#include <memory>
#include <optional>

#include "engine/assets/text_name.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/ground/nav_mesh.h"

// The ground of a scene: where one can walk, and all who do (see Agent). The packer bakes it from the Floors
// and Obstacles of the scene's layout, under the name that is given here:
//
//     <Ground mesh="MeadowGround"><Floor size="40,30"/></Ground>
//     <Card sprite="rock" x="3" z="5"><add.Obstacle size="1.6,1,1"/></Card>
class Ground : public Component {
public:
    static constexpr int ORDER = -50;  // agents have moved when others look

    // That of the newest scene, also while it is hidden; or null.
    static Ground* Current();

    // The nearest point where one can stand, if there is one so near.
    std::optional<Vec3> Nearest(const Vec3& point, float reach) const;
    // Somewhere around the centre, not further away than `range` or, at the edges, twice that.
    std::optional<Vec3> RandomPoint(const Vec3& centre, float range) const;
    NavMesh* Mesh() const { return mesh_.get(); }

    ~Ground() override;
    void Created() override;
    void Frame() override;
    void AfterFrame() override;

private:
    TextName mesh;
    std::unique_ptr<NavMesh> mesh_;

public:
    FIELDS(Ground, mesh)
};

// A piece of ground to walk on: a rectangle or an oval that lies on its object's place and turns with it.
class Floor : public Component {
public:
    Vec2 size{10, 10};  // across and deep
    bool round = false;
    FIELDS(Floor, size, round)
};

// A thing that nobody walks through. What stands in a scene's layout is baked. Others call Carve, and are
// then in the way as long as they are shown.
class Obstacle : public Component {
public:
    Vec3 center{0, 0.5f, 0};
    Vec3 size{1};

    void Carve();
    void Shown() override;
    void Hidden() override;

private:
    bool carves_ = false;
    Ref<Ground> ground_;
    unsigned number_ = 0;

public:
    FIELDS(Obstacle, center, size)
};
